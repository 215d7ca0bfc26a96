/*
 * Writes short-lived texts over things in the world, and fills the item panel and the message bar.
 * A counting label gets its words or number from a Show or Add call, is tinted, and has its end
 * scheduled by method name; a number that comes before that end is added to text_value and puts
 * the end off. EndShowTime then starts the closing animation. UITextInfo goes back to the pool
 * through DestroySelf and is wiped by OnTaken at its next use, while UILabelInfo destroys itself.
 * Labels with a target are set above it anew every frame.
 */
#include "game/hud/labels.h"

#include "game/data/tables/pickable_info.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/run/music_manager.h"

CLASS(CountingLabel, Behaviour) { FIELDS(color_list); }
// EndShowTime merely fires a trigger, so a closing label reaches the pool through DestroySelf,
// which is registered for events of the animation clips.
CLASS(UITextInfo, CountingLabel) {
    METHODS(EndShowTime, DestroySelf);
    CLIP_EVENTS("DestroySelf");
}
CLASS(UILabelInfo, CountingLabel) { METHODS(EndShowTime); }
CLASS(ObjectLabel, Behaviour) { PATHS("plate"); }
CLASS(WeaponInfoIcon, Behaviour) { FIELDS(icons); }
CLASS(UIItemInfo, Behaviour) {
    FIELDS(weaponInfoIcon, large_font_size, small_font_size, backgrounds);
    PATHS("bg/value1/Text", "bg/value2/Text", "bg/value3/Text", "bg/value4/Text", "bg/long_text");
}
CLASS(UIMessageBar, Behaviour) {
    METHODS(HideMessage);
    PATHS("Text");
}
CLASS(TextTalkWrapper, Behaviour) { METHODS(ShowTextTalk); }

// How long a label waits for the next number before it ends. Hits of 3 and 4 that come .1 seconds
// apart show as one 7.
static constexpr float collecting_damage = .2f, collecting = .3f;  // seconds

template <class T> static Ref<T> PartAt(const Component& of, const char* path) {
    const Ref<Object> child = of.Find(path);
    return PartOf<T>(child);
}
// A list that is too short gives white. Just the upper end is checked, so i must not be negative.
static Colour ColourOf(const std::vector<Colour>& colours, int i) { return i < int(colours.size()) ? colours[i] : Colour::white; }

// Without a target the label stays where it was last put.
void CountingLabel::Follow() {
    if (target) object()->SetPosition(target->Position() + Vec2{0, offset});
}
void CountingLabel::Tint(int colour) {
    if (const Ref<Text> label = Label()) label->colour = ColourOf(color_list, colour);
}
void CountingLabel::EndAfter(float time) {
    CancelCalls("EndShowTime");
    CallLater("EndShowTime", time);
}
void CountingLabel::Trigger(const char* name) {
    if (anim) anim->SetTrigger(name);
}

void CountingLabel::ShowTextHurt(Ref<Object> whom, int value, float height) {
    target = whom;
    offset = height;
    AddHurtValue(value);
    Tint(1);
}
// These four leave target and offset as they are; just the sum, the colour and the end change.
void CountingLabel::ShowTextEnergy(int value) { AddValue(value, collecting), Tint(2); }
void CountingLabel::ShowTextCoin(int value) { AddValue(value, collecting), Tint(3); }
void CountingLabel::ShowTextHp(int value) { AddValue(value, collecting), Tint(1); }
void CountingLabel::ShowTextArmor(int value) {
    AddValue(value, collecting), Tint(5);
    // The first sibling is drawn first, so armour lies beneath the labels beside it.
    object()->SetAsFirstSibling();
}

void UITextInfo::WhenCreated() {
    the_text = PartAt<Text>(*this, "Text");
    the_img = PartAt<Image>(*this, "Image");
    anim = Get<Animator>();
    plate = Find("plate");
    if (the_text) the_text->object()->SetAsLastSibling();  // above the picture, which may be as wide as a weapon
}

// A pooled label still carries its last use. A call left pending would end the new text too early,
// an old sum would be added to the new number, and white also brings back the alpha that FadeOut
// took to 0.
void UITextInfo::OnTaken() {
    CancelCalls();
    if (the_text) the_text->colour = Colour::white, the_text->SetText("");
    if (plate) plate->SetActive(false);
    text_value = 0;
    target = nullptr;
    offset = 0;
}

