#include "game/account/net_time.h"
#include "game/objects/state_item.h"
#include "game/workshop/offer_windows.h"

#ifdef __APPLE__
#include <TargetConditionals.h>
#endif

// The stand of a sale that lasts one week, on one kind of phone. The development build always shows it.
class ItemSellLimit : public RGStateItem {
public:
    void WhenCreated() override { object()->SetActive(Application::Given().debug || (on_iphone && InItsWeek())); }

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override {
        RGStateItem::OnItemTriggerSuccess(controller);
        UIWindowShopLimit::ShowWindow();
    }

private:
#if defined(TARGET_OS_IPHONE) && TARGET_OS_IPHONE
    static constexpr bool on_iphone = true;
#else
    static constexpr bool on_iphone = false;
#endif
    static bool InItsWeek() {
        const std::int64_t now = NetTime::Time().Seconds();
        return DateTime{2020, 3, 19}.Seconds() < now && now < DateTime{2020, 3, 26, 23, 59, 59}.Seconds();
    }
};

CLASS(ItemSellLimit, RGStateItem) {}
