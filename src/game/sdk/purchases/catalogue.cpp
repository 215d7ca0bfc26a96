/*
 * Reads the products table once and holds it as two views: rows, which stay as the table has them,
 * and entries by key, which are altered to suit the channel. ResetProductId puts in the channel's
 * names and numbers; ResetProductInfo then lays the store's prices over them, or
 * SetFailProductInfo blanks them. That order matters, because the store's products are matched by
 * the productId that the first step sets. Title, BuiltInPrice and the other questions about a key
 * are answered from the rows.
 */
#include "game/sdk/purchases/catalogue.h"

#include "engine/content/checks.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/purchases/pay_processer.h"
#include "game/sdk/restore_role.h"

namespace {

struct Catalogue {
    std::vector<ProductRow> rows = ReadTable<ProductRow>("products");
    OrderedMap<std::string, ProductEntry> products;
    std::string currency = ChannelConfig::IsBazaar() ? " IRR" : "CNY";

    Catalogue() {
        // The rows are already read when this body runs. A gem product has its amount as its name,
        // so "500" gets a count of 500, while "engineer" is no number and gets 1. If two rows
        // shared a name, the later would replace the earlier.
        for (const ProductRow& row : rows)
            products[row.name] = {row.display,
                                  row.display,
                                  WholeNumber(row.name).value_or(1),
                                  std::to_string(row.id),
                                  std::to_string(row.price),
                                  row.consumable ? emProductType::Consumeable : emProductType::UnConsumeable,
                                  {}};
    }
};
std::optional<Catalogue> known;

// Builds the catalogue at first use, and again for as long as the table comes out empty. A rebuild
// replaces the whole object, so references into it must not be kept across one, nor across Forget.
Catalogue& Known() { return known && !known->rows.empty() ? *known : known.emplace(); }

const ProductRow* RowOf(const std::string& key) {
    for (const ProductRow& row : Known().rows)
        if (row.name == key) return &row;
    return nullptr;
}

void Rename(ProductEntry& product, const std::string& name) {
    product.display = product.desc = name;
    // A renamed product becomes consumable whatever its row says. IsOwnedForGood isn't affected,
    // since it reads the row.
    product.productType = emProductType::Consumeable;
}

}  // namespace

std::string ProductEntry::ToString() const {
    return Format("display:{0},desc:{1},productId:{2},price:{3},count:{4},Currency:{5},productType:{6}",
                  {display, desc, productId, price, std::to_string(count), Currency, NameOf(productType)});
}
std::string ProductEntry::Joined(const std::vector<ProductEntry>& entries) {
    std::string all;
    for (const ProductEntry& entry : entries) all += (all.empty() ? "" : ",") + entry.ToString();
    return all;
}

OrderedMap<std::string, ProductEntry>& PurchaseConfig::Products() { return Known().products; }
std::string& PurchaseConfig::Currency() { return Known().currency; }
const std::vector<ProductRow>& PurchaseConfig::Rows() { return Known().rows; }
// The next use reads the table afresh, with its plain names and ids, so ResetProductId has to run
// again after this.
void PurchaseConfig::Forget() { known.reset(); }

void PurchaseConfig::ResetProductId() {
    // On VIVO a display name that ends in this word loses it. Both sizes count bytes, so the
    // multi-byte word is cut off whole. The fixed name of werewolf_skin_8 is tested first and
    // therefore wins.
    const std::string skin_word = "皮肤";
    for (const ProductRow& row : Rows()) {
        ProductEntry& product = Products()[row.name];
        if (ChannelConfig::Is(emChannel::Lenovo)) {
            // Packages keep their name and type and take only the Lenovo id below; the rest fall
            // back to the common name if the Lenovo one is empty.
            if (!row.name.starts_with("pkg_")) Rename(product, row.lenovo_display.empty() ? row.display : row.lenovo_display);
            product.productId = std::to_string(row.lenovo_id);
        } else if (ChannelConfig::Is(emChannel::Xiao7))
            Rename(product, row.name);
        else if (ChannelConfig::Is(emChannel::VIVO) && row.name == "werewolf_skin_8")
            Rename(product, "火焰地狱");
        else if (ChannelConfig::Is(emChannel::VIVO) && row.display.ends_with(skin_word))
            Rename(product, row.display.substr(0, row.display.size() - skin_word.size()));
    }
    // The processer keeps its own copy of the ids, so it is refreshed after the loop. With the old
    // ids it wouldn't recognise what the channel reports as paid.
    if (const Ref<GenericPayProcesser> processer = GenericPayProcesser::Inst()) processer->AdjustProductInfo();
}

