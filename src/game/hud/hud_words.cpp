// What the HUD writes into the world, and its messages.
#include "game/characters/controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/labels.h"
#include "game/objects/focus.h"
#include "game/screens/run/pause_window.h"
#include "game/windows/temp_message.h"
#include "game/windows/window.h"

static constexpr float collecting = .3f;  // seconds

Ref<UITextInfo> UICanvas::Collecting(const std::string& name) {
    const Ref<Object> label = canvas_world ? canvas_world->Find(name) : Ref<Object>();
    return PartOf<UITextInfo>(label);
}

Ref<UITextInfo> UICanvas::Label(const Template& prefab, const Vec2* position) {
    if (!prefab || !canvas_world) return {};
    const Ref<Object> label = position ? PrefabPool::Inst()->Take(prefab, *position) : PrefabPool::Inst()->Take(prefab);
    label->SetParent(canvas_world, false);
    label->SetLocalScale(1);
    if (position) label->SetPosition(*position);
    return label->Get<UITextInfo>();
}
Ref<UITextInfo> UICanvas::Label(const std::string& prefab, Vec2 position) { return Label(ResourcesUtil::Load(prefab), &position); }

// --- Numbers ---

void UICanvas::ShowTextHurt(Ref<Object> target, int value, float offset, std::string key) {
    if (const Ref<UITextInfo> label = Collecting("hurt_" + key)) return label->AddHurtValue(value);
    const Vec2 at = target->Position();
    const Ref<UITextInfo> label = Label(PrefabManager::GetPrefab(PrefabName::text_info), &at);
    if (!label) return;
    label->ShowTextHurt(target, value, offset);
    label->object()->name = "hurt_" + key;
}

// Gains and found things often come together: those that stand where the next one begins move up a line.
static void MoveWordsUp(const Ref<Object>& canvas, Vec2 at) {
    constexpr float wide = 2, high = 1;  // units
    std::vector<Ref<UITextInfo>> standing;
    for (int i = 0; canvas && i < canvas->ChildCount(); ++i) {
        const std::string& name = canvas->Child(i)->name;
        if (name == "text_info" || name.starts_with("hurt_") || name.starts_with("talk_")) continue;
        if (const Ref<UITextInfo> other = canvas->Child(i)->Get<UITextInfo>()) standing.push_back(other);
    }
    std::stable_sort(standing.begin(), standing.end(),
                     [](const Ref<UITextInfo>& a, const Ref<UITextInfo>& b) { return a->Position().y < b->Position().y; });
    for (const Ref<UITextInfo>& other : standing) {
        const Vec2 now = other->Position();
        if (std::abs(now.x - at.x) >= wide || std::abs(now.y - at.y) >= high - .01f) continue;
        at.y += high;
        if (other->target) other->offset = at.y - other->target->Position().y;
        other->object()->SetPosition({now.x, at.y});
    }
}
void UICanvas::ShowGain(Vec2 position, int value, const std::string& name, void (UITextInfo::*show)(int)) {
    if (const Ref<UITextInfo> label = Collecting(name)) return label->AddValue(value, collecting);
    MoveWordsUp(canvas_world, position);
    const Ref<UITextInfo> label = Label(PrefabManager::GetPrefab(PrefabName::text_info), &position);
    if (!label) return;
    ((*label).*show)(value);
    label->object()->name = name;
}
void UICanvas::ShowTextEnergy(Vec2 position, int value, float offset, std::string key) {
    ShowGain(position + Vec2{0, offset}, value, "energy_" + key, &UITextInfo::ShowTextEnergy);
}
void UICanvas::ShowTextCoin(Vec2 position, int value, float offset, std::string key) {
    ShowGain(position + Vec2{0, offset}, value, "coin_" + key, &UITextInfo::ShowTextCoin);
}
void UICanvas::ShowTextArmor(Vec2 position, int value, float offset, std::string key) {
    ShowGain(position + Vec2{0, offset}, value, "armor_" + key, &UITextInfo::ShowTextArmor);
}
void UICanvas::ShowTextHp(Vec2 position, int value, float offset, std::string key) {
    ShowGain(position + Vec2{0, offset}, value, "hp_" + key, &UITextInfo::ShowTextHp);
}

