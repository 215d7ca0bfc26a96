#include "game/game.h"

// Fits the title's row of buttons to the canvas. What it sizes are their touch areas; their faces keep their size.
class UITitleLayout : public Behaviour {
public:
    void EveryFrame() override;
    int ButtonCount() const;

private:
    Vec2 lastCanvasSize;
};

CLASS(UITitleLayout, Behaviour) { PATHS("button_bar"); }

int UITitleLayout::ButtonCount() const {
    int count = 0;
    for (int i = 0; const Ref<Object> button = Find("button_bar")->Child(i); ++i) count += button->ActiveSelf();
    return count;
}

void UITitleLayout::EveryFrame() {
    const Vec2 canvas = GetInParents<Canvas>()->Size();
    if (std::exchange(lastCanvasSize, canvas) == canvas) return;
    // The name would be cut off in a window that is hardly wider than high.
    if (const Ref<Object> name = FindObject("letters")) name->SetLocalScale(std::min(1.f, canvas.x / canvas.y * .88f));
    const Ref<Object> bar = Find("button_bar");
    const Ref<LayoutGroup> row = bar->Get<LayoutGroup>();
    Vec2 button{250, 125};
    row->spacing.x = 80;
    row->left = row->right = 0;
    if (canvas.x < 1280) {
        const int count = std::max(ButtonCount(), 1);
        const float share = Clamp01((canvas.x - 800) / 480);
        row->spacing.x = Lerp(count == 2 ? 15.f : 5.f, 80.f, share);
        row->left = row->right = std::trunc(Lerp(count == 2 ? 145.f : 130.f, 185.f, share));
        button.x = (canvas.x - 2 * row->left - row->spacing.x * float(count - 1)) / float(count);
    }
    for (int i = 0; i < bar->ChildCount(); ++i) bar->Child(i)->Get<Place>()->SetSize(button);
}
