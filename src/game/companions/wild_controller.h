// An animal in the dungeon. It trails after a hero whom it sees, and the right weapon to eat tames it for the run.
#pragma once

#include "game/characters/base_controller.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/util/callable_by_message.h"
#include "game/objects/item_interface.h"

class RGWeapon;

// One of the pets that a wild one can be.
struct WildPetRandomInfo {
    emPet PetIndex{};
    int Weight = 0;
    bool NeedUnLockPet = false;  // the third feeding makes it the player's for good
    std::vector<Template> FoodInfos;
    bool IsOpen = true;
};

class RGWildController : public RGBaseController, public ItemInterface, public CallableByMessage {
public:
    std::vector<WildPetRandomInfo> randomInfos;
    emPet pet_idx{};
    std::vector<Template> food_infos;
    bool need_unlock_pet = false;
    Ref<RoleAttribute> role_attribute;
    Ref<SpriteRenderer> body_render;
    Ref<Object> master_tf;      // whom it follows: its home, until it sees the hero
    Ref<Object> the_master_tf;  // its home
    Vec2 move_direction;
    float min_distance = 10;
    float reply_time1 = 4, reply_time2 = 2, this_reply_time = 0;  // it recovers as a pet does
    float scout_rate = 1;
    std::array<Hit, 8> detect_list;
    int lv = 1;  // of its size
    Ref<RGWeapon> target_food;
    float label_height = 1.4f;
    bool has_eat = false;
    int pet_state = 0;  // offers since the hero came near
    std::vector<std::string> hammer_name_list = {"weapon_193", "weapon_191", "weapon_221", "weapon_222", "weapon_296"};

    Ref<RoleAttribute> attribute() override;
    void ItemTrigger(Ref<RGController> hero) override { OnItemTrigger(hero); }
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return true; }
    void WhenCreated() override;
    void WhenStarted() override;
    void EveryStep() override;
    virtual void Scout();
    virtual void RunReflection();
    virtual void EndCycle();
    virtual void FixedRotation();
    virtual void GetHurt(int damage);
    virtual void Escape();
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    virtual void OnItemTrigger(Ref<RGController> hero);

    bool CanEat(const Ref<Object>& food) const;
    void StartEatfood(Ref<Object> food);
    void StopEatfood(Ref<Object> food);
    void Eatfood(Ref<RGWeapon> food);
    static void MoveIn();  // those that were fed often enough are the player's
    void BeSated();        // by a friend's food, too
    bool OffersToPeers(std::string_view method) const override { return method == "BeSated"; }
    void OnSkinChanged(int index);
    void UpgradeWildPet();
    void HitBack();
    void EndHitTrigger() { SetTouchable(true); }

private:
    void DrawPet();
    void Rest();
    void SetTouchable(bool on);
};
