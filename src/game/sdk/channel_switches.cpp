/*
 * Decides which parts of a screen show, and how they look, from the build's branch, its channel,
 * SDK tags and the language. Holds answers a named condition, ConfigValid can turn that answer
 * round, and the components apply it, or a direct question to ChannelConfig, to their own object
 * when it is created or started. The tables at the end name the enum values and fields that belong
 * to each type.
 */
#include "game/sdk/channel_switches.h"

#include "game/foundation/content/channels.h"
#include "game/foundation/language/language_util.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/sdk_config.h"

using emChannelConfig = ShowInChannelConfig::emChannelConfig;

static bool Holds(emChannelConfig config) {
    using enum emChannelConfig;
    using Build = ChannelConfig;
    // There is no default, so a compiler can warn of an enum value without a case. A number
    // outside the enum falls through to false, which inverse then turns into true.
    switch (config) {
        case IntelReleaseBranch: return Build::IntlRelease();
        case TapTapBranch: return Build::TapTap();
        case FN4399Branch: return Build::Fn4399();
        case BrightlineBranch: return Build::Brightline();
        case TapTap: return Build::IsTapTap();
        case KtPlay: return Build::HasKTPlay();
        case OPPO: return Build::IsOPPO();
        case HasBBS: return Build::HasBBS();
        case UseTolvaAccount: return Build::UseTolvaAccount();
        case Overseas: return Build::IntlRelease() || Build::IsBazaar() || Build::IsHuaWeiOutseas();
        case SdkBridge: return Build::TapTap() || Build::Brightline();
        // IsTapTap compares the channel's name while TapTap asks for the branch, so a TapTap build
        // counts here only if its channel is not named TapTap.
        case NativeAndroid: return Build::Brightline() || Build::Fn4399() || (Build::TapTap() && !Build::IsTapTap());
        case CloudSave: return Build::HasCloudSave();
        case GamePop: return Build::IsGamePop();
        case ChineseLanguage: return LanguageUtil::IsChineseStrong();
        // Holds in no build, so an entry with inverse set applies in every one.
        case iOS: return false;
        case ChineseSensitive: return LanguageUtil::IsChineseSensitive();
        case Mainland: return LanguageUtil::IsChinaMainland();
        case Bazaar: return Build::IsBazaar();
        case HuaWeiOverseas: return Build::IsHuaWeiOutseas();
    }
    return false;
}
// Unequal booleans act as an exclusive or: true with inverse gives false, false with inverse gives
// true.
bool ShowInChannelConfig::ConfigValid(emChannelConfig config, bool inverse) { return Holds(config) != inverse; }

// An empty list matches nothing: ShowInChannel then hides its object, and HideInChannel shows it.
static bool HereIsOneOf(const std::vector<emChannel>& channels) { return std::any_of(channels.begin(), channels.end(), ChannelConfig::Is); }

class ShowInChannel : public Behaviour {
public:
    std::vector<emChannel> showChannels;

    void WhenStarted() override { object()->SetActive(HereIsOneOf(showChannels)); }
};

class HideInChannel : public Behaviour {
public:
    std::vector<emChannel> hideChannels;

    void WhenStarted() override { object()->SetActive(!HereIsOneOf(hideChannels)); }
};

// Two stores want the makers' number on the screen.
class PhoneNumberVisibility : public Behaviour {
public:
    void WhenStarted() override { object()->SetActive(HereIsOneOf({emChannel::OPPO, emChannel::MeiZu})); }
};

class VisibleWithTag : public Behaviour {
public:
    emSdkTag sdkTag{};

    void WhenCreated() override { object()->SetActive(SdkTagUtil::HasTag(sdkTag)); }
};

// One possible look, worn when channelConfig holds after inverse is applied.
struct ChannelSprite {
    emChannelConfig channelConfig{};
    bool inverse = false;
    Sprite sprite, parentSprite;
    Colour IconColor = Colour::white;
};

// A button's icon and face by the build; of several that hold, the last counts.
class SpriteWithChannel : public Behaviour {
public:
    std::vector<ChannelSprite> channelSprites;

