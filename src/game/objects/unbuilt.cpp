/*
 * Gives RGDropper and RGItem their bodies: some calls do nothing, some return a field or an
 * argument, and the rest go to UNBUILT with a few words on their subject.
 */
#include "game/objects/dropper.h"
#include "game/objects/item.h"

// Others speak to them already. Whoever builds one takes its lines along.

void RGDropper::WhenStarted() {}
void RGDropper::DropItem(RGRandom&) { UNBUILT("what foes drop"); }
void RGDropper::DoublePosibility() { UNBUILT("what foes drop"); }
CLASS(RGDropper, Behaviour) {}

void RGItem::WhenStarted() {}
void RGItem::TriggerEnter(Ref<Collider>) { UNBUILT("what lies in front of a hero"); }
void RGItem::TriggerExit(Ref<Collider>) {}
void RGItem::ItemTrigger(Ref<RGController>) { UNBUILT("what lies in front of a hero"); }
std::string RGItem::GetItemName() { return item_name; }
// Reads the flag and leaves it alone, while Furnace overrides this with a version that clears it
// as it answers.
bool RGItem::CanUse() { return can_use; }
void RGItem::SyncItemTrigger(Ref<RGController>, std::string) {}
void RGItem::ShowTap(const std::string&, bool) {}
void RGItem::ShowTalk(const Ref<Object>&, const std::string&) {}
void RGItem::HideTap(const Ref<RGController>&) {}
// The number is ignored, and the row comes back unchanged.
std::string RGItem::GetStringWithColor(const std::string& row, int) { return row; }
void RGItem::OnItemTriggerSuccess(Ref<RGController>) {}
CLASS(RGItem, SerializedRandomBahaviour) { FIELDS(item_name, item_value, repeat, can_use, label_height); }
