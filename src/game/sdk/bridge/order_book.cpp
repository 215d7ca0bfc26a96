/*
 * Keeps the test checkout's orders in one saved file. Load gives a copy of the book, or an empty
 * one when nothing is read, and changes made through Add or Find reach the file only with Save.
 */
#include "game/sdk/bridge/order_book.h"

#include "game/data/saves/saved_record.h"
#include "game/foundation/util/date_time.h"

static const SavedFile file{.name = "test_orders.json", .form = SavedFile::plain};

OrderBook OrderBook::Load() {
    const std::shared_ptr<OrderBook> book = file.Read<OrderBook>();
    return book ? *book : OrderBook();
}

bool OrderBook::Save() const { return file.Write(*this); }

TestOrder& OrderBook::Add(const std::string& productId) {
    // The game knows an order for ever: also a book that is begun anew may not write the same number again.
    const DateTime now = DateTime::Now();
    const std::string id = "test-" + now.ToText("%y%m%d%H%M%S") + "-" + std::to_string(++written);
    // Growing the vector may move its orders, so a reference or pointer from an earlier Add or
    // Find must not be used afterwards.
    return orders.emplace_back(TestOrder{id, productId, now.ToText("%Y-%m-%d %H:%M:%S")});
}

TestOrder* OrderBook::Find(const std::string& id) {
    const auto found = std::find_if(orders.begin(), orders.end(), [&](const TestOrder& order) { return order.id == id; });
    return found == orders.end() ? nullptr : &*found;
}

using TestOrderState = TestOrder::State;
ENUM(TestOrderState) { VALUES(asked, accepted, confirmed); }
RECORD(TestOrder) { FIELDS(id, productId, time, state); }
RECORD(OrderBook) { FIELDS(orders, written); }
