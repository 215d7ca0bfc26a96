/*
 * Finds the texts that end up as names in the engine's look-ups by walking backwards from them.
 * Search first indexes all sources by function, class and word, then works through a list of
 * function names: the calls of one are visited, and their arguments are followed through
 * conditions, lists and variables. A text reached that way is a find. A parameter reached that way
 * is noted in `asking` and puts its own function on the list, so the walk goes on at that
 * function's callers until no new parameter turns up.
 */
#include "pack/code/asked_names.h"

#include <algorithm>
#include <cctype>
#include <functional>
#include <map>
#include <optional>
#include <unordered_map>

namespace {

using Kind = AskedName::Kind;

// Where every name ends up, as the first argument.
const std::map<std::string, Kind> look_ups = {
    {"Content::FindTemplate", Kind::thing}, {"ResourcesUtil::Load", Kind::thing}, {"Content::Text", Kind::term},
    {"Sound::Named", Kind::sound},          {"Audio::PlayMusic", Kind::sound},    {"Sprite::Named", Kind::picture},
    {"Sprite::Frames", Kind::picture},      {"::CallLater", Kind::method},        {"::CallEvery", Kind::method},
    {"::CancelCalls", Kind::method},        {"::IsCallPending", Kind::method}};

// Some functions take a term or the words themselves.
bool LooksLikeAName(const std::string& text) {
    return !text.empty() && std::isalpha(static_cast<unsigned char>(text[0])) &&
           std::all_of(text.begin(), text.end(), [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '/' || c == '.'; });
}

struct Place {
    const Source* source;
    std::size_t at;
    auto operator<=>(const Place&) const = default;
};

class Search {
public:
    // The index holds pointers into `sources` and their functions, so that vector must neither
    // change nor go away while the search lives.
    explicit Search(const std::vector<Source>& sources) {
        for (const Source& source : sources) {
            for (const Function& function : source.functions) definitions[function.name].push_back({&source, &function});
            for (const ClassBody& body : source.classes) bases[body.name] = body.base;
            for (std::size_t at = 0; at < source.tokens.size(); ++at)
                if (source.tokens[at].kind == Token::word) mentions[source.tokens[at].value].push_back({&source, at});
        }
    }

    std::set<AskedName> Run() {
        for (const auto& [look_up, kind] : look_ups) unvisited.insert(look_up.substr(look_up.rfind(':') + 1));
        // The name leaves the list before its calls are visited, so a visit may put it back, as
        // with a function that calls itself. The loop ends because a name only returns with a
        // parameter not noted before, and of those there is a limited number.
        while (!unvisited.empty())
            for (const Place& place : mentions[unvisited.extract(unvisited.begin()).value()]) VisitCall(place);
        return found;
    }

private:
    struct Definition {
        const Source* source;
        const Function* function;
    };

    void VisitCall(const Place& call) {
        const Source& source = *call.source;
        const std::size_t bracket = source.ArgumentsOf(call.at);
        if (!bracket) return;
        // `Content::Text(` has the owner `Content`; a plain `CallLater(` has none and so matches
        // the entry `::CallLater`.
        const std::string owner = source.tokens[call.at - 1].Is("::") ? source.tokens[call.at - 2].value : "";
        const std::vector<Span> arguments = source.Split(source.Inside(bracket), ",");
        if (const auto look_up = look_ups.find(owner + "::" + source.tokens[call.at].value); look_up != look_ups.end())
            return Follow(source, arguments[0], Seen(call, look_up->second));
        const std::vector<Definition> meant = Meant(call, owner);
        for (std::size_t index = 0; index < arguments.size(); ++index)
            if (const std::optional<Kind> kind = KindOfParameter(meant, index)) Follow(source, arguments[index], Seen(call, *kind));
    }

    // What a call asks for, by what it hands on.
    static Kind Seen(const Place& call, Kind kind) {
        const std::vector<Token>& tokens = call.source->tokens;
        // `door->CallLater("Open")` asks door for the method, while `this->CallLater("Open")` and
        // a bare `CallLater("Open")` ask the caller's own class.
        const bool on_another = tokens[call.at - 1].Is(".") || (tokens[call.at - 1].Is("->") && !tokens[call.at - 2].Is("this"));
        return kind == Kind::method && on_another ? Kind::others_method : kind;
    }