void PurchaseConfig::ResetProductInfo(const std::vector<ProductEntry>& productEntrys) {
    Log("productEntrys count" + std::to_string(productEntrys.size()) + ", " + ProductEntry::Joined(productEntrys));
    for (const ProductRow& row : Rows()) {
        ProductEntry& product = Products()[row.name];
        const auto stores =
            std::find_if(productEntrys.begin(), productEntrys.end(), [&](const auto& e) { return e.productId == product.productId; });
        // A product that the store doesn't mention keeps the price it had.
        if (stores == productEntrys.end()) continue;
        Log(row.name + "," + stores->ToString());
        // Only the entry changes. The row keeps the table's price, which BuiltInPrice and the
        // processer's records go on using.
        product.price = stores->price, product.Currency = stores->Currency;
        // There is one currency for the whole catalogue, so the last row with a match decides it.
        Currency() = stores->Currency.empty() ? "CNY" : stores->Currency;
    }
}

void PurchaseConfig::SetFailProductInfo() {
    // Ids and names stay, so a later ResetProductInfo can still find its products and bring the
    // prices back.
    for (const ProductRow& row : Rows()) Products()[row.name].price = "-", Products()[row.name].Currency = "";
    Currency() = "";
    LogUtil::Log("SetFailProductInfo end");
}

std::string PurchaseConfig::KeyOf(const std::string& productId) {
    for (const auto& [key, product] : Products())
        if (product.productId == productId) return key;
    return {};
}

std::string PurchaseConfig::Title(const std::string& key) {
    const ProductRow* row = RowOf(key);
    // The key fills {0} in the term, so a text like "{0} gems" becomes "500 gems" for the key
    // "500". A row without a term, or an unknown key, goes to NameOfGift, which may return an
    // empty text.
    return row && !row->title.empty() ? Format(ScriptLocalization::Get(row->title), {key}) : RestoreRole::NameOfGift(key);
}
std::string PurchaseConfig::BuiltInPrice(const std::string& key) { return RowOf(key) ? std::to_string(RowOf(key)->price) : "-"; }
int PurchaseConfig::GemsWithoutStore(const std::string& key) { return RowOf(key) ? RowOf(key)->gems : 0; }
// Packages are kept out by their prefix, whatever their row says about being consumable.
bool PurchaseConfig::IsOwnedForGood(const std::string& key) { return RowOf(key) && !RowOf(key)->consumable && !key.starts_with("pkg_"); }

int PriceParserUtil::ToCorrectPrice(const std::string& text) {
    // Takes what stands before the first space, or the whole text if there is none: "۵۰۰ rial" is
    // cut to "۵۰۰", turned into "500" and read as 500.
    return WholeNumber(ConvertDigitsToLatin(Trimmed(text.substr(0, text.find(' '))))).value_or(0);
}

std::string PriceParserUtil::ConvertDigitsToLatin(const std::string& text) {
    std::u16string letters = ToUtf16(text);
    // The two zeros begin the Arabic-Indic and the Persian digits, each a run of ten in order.
    // U+06F5 lies 5 after its zero and so becomes '5'; other letters pass unchanged.
    for (char16_t& letter : letters)
        for (const char16_t zero : {u'\u0660', u'\u06f0'})
            if (letter >= zero && letter <= zero + 9) letter = char16_t(u'0' + (letter - zero));
    return FromUtf16(letters);
}

ENUM(emProductType) { VALUES(Consumeable, UnConsumeable, Subscription); }
RECORD(ProductEntry) { FIELDS(display, desc, count, productId, price, productType, Currency); }
RECORD(ProductRow) { FIELDS(name, display, lenovo_display, id, lenovo_id, price, gems, consumable, icon, title); }

// The variable is there so that the check of the table is registered while the program starts.
static const bool checked = AddTableCheck<ProductRow>("products");
