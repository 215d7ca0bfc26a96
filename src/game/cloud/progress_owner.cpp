#include "game/cloud/progress_owner.h"

#include <algorithm>

#include "game/account/credentials.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/language/text_util.h"

namespace {

constexpr StoredText owner{"cloudSaveId"}, owners_address{"cloudSaveAddress"};

// A store's user has the store's id, whatever server he logs in to.
std::string MyAddress() { return ChannelConfig::UseTolvaAccount() ? LowerCase(CloudSaveUtil::email) : ""; }

bool NobodyElseWasHere(const std::string& me) {
    const std::vector<std::string> accounts = RememberedLogin::UsedAccounts();
    return !accounts.empty() && std::ranges::all_of(accounts, [&](const std::string& one) { return SameIgnoringCase(one, me); });
}

}  // namespace

std::string ProgressOwner::Id() { return owner; }

void ProgressOwner::Set(const std::string& id) {
    owner = id;
    owners_address = id == CloudSaveUtil::GetSaveId() ? MyAddress() : "";
    PlayerSaveData::Save();
}

bool ProgressOwner::IsMe() { return Id().empty() || Id() == CloudSaveUtil::GetSaveId(); }

// A server that has lost its accounts counts them anew. Earlier versions kept no address: a device that has known one player only is his.
void ProgressOwner::Recognise() {
    const std::string me = MyAddress(), known = owners_address;
    if (Id().empty() || me.empty()) return;
    if (IsMe() || (known.empty() ? NobodyElseWasHere(me) : known == me)) Set(CloudSaveUtil::GetSaveId());
}
