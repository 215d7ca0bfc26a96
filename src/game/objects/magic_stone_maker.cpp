#include "game/data/saves/player_save_data.h"
#include "game/dungeon/room.h"
#include "game/game.h"

// Sets down the magic stone that the last boss guarded, in the middle of its room.
class MagicStoneMaker : public Behaviour {
public:
    std::vector<Template> object_list;  // by the stored "magic_stone_index"

    void WhenStarted() override {
        // An index that no boss writes must not leave the run without its end.
        const int index = PlayerSaveData::magic_stone_index;
        const Template& model = object_list.at(index >= 0 && index < int(object_list.size()) ? std::size_t(index) : 0);
        const Ref<Object> stone = Clone(model, object());
        // Players who saw another last boss, or none, have another colour. The stone's number comes from its name.
        stone->name = "magic_stone";
        stone->SetLocalPosition(RGRoomX::middle);
    }
};

CLASS(MagicStoneMaker, Behaviour) { FIELDS(object_list); }
