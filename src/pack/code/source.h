// A file of C++, read just well enough to see which texts go into which calls.
#pragma once

#include <cstddef>
#include <string>
#include <vector>

struct Token {
    enum Kind { word, text, sign };
    Kind kind = sign;
    std::string value;  // of a text: without its quotes
    int line = 0;
    std::size_t partner = 0;  // of an opening bracket: where it closes

    bool Is(std::string_view written) const { return kind != text && value == written; }
    bool Opens() const { return partner != 0; }
};

// The tokens from `begin` up to, but without, `end`.
struct Span {
    std::size_t begin = 0, end = 0;
    std::size_t Size() const { return end - begin; }
    bool Holds(std::size_t at) const { return at >= begin && at < end; }
};

// A function, a method or a lambda.
struct Function {
    std::string owner, name;              // its class, if it has one; a lambda is called as its variable
    std::vector<std::string> parameters;  // empty for one that is no text
    Span whole;                           // from the name to the end of the body
    bool lambda = false;
};

struct ClassBody {
    std::string name, base;  // only the first base
    Span whole;
};

class Source {
public:
    Source(std::string path, const std::string& code);

    std::vector<Span> Split(Span span, std::string_view sign) const;  // at each such sign outside brackets
    Span Inside(std::size_t bracket) const { return {bracket + 1, tokens[bracket].partner}; }
    Span ExpressionFrom(std::size_t begin) const;                         // up to the comma, semicolon or bracket that ends it
    std::size_t ArgumentsOf(std::size_t name) const;                      // the bracket of `name(` or `name<T>(`; 0 if that is no call
    std::string OwnerAt(std::size_t at) const;                            // the class whose body or method holds the token
    std::string Unit() const { return path.substr(0, path.rfind('.')); }  // the same for a header and its .cpp

    std::string path;
    std::string plain;                // all of it but its comments, the same however it is laid out
    std::vector<Token> tokens;        // between two semicolons, so that every token has neighbours
    std::vector<Function> functions;  // the outer ones first
    std::vector<ClassBody> classes;

private:
    void FindClass(std::size_t name);
    void FindFunction(std::size_t at);
    std::size_t After(std::size_t at) const { return (tokens[at].Opens() ? tokens[at].partner : at) + 1; }
};
