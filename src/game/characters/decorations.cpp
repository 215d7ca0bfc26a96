// Small parts of a hero's template that only some skins show: a hat, a badge, a little follower. They settle when they start, and again
// at the message "OnSkinChanged" while the player browses the skins.
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_util.h"

static constexpr int every_skin = -1;

// Where a decoration sits on one hero.
struct DecorateInfo {
    emHero hero = emHero::Knight;
    int skinIndex = every_skin;
    Vec2 position;
};

// What decorations with a list of places share.
class PlacedDecoration : public Behaviour {
public:
    std::vector<DecorateInfo> validSkins;  // the first one that fits counts
    Ref<RGController> controller;

    void WhenCreated() override { controller = GetInParents<RGController>(true); }
    void WhenStarted() override { RefreshDecoration(controller->GetSkinIndex()); }
    void OnSkinChanged(int skinIndex) { RefreshDecoration(skinIndex); }
    virtual void RefreshDecoration(int skinIndex) = 0;

    const DecorateInfo* GetDecorateInfo(emHero hero, int skinIndex) const {
        for (const DecorateInfo& info : validSkins)
            if (info.hero == hero && (info.skinIndex == skinIndex || info.skinIndex == every_skin)) return &info;
        return nullptr;
    }
};

// A picture, the child "img". Its place grows and shrinks with the hero.
class DecorateVisible : public PlacedDecoration {
public:
    void RefreshDecoration(int skinIndex) override {
        const DecorateInfo* info = GetDecorateInfo(controller->GetHeroType(), skinIndex);
        Find("img")->Get<SpriteRenderer>()->SetEnabled(info != nullptr);
        const float scale = GameUtil::HasFactor(emBattleFactor::Tiny)   ? RGGameConst::CHALLENGE_TINY_SCALE
                            : GameUtil::HasFactor(emBattleFactor::Huge) ? RGGameConst::CHALLENGE_HUGE_SCALE
                                                                        : 1;
        if (info) object()->SetLocalPosition(info->position * scale);
    }
    // Where his chest was, the face of a fallen hero lies.
    void EveryFrame() override { Find("img")->SetActive(!controller->dead); }
};

// A whole object that is switched on or off.
class DecorateGameObjectActive : public PlacedDecoration {
public:
    Ref<Object> targetObj;

    void WhenCreated() override {
        PlacedDecoration::WhenCreated();
        if (targetObj == object()) LogError("操作的targetObj不能和挂载的gameobj相同");
    }
    void RefreshDecoration(int skinIndex) override {
        const DecorateInfo* info = GetDecorateInfo(controller->GetHeroType(), skinIndex);
        targetObj->SetActive(info != nullptr);
        if (info) object()->SetLocalPosition(info->position);
    }
};

// Gives a picture the look of the skin that is being browsed.
class DecorateSpriteChanger : public Behaviour {
public:
    Ref<SpriteRenderer> dest_sprite;
    std::vector<Sprite> skins;

    Sprite GetSkinSprite(int skinIndex) const {
        return skinIndex >= 0 && skinIndex < int(skins.size()) ? skins[std::size_t(skinIndex)] : Sprite();
    }
    void OnSkinChanged(int skinIndex) {
        if (const Sprite sprite = GetSkinSprite(skinIndex); sprite && dest_sprite) dest_sprite->sprite = sprite;
    }
};

// Makes a little creature that trails behind a point on the hero.
class DecorateFollower : public Behaviour {
public:
    emHero hero = emHero::Knight;
    int skinIndex = every_skin;
    Template followerPrefab;
    Ref<Object> followTarget;
    float distance = .05f;  // within which it rests
    Ref<Object> followerObj;
    Ref<RGController> controller;

    void WhenCreated() override { controller = GetInParents<RGController>(true); }
    void WhenStarted() override;
    void EveryStep() override;
    void WhenDestroyed() override { Destroy(followerObj); }
    void OnSkinChanged(int worn);
    void OnChangeDir(float dir) { followerObj->SetLocalScale({dir < 0 ? -1.f : 1.f, followerObj->LocalScale().y}); }
};

void DecorateFollower::WhenStarted() {
    if (!followTarget) Log("未设置跟随目标");
    OnSkinChanged(controller->GetSkinIndex());
}

void DecorateFollower::OnSkinChanged(int worn) {
    Destroy(std::exchange(followerObj, {}));
    const bool follows = controller->GetHeroType() == hero && (worn == skinIndex || skinIndex == every_skin);
    if (follows) followerObj = Clone(followerPrefab, followTarget ? followTarget->Position() : Position(), {}, Hits::TempObjects());
    if (const Ref<Animator> anim = Get<Animator>()) anim->SetEnabled(follows);
}

void DecorateFollower::EveryStep() {
    if (!followTarget || !followerObj) return;
    const Vec2 from = followerObj->Position(), to = followTarget->Position();
    const float gap = Distance(from, to);
    if (gap <= distance) return;
    OnChangeDir(to.x - from.x);
    followerObj->SetPosition(Lerp(from, to, std::min(gap, 1.f) * Time::Delta() * 10));
}

// Shown, or hidden, when it is told its word.
class DecorateConditionVisible : public Behaviour {
public:
    bool equip_show = false;
    std::string str_val;

    void Call(std::string str1) { object()->SetActive((str1 == str_val) == equip_show); }
};

// Names the template of a hat.
class DecorateCreatorHat : public Behaviour {
public:
    static constexpr const char* defaultProtoPath = "rabbit_ear_hat";
    std::string protoPath;
};

RECORD(DecorateInfo) { FIELDS(hero, skinIndex, position); }
CLASS(PlacedDecoration, Behaviour) {
    FIELDS(validSkins);
    METHODS(OnSkinChanged);
}
CLASS(DecorateVisible, PlacedDecoration) { PATHS("img"); }
CLASS(DecorateGameObjectActive, PlacedDecoration) { FIELDS(targetObj); }
CLASS(DecorateSpriteChanger, Behaviour) {
    FIELDS(dest_sprite, skins);
    METHODS(OnSkinChanged);
}
CLASS(DecorateFollower, Behaviour) {
    FIELDS(hero, skinIndex, followerPrefab, followTarget, distance);
    METHODS(OnSkinChanged);
}
CLASS(DecorateConditionVisible, Behaviour) {
    FIELDS(equip_show, str_val);
    METHODS(Call);
}
CLASS(DecorateCreatorHat, Behaviour) { FIELDS(protoPath); }
