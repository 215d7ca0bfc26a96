/*
 * Keeps a count for each kind of unopened thing in the Preferences and lays out as many copies
 * when a hall opens.
 */
#include "game/lobby/unopened.h"

#include "game/foundation/content/resources_util.h"

static constexpr const char* kinds[] = {"room_egg", "postmans_parcel"};
static std::string Key(const std::string& kind) { return "unopened_" + kind; }

int Unopened::Count(const std::string& kind) { return Preferences::GetInt(Key(kind)); }
// Names both kinds by hand, so a third would have to be added here, while Forget loops over the
// list.
int Unopened::CountAll() { return Count(kinds[0]) + Count(kinds[1]); }
void Unopened::Add(const std::string& kind) { Preferences::SetInt(Key(kind), Count(kind) + 1); }
void Unopened::Remove(const std::string& kind) { Preferences::SetInt(Key(kind), std::max(0, Count(kind) - 1)); }

void Unopened::LayOut(const std::string& kind, Vec2 first) {
    constexpr int in_a_row = 6;
    for (int i = 0; i < Count(kind); ++i) {
        // Rows of six, 1.2 apart: i = 7 gives column 1 of row 1.
        const Ref<Object> thing = Clone(ResourcesUtil::Load(kind), first + Vec2{1.2f * float(i % in_a_row), -1.2f * float(i / in_a_row)});
        for (const Ref<Collider>& reach : thing->GetAllInChildren<Collider>(true)) reach->SetEnabled(true);
    }
}

void Unopened::Forget() {
    for (const char* kind : kinds) Preferences::Remove(Key(kind));
}
