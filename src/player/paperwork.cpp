/*
 * Fills in login, registration and panel fields for the monkey, and follows the links that a local
 * server puts in its letters. FillIn looks at each control twice: its parent's name asks for
 * something about a person, its own name for a number of the panel. One person is drawn for each
 * call, so all the rows of a form agree with each other. OpenLetter draws one letter from the
 * outbox folder, deletes it and requests the first link in it.
 */
#include "player/paperwork.h"

#include "engine/net/http.h"
#include "player/monkey.h"

namespace {

struct Person {
    const char *address, *password, *name, *number;
};
// The first one comes most often, or no login would ever fit a registration. The last two are minors.
constexpr Person people[] = {{"ada@example.org", "first-Pa55word", "王大明", "110101199003071234"},
                             {"ben@example.org", "first-Pa55word", "王小明", "110101201403071234"},
                             {"cy@example.org", "other-Pa55word", "王小小", "110101202203071234"}};

const char* AnswerTo(const std::string& row, const Person& person) {
    const auto asks = [&](const char* word) { return row.find(word) != row.npos; };
    // Asked first, since a row may name both: one called "account_password" gets the password, not
    // the address.
    if (asks("password")) return person.password;
    if (asks("account") || asks("email")) return person.address;
    return row == "bar_name" ? person.name : row == "bar_id" ? person.number : nullptr;
}

// Of the panel that comes with a server's limits: it brings the night and the end of the day's time near.
const char* AnswerToPanel(const std::string& field, Monkey& monkey) {
    static const std::map<std::string, std::array<const char*, 3>> answers = {{"in_today", {"0", "3400", "11000"}},
                                                                              {"in_month", {"0", "199", "400"}},
                                                                              {"hour", {"9", "15", "23"}},
                                                                              {"minute", {"0", "30", "59"}},
                                                                              {"second", {"0", "30", "59"}}};
    return answers.contains(field) ? monkey.Any(answers.at(field)) : nullptr;
}

}  // namespace

void Paperwork::FillIn(Monkey& monkey, const std::vector<Ref<Object>>& controls) {
    const Person person = monkey.OneIn(2) ? people[0] : monkey.Any(people);
    bool filled = false;
    for (const Ref<Object>& control : controls) {
        const Ref<InputField> field = control->Get<InputField>();
        if (!field) continue;
        // Both names are asked every time; if both have an answer, the panel's is set last and
        // stays.
        for (const char* answer : {AnswerTo(control->Parent()->name, person), AnswerToPanel(control->name, monkey)})
            if (answer) field->Set(answer), filled = true;
    }
    if (!filled) return;
    monkey.Note(std::string("fills in the form as ") + person.address);
    Preferences::SetText("LastLoginOrRegisteErrorTime", "");  // the lock against rapid attempts goes by the wall's clock
}

void Paperwork::OpenLetter(Monkey& monkey) {
    const std::string outbox = Files::Folder() + "/server/outbox/";
    const std::vector<std::string> names = Files::List(outbox);
    if (names.empty()) return;
    const std::string file = outbox + monkey.Any(names), letter = Files::Read(file).value_or("");
    // Gone before it is searched, so a letter without a link isn't drawn again.
    Files::Remove(file);
    const std::size_t link = letter.find("http://127.0.0.1:");
    if (link == letter.npos) return;
    monkey.Note("opens the link in a letter");
    // Without a line end after the link, find gives npos, and substr cuts the huge length down to
    // the rest of the letter.
    SendNow({.url = letter.substr(link, letter.find('\n', link) - link)});
    World::Focus(false), World::Focus(true);
}
