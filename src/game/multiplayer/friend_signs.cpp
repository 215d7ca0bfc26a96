// The friends' faces in the HUD: a sign on each from whom nothing comes any more, and on each who waits for the next level. Whoever has
// left is named; if that was where there is no HUD, as in a talent's choice, in the next level.
#include "game/data/saves/battle_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"

class FriendSigns : public Behaviour {
public:
    void EveryFrame() override {
        const Ref<NetControllerManager> players = NetControllerManager::Inst();
        if (!players->gone.empty() && !Scene::Loading()) NameWhoLeft(std::exchange(players->gone, {}));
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
    void NameWhoLeft(const std::vector<std::string>& heroes) {
        std::string lines;
        for (const std::string& hero : heroes)
            lines += (lines.empty() ? "" : "\n") + Format(ScriptLocalization::Get("multi/friend_left"), {hero});
        GetInParents<UICanvas>(true)->ShowTempMessage(lines, 3, false);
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