    void WhenCreated() override {
        for (const ChannelSprite& entry : channelSprites)
            if (ShowInChannelConfig::ConfigValid(entry.channelConfig, entry.inverse)) Wear(entry);
    }

private:
    // Assigns sprites without asking whether they are set, so an entry with a blank parentSprite
    // also blanks the parent's Image.
    void Wear(const ChannelSprite& entry) {
        // An Image goes before a SpriteRenderer, and only the Image takes IconColor.
        if (const Ref<Image> image = Get<Image>())
            image->sprite = entry.sprite, image->colour = entry.IconColor;
        else if (const Ref<SpriteRenderer> picture = Get<SpriteRenderer>())
            picture->sprite = entry.sprite;
        if (const Ref<Object> parent = object()->Parent(); parent && parent->Get<Image>())
            parent->Get<Image>()->sprite = entry.parentSprite;
    }
};

struct ChannelTextInfo {
    emChannel channel{};
    std::string text;
};

class ChannelText : public Behaviour {
public:
    std::vector<ChannelTextInfo> infos;

    void WhenStarted() override {
        // Stops at the first entry that can be applied, unlike SpriteWithChannel. With no match,
        // or no Text, the object stays as it is.
        for (const auto& [channel, words] : infos)
            if (ChannelConfig::Is(channel) && Get<Text>()) return Get<Text>()->SetText(words);
    }
};

// Gives a thing another picture, or other clips, in one branch.
class ChannelDecorator : public Behaviour {
public:
    // Hides the global emChannel inside this class: the values here are branches, not shops. A
    // renamed value must change in ChannelValid and in the DecoratedBranch table too.
    enum class emChannel { None, IntlRelease, TapTap, Brigthline, FN4399 };
    Sprite skin;
    Controller skin_controller;
    emChannel channel = emChannel::None;

    bool ChannelValid() const {
        switch (channel) {
            case emChannel::IntlRelease: return ChannelConfig::IntlRelease();
            case emChannel::TapTap: return ChannelConfig::TapTap();
            case emChannel::Brigthline: return ChannelConfig::Brightline();
            case emChannel::FN4399: return ChannelConfig::Fn4399();
            // None ends here, so a decorator left at its default changes nothing.
            default: return false;
        }
    }
    void WhenStarted() override {
        if (!ChannelValid()) return;
        // Clips and picture are independent: each is replaced only if it is set and the object has
        // the component to take it.
        if (skin_controller && Get<Animator>()) Get<Animator>()->SetController(skin_controller);
        if (skin && Get<SpriteRenderer>()) Get<SpriteRenderer>()->sprite = skin;
    }
};

// A new condition needs its name here, in the header's enum, and a case in Holds.
ENUM(emChannelConfig) {
    VALUES(IntelReleaseBranch, TapTapBranch, FN4399Branch, BrightlineBranch, TapTap, KtPlay, OPPO, HasBBS, UseTolvaAccount, Overseas);
    VALUES(SdkBridge, NativeAndroid, CloudSave, GamePop, ChineseLanguage, iOS, ChineseSensitive, Mainland, Bazaar, HuaWeiOverseas);
}
using DecoratedBranch = ChannelDecorator::emChannel;
ENUM(DecoratedBranch) { VALUES(None, IntlRelease, TapTap, Brigthline, FN4399); }
RECORD(ChannelSprite) { FIELDS(channelConfig, inverse, sprite, parentSprite, IconColor); }
RECORD(ChannelTextInfo) { FIELDS(channel, text); }
CLASS(ShowInChannelConfig, Behaviour) { FIELDS(config, inverse); }
CLASS(ShowInChannel, Behaviour) { FIELDS(showChannels); }
CLASS(HideInChannel, Behaviour) { FIELDS(hideChannels); }
CLASS(PhoneNumberVisibility, Behaviour) {}
CLASS(VisibleWithTag, Behaviour) { FIELDS(sdkTag); }
CLASS(SpriteWithChannel, Behaviour) { FIELDS(channelSprites); }
CLASS(ChannelText, Behaviour) { FIELDS(infos); }
CLASS(ChannelDecorator, Behaviour) { FIELDS(skin, skin_controller, channel); }
