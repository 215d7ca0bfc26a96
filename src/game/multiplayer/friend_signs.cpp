// The friends' faces in the HUD: a sign on each from whom nothing comes any more, and on each who waits for the next level. Whoever has
// left is named; if that was where there is no HUD, as in a talent's choice, in the next level.
#include "game/data/saves/battle_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/labels.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"

class FriendSigns : public Behaviour {
public:
    void EveryFrame() override {
        const Ref<NetControllerManager> players = NetControllerManager::Inst();
        NameWhoLeft(players->gone);
        if (!RGGameInfo::Inst()->isSetUp()) return;
        for (int place = 0; place < object()->ChildCount(); ++place) {
            const Ref<NetPlayerController> player = players->GetNetControllerByIndex(place);
            if (player && !player->isLocalPlayer)
                Show(place, *player);
            else
                object()->Child(place)->SetActive(false);
        }
    }

private:
    // One after the other, and not over the level's number.
    void NameWhoLeft(std::vector<std::string>& heroes) {
        if (heroes.empty() || Scene::Loading()) return;
        const Ref<UICanvas> canvas = GetInParents<UICanvas>(true);
        const Ref<UIMessageBar> bar = canvas->message_bar;
        const bool level_is_named = bar && (bar->showing || !bar->anim->IsState("hidden"));
        if (level_is_named || canvas->Find("temp_message")) return;
        canvas->ShowTempMessage(Format(ScriptLocalization::Get("multi/friend_left"), {heroes.front()}), 3, false);
        heroes.erase(heroes.begin());
    }
    void Show(int place, const NetPlayerController& player) {
        const Ref<Object> bar = object()->Child(place);
        const bool waits = !player.controller && player.battleData->playerIndex >= 0 && Scene::Name() == "Scene_Game";
        if (waits && !bar->ActiveSelf()) {
            const Ref<UICanvas> canvas = GetInParents<UICanvas>(true);
            canvas->ShowTeamInfoBar(place, true);
            canvas->UpdateInfoBarHeroSp(place, player.battleData->playerIndex, std::max(0, player.battleData->skinIndex));
            canvas->UpdateInfoBar(place, 0, 1, 0, 1);
        }
        bar->Find("waits")->SetActive(waits);
        bar->Find("back")->SetActive(!waits);
        bar->Find("silent")->SetActive(player.Silent());
    }
};

CLASS(FriendSigns, Behaviour) {}