// The plate is as large as the words at their present width, plus 32 across and 14 in height:
// words of 100 by 20 give 132 by 34. This runs every frame, so the size is set only when it
// differs.
static void FitPlate(const Ref<Object>& plate, const Ref<Text>& words) {
    if (!plate || !words || !plate->ActiveSelf()) return;
    const Vec2 size = words->PreferredSize(words->Get<Place>()->size.x) + Vec2{32, 14};
    if (const Ref<Place> place = plate->Get<Place>(); !(place->size == size)) place->SetSize(size);
}
// What belongs to somebody at the edge of the screen is still to be read.
static void KeepInView(const Ref<Object>& label, const Ref<Object>& plate) {
    if (!plate || !plate->ActiveSelf() || !Camera::Main()) return;
    const Rect view = Camera::Main()->View(), words = plate->Get<Place>()->ScreenArea();
    // How far a span must move to lie inside. The first term pushes up from the low end, the
    // second down from the high end: for words from 90 to 110 in a view from 0 to 100 it is 0 +
    // (100 - 110) = -10.
    const auto inwards = [](float low, float high, float least, float most) {
        return std::max(least - low, 0.f) + std::min(most - high, 0.f);
    };
    label->SetPosition(label->Position() +
                       Vec2{inwards(words.x, words.Max().x, view.x, view.Max().x), inwards(words.y, words.Max().y, view.y, view.Max().y)});
}

// The order matters. Follow first puts the label back over its target, so the push inwards is
// reckoned afresh and doesn't add up over the frames, and the plate must fit before its area is
// measured. If the target itself is out of view, its words aren't pulled in.
void UITextInfo::AfterFrames() {
    Follow();
    FitPlate(plate, the_text);
    if (target && Camera::Main() && Camera::Main()->View().Contains(target->Position())) KeepInView(object(), plate);
}

void UITextInfo::Write(const std::string& text) {
    if (!the_text) return;
    the_text->SetText(text);
    FitPlate(plate, the_text);
    const Ref<Place> picture = the_img && !text.empty() ? the_img->Get<Place>() : Ref<Place>();
    // The words are centred, so their left edge is half their width from the middle: for words 60
    // wide the picture goes to -30 - 26 = -56.
    if (picture) picture->SetAt({-the_text->PreferredSize().x / 2 - 26, 17});  // beside the words
}

void UITextInfo::AddHurtValue(int value) {
    // The sum is made in 64 bits and capped before it becomes an int again, so that huge hits
    // can't overflow on the way.
    text_value = int(std::min<std::int64_t>(RGGameConst::MAX_HURT_VALUE, std::int64_t(text_value) + value));
    Write(std::to_string(text_value));
    Trigger("show_info");
    EndAfter(collecting_damage);
}
void UITextInfo::AddValue(int value, float time) {
    text_value += value;
    // A negative sum brings its own minus, so 5 reads "+5", 0 reads "+0" and -3 reads "-3".
    Write((text_value >= 0 ? "+" : "") + std::to_string(text_value));
    Trigger("show_info");
    EndAfter(time);
}
void UITextInfo::ShowTextInfo(const std::string& text, float time) {
    object()->name = "text_info";
    Write(text);
    Tint(0);
    // Nothing is cancelled here; for a label fresh from the pool OnTaken has done it.
    CallLater("EndShowTime", time);
}

