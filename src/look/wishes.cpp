/*
 * Reads the command line into the caller's Wishes by means of two tables: switches point at the
 * flags they turn on, and options map to functions that convert the word behind them. Both refer
 * straight to the fields, so values land there at once, and what isn't given keeps its default.
 * The first bare word is the kind, and later ones are names. An empty answer means that the
 * program should go on; 0 follows a call for help and 2 a command line that can't be used.
 */
#include "look/wishes.h"

#include <cstdio>
#include <map>

#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/talents_and_factors.h"

// Printed as it stands. The kinds, their order of play and the defaults are written out by hand
// here, so a change to SubjectKinds, Wishes or the tables below needs one here too.
static constexpr const char* help = R"(Usage: duskward-look KIND [NAME]... [OPTION]...

Shows things at work in the real game, as one picture or as a sheet. It needs no display.
A NAME is a template; it may hold * ("weapon_01*"). Without names: all of the kind.
NAME:STATE ("boss_koi:atk_3") has a boss stand and play that state of its animator: at once, or a second after --hurt, whose loot is cleared away.

  weapon           in a hero's hand, with the button held, against three foes that stand still
  shot             a bullet, strike or blast, fired at them; a name that begins with "foe_" at the hero
  foe, boss        fighting a hero who can't die
  hero             "c00" to "c14", casting the skill
  rider            "c00" to "c14" on a mount; after a second they turn round
  room             built into a level; its fight begins, in a boss's hall when the boss wakes
  thing            any other template, beside a hero
  window           opened on the HUD's canvas

  --out FILE       the picture (else look.png)
  --at S[,S]...    seconds after the subject begins; each moment is a picture
  --floor WHERE    a place ("garden") or a level ("B7"; else A1, and for a boss's hall its own)
  --scene NAME     windows and things in this scene ("HeroRoom") instead of a level
  --hero N, --skin N, --skill N, --trained N     who plays
  --weapon NAME    in the hero's hand
  --talent NAME    that the hero has learnt ("MasterShotgun"); may be given several times
  --mount NAME     what riders ride
  --attack         the hero holds the attack button
  --asleep         foes wait, as they do before their fight
  --release S      lets go of the attack or skill button then
  --walks X,Y      the hero walks that way, as far as a wall lets him
  --use            the hero uses the thing: opens the chest, mounts the boar
  --presses N      with --use: so often, with a full purse; 2 takes a seller's offer
  --hurt SHARE     foes and mounts lose this share of their health after a second: .6 angers a boss, 1 kills
  --buff NAME      laid on the foes
  --call METHOD    sent to the subject when it has started; may be given several times
  --beside NAME,X,Y   a foe, or an area of the hero, that far from the middle; may be given several times
  --language NAME  "Chinese" (else English)
  --hud            shows the HUD too
  --entrance       a boss's hall from the moment when its doors close, with the card
  --follow         the camera follows the hero, as in play
  --zoom UNITS     half the height that the camera sees
  --size WxH       of one picture
  --columns N      of the sheet
  --seed N
)";

std::optional<int> ReadWishes(int argc, char** argv, Wishes& wishes) {
    using Value = const std::string&;
    // Each call makes a setter bound to one field. The capture refers to the field itself and not
    // to the parameter, so it still holds when the setter runs later.
    const auto text = [](std::string& to) { return [&to](Value value) { to = value; }; };
    // std::stoi takes the leading number and ignores the rest: "12px" is 12. Without a number, or
    // with one too large, it throws a kind of std::logic_error, which the loop below turns into a
    // message.
    const auto whole = [](int& to) { return [&to](Value value) { to = std::stoi(value); }; };
    // A switch can only turn its flag on; giving it twice changes nothing.
    const std::map<std::string, bool*> switches = {{"--use", &wishes.use},       {"--attack", &wishes.attack},
                                                   {"--hud", &wishes.hud},       {"--asleep", &wishes.asleep},
                                                   {"--follow", &wishes.follow}, {"--entrance", &wishes.entrance}};
    const std::map<std::string, std::function<void(Value)>> options = {
        {"--out", text(wishes.out)},
        {"--floor", text(wishes.floor)},
        {"--scene", text(wishes.scene)},
        {"--language", text(wishes.language)},
        {"--weapon", text(wishes.weapon)},
        {"--mount", text(wishes.mount)},
        {"--buff", text(wishes.buff)},
        {"--presses", whole(wishes.presses)},
        {"--hero", whole(wishes.hero)},
        {"--skin", whole(wishes.skin)},
        {"--skill", whole(wishes.skill)},
        {"--trained", whole(wishes.trained)},
        {"--seed", whole(wishes.seed)},
        {"--columns", whole(wishes.columns)},
        {"--talent",
         [&](Value value) {
             const std::optional<emBuff> talent = ValueOf<emBuff>(value);
             // The same type of exception as a bad number, so that an unknown talent ends in the
             // same message.
             if (!talent) throw std::invalid_argument(value);
             wishes.talents.push_back(*talent);
         }},
        {"--walks",
         [&](Value value) {
             // Reading stops at the comma, so "1.5,-2" gives 1.5, and the second part gives -2.
             // Without a comma, at(1) throws std::out_of_range, which is a std::logic_error too.
             wishes.walks = {std::stof(value), std::stof(Split(value, ',').at(1))};
         }},
        {"--call", [&](Value value) { wishes.calls.push_back(value); }},
        {"--beside", [&](Value value) { wishes.beside.push_back(value); }},
        {"--release", [&](Value value) { wishes.release = std::stod(value); }},
        {"--hurt", [&](Value value) { wishes.hurt = std::stod(value); }},
        {"--zoom", [&](Value value) { wishes.zoom = std::stof(value); }},
        {"--size", [&](Value value) { wishes.width = std::stoi(value), wishes.height = std::stoi(Split(value, 'x').at(1)); }},
        {"--at",
         [&](Value value) {
             // Adds to the list, so "--at 1,2 --at 3" asks for three moments.
             for (const std::string& moment : Split(value, ',')) wishes.at.push_back(std::stod(moment));
         }},
    };

    for (int i = 1; i < argc; ++i) {
        const std::string word = argv[i];
        // Ends at once, whatever follows. The comma gives 0 as the answer once the text is
        // printed.
        if (word == "--help" || word == "-h") return std::fputs(help, stdout), 0;
        if (switches.contains(word))
            *switches.at(word) = true;
        else if (options.contains(word) && i + 1 < argc)
            try {
                // Takes the next word whatever it looks like, so "--walks -1,0" works although the
                // value begins with a dash. An option that is the last word never gets here: it
                // falls through to the branch for words with a dash, whose message covers a
                // lacking value.
                options.at(word)(argv[++i]);
            } catch (const std::logic_error&) { return std::fprintf(stderr, "%s needs another value.\n", word.c_str()), 2; }
        else if (word.starts_with("-"))
            return std::fprintf(stderr, "%s is no option, or lacks its value; --help lists them.\n", word.c_str()), 2;
        else if (wishes.kind.empty())
            wishes.kind = word;
        else
            wishes.names.push_back(word);
    }
    // Without a kind there is nothing to show: the same help, but on the error stream and with
    // code 2.
    if (wishes.kind.empty()) return std::fputs(help, stderr), 2;
    // Sorted because a studio only runs forward: with "3,1" the second picture would otherwise
    // show the third second again.
    std::sort(wishes.at.begin(), wishes.at.end());
    return std::nullopt;
}
