/*
 * Reads C++ into a flat row of tokens and picks classes and functions out of it by their shape,
 * without a grammar. PieceAt cuts off the next piece for both ReadTokens and WithoutComments.
 * PairBrackets must run before the search in the constructor, because After, Split and Inside leap
 * over brackets by their partners. Classes and functions are stored in the order in which they
 * begin, which OwnerAt relies on.
 */
#include "pack/code/source.h"

#include <algorithm>
#include <cctype>
#include <set>

namespace {

bool IsLetter(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

std::size_t EndOfQuoted(const std::string& code, std::size_t open) {
    // A backslash takes the next character with it, so `\"` doesn't end the text; the limit below
    // catches a text that is left open.
    std::size_t at = open + 1;
    while (at < code.size() && code[at] != code[open]) at += code[at] == '\\' ? 2 : 1;
    return std::min(at + 1, code.size());
}

std::size_t Past(const std::string& code, const std::string& mark, std::size_t from) {
    const std::size_t at = code.find(mark, from);
    return at == code.npos ? code.size() : at + mark.size();
}

struct Piece {
    enum Kind { nothing, letter, raw_text, text, word, sign } kind = nothing;  // nothing: a comment, or space
    std::size_t end = 0;
};

Piece PieceAt(const std::string& code, std::size_t at) {
    static const std::set<std::string, std::less<>> pairs = {"::", "->", "==", "!=", "<=", ">=", "+=", "&&", "||"};
    const std::string_view rest = std::string_view(code).substr(at);
    if (std::isspace(static_cast<unsigned char>(rest[0]))) return {Piece::nothing, at + 1};
    if (rest.starts_with("//")) return {Piece::nothing, Past(code, "\n", at)};
    if (rest.starts_with("/*")) return {Piece::nothing, Past(code, "*/", at)};
    // The mark before the bracket is part of the end: `R"x(` runs to `)x"`. Tested before words,
    // since `R` is a letter.
    if (rest.starts_with("R\"")) return {Piece::raw_text, Past(code, ')' + std::string(rest.substr(2, rest.find('(') - 2)) + '"', at)};
    if (rest[0] == '\'') return {Piece::letter, EndOfQuoted(code, at)};
    if (rest[0] == '"') return {Piece::text, EndOfQuoted(code, at)};
    if (!IsLetter(rest[0])) return {Piece::sign, at + (pairs.contains(rest.substr(0, 2)) ? 2 : 1)};
    // Keeps `1'000` in one piece, where the quote would otherwise begin a letter.
    const bool number = std::isdigit(rest[0]);
    std::size_t end = at + 1;
    while (end < code.size() && (IsLetter(code[end]) || (number && code[end] == '\''))) ++end;
    return {Piece::word, end};
}

std::vector<Token> ReadTokens(const std::string& code) {
    // The semicolons at both ends let the code look one token back or ahead, and leave position 0
    // free to mean none.
    std::vector<Token> tokens = {{Token::sign, ";"}};
    int line = 1;
    for (std::size_t at = 0, end; at < code.size(); at = end) {
        const Piece piece = PieceAt(code, at);
        end = piece.end;
        if (code[at] == '#')
            end = Past(code, "\n", at);
        else if (piece.kind == Piece::text)
            tokens.push_back({Token::text, code.substr(at + 1, end - at - 2), line});
        else if (piece.kind == Piece::word || piece.kind == Piece::sign)
            tokens.push_back({piece.kind == Piece::word ? Token::word : Token::sign, code.substr(at, end - at), line});
        // Counted up to `end` as it stands now, so the line break skipped after a directive is
        // included.
        line += int(std::count(code.begin() + at, code.begin() + end, '\n'));
    }
    tokens.push_back({Token::sign, ";"});
    return tokens;
}

bool Closes(const Token& token) { return token.Is(")") || token.Is("]") || token.Is("}"); }

void PairBrackets(std::vector<Token>& tokens) {
    // Brackets are matched by nesting alone. One that stays open keeps partner 0 and so doesn't
    // count as opening.
    std::vector<std::size_t> open;
    for (std::size_t at = 0; at < tokens.size(); ++at)
        if (tokens[at].Is("(") || tokens[at].Is("[") || tokens[at].Is("{"))
            open.push_back(at);
        else if (Closes(tokens[at]) && !open.empty()) {
            tokens[open.back()].partner = at;
            open.pop_back();
        }
}

std::string WithoutComments(const std::string& code) {
    std::string plain;
    for (std::size_t at = 0; at < code.size();) {
        const Piece piece = PieceAt(code, at);
        // One space after each piece, whatever stood there: `a+b` and `a + b` come out alike.
        if (piece.kind != Piece::nothing) plain.append(code, at, piece.end - at) += ' ';
        at = piece.end;
    }
    return plain;
}

}  // namespace

Source::Source(std::string path, const std::string& code) : path(std::move(path)), plain(WithoutComments(code)), tokens(ReadTokens(code)) {
    PairBrackets(tokens);
    for (std::size_t at = 1; at + 1 < tokens.size(); ++at)
        if (tokens[at - 1].Is("class") || tokens[at - 1].Is("struct"))
            FindClass(at);
        else if (tokens[at].kind == Token::word || tokens[at].Is("["))
            FindFunction(at);
}

void Source::FindClass(std::size_t name) {
    std::size_t body = name + 1;
    const bool derived = tokens[body].Is(":");
    while (derived && !tokens[body].Is("{") && !tokens[body].Is(";")) ++body;
    if (!tokens[body].Is("{")) return;
    classes.push_back(
        {tokens[name].value, derived ? tokens[name + (tokens[name + 2].Is("public") ? 3 : 2)].value : "", {name, After(body)}});
}

void Source::FindFunction(std::size_t at) {
    static const std::set<std::string> statements = {"if", "for", "while", "switch", "catch", "constexpr"};
    Function function;
    function.lambda = tokens[at].Is("[");
    const std::size_t open = After(at);
    if (!tokens[open].Is("(") || statements.contains(tokens[at].value)) return;
    // In `: size(1), name(text) {` the last initialiser looks like a function with a body. The `)`
    // before the colon tells it from a method after `public:`.
    const bool initialiser = tokens[at - 1].Is(",") || (tokens[at - 1].Is(":") && tokens[at - 2].Is(")"));
    if (initialiser && !function.lambda) return;

    std::size_t body = After(open);
    while (tokens[body].Is("const") || tokens[body].Is("override") || tokens[body].Is("try")) ++body;
    // `big ? F(x) : G(y);` looks like a constructor's initialisers too, but the walk meets the
    // semicolon before a brace, so nothing is stored.
    const bool initialises = tokens[body].Is(":") && tokens[body + 1].kind == Token::word && tokens[body + 2].Is("(");
    if (initialises || (function.lambda && tokens[body].Is("->")))
        while (!tokens[body].Is("{") && !tokens[body].Is(";") && !Closes(tokens[body])) body = After(body);
    if (!tokens[body].Is("{")) return;

    if (!function.lambda)
        function.name = tokens[at].value;
    else if (tokens[at - 1].Is("="))
        function.name = tokens[at - 2].value;
    function.owner = tokens[at - 1].Is("::") ? tokens[at - 2].value : OwnerAt(at);
    function.whole = {at, After(body)};
    // Parameters that are no text stay as empty entries, so that positions agree with a call's
    // arguments. For `const std::string& text = "x"` the part before `=` ends in the name `text`.
    for (const Span& parameter : Split(Inside(open), ",")) {
        const Span declared = Split(parameter, "=")[0];
        const bool text = std::any_of(&tokens[declared.begin], &tokens[declared.end],
                                      [](const Token& token) { return token.Is("string") || token.Is("string_view") || token.Is("char"); });
        function.parameters.push_back(text ? tokens[declared.end - 1].value : "");
    }
    functions.push_back(std::move(function));
}

std::string Source::OwnerAt(std::size_t at) const {
    // Functions come first, because a method written outside its class lies in no class body.
    for (const Function& function : functions)
        if (function.whole.Holds(at)) return function.owner;
    const auto innermost = std::find_if(classes.rbegin(), classes.rend(), [&](const ClassBody& body) { return body.whole.Holds(at); });
    return innermost == classes.rend() ? "" : innermost->name;
}

std::vector<Span> Source::Split(Span span, std::string_view sign) const {
    std::vector<Span> parts = {span};
    // `a, F(b, c), d` gives three parts, as After leaps from the bracket past its partner. An
    // empty span gives one empty part.
    for (std::size_t at = span.begin; at < span.end; at = After(at))
        if (tokens[at].Is(sign)) {
            parts.back().end = at;
            parts.push_back({at + 1, span.end});
        }
    return parts;
}

Span Source::ExpressionFrom(std::size_t begin) const {
    std::size_t end = begin;
    while (!tokens[end].Is(";") && !tokens[end].Is(",") && !Closes(tokens[end])) end = After(end);
    return {begin, end};
}

std::size_t Source::ArgumentsOf(std::size_t name) const {
    std::size_t at = name + 1;
    // Only a single word fits between the angle brackets: `Get<Door>(` counts as a call.
    if (tokens[at].Is("<") && tokens[at + 1].kind == Token::word && tokens[at + 2].Is(">")) at += 3;
    return tokens[at].Is("(") && tokens[at].Opens() ? at : 0;
}