void UITextInfo::Picture(Sprite icon, Sprite flag, float flag_angle) {
    if (the_img) the_img->sprite = icon;
    const Ref<Image> mark = PartAt<Image>(*this, "Image/flag");
    if (!mark) return;
    // Without a flag the mark is switched off, or a pooled label would go on showing the flag of
    // an earlier item.
    mark->SetEnabled(bool(flag));
    if (!flag) return;
    mark->sprite = flag;
    mark->object()->SetLocalAngle(flag_angle);
}
void UITextInfo::ShowTextItem(Sprite sprite, Sprite flag, const std::string& text, float time) {
    object()->name = "text_item";  // from the pool it comes with the name of one that has ended
    Picture(sprite, flag);
    Write(text);
    Tint(0);
    Trigger("show_item");
    CallLater("EndShowTime", time);
}
// Ends in DestroySelf directly, without the closing trigger, so duration is the whole time it is
// shown. No text is written.
void UITextInfo::ShowBuff(Ref<Object> whom, Sprite sprite, float height, float duration) {
    target = whom;
    if (the_img) the_img->sprite = sprite;
    offset = height;
    Trigger("show_buff");
    CallLater("DestroySelf", duration);
}
void UITextInfo::ShowPickable(Ref<Object> whom, emItemType kind, const std::string& name, int count, Sprite icon, Sprite flag,
                              float flag_angle, float height, float duration) {
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Buy);
    target = whom;
    Picture(icon, flag, flag_angle);
    Write(PickableInfo(kind, name, count).GetPickableName(true));
    offset = height;
    Trigger("show_item");
    CallLater("DestroySelf", duration);
}

void UITextInfo::ShowTalk(Ref<Object> whom, const std::string& text, float height, float time) {
    ShowTalk(whom, text, height, time, ColourOf(color_list, 0));
}
void UITextInfo::ShowTalk(Ref<Object> whom, const std::string& text, float height, float time, Colour colour) {
    target = whom;
    offset = height;
    // Before Write, because FitPlate passes over a plate that is inactive.
    if (plate) plate->SetActive(true);
    Write(text);
    the_text->colour = colour;
    // Puts the words over the speaker at once instead of at the next AfterFrames.
    Follow();
    CallLater("EndShowTime", time);
}
void UITextInfo::ChangeTalk(const std::string& text, float time) { ChangeTalk(text, time, ColourOf(color_list, 0)); }
// Changes the words of a label already shown: target, height and plate stay, and the time starts
// again from now.
void UITextInfo::ChangeTalk(const std::string& text, float time, Colour colour) {
    Write(text);
    the_text->colour = colour;
    EndAfter(time);
}

void UITextInfo::EndShowTime() {
    object()->name = "text_info";  // the next value begins a label of its own
    Trigger("text_info_end");
}
void UITextInfo::DestroySelf() { PrefabPool::Inst()->Store(object()); }

// Alpha falls evenly: with a time of 2 it is .75 after half a second. The text is checked again
// after every wait, since it may be gone by then. The loop stops short of 0, so the last line sets
// it; a time of 0 comes straight there.
Routine UITextInfo::FadeOut(float time) {
    for (float gone = 0; gone < time && the_text; gone += Time::Delta()) {
        the_text->SetAlpha(1 - gone / time);
        co_await NextFrame{};
    }
    if (the_text) the_text->SetAlpha(0);
}

void UILabelInfo::WhenCreated() {
    title = PartAt<Text>(*this, "title");
    icon = PartAt<Image>(*this, "icon");
    anim = Get<Animator>();
}
void UILabelInfo::EveryFrame() { Follow(); }
// Each new text or number of this class goes through here, so the end always counts from the
// latest one.
void UILabelInfo::Show(const std::string& text, float time) {
    if (title) title->SetText(text);
    EndAfter(time);
}
void UILabelInfo::AddHurtValue(int value) {
    text_value += value;
    Show(std::to_string(text_value), collecting_damage);
    Trigger("show_info");
}
void UILabelInfo::AddValue(int value, float time) {
    text_value += value;
    Show("+" + std::to_string(text_value), time);
    Trigger("show_info");
}
void UILabelInfo::ShowTextInfo(const std::string& text, float time) { Show(text, time), Tint(0); }
void UILabelInfo::ShowTalk(Ref<Object> whom, const std::string& text, float height, float time) {
    target = whom;
    offset = height;
    Show(text, time), Tint(0);
}
void UILabelInfo::ChangeTalk(const std::string& text, float time) { Show(text, time), Tint(0); }
// Values add up here too, as long as the next comes within half a second.
void UILabelInfo::ShowItemInfo(Sprite sprite, int value) {
    if (icon) icon->sprite = sprite;
    AddValue(value, .5f);
    Tint(0);
}
void UILabelInfo::EndShowTime() {
    object()->name = "text_info";
    Trigger("text_info_end");
    // It isn't pooled, so it destroys itself; the half second leaves the closing animation time to
    // play.
    Destroy(object(), .5f);
}

