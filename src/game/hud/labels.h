// What is written into the world for a moment, and the messages on the screen.
#pragma once

#include "game/bullets/prefab_pool.h"
#include "game/foundation/lists/item_kinds.h"

// A label above somebody, which adds up the numbers that come while it is shown.
class CountingLabel : public Behaviour {
public:
    int text_value = 0;
    Ref<Animator> anim;
    Ref<Object> target;              // it stays above it
    float offset = 0;                // units
    std::vector<Colour> color_list;  // 0 words, 1 damage and health, 2 energy, 3 coins, 5 armour

    void ShowTextHurt(Ref<Object> target, int value, float offset);
    virtual void AddHurtValue(int value) = 0;
    virtual void AddValue(int value, float time) = 0;
    void ShowTextEnergy(int value);
    void ShowTextCoin(int value);
    void ShowTextHp(int value);
    void ShowTextArmor(int value);

protected:
    virtual Ref<Text> Label() const = 0;
    void Tint(int colour);
    void EndAfter(float time);  // anew
    void Trigger(const char* name);
    void Follow();
};

// A number, a hint or somebody's words. At its end it flies off and goes back to the pool.
class UITextInfo : public CountingLabel, public IPrefabPoolObject {
public:
    Ref<Text> the_text;
    Ref<Image> the_img;

    void WhenCreated() override;
    void AfterFrames() override;
    void OnTaken() override;

    void AddHurtValue(int value) override;
    void AddValue(int value, float time) override;
    void ShowTextInfo(const std::string& text, float time);
    void ShowTextItem(Sprite sprite, Sprite flag, const std::string& text, float time);
    void ShowBuff(Ref<Object> target, Sprite sprite, float offset, float duration);
    void ShowPickable(Ref<Object> target, emItemType kind, const std::string& name, int count, Sprite icon, Sprite flag, float flag_angle,
                      float offset, float duration);
    void ShowTalk(Ref<Object> target, const std::string& text, float offset, float time);
    void ShowTalk(Ref<Object> target, const std::string& text, float offset, float time, Colour colour);
    void ChangeTalk(const std::string& text, float time);
    void ChangeTalk(const std::string& text, float time, Colour colour);
    void EndShowTime();
    void DestroySelf();
    Routine FadeOut(float time);

private:
    Ref<Text> Label() const override { return the_text; }
    void Write(const std::string& text);
    void Picture(Sprite icon, Sprite flag, float flag_angle = 0);
    Ref<Object> plate;  // behind somebody's words
};

// A twin that isn't pooled, for templates that bring their own.
class UILabelInfo : public CountingLabel {
public:
    Ref<Text> title;
    Ref<Image> icon;

    void WhenCreated() override;
    void EveryFrame() override;
    void AddHurtValue(int value) override;
    void AddValue(int value, float time) override;
    void ShowTextInfo(const std::string& text, float time);
    void ShowTalk(Ref<Object> target, const std::string& text, float offset, float time);
    void ChangeTalk(const std::string& text, float time);
    void ShowItemInfo(Sprite sprite, int value);
    void EndShowTime();

private:
    Ref<Text> Label() const override { return title; }
    void Show(const std::string& text, float time);
};

// Names what the hero stands at.
class ObjectLabel : public Behaviour {
public:
    void Put(Vec2 above);
    void AfterFrames() override;

private:
    Vec2 place;  // whence it moves inwards at the edge of the screen
};

// What the numbers of a weapon mean: damage, energy, critical hits, straying.
class WeaponInfoIcon : public Behaviour {
public:
    std::vector<Sprite> icons;
};

// Tells about the weapon or the piece of it that the hero stands at.
class UIItemInfo : public Behaviour {
public:
    Ref<WeaponInfoIcon> weaponInfoIcon;
    int large_font_size = 24, small_font_size = 17;
    std::vector<Sprite> backgrounds;
    Ref<Image> imBackgroud;
    std::array<Ref<Image>, 4> img_list;
    std::array<Ref<Text>, 4> text_list;
    Ref<Text> long_text;

    void WhenCreated() override;
    void SetItemInfo(const std::vector<int>& icons, const std::vector<std::string>& values, int bgIndex);
    void SetItemInfo(const std::string& description, int bgIndex);
    void RefreshBackgroud(int bgIndex);
};

// A line across the screen.
class UIMessageBar : public Behaviour {
public:
    Ref<Animator> anim;
    Ref<Text> the_text;
    bool showing = false;

    void WhenCreated() override;
    void ShowMessage(const std::string& message, float time);
    void HideMessage();
    void ShowSignpost();
};

// Lets a thing speak.
class TextTalkWrapper : public Behaviour {
public:
    void ShowTextTalk(std::string content);
};