void UICanvas::ShowTextHpAndMp(Vec2 position, int hp, int mp, float offset, std::string key) {
    const Template prefab = ResourcesUtil::Load("text_hp_mp");
    if (!prefab || !canvas_world) return;
    const Ref<Object> label = Clone(prefab, canvas_world);
    label->SetLocalScale(1);
    label->SetPosition(position + Vec2{0, offset});
    label->Child(0)->Get<UITextInfo>()->ShowTextHp(hp);
    label->Child(1)->Get<UITextInfo>()->ShowTextEnergy(mp);
    label->name = "hp_mp_" + key;
    Destroy(label, .6f);
}

// --- Hints and things ---

void UICanvas::ShowTextInfo(Vec2 position, std::string text, float offset, float time) {
    const Vec2 at = position + Vec2{0, offset};
    if (const Ref<UITextInfo> label = Label(PrefabManager::GetPrefab(PrefabName::text_info), &at)) label->ShowTextInfo(text, time);
}
void UICanvas::ShowTextItem(Vec2 position, Sprite sprite, Sprite flag, std::string text, float offset, float time) {
    MoveWordsUp(canvas_world, position + Vec2{0, offset});
    if (const Ref<UITextInfo> label = Label("text_item", position + Vec2{0, offset})) label->ShowTextItem(sprite, flag, text, time);
}
void UICanvas::ShowDrink(Ref<Object> target, Sprite sprite, float offset, float duration) {
    if (const Ref<UITextInfo> label = Label("text_buff", target->Position() + Vec2{0, offset}))
        label->ShowBuff(target, sprite, offset, duration);
}
void UICanvas::ShowBuff(Ref<Object> target, int buff, float offset, float duration) {
    ShowDrink(target, GetBuffSprite(buff), offset, duration);
}
Sprite UICanvas::GetBuffSprite(int buff) {
    if (!ui_window_pause) return {};
    const std::vector<Sprite>& pictures = ui_window_pause->buff_sprite_list;
    buff = std::max(0, buff);
    return buff < int(pictures.size()) ? pictures[buff] : Sprite();
}
Sprite UICanvas::GetUnKnownSprite() { return ui_window_pause ? ui_window_pause->unKnown_buff_sprite : Sprite(); }

void UICanvas::ShowPickable(Ref<Object> target, emItemType kind, std::string name, int count, Sprite icon, Sprite flag, float flag_angle,
                            float offset, float duration) {
    std::string prefab;
    switch (kind) {
        case emItemType::Seed: prefab = "text_seed"; break;
        case emItemType::BluePrint: prefab = "text_blueprint"; break;
        case emItemType::Material: prefab = name.find("skill") != name.npos ? "text_skill_book" : "text_material"; break;
        default: return;
    }
    MoveWordsUp(canvas_world, target->Position() + Vec2{0, offset});
    if (const Ref<UITextInfo> label = Label(prefab, target->Position() + Vec2{0, offset}))
        label->ShowPickable(target, kind, name, count, icon, flag, flag_angle, offset, duration);
}

// --- Talk ---

Colour UICanvas::LevelColour(int level) const {
    if (object_level.empty()) return Colour::white;
    return object_level[std::clamp(level, 0, int(object_level.size()) - 1)];
}

