// The windows that tell of one exhibit.
#pragma once

#include "game/screens/common/window.h"

class ItemPlant;

inline const Colour silhouette{0, 0, 0, 1};

// A picture, a name and a line below them.
class ExhibitionWindow : public RGUIWindow {
protected:
    void Present(Sprite icon, const std::string& name, const std::string& info, bool met);
};

class UIWinodwExhibition : public ExhibitionWindow {
public:
    void ShowWindow(Sprite icon, const std::string& name, const std::string& info, int level);  // level: 0 to 5 stars
};

class UIWinodwExhibitionWeapon : public ExhibitionWindow {
public:
    void ShowWindow(Sprite icon, const std::string& item_id, const std::string& info, bool show_info);
};

class UIWindowExhibitionSkin : public ExhibitionWindow {
public:
    static void ShowWindow(Sprite icon, const std::string& name, int passTime, bool unlock);
};

class UIWinodwExhibitionPlant : public ExhibitionWindow {
public:
    void ShowWindow(const Ref<ItemPlant>& plant);
};
