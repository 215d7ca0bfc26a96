// A booth of the museum: its own picture is the frame, its children "bg" and "icon" lie in it, and "lamp" shines on what has been met.
#pragma once

#include "game/game.h"

// The booths' frames, and for each its two edged looks.
class MuseumRes : public Behaviour {
public:
    std::vector<Sprite> boards, edges_normal, edges_badass;

    Sprite GetEdge(Sprite board, int level) const;  // 0 plain, 1 won, 2 won in the hard mode; none for anything else
};

struct Booth {
    Ref<Object> object;

    static float LongerSide(Sprite picture) { return std::max(picture.Size().x, picture.Size().y); }

    Ref<SpriteRenderer> Icon() const { return object->Find("icon")->Get<SpriteRenderer>(); }
    void ShowIcon(Sprite picture, float scale, float angle = 0) const;  // its middle where that of the one before it was
    void FitIcon(Sprite picture, bool isLarge, float angle = 0) const;  // as large as the frame allows
    void Light(bool met) const;                                         // in its colours, or as a silhouette
    void Edge(int level) const;
};
