// What a boss can lack silently, beyond the children and clip events that its class declares: the packer asks.
#include "engine/content/checks.h"
#include "game/bosses/boss_creator.h"
#include "game/bosses/kinds/flue_and_damper.h"

namespace {

// One row of the "bosses" table, of which this check reads only the name of the enemy.
struct BossRow {
    std::string enemyId;
};
RECORD(BossRow) { FIELDS(enemyId); }

void CheckBoss(const Ref<BossAI>& boss, ContentReport& report) {
    const std::string& name = boss->Name();
    const auto wrong = [&](const std::string& sentence) { report.Wrong(name, "\"" + name + "\" " + sentence); };
    // The size is cast to int so that both sides are signed. With habits.sounds at 3 and two clips
    // in boss_clip this reports; spare clips pass.
    if (int(boss->boss_clip.size()) < boss->habits.sounds)
        wrong("plays " + std::to_string(boss->habits.sounds) + " sounds of its boss_clip, which has " +
              std::to_string(boss->boss_clip.size()) + ".");
    if (!Content::HasTemplate(boss->enemy_id + "_info")) wrong("has no card \"" + boss->enemy_id + "_info\".");
    if (!boss->boss_weapon || !boss->boss_weapon->Get<BossWeapon>()) wrong("wants a boss_weapon that carries BossWeapon.");
    if (boss->destory_on_dead) wrong("must stay when it is dead: its gate and its chest wait for its call.");
    // Fields whose name BossAI itself has are passed over, so an empty Template is reported only
    // where a derived kind adds it. The type must be exactly Template: a list of templates is not
    // looked into.
    boss->Class().EachField(boss->Class().from_component(&*boss), [&](const Field& field, void* value) {
        const bool own = !ClassOf<BossAI>().HasField(field.name);
        if (own && field.type->type == typeid(Template) && !*static_cast<Template*>(value)) wrong("has no " + field.name + ".");
    });
}

const bool checked = AddContentCheck("bosses", [](ContentReport& report) {
    for (const BossRow& row : ReadTable<BossRow>("bosses")) {
        // HasTemplate is asked first, so a row without a template ends up with an empty one and is
        // passed over, like a template that carries no BossAI.
        const Template made = Content::HasTemplate(row.enemyId) ? Content::FindTemplate(row.enemyId) : Template();
        if (const Ref<BossAI> boss = PartOf<BossAI>(made)) CheckBoss(boss, report);
    }
});

}  // namespace
