// Enumerations whose values can hold together.
#pragma once

#include <type_traits>

// Gives an enumeration its bit operators by way of int, so that a combination keeps its type. With
// the values 2 and 4, 2 | 4 is 6; Share(6, 4) is true, Share(2, 4) false.
#define FLAGS_OF(Type)                                                         \
    constexpr Type operator|(Type a, Type b) { return Type(int(a) | int(b)); } \
    constexpr Type operator&(Type a, Type b) { return Type(int(a) & int(b)); } \
    constexpr Type operator~(Type a) { return Type(~int(a)); }                 \
    constexpr Type& operator|=(Type& a, Type b) { return a = a | b; }          \
    constexpr Type& operator&=(Type& a, Type b) { return a = a & b; }          \
    constexpr bool Share(Type a, Type b) { return (int(a) & int(b)) != 0; }
