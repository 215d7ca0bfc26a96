/*
 * Chooses the hero in the player's place and makes the room ready to play. WhenStarted checks
 * whether a choice is offered and otherwise schedules Choose, which fills in the run's indexes,
 * wakes one figure, turns the others down, gives him a pet and brings up the controls.
 */
#include "game/characters/controller.h"
#include "game/companions/pet_controller.h"
#include "game/data/battle_data.h"
#include "game/foundation/game_process.h"
#include "game/foundation/game_scene_manager.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/room_dressing.h"

// Takes the Knight as soon as the room is there, as long as nothing in it lets the player choose.
class KnightAtOnce : public Behaviour {
public:
    void WhenStarted() override;
    void Choose();
};

CLASS(KnightAtOnce, Behaviour) { METHODS(Choose); }

void KnightAtOnce::WhenStarted() {
    const Ref<Object> canvas = FindObject("/Canvas");
    // With ui_chose on the canvas the player chooses himself; without a canvas there is nothing to
    // set up.
    if (!canvas || canvas->Find("ui_chose")) return;
    UNBUILT("choosing a hero");
    // Found by its name, so Choose has to stay listed in METHODS above.
    CallLater("Choose", .6f);
}

void KnightAtOnce::Choose() {
    const Ref<Object> figure = FindObject("/characters")->Find("c00");
    const Ref<RGController> hero = figure->Get<RGController>();
    BattleData& run = BattleData::data();
    run.playerIndex = run.skinIndex = run.skillIndex = 0;
    figure->name = "p1";
    figure->Find("talk")->SetActive(false);
    if (const Ref<RoomBlackArea> dark = FindOfType<RoomBlackArea>()) dark->DoWhite();
    const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance();
    scene->controller = hero;
    hero->GetChose();
    // The search returns the chosen hero as well, so he has to be left out.
    for (const Ref<RGController>& other : FindAllOfType<RGController>())
        if (!(other == hero)) other->NotChose(), other->GrayBack();
    if (const Ref<Object> pet = FindObject("/pet")) {
        pet->SetActive(false);
        scene->pet = pet;
        // The pet of the room stays behind, switched off, as the scene's pattern. It gives up its
        // name so that the copy alone is called "pet".
        pet->name = "pet_proto";
        const Ref<RGPetController> own = Clone(pet, pet->Position())->Get<RGPetController>();
        own->object()->name = "pet";
        // The copy was taken from an object already switched off, so it has to be switched on
        // itself.
        own->object()->SetActive(true);
        own->master_tf = figure;
        own->awake = true;
        own->Scout();
    }
    if (const Ref<Object> buttons = FindObject("/Canvas_world/hero_btn")) buttons->SetActive(false);
    // Set before UpdateCoin, so that the display starts from zero.
    RGGameProcess::Inst()->coin_value = 0;
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    canvas->UpdateCoin();
    canvas->anim->SetBool("show", true);
    canvas->SetUpJoyController();
}
