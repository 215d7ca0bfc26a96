/*
 * Breaks the box first and goes on only if that succeeds: the blast is cloned and credited, then
 * the box destroyed. Without a source nothing happens.
 */
#include "game/objects/exploding_box.h"

#include "game/bullets/hits.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/blasts/explode.h"

Ref<Object> RGTBox::GoOff() {
    const Ref<Object> made = Clone(explode, Position());
    made->SetLocalScale(object()->LocalScale());
    return made;
}

void RGTBox::BoxDestroy(Ref<Object> source_object) {
    if (!source_object || !Break(source_object)) return;
    // While a sandbox is being edited, the box breaks without a blast.
    if (explode && !BattleData::data().IsSandboxEditing()) {
        const Ref<Object> blast = GoOff();
        Hits::Credit(blast, source_object);
        if (const Ref<ExplodeBoxInteface> told = blast->Get<ExplodeBoxInteface>()) told->SetExplodeBox();
    }
    Destroy(object());
}

CLASS(RGTBox, RGBox) {}
