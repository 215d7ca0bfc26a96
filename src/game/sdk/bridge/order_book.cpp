#include "game/sdk/bridge/order_book.h"

#include "game/foundation/io/json_util.h"
#include "game/foundation/io/net_time.h"

static std::string File() { return Files::Folder() + "/test_orders.json"; }

OrderBook OrderBook::Load() {
    const std::optional<std::string> text = Files::Read(File());
    if (!text) return {};
    try {
        if (const std::shared_ptr<OrderBook> book = JsonUtil::ParseJson<OrderBook>(*text)) return *book;
    } catch (const std::exception& error) { LogWarning(File() + ": " + error.what()); }
    Files::SetAside(File());
    return {};
}

bool OrderBook::Save() const { return Files::Write(File(), JsonUtil::ToJson(*this, true)); }

TestOrder& OrderBook::Add(const std::string& productId) {
    return orders.emplace_back(TestOrder{"test-" + std::to_string(++written), productId, DateTime::Now().ToText("%Y-%m-%d %H:%M:%S")});
}

TestOrder* OrderBook::Find(const std::string& id) {
    const auto found = std::find_if(orders.begin(), orders.end(), [&](const TestOrder& order) { return order.id == id; });
    return found == orders.end() ? nullptr : &*found;
}

using TestOrderState = TestOrder::State;
ENUM(TestOrderState) { VALUES(asked, accepted, confirmed); }
RECORD(TestOrder) { FIELDS(id, productId, time, state); }
RECORD(OrderBook) { FIELDS(orders, written); }
