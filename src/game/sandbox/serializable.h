// What a component of a placed thing implements to be kept in a map.
#pragma once

#include "game/sandbox/sandbox_maps.h"

class ISandboxSerializable {
public:
    using Datas = SandboxObjectData::Datas;

    virtual ~ISandboxSerializable() = default;
    virtual Datas GetSerializedData() = 0;  // its own key; empty if it has nothing to store
    // False if its key is absent. A value that can't be read may raise an error: the thing is then left out of the scene.
    virtual bool SetSerializedData(const Datas& dic) = 0;
};
