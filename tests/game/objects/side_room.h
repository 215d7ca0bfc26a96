// The hall with a HUD, so that a test reads what the player would.
#pragma once

#include "game/bullets/prefab_pool.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/labels.h"
#include "game/objects/item_interface.h"
#include "game/objects/talk.h"
#include "game/weapons/hand.h"
#include "hall.h"

// Tests place things at `spot`, walk the hero there and press, then read the label, the speech
// bubbles and the coins.
class SideRoom : public Hall {
protected:
    void SetUp() override {
        Hall::SetUp();
        PrefabPool::Inst()->ClearAllUsing();
        // Counted before anything of the test is made, so an error logged from here on makes
        // TearDown fail the test.
        errors = ErrorsLogged();
        // Fresh saves come before the canvases and the first frames, so no test sees what another
        // one bought or learnt.
        ItemData::SetData(std::make_shared<ItemData>());
        StatisticData::SetData(std::make_shared<StatisticData>());
        for (const char* canvas : {"Canvas_world", "Canvas"}) Clone(ResourcesUtil::Load(canvas))->name = canvas;
        coins() = 0;
        Run(.1);
    }
    void TearDown() override { EXPECT_EQ(ErrorsLogged(), errors); }

    static constexpr Vec2 spot{30, 0}, far_away{0, 0};
    // Returns a reference, so tests set the purse by assigning to it.
    static int& coins() { return RGGameProcess::Inst()->coin_value; }
    static Ref<Object> Place(const std::string& what) {
        const Ref<Object> made = Put(what, spot);
        Run(.1);
        return made;
    }
    void Approach(Vec2 place = spot) {
        // Going away first makes each approach a new arrival, even if he already stands there;
        // focus can depend on that.
        WalkTo(far_away);
        WalkTo(place - Vec2{0, .7f});
    }
    void Press(int times = 1) {
        while (times-- > 0) hero->TriggerItem();
    }
    void Deal() { Approach(), Press(2); }  // hears the offer, and takes it
    void Arm(const std::string& weapon) {
        hero->SetWeapon(Put(weapon, far_away)->Get<RGWeapon>());
        Run(.1);
    }

    static std::string Label() { return UICanvas::GetInstance()->object_tap->Find("Text")->Get<Text>()->text; }
    static bool Said(const std::string& term) {
        // Any bubble still up counts, so a test that hears the same words twice must let time pass
        // in between.
        for (const Ref<UITextInfo>& bubble : FindAllOfType<UITextInfo>())
            if (bubble->the_text->text == Talk::Words(term)) return true;
        return false;
    }
    // What lies about and could be taken.
    template <class T> static std::vector<Ref<T>> Lying() {
        std::vector<Ref<T>> found = FindAllOfType<T>();
        // Leaves out what has no enabled collider, and what a character carries.
        std::erase_if(found, [](const Ref<T>& one) {
            const Ref<Collider> reach = one->template Get<Collider>();
            return !reach || !reach->Enabled() || one->template GetInParents<RGBaseController>();
        });
        return found;
    }

private:
    int errors = 0;
};
