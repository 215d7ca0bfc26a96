// The mechs that the engineer can build, and their better forms.
#pragma once

#include "game/game.h"

// The one component of the template "mech_infos".
class MechInfos : public Behaviour {
public:
    struct MaterialInfo {
        Template material;
        int count = 0;
    };
    struct MechInfo {
        using MaterialInfo = MechInfos::MaterialInfo;

        std::string name;       // of its template, and its term
        std::string unlockKey;  // of a blueprint; empty: known from the start
        Sprite sprite;
        int maxHp = 0, defence = 0;
        float speed = 0;
        std::vector<MaterialInfo> materials;  // that building it takes
        bool isHidden = false;                // until its blueprint is found
    };
    std::vector<MechInfo> mechInfos;

    static const MechInfos& info();
    const MechInfo* GetMechInfo(const std::string& mechName) const;  // none if there is none
};

// Its mount has a better form, which the seller offers.
class MechUpdate : public Behaviour {
public:
    Template updatedMountPrefab;

    void UpdateMount();  // the rider changes over
};
