// The shops through which the game reaches its players.
#pragma once

enum class emChannel {
    None,
    OPPO,
    VIVO,
    HuaWei,
    Lenovo,
    JinLi,
    MeiZu,
    CoolPad,
    IQiYi,
    Gourd,
    KuaiShou,
    Xiao7,
    KuaiKan,
    LianYun001,
    GamePop,
    LianYunCPS,
    Pellmar,
    LianYun233,
    Bazaar,
    HuaWeiOutseas,
    All,
};
