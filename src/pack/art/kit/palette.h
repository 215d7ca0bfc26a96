// Every colour there is: its letter, its value, its name. A new one must serve many drawings.
#pragma once

namespace art {

inline constexpr const char palette_text[] = R"(
0 #1a1033 ink (every outline)
1 #271c4a night
2 #342b64 floor seam
3 #3b326f floor
4 #433a7c floor lit
5 #5b52a0 stone
6 #7a71c2 stone lit
7 #a79fe2 lilac
8 #d9d1f9 haze
A #6272c9 steel dark
B #b6c8f7 steel
C #f1f6ff steel light
W #fffbea lamp white
a #7c1654 red dark
b #e02a52 red
c #ff7a70 red light
d #b52a4c ember dark
e #ff6a2c ember
f #ffb459 ember light
g #bd5a34 gold dark
h #f9a72f gold
i #ffe56e gold light
j #1c5a70 green dark
k #2cb070 green
l #aaf06c green light
m #235fa8 cyan dark
n #22c3dc cyan
o #9cfbe8 mint
p #2f2f9f blue dark
q #4775f2 blue
r #92c6ff blue light
s #53269e violet dark
t #9652f0 violet
u #d2a2ff violet light
v #8e2399 pink dark
w #f450b0 pink
x #ffaad8 pink light
D #55294f wood dark
E #9c5340 wood
F #dd9a5d wood light
G #a35a7c skin dark
H #f4b491 skin
I #ffe8ca bone
)";

}  // namespace art
