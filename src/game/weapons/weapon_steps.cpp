// Small steps that many kinds of weapon take alike.
#include "game/hud/hud_canvas.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

// A gun_point still at exactly zero counts as unplaced and takes the sprite's "muzzle" mark. Any
// other position is kept, and without a picture nothing moves.
void RGWeapon::PlaceMuzzle() {
    if (gun_point && gun_point->LocalPosition() == Vec2())
        if (const Sprite sprite = Picture()) gun_point->SetLocalPosition(sprite.Mark("muzzle"));
}

void RGWeapon::Trigger(std::string_view name) {
    if (anim) anim->SetTrigger(name);
}

void RGWeapon::SetGrey(bool grey) {
    if (const Ref<SpriteRenderer> picture = PictureRenderer()) picture->material.Switch("GRAY_ON", grey);
}

void RGWeapon::PlaySound(Sound sound) { RGMusicManager::GetInstance()->PlayEffect(sound); }

// The source gets the sound even while effects are off; only the playing depends on open_effect.
// StopHum stops this same source.
void RGWeapon::Hum(Sound sound) {
    const Ref<SoundSource> source = Get<SoundSource>();
    if (!source) return;
    source->sound = sound;
    if (RGMusicManager::GetInstance()->open_effect) source->Play();
}
void RGWeapon::StopHum() {
    if (const Ref<SoundSource> source = Get<SoundSource>()) source->Stop();
}

void RGWeapon::Say(const std::string& text) {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (canvas && controller) canvas->ShowTextTalk(controller->object(), text, 2.5f, 1, 0);
}

// Without a controller nothing is affordable, not even at a cost of zero.
bool RGWeapon::Affordable() { return controller && controller->attribute()->energy() >= consume; }

void RGWeapon::SpendAnyway() {
    if (controller) controller->attribute()->RestoreEnergy(-consume, false, false);
}
void RGWeapon::SpendOrRefuse() {
    SpendAnyway();
    if (!Affordable()) Refuse();
}

// Folds a share of the second bullet into the first. Both parts are cut to whole numbers: a share
// of .5 of 7 damage adds 3. Without a second entry in bulletsInfo, at(1) throws.
DamageInfo RGWeapon::CombinedHit(float share) {
    DamageInfo hit = GetDamageInfo(0);
    hit.critic += int(share * float(bulletsInfo.at(1).critic));
    return hit.AddDamage(int(share * float(GetDamageInfo(1).damage)));
}

std::string RGWeapon::RangeText(int from, int to) { return std::to_string(from) + "~" + std::to_string(to); }

// The second value is a spread on top of the first: damageFinal 4 with damageFinal2 3 reads "4~7".
std::array<std::string, 4> RGWeapon::RangeTexts() {
    return {RangeText(damageFinal(), damageFinal() + damageFinal2()), std::to_string(consume),
            RangeText(criticalFinal(), criticalFinal() + criticalFinal2()), std::to_string(deviation)};
}