void UICanvas::Talk(Ref<Object> speaker, const std::string& text, float offset, float time, const Colour* colour, bool placed) {
    if (!speaker) return;
    const std::string name = "talk_" + speaker->name;
    if (const Ref<UITextInfo> label = Collecting(name))
        return colour ? label->ChangeTalk(text, time, *colour) : label->ChangeTalk(text, time);
    const Vec2 at = speaker->Position() + Vec2{0, offset};
    const Ref<UITextInfo> label = Label(PrefabManager::GetPrefab(PrefabName::text_info), placed ? &at : nullptr);
    if (!label) return;
    // A hero and his hand stand too close for two bubbles: the later one counts.
    for (const Ref<UITextInfo>& other : canvas_world->GetAllInChildren<UITextInfo>())
        if (other->target && other->object()->name.starts_with("talk_") &&
            (other->target->IsChildOf(speaker) || speaker->IsChildOf(other->target)))
            other->DestroySelf();
    if (colour)
        label->ShowTalk(speaker, text, offset, time, *colour);
    else
        label->ShowTalk(speaker, text, offset, time);
    label->object()->name = name;
}
void UICanvas::ShowTextTalk(Ref<Object> target, std::string text, float offset, float time) {
    Talk(target, text, offset, time, nullptr, true);
}
void UICanvas::ShowTextTalk(Ref<Object> target, std::string text, float offset, float time, int level) {
    const Colour colour = LevelColour(level);
    Talk(target, text, offset, time, &colour, true);
}
void UICanvas::ShowTextTalk(std::string text, float offset, float time, int level) {
    const Ref<RGController> hero = Focus::OwnHero();
    if (!hero) return;
    const Colour colour = LevelColour(level);
    Talk(hero->object(), text, offset, time, &colour, false);
}

// --- What the hero stands at ---

void UICanvas::ShowObjectInfo(Vec2 position, std::string text, int level) {
    HideItemInfo();
    if (!object_tap) return;
    object_tap->Get<ObjectLabel>()->Put(position);
    const Ref<Text> label = object_tap->Find("Text")->Get<Text>();
    label->colour = LevelColour(level);
    label->SetText(text);
    const Ref<Object> plate = object_tap->Find("plate");
    plate->SetActive(!text.empty());
    plate->Get<Place>()->SetSize(label->PreferredSize() + Vec2{28, 12});
    object_tap->Get<Animator>()->SetBool("show", true);
}
void UICanvas::ShowSpecialPriceInfo(Vec2 position, Sprite, std::string price) { ShowObjectInfo(position, std::move(price)); }
void UICanvas::HideObjectInfo() {
    if (!object_tap) return;
    object_tap->Find("Text")->Get<Text>()->SetText("");
    object_tap->Find("plate")->SetActive(false);
    object_tap->Get<Animator>()->SetBool("show", false);
}
void UICanvas::ShowItemInfo(std::vector<int> icons, std::vector<std::string> texts, int bgIndex) {
    ui_item_info->SetItemInfo(icons, texts, bgIndex);
    anim->SetBool("show_item_info", true);
}
void UICanvas::ShowItemInfo(std::string description) {
    ui_item_info->SetItemInfo(description, 0);
    anim->SetBool("show_item_info", true);
}
void UICanvas::HideItemInfo() { anim->SetBool("show_item_info", false); }

// --- Messages ---

void UICanvas::ShowMessage(std::string message, float time) { message_bar->ShowMessage(message, time); }
void UICanvas::ShowSignpost() { message_bar->ShowSignpost(); }

static Ref<UITempMessage> Message(const Ref<Object>& message) { return PartOf<UITempMessage>(message); }
void UICanvas::ShowTempMessage(std::string value, float time, bool isLocalized) {
    Ref<Object> message = Find("temp_message");
    if (!message)
        if (const Template prefab = ResourcesUtil::Load("temp_message")) {
            message = Clone(prefab, object());
            message->name = "temp_message";
            if (const Ref<Place> place = message->Get<Place>(); windowSandbox) place->SetAt(place->at - Vec2{0, 76});  // below its bar
        }
    const Ref<UITempMessage> shown = Message(message);
    if (!shown) return;
    // A message that passes may be a window's answer, and lies above it.
    message->SetAsLastSibling();
    if (time < 0) PutBelowWindows(message);
    shown->SetMessage(value, time, isLocalized);
}
void UICanvas::EndTempMessage() {
    if (const Ref<UITempMessage> shown = Message(Find("temp_message"))) shown->EndMessage();
}
