// Small services without a state of their own.
#pragma once

#include "game/game.h"

struct Utility {
    static std::int64_t GetTimeNow();  // milliseconds since 1970, by the device's clock as it shows
    static std::int64_t NowMillisecond() { return GetTimeNow() + 62'135'596'800'000; }  // since the first day of the year 1

    // Bits n1 to n2 - 1, counted from the highest one.
    static std::uint32_t getIntegerSomeBit(std::uint32_t value, int n1, int n2) {
        return value << (n1 & 31) >> (n1 & 31) >> ((32 - n2) & 31);
    }
    static std::uint32_t getIntegerSomeBit_FromLow(std::uint32_t value, int n1, int n2) {
        return getIntegerSomeBit(value, 32 - n2, 32 - n1);
    }
    static std::uint32_t getUint64SomeBit(std::uint64_t value, int n1, int n2) {
        return std::uint32_t(value << (n1 & 63) >> (n1 & 63) >> ((64 - n2) & 63));
    }
    static std::int64_t getIntegerSomeBit64_FromLow(std::int64_t value, int n1, int n2) {
        const int above = (64 - n2) & 63;
        return std::int64_t(std::uint64_t(value) << above >> above >> (n1 & 63));
    }
    static bool GetBit(int mask, int index) { return mask >> (index & 31) & 1; }
    static void SetBit(int& mask, int index) { mask |= int(1u << (index & 31)); }

    // Into the buffer from `index` on, and out of it; the lowest byte first. Beyond its end they raise an error.
    static void WriteCharToBuffer(char16_t value, std::string& buffer, int index) { Put(std::uint8_t(value), buffer, index); }
    static void WriteBoolToBuffer(bool value, std::string& buffer, int index) { Put(std::uint8_t(value), buffer, index); }
    static void WriteInt16ToBuffer(std::int16_t value, std::string& buffer, int index) { Put(std::uint16_t(value), buffer, index); }
    static void WriteUInt16ToBuffer(std::uint16_t value, std::string& buffer, int index) { Put(value, buffer, index); }
    static void WriteInt32ToBuffer(std::int32_t value, std::string& buffer, int index) { Put(std::uint32_t(value), buffer, index); }
    static void WriteUInt32ToBuffer(std::uint32_t value, std::string& buffer, int index) { Put(value, buffer, index); }
    static void WriteInt64ToBuffer(std::int64_t value, std::string& buffer, int index) { Put(std::uint64_t(value), buffer, index); }
    static void WriteUInt64ToBuffer(std::uint64_t value, std::string& buffer, int index) { Put(value, buffer, index); }
    static std::int16_t GetShortFromBuffer(const std::string& buffer, int beginLen) { return std::int16_t(Take(buffer, beginLen, 2)); }
    static std::uint16_t GetUint16FromBuffer(const std::string& buffer, int beginLen) { return std::uint16_t(Take(buffer, beginLen, 2)); }
    static std::int32_t GetIntFromBuffer(const std::string& buffer, int beginLen) { return std::int32_t(Take(buffer, beginLen, 4)); }

    static float EvaluatePointToLine(Vec2 p, Vec2 a, Vec2 b) { return a.y * b.x - a.x * b.y + (a.x - b.x) * p.y + (b.y - a.y) * p.x; }
    static float DistanceFromPointToLine(Vec2 p, Vec2 a, Vec2 b) { return std::abs(EvaluatePointToLine(p, a, b)) / Distance(a, b); }
    static bool IsPointInTriangle(Vec2 p, Vec2 a, Vec2 b, Vec2 c);
    static bool IsCircleIntersectLineSeg(Vec2 centre, float radius, Vec2 a, Vec2 b);
    // The fan opens by theta (radians) around the way from its apex to the middle of its arc.
    static bool IsCircleIntersectFan(Vec2 centre, float radius, Vec2 apex, Vec2 arc, float theta);
    // The rectangle lies around its middle and reaches as far as to each of the two sides.
    static bool IsCircleIntersectRectangle(Vec2 centre, float radius, Vec2 middle, Vec2 side1, Vec2 side2);
    static bool isCollisionWithCircle(Vec2 a, Vec2 b, float r1, float r2) { return Distance(a, b) <= r1 + r2; }
    static float Vec2ToAngle(Vec2 v) { return std::atan2(v.y, v.x) * 57.29578f; }
    static Vec2 AngleToVec2(float angle) { return {std::cos(angle * .017453292f), std::sin(angle * .017453292f)}; }

