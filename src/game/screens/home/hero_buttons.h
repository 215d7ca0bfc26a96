// The buttons below a hero, a skin or a pet: take it, or get it first.
#pragma once

#include "game/windows/next_offer.h"

class RGMountController;
class UIChoseHero;

class UIBtnMaskDown : public Behaviour {
public:
    int char_index = 0, skin_index = 0;  // the latter also of pets
    int mode = 1;                        // UIChoseHero::emMode
    bool skin_mode = false;
    Ref<Object> btn_confirm, btn_levelup, share_icon, tryTicket;
    Ref<Text> text_levelup_1, text_levelup_2;  // what it does, and the price
    Ref<Text> text_confirm;
    Ref<Text> text_next;  // what the next level brings, below its price
    Ref<UIChoseHero> ui_chose_hero;
    Ref<Text> tryTicketText;
    NextOffer next_offer;
    bool tryMode = false;  // what is locked would be played with a ticket, for one run

    void WhenCreated() override;
    void ShowBtnChar(int hero);
    void ShowBtnCharSkin(int hero, int skin);
    void ShowBtnPet(int pet);
    void ShowBtnMech(Ref<RGMountController> mech, int index, bool materialEnough);
    void ReSetMashDown();
    bool ShowTryTicket(bool heroUnlock, bool skillUnlock);
    void SetTextFont(bool isChargingPoint);       // an amount of money needs other letters in some languages
    static std::string TransValueToId(int hero);  // the hero's product
    static std::string SkillProduct(int hero, int skill);
    static std::string SkinProduct(int hero, int skin);
    static int SkillPrice(int hero, int skill);  // in gems; 0: for money; -1: only from a blueprint
    bool IsBtnLevelupActive() const { return btn_levelup->Active(); }
    bool IsBtnConfirmActive() const { return btn_confirm->Active(); }
    void BtnLevelUp();

    void UnLockRole(int hero);
    void UnLockCharSkin(int hero, int skin);
    // For a question that a layout may put before gems are spent on one of these heroes, or on their second skin.
    void UnLockRole5(bool value) { UnLockForGems(value, 5); }
    void UnLockRole6(bool value) { UnLockForGems(value, 6); }
    void UnLockRole7(bool value) { UnLockForGems(value, 7); }
    void UnLockRole9(bool value) { UnLockForGems(value, 9); }
    void UnLockRole11(bool value) { UnLockForGems(value, 11); }
    void UnLockCharSkin6(bool value) { UnLockSkinForGems(value, 6); }
    void UnLockCharSkin7(bool value) { UnLockSkinForGems(value, 7); }
    void UnLockCharSkin8(bool value) { UnLockSkinForGems(value, 8); }
    void UnLockCharSkin9(bool value) { UnLockSkinForGems(value, 9); }
    void UnLockCharSkin10(bool value) { UnLockSkinForGems(value, 10); }
    void UnLockCharSkin11(bool value) { UnLockSkinForGems(value, 11); }

private:
    void UnLockForGems(bool value, int hero);
    void UnLockSkinForGems(bool value, int hero);
    void Offer(const std::string& term, int gems);
    void OfferForMoney(const std::string& term, const std::string& product);
};
