#pragma once

struct RGCompiledSetting {
    static constexpr bool show_QRcode = false;  // on shared pictures
};
