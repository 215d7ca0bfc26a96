/*
 * Fills the windows for sowing a seed and for unlocking a pot, and carries out their buttons.
 * UIPlant clones a row for each saved seed it can load; the row's object name is the seed's name,
 * and OnClick_Plant() reads it back from the chosen toggle. UIWindowPlantPot decides by the pot's
 * index between gems and a store product, and OnPurchase() then unlocks the pot and closes the
 * window.
 */
#include "game/lobby/garden/garden_windows.h"

#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/garden/plant_pot.h"
#include "game/run/music_manager.h"
#include "game/sdk/analytics.h"
#include "game/sdk/purchases.h"
#include "game/windows/cost_rows.h"

// --- Sowing ---

void UIPlant::WhenCreated() {
    RGUIWindow::WhenCreated();
    seedList = Find("seeds_list/view/content");
    trEmpty = Find("empty");
    seedList->GetOrAdd<ToggleGroup>();
    // Child 0 stays hidden as the pattern for the rows, so the real ones begin at child 1.
    seedProto = seedList->Child(0);
    seedProto->SetActive(false);
}

void UIPlant::ShowWindow(Ref<ItemPlantPot> value) {
    pot = value;
    FlushSeeds();
    Open();
    // One child means the pattern alone: no seeds, or none that could be loaded.
    if (seedList->ChildCount() < 2) return;
    const Ref<Toggle> first = seedList->Child(1)->Get<Toggle>();
    first->Set(true), first->Select();  // SOW is golden from the beginning
}

void UIPlant::FlushSeeds() {
    const OrderedMap<std::string, int>& seeds = ItemData::data().seeds;
    trEmpty->SetActive(seeds.empty());
    seedList->SetActive(!seeds.empty());
    for (const auto& [seed, count] : seeds) CreateSeedItem(seed, count);
}

void UIPlant::CreateSeedItem(const std::string& seedName, int seedCount) {
    const Template seed = ResourcesUtil::Load(seedName);
    // Such a seed gets no row but stays in the save.
    if (!seed) return;
    const Ref<Object> row = Clone(seedProto, seedList), picture = row->Find("img"), flag = picture->Child(0);
    row->name = seedName;
    row->Get<Toggle>()->group = seedList->Get<ToggleGroup>();
    picture->Get<Image>()->sprite = seed->Child(0)->Get<SpriteRenderer>()->sprite;
    flag->Get<Image>()->sprite = seed->Child(1)->Get<SpriteRenderer>()->sprite;
    flag->SetLocalAngle(seed->Child(1)->LocalAngle());
    const std::string plant = ItemPlant::NameOfSeed(seedName);
    row->Find("title")->Get<Text>()->SetText(ScriptLocalization::Get(plant));
    row->Find("gives")->Get<Text>()->SetText(ScriptLocalization::Get(plant + "_gives"));
    row->Find("count")->Get<Text>()->SetText(std::to_string(seedCount));
    row->SetActive(true);
}

void UIPlant::OnClick_Plant() {
    const Ref<Toggle> chosen = seedList->Get<ToggleGroup>()->Active();
    if (!awake || !chosen) return;
    const std::string plant = ItemPlant::NameOfSeed(chosen->Name());
    // Plant() fails if the plant can't be loaded. The seed is taken only after it succeeds, so a
    // failure costs nothing and leaves the window open.
    if (!pot->Plant(plant)) return;
    ItemData::data().ConsumeSeed(chosen->Name());
    RGMusicManager::Inst()->PlayEffect(Sound::Named("sow"));
    FirebaseUtil::LogEvent("plant", "plant_name", plant);
    Close();
}

// --- Buying a pot ---

bool UIWindowPlantPot::ForGems() const { return pot->potIndex == 3 || pot->potIndex == 6; }

void UIWindowPlantPot::ShowWindow(Ref<ItemPlantPot> value) {
    pot = value;
    const int index = pot->potIndex;
    // Pots 3 and 6 leave this empty and cost gems; pot 5, for example, is sold as plantpot_2.
    // OnClick_Unlock() tries the store first whenever an id is set.
    payId = index == 4 ? "plantpot_1" : index == 5 ? "plantpot_2" : index == 7 ? "plantpot_3" : "";
    text_btn_price->SetText(ForGems() ? GemPrice(pot->unlockPrice) : SDKManager::Inst()->GetPriceDiscription(payId, true));
    text_btn_price->GetInParents<GemButton>()->price = ForGems() ? pot->unlockPrice : SDKManager::PriceInGems(payId);
    Open();
}

void UIWindowPlantPot::OnClick_Unlock() {
    if (!awake) return;
    if (!payId.empty())
        return SDKManager::Inst()->BuyRole(payId, [window = Ref<UIWindowPlantPot>(this), index = pot->potIndex](bool paid) {
            // The answer may come when the window or its pot has gone. The index was copied at the
            // start, so a paid pot is then looked up by number instead.
            if (window && window->pot)
                window->OnPurchase(paid);
            else if (paid)
                ItemPlantPot::UnlockPlantPot(index);
        });
    if (!ForGems()) return;
    // If the gems can't be taken, the shop opens and the pot stays locked.
    if (!RGSaveManager::Inst()->ConsumeGem(pot->unlockPrice)) return UICanvas::Inst()->ShowUIWinowShop(this, {});
    UICanvas::Inst()->UpdateGemText();
    RGMusicManager::Inst()->PlayEffect(levelup_clip);
    OnPurchase(true);
}

void UIWindowPlantPot::OnPurchase(bool isSuccess) {
    if (!isSuccess) return;
    pot->UnLock();
    Close();
    if (pot->potIndex == 3) UICanvas::Inst()->ShowUIWinowObject(Find("img/Image")->Get<Image>()->sprite, "");
}

CLASS(UIPlant, RGUIWindow) {
    METHODS(OnClick_Plant);
    PATHS("seeds_list/view/content", "empty");
}
CLASS(UIWindowPlantPot, RGUIWindow) {
    FIELDS(text_btn_price, levelup_clip);
    METHODS(OnClick_Unlock);
    PATHS("img/Image");
}