    bool Is(std::string derived, const std::string& base) const {
        // Goes up one base at a time, and a base that no source defines still counts by its name.
        // The count of steps stops a circle, which can arise because classes of the same name
        // share one entry in `bases`.
        for (std::size_t steps = 0; !derived.empty() && steps <= bases.size(); ++steps) {
            if (derived == base) return true;
            derived = bases.contains(derived) ? bases.at(derived) : "";
        }
        return false;
    }

    // The types of variables aren't known here: after `->` or `.`, every method of that name may be meant.
    std::vector<Definition> Meant(const Place& call, const std::string& named_class) {
        const Source& source = *call.source;
        std::vector<Definition> all = definitions[source.tokens[call.at].value];
        const auto only = [&](auto test) { std::erase_if(all, std::not_fn(test)); };
        const auto prefer = [&](auto test) {
            if (std::any_of(all.begin(), all.end(), test)) only(test);
        };
        only([&](const Definition& one) { return !one.function->lambda || one.source == &source; });
        if (!named_class.empty())
            only([&](const Definition& one) { return one.function->owner.empty() || Is(named_class, one.function->owner); });
        else if (source.tokens[call.at - 1].Is("->") || source.tokens[call.at - 1].Is("."))
            only([&](const Definition& one) { return !one.function->owner.empty(); });
        else
            only([&, here = source.OwnerAt(call.at)](const Definition& one) {
                // An owner that bears the function's own name means a constructor, which can be
                // called from anywhere.
                return one.function->owner.empty() || one.function->owner == one.function->name || Is(here, one.function->owner);
            });
        // Unlike `only`, a preference that nothing meets leaves the list as it was. The order
        // counts: a free function in the same unit wins over a method elsewhere.
        prefer([&](const Definition& one) { return one.source->Unit() == source.Unit(); });
        prefer([&](const Definition& one) { return !one.function->owner.empty(); });
        return all;
    }

    // None unless all that take a text there agree.
    std::optional<Kind> KindOfParameter(const std::vector<Definition>& meant, std::size_t index) const {
        std::optional<Kind> agreed;
        for (const auto& [source, function] : meant) {
            if (index >= function->parameters.size() || function->parameters[index].empty()) continue;
            const auto known = asking.find({function, index});
            // A text parameter not noted yet blocks the answer for now; once it is noted, its
            // function is back on the list and this call is visited again. Two versions of a
            // function, one asking for a term and the other for a sound, give none.
            if (known == asking.end() || (agreed && agreed != known->second)) return {};
            agreed = known->second;
        }
        return agreed;
    }

    void Follow(const Source& source, Span value, Kind kind) {
        // Following a value once is enough, and it ends circles such as `a = b; b = a;`. The kind
        // isn't part of the key, so the first one to come counts.
        if (value.Size() == 0 || !followed.insert({{&source, value.begin}, value.end}).second) return;
        const Token& first = source.tokens[value.begin];
        // `big ? "a" : "b"` splits into `big ? "a"` and `"b"`; what stands after the last `?` of
        // an arm is its value. `::` is a token of its own and doesn't split.
        if (const std::vector<Span> arms = source.Split(value, ":"); arms.size() > 1) {
            for (const Span& arm : arms) Follow(source, source.Split(arm, "?").back(), kind);
        } else if (first.Opens() && first.partner == value.end - 1) {
            for (const Span& entry : source.Split(source.Inside(value.begin), ",")) Follow(source, entry, kind);
        } else if (first.kind == Token::text) {
            // `"coin_" + number` has three tokens, so more than one means that only the beginning
            // is known.
            if (LooksLikeAName(first.value))
                found.insert({source.path, first.line, kind, first.value, value.Size() > 1, source.OwnerAt(value.begin)});
        } else if (const std::size_t variable = VariableOf(source, value))
            FollowVariable({&source, variable}, kind);
    }

    // Where the name stands in `name`, `Owner::name`, `name[i]` or `std::move(name)`; 0 for anything else.
    static std::size_t VariableOf(const Source& source, Span value) {
        const std::vector<Token>& tokens = source.tokens;
        const std::size_t name = value.begin + (tokens[value.begin + 1].Is("::") ? 2 : 0);
        if (tokens[name].kind != Token::word) return 0;
        if (name + 1 == value.end) return name;
        // Only an opening bracket has a partner other than 0, so this turns away `a + b` and a
        // declaration's `const std::string& text`, while `name[i]` passes.
        if (tokens[name + 1].partner != value.end - 1) return 0;
        if (tokens[name].Is("move")) return VariableOf(source, source.Inside(name + 1));
        return tokens[name + 1].Is("[") ? name : 0;
    }

