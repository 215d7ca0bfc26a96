/*
 * Lays a supper table whose guests are drawn from the heroes not in play, and heals the players
 * who join. Setting up the random stream at the start leads to ChangeSkin, which dresses the seats
 * from it. A local press goes through AskOrAct to SyncItemTrigger, which closes the table for the
 * local player and calls Restore.
 */
#include "game/characters/controller.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/objects/people/free_talk.h"
#include "game/objects/talk_trigger.h"
#include "game/run/game_util.h"

// Three heroes whom nobody plays sit at supper with their cook. Each player may join them once.
class ObjectDinner : public FreeTalk {
public:
    std::vector<Controller> mercenarySkins;  // who takes the cook's seat while the cook is the run's mercenary

    void WhenStarted() override { SetUpRGRandom(); }
    void OnSetRGRandomSeed(int) override { ChangeSkin(); }
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) override;
    // Says yes every time: what holds a player to one meal is the collider that SyncItemTrigger
    // switches off.
    bool CanUse() override { return true; }
    void ChangeSkin();
    void Restore(const Ref<RGController>& controller);

protected:
    std::string NameTerm() const override { return "dinner/name"; }
    bool Helps(const RGController& hero) const override { return Gift::Heals(hero); }
    // Measured from the table's picture: if that lies 0.5 above the object, the label stands at
    // 4.25.
    float LabelHeight() const override { return Find("tables/img")->Position().y - Position().y + 3.75f; }

private:
    static constexpr int seats = 4, cooks_seat = 3;
    Ref<Object> Seat(int index) const { return Find("c" + std::to_string(index)); }
};

void ObjectDinner::ChangeSkin() {
    std::vector<int> at_home;
    for (int hero = 0; hero < int(emHero::Count); ++hero)
        if (GameUtil::IsMultiGame() ? !NetControllerManager::Inst()->HasHero(hero) : hero != BattleData::data().playerIndex)
            at_home.push_back(hero);
    // Drawn without putting back, so no hero sits twice: from {0, 2, 5, 7}, index 1 takes hero 2
    // and leaves {0, 5, 7}. At least three heroes must be at home.
    for (int seat = 0; seat < cooks_seat; ++seat) {
        const auto drawn = at_home.begin() + rg_random.Range(0, int(at_home.size()));
        const int hero = *drawn;
        at_home.erase(drawn);
        Seat(seat)->Get<Animator>()->SetController(Controller::Named("char_" + std::to_string(hero) + "_skin_0"));
        Seat(seat)->Find("talk")->Get<TalkTrigger>()->npc_name = NameUtil::SkinTerm(hero, 0);
    }
    // Comes after the guests' draws, so this extra one, made only while the cook is hired, doesn't
    // change who they are.
    if (BattleData::data().mercenary.mercenaryName == "npc_5" && !mercenarySkins.empty())
        Seat(cooks_seat)->Get<Animator>()->SetController(RandomUtil::GetRandomObject(mercenarySkins, rg_random));
}

void ObjectDinner::ItemTrigger(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer()) return controller->SetItemtf({});
    AskOrAct(controller, "dinner/quest", [&] {
        SyncItemTrigger(controller, "");
        for (int seat = 0; seat < seats; ++seat) Talk::Say(Seat(seat), "dinner/cheers");
    });
}

void ObjectDinner::SyncItemTrigger(Ref<RGController> controller, std::string) {
    // Another player's meal heals that hero but leaves the table open here, so the local player
    // can still have one.
    if (controller->IsLocalPlayer()) {
        Focus::HideName();
        Get<Collider>()->SetEnabled(false);
    }
    Restore(controller);
}

void ObjectDinner::Restore(const Ref<RGController>& controller) {
    Gift::Heal(controller, 3);
    Talk::Play(audio_clip);
}

// Marks who sits at the table; the table dresses it.
class ObjectDinnerGuest : public Behaviour {
public:
    std::vector<Controller> animators;
};

CLASS(ObjectDinner, RandomBehaviour) {
    PATHS("tables/img", "c0/talk", "c1/talk", "c2/talk", "c3/talk");
    FIELDS(audio_clip, mercenarySkins);
}
CLASS(ObjectDinnerGuest, Behaviour) { FIELDS(animators); }