    static std::string GetMD5HashFromFile(const std::string& fileName);  // empty for a missing file
    static std::string GetMD5HashFromString(const std::string& text);

private:
    template <class T> static void Put(T value, std::string& buffer, int index) {
        for (std::size_t i = 0; i < sizeof value; ++i) buffer.at(std::size_t(index) + i) = char(std::uint64_t(value) >> 8 * i);
    }
    static std::uint32_t Take(const std::string& buffer, int index, int bytes) {
        std::uint32_t value = 0;
        for (int i = 0; i < bytes; ++i) value |= std::uint32_t(std::uint8_t(buffer.at(std::size_t(index + i)))) << 8 * i;
        return value;
    }
};

// Tells every frame who is near.
class OverlapCircleCastBehavior : public Behaviour {
public:
    std::string layerName;
    float castRadius = 1;
    Event<void(int, std::span<const Ref<Collider>>)> onColliderUpdate;
    void EveryFrame() override;

private:
    std::array<Ref<Collider>, 16> _colliderCache;
};

struct AnimeUtil {
    static void SetImageColor(const Ref<Image>& image, Colour color) { image->colour = {color.r, color.g, color.b, image->colour.a}; }
    static void SetImageAlpha(const Ref<Image>& image, float alpha) { image->colour.a = alpha; }
    static void SetSpriteAlpha(const Ref<SpriteRenderer>& picture, float alpha) { picture->colour.a = alpha; }
    static void AlphaTween(const Ref<SpriteRenderer>& picture, float targerAlphaVal, float durTime, engine::Ease easeType);
    // Hears how far it is, each frame; the last value is 1 or a little more.
    static Routine Animation(float animeTime, std::function<void(float)> percentageHandler);
    static Routine AnimationRealTime(float animeTime, std::function<void(float)> percentageHandler);  // each physics step
};

// Ways from one value to another: (start, end, how far).
struct EasingFunction {
    enum class Ease {
        EaseInQuad,
        EaseOutQuad,
        EaseInOutQuad,
        EaseInCubic,
        EaseOutCubic,
        EaseInOutCubic,
        EaseInQuart,
        EaseOutQuart,
        EaseInOutQuart,
        EaseInQuint,
        EaseOutQuint,
        EaseInOutQuint,
        EaseInSine,
        EaseOutSine,
        EaseInOutSine,
        EaseInExpo,
        EaseOutExpo,
        EaseInOutExpo,
        EaseInCirc,
        EaseOutCirc,
        EaseInOutCirc,
        Linear,
        Spring,
        EaseInBounce,
        EaseOutBounce,
        EaseInOutBounce,
        EaseInBack,
        EaseOutBack,
        EaseInOutBack,
        EaseInElastic,
        EaseOutElastic,
        EaseInOutElastic
    };
    using Function = std::function<float(float start, float end, float value)>;
    static Function GetEasingFunction(Ease ease);  // none for anything else
};

// The component found on an object, for whoever asks again and again.
template <class Key, class T> class SingleCache {
public:
    Ref<T> GetCache(const Ref<Key>& key) {
        if (!key || !(key == cacheKey)) cacheKey = key, cacheValue = key ? key->template Get<T>() : Ref<T>();
        return cacheValue;
    }

private:
    Ref<Key> cacheKey;
    Ref<T> cacheValue;
};
template <class T> using SceneObjectSingleCache = SingleCache<Object, T>;
template <class T> using ComponentSingleCache = SingleCache<Component, T>;

// The same for many at once.
template <class Key, class T> class MultiCache {
public:
    Ref<T> GetCache(const Ref<Key>& key) {
        const auto [at, added] = cacheDic.try_emplace(key);
        if (added && key) at->second = key->template Get<T>();
        return at->second;
    }
    bool hasCach(const Ref<Key>& key) const {
        const auto at = cacheDic.find(key);
        return at != cacheDic.end() && at->second;
    }
    void ClearCache() { cacheDic.clear(); }

private:
    std::unordered_map<Ref<Key>, Ref<T>, ByIdentity, ByIdentity> cacheDic;
};
template <class T> using SceneObjectMultiCache = MultiCache<Object, T>;
template <class T> using ComponentMultiCache = MultiCache<Component, T>;