    void FollowVariable(const Place& use, Kind kind) {
        const Source& source = *use.source;
        const std::string& name = source.tokens[use.at].value;
        std::optional<Span> around;  // the outermost function
        for (auto function = source.functions.rbegin(); function != source.functions.rend(); ++function) {
            if (!function->whole.Holds(use.at)) continue;
            around = function->whole;
            const auto parameter = std::find(function->parameters.begin(), function->parameters.end(), name);
            if (parameter == function->parameters.end()) continue;
            const std::size_t index = parameter - function->parameters.begin();
            // The function's address serves as key, since several may share a name. Only a
            // parameter that is new here sends its callers to be visited again.
            if (asking.emplace(std::pair(&*function, index), kind).second) unvisited.insert(function->name);
            return;
        }
        // Tried from the nearest circle outwards, and the first circle that holds a value ends the
        // search: the surrounding function, then members of related classes and the unit's own
        // constants, then headers.
        const auto follow_values = [&](auto near) {
            bool any = false;
            // Follow may add to `mentions` meanwhile; in an unordered_map that leaves references
            // to its entries valid.
            for (const Place& place : mentions[name])
                if (const Span value = ValueGiven(place); value.Size() && near(place)) {
                    Follow(*place.source, value, kind);
                    any = true;
                }
            return any;
        };
        if (around && follow_values([&](const Place& place) { return place.source == &source && around->Holds(place.at); })) return;
        const std::string owner = source.OwnerAt(use.at);
        const auto member_or_constant = [&](const Place& place) {
            const std::string other = place.source->OwnerAt(place.at);
            return (other.empty() ? place.source->Unit() == source.Unit() : Is(owner, other) || Is(other, owner)) && !IsLocal(place);
        };
        if (follow_values(member_or_constant)) return;
        // By the house's habit, only constants begin with a capital.
        if (std::isupper(name[0])) follow_values([&](const Place& place) { return place.source->path.ends_with(".h"); });
    }

    // Declared inside a function.
    static bool IsLocal(const Place& place) {
        const std::vector<Function>& all = place.source->functions;
        const Token& before = place.source->tokens[place.at - 1];
        const bool in_a_row = before.Is(",") && place.source->tokens[place.at + 1].Is("=");
        return (before.kind == Token::word || before.Is("&") || before.Is("*") || in_a_row) &&
               std::any_of(all.begin(), all.end(), [&](const Function& function) { return function.whole.Holds(place.at); });
    }

    // The value of `name = value`, `name[] = value`, `for (auto name : {values})` or a constructor's `: name(value)`.
    static Span ValueGiven(const Place& place) {
        const Source& source = *place.source;
        const Token &before = source.tokens[place.at - 1], &after = source.tokens[place.at + 1];
        if (before.Is(".") || before.Is("->")) return {};
        if (after.Is("(")) return before.Is(":") || before.Is(",") ? source.Inside(place.at + 1) : Span();
        if (after.Is(":")) return before.Is("?") ? Span() : source.ExpressionFrom(place.at + 2);
        // For `name[i] = value` the sign stands after the closing bracket. `==` is read as one
        // token, so a comparison gives no value.
        const std::size_t sign = after.Is("[") ? after.partner + 1 : place.at + 1;
        return source.tokens[sign].Is("=") ? source.ExpressionFrom(sign + 1) : Span();
    }

    std::map<std::string, std::string> bases;
    std::map<std::string, std::vector<Definition>> definitions;
    std::unordered_map<std::string, std::vector<Place>> mentions;
    std::map<std::pair<const Function*, std::size_t>, Kind> asking;  // the parameters that reach a look-up
    std::set<std::string> unvisited;                                 // functions whose calls are still to be looked at
    std::set<std::pair<Place, std::size_t>> followed;
    std::set<AskedName> found;
};

}  // namespace

std::set<AskedName> AskedNames(const std::vector<Source>& sources) { return Search(sources).Run(); }