// The wanted place is kept apart from the object's position, which KeepInView may shift.
void ObjectLabel::Put(Vec2 above) {
    place = above;
    object()->SetPosition(place);
}
void ObjectLabel::AfterFrames() {
    // Starts from the wanted place each frame; otherwise a label once pushed inwards would stay
    // there when the camera moves on.
    object()->SetPosition(place);
    KeepInView(object(), Find("plate"));
}

void UIItemInfo::WhenCreated() {
    imBackgroud = PartAt<Image>(*this, "bg");
    for (int i = 0; i < 4; ++i) {
        // The children are counted from 1, the arrays from 0.
        const std::string path = "bg/value" + std::to_string(i + 1);
        img_list[i] = PartAt<Image>(*this, path.c_str());
        text_list[i] = PartAt<Text>(*this, (path + "/Text").c_str());
    }
    long_text = Find("bg/long_text")->GetInChildren<Text>(true);
}

void UIItemInfo::RefreshBackgroud(int bgIndex) {
    // An index out of range takes the nearest picture: of three, 7 gives the last and -1 the
    // first. With no pictures the present one stays.
    if (!backgrounds.empty()) imBackgroud->sprite = backgrounds[std::clamp(bgIndex, 0, int(backgrounds.size()) - 1)];
}
// Icons and values belong together by index. A slot is shown if it has both, so three icons with
// two values fill two slots; whatever comes after the fourth is dropped.
void UIItemInfo::SetItemInfo(const std::vector<int>& icons, const std::vector<std::string>& values, int bgIndex) {
    RefreshBackgroud(bgIndex);
    long_text->object()->Parent()->SetActive(false);
    for (std::size_t i = 0; i < img_list.size(); ++i) {
        const bool used = i < icons.size() && i < values.size();
        img_list[i]->object()->SetActive(used);
        if (!used) continue;
        const std::vector<Sprite>& pictures = weaponInfoIcon->icons;
        // An unknown icon number leaves the slot without a picture, but its value is still shown.
        img_list[i]->sprite = icons[i] >= 0 && icons[i] < int(pictures.size()) ? pictures[icons[i]] : Sprite();
        text_list[i]->SetText(values[i]);
        // Counts letters, not bytes: in UTF-8 the bytes that continue a letter begin with the bits
        // 10. "é5" has three bytes but two letters, so it gets the large size; three or four get
        // the small one, and from five on the text is fitted as well.
        const auto letters = std::count_if(values[i].begin(), values[i].end(), [](char c) { return (c & 0xc0) != 0x80; });
        text_list[i]->size = float(letters <= 2 ? large_font_size : small_font_size);
        text_list[i]->best_fit = letters > 4;
    }
}
void UIItemInfo::SetItemInfo(const std::string& description, int bgIndex) {
    RefreshBackgroud(bgIndex);
    long_text->object()->Parent()->SetActive(true);
    for (const Ref<Image>& image : img_list) image->object()->SetActive(false);
    long_text->SetText(description);
}

void UIMessageBar::WhenCreated() {
    anim = Get<Animator>();
    the_text = PartAt<Text>(*this, "Text");
}
// A new message replaces the old one at once and restarts the time. If the bar is already out, its
// animator isn't told again. With 3 seconds each, messages at 0 and 2 keep it out until 5.
void UIMessageBar::ShowMessage(const std::string& message, float time) {
    the_text->SetText(message);
    CancelCalls("HideMessage");
    CallLater("HideMessage", time);
    if (showing) return;
    anim->SetBool("show", true);
    showing = true;
}
void UIMessageBar::HideMessage() {
    anim->SetBool("show", false);
    showing = false;
}
// Plays an animation of its own: it neither sets showing nor schedules HideMessage, but it writes
// into the same text as the messages.
void UIMessageBar::ShowSignpost() {
    the_text->SetText(ScriptLocalization::Get("I_clear"));
    anim->SetTrigger("show_signpost");
}

void TextTalkWrapper::ShowTextTalk(std::string content) {
    // Without a canvas the words are dropped.
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTextTalk(object(), std::move(content), 2.5f, 1, 0);
}
