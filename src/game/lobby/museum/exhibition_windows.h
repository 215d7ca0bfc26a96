// The windows that tell of one exhibit.
#pragma once

#include "game/windows/window.h"

class ItemPlant;

// The panel "bg" with a picture; most have a line about it at the foot of the screen.
class ExhibitionWindow : public RGUIWindow {
public:
    void Confirm() override { CloseBtnClick(); }

protected:
    Ref<Text> TextAt(const std::string& path) const { return Find(path)->Get<Text>(); }
    Ref<Image> ImageAt(const std::string& path) const { return Find(path)->Get<Image>(); }
    void ShowPicture(Sprite icon, bool met) const;
    void ShowName(const std::string& path, const std::string& name, int rarity) const;
    void ShowFootLine(const std::string& line) const;
    void Introduce(const std::string& path, const std::string& words, float rise) const;  // the panel rises to make room for them
};

class UIWinodwExhibition : public ExhibitionWindow {
public:
    void ShowWindow(Sprite icon, const std::string& name, const std::string& info, int level);  // level: 0 to 5 stars
};

class UIWinodwExhibitionWeapon : public ExhibitionWindow {
public:
    void ShowWindow(Sprite icon, const std::string& item_id, const std::string& info, bool show_info);

private:
    void Describe(const std::string& item_id) const;
};

class UIWindowExhibitionSkin : public ExhibitionWindow {
public:
    static void ShowWindow(Sprite icon, const std::string& name, const std::string& author, int passTime, bool unlock);
};

class UIWinodwExhibitionPlant : public ExhibitionWindow {
public:
    void ShowWindow(const Ref<ItemPlant>& plant, bool show_info);
};
