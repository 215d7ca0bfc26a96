// Each linker moves one property of a placed thing between the scene and one key of its record.
#pragma once

#include "game/sandbox/serializable.h"
#include "game/sandbox/settable.h"

// A linker that stores one text under one key.
class SerializeLinker : public Behaviour, public ISandboxSerializable {
public:
    Datas GetSerializedData() override;
    bool SetSerializedData(const Datas& dic) override;

private:
    virtual const char* key() const = 0;
    virtual std::string Stored() = 0;  // empty: nothing
    virtual bool Restore(const std::string& text) = 0;
};

class SerializeLinkerSprites : public SerializeLinker {
public:
    Ref<SpriteRenderer> rendererProvider;
    std::vector<Sprite> sprites;

private:
    const char* key() const override { return "spriteIndex"; }
    std::string Stored() override;
    bool Restore(const std::string& text) override;
};

struct SBGravityInfo {
    int force = 0;
    StoredVec3 range{5, 5, 5};  // of a point: z is the radius; of an area: width, height and the force's angle
};

// A force field. It acts in play only; its child "img" shows how far it reaches, and "arrow", if there is one, where it pushes.
class SerializeLinkerGravity : public SerializeLinker, public ISBSettable {
public:
    static constexpr int most_force = 2000;  // beyond that bodies are thrown through walls
    static constexpr float most_reach = 256;

    Ref<Effector> provider;

    void WhenStarted() override;
    std::optional<SBGravityInfo> GetGravityInfo();
    using SerializeLinker::SetSerializedData;
    void SetSerializedData(const SBGravityInfo& field);

    void ShowSettingWindow() override;
    std::vector<SBSetting> GetDatas() override;
    void SetDatas(const std::vector<SBSetting>& datas) override;
    void ItemTrigger(Ref<RGController>) override { ShowSettingWindow(); }
    void SyncItemTrigger(Ref<RGController>, std::string) override { ShowSettingWindow(); }
    std::string GetItemName() override;

private:
    const char* key() const override { return "gravity"; }
    std::string Stored() override;
    bool Restore(const std::string& text) override;

    float angle = 0;  // of an area: its effector forgets it while there is no force
};
