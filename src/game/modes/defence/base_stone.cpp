/*
 * Takes the stone from its first hit to its end. Each foe that enters costs health, which lives in
 * the run's record and not in the stone, and the bar is redrawn from there. Once less than 1 is
 * left, the run is marked as over, and a timed routine lights the lines, triggers the explosion
 * and opens the ending.
 */
#include "game/modes/defence/base_stone.h"

#include "game/data/saves/battle_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/defence/defence_window.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/screens/run/statement_owed.h"

int& DFMagicStone::hp() { return MapManagerDefence::Record().baseHp; }

void DFMagicStone::WhenCreated() {
    hpBar = Find("hp_bar/bar/hp");
    // The full width is read before UpdateHpBar first scales the bar; read later, a shortened bar
    // would pass for a full one.
    hpBarWidth = hpBar->LocalScale().x;
    UpdateHpBar();
}

void DFMagicStone::UpdateHpBar() {
    // A boss can push the health below zero: 3 left less 5 gives -2, which Clamp turns into an
    // empty bar.
    hpBar->SetLocalScale({Clamp(float(hp()) / DefenceModeData::MaxBaseHp, 0.f, 1.f) * hpBarWidth, hpBar->LocalScale().y});
}

void DFMagicStone::TriggerEnter(Ref<Collider> other) {
    const Ref<RGEController> foe = other->Tag() == "Body_E" ? other->Get<RGEController>() : Ref<RGEController>();
    if (!foe || foe->dead) return;
    // The hit counts first: the death of a wave's last foe saves the run.
    hp() -= foe->isBoss() ? boss_hit : 1;
    foe->Dead(object(), true);
    UpdateHpBar();
    if (hp() >= 1) return;
    Get<Collider>()->SetEnabled(false);
    MagicStoneBroken();
}

void DFMagicStone::MagicStoneBroken() {
    if (std::exchange(isBroken, true)) return;
    BattleData::data().isGameOver = true;
    EndedRun::Remember();

    const Ref<Object> watched = Object::Make("watched", object());
    watched->SetLocalPosition({0, .6f});
    GameUtil::CameraFollower()->targets = {{watched}};
    StartRoutine(Breaking());
}

// The lines light up at 0.5, 0.75, 1 and 1.25 seconds, the explosion is triggered at 2.25, and the
// ending opens at 4.75.
Routine DFMagicStone::Breaking() {
    co_await Seconds{.25f};
    for (int line = 1; line <= 4; ++line) {
        co_await Seconds{.25f};
        Find("magic_stone/line" + std::to_string(line))->Get<Animator>()->SetBool("play", true);
        RGMusicManager::Inst()->PlayEffect(activateClip);
    }
    co_await Seconds{1};
    Find("magic_stone")->Get<Animator>()->SetTrigger("explode");
    co_await Seconds{2.5f};
    UICanvas::GetInstance()->windowDefence->TryShowPlotEnd();
}

void DFMagicStoneExplode::Explode() {
    RGMusicManager::Inst()->PlayEffect(explodeClip);
    Log("explode");
    const Ref<Object> root = Find("piece_root");
    for (std::size_t i = 0; i < sprites.size(); ++i) {
        const Ref<Object> piece = Clone(root->Child(0), root->Position(), {}, root);
        piece->Get<SpriteRenderer>()->sprite = sprites[i];
        const Ref<TrailRenderer> trail = piece->Get<TrailRenderer>();
        // There must be a colour for each sprite, as at() throws on a missing one.
        trail->colour = colors.at(i);
        trail->end_colour = Colour::white;
        piece->SetActive(true);
        // With 8 sprites the pieces fly 45 degrees apart, each 40 units far.
        MoveLocal(piece, Direction(360.f / float(sprites.size()) * float(i)) * 40, 2.5f);
    }
}

CLASS(DFMagicStone, RGItem) {
    FIELDS(activateClip);
    PATHS("hp_bar/bar/hp", "magic_stone/line1", "magic_stone/line2", "magic_stone/line3", "magic_stone/line4");
}
CLASS(DFMagicStoneExplode, Behaviour) {
    FIELDS(sprites, colors, explodeClip);
    METHODS(Explode);
    PATHS("piece_root");
}
