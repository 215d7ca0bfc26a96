// What the graphics card runs. Everything is quads; their corners come from the brush.
#pragma once

namespace engine::shaders {

// Before each of the others. PICTURES is how many slots for textures the quads at hand may use.
inline constexpr const char* head = R"(#version 300 es
precision highp float;
precision highp sampler2D;
)";

inline constexpr const char* corner = R"(
uniform vec2 size;  // of what is drawn on
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 area;    // of the texture; nothing beyond it is seen
layout(location = 3) in vec4 colour;
layout(location = 4) in vec4 cover;
layout(location = 5) in vec4 manner;  // texture, added light, reach of the room's light, saturation
layout(location = 6) in float turn;   // of the hue
out vec2 at;
out vec4 tint;
flat out vec4 part, over, how;
flat out float hue;

void main() {
    at = texel, part = area, tint = colour, over = cover, how = manner, hue = turn;
#ifdef SHINE
    if (how.x < 100.) tint.rgb *= shine(int(how.x), area);
#endif
    gl_Position = vec4(place / size * 2. - 1., 0, 1);
}
)";

// Reads one of the textures at a place counted in its pixels.
inline constexpr const char* pictures = R"(
uniform sampler2D pictures[PICTURES];

#define FROM(i) if (which == i) return textureLod(pictures[i], p / vec2(textureSize(pictures[i], 0)), 0.);
vec4 picture(int which, vec2 p) {
    FROM(0)
#if PICTURES > 1
    FROM(1) FROM(2) FROM(3)
#endif
#if PICTURES > 4
    FROM(4) FROM(5) FROM(6) FROM(7)
#endif
    return vec4(1);
}
)";

inline constexpr const char* shine = R"(
#define SHINE
// The colour a picture shines in: that of its brightest hues, not of its white heart.
vec3 shine(int which, vec4 area) {
    vec3 sum = vec3(.02);
    for (float i = 1.; i < 12.; i += 2.)
        for (float j = 1.; j < 12.; j += 2.) {
            vec3 c = picture(which, floor(mix(area.xy, area.zw, vec2(i, j) / 12.)) + .5).rgb;
            float high = max(c.r, max(c.g, c.b)), hue = high - min(c.r, min(c.g, c.b));
            sum += c * hue * hue * high;
        }
    return sum / max(sum.r, max(sum.g, sum.b));
}

)";

// Sprites, letters and plain colour. Pixels stay square at any size: only the seams between them are blended.
inline constexpr const char* sprite = R"(
in vec2 at;
in vec4 tint;
flat in vec4 part, over, how;
flat in float hue;
out vec4 colour;

vec3 turned(vec3 c, float by) {
    const vec3 grey = vec3(.57735);
    return c * cos(by) + cross(grey, c) * sin(by) + grey * dot(grey, c) * (1. - cos(by));
}

void main() {
    vec2 seam = clamp(.5 * fwidth(at), 1e-4, .5), off = fract(at) - .5;
    vec2 inside = clamp(off, seam - .5, .5 - seam);
    vec2 p = clamp(floor(at) + .5 + (off - inside) / (2. * seam), part.xy + .5, part.zw - .5);
    vec4 c = picture(int(how.x), p);  // its colours are already times its alpha
    if (hue != 0.) c.rgb = turned(c.rgb, hue);
    c.rgb = mix(vec3(dot(c.rgb, vec3(.3, .59, .11))), c.rgb, how.w / 127.);
    c.rgb = mix(c.rgb * tint.rgb, over.rgb * c.a, over.a) * tint.a;
    c.a *= tint.a;
#ifdef DUSK
    c.rgb = evening(c, how.z / 255.);
#endif
    colour = vec4(c.rgb, c.a * (1. - how.y / 255.));
}
)";

// What the evening does to the room.
inline constexpr const char* dusk = R"(
#define DUSK
uniform sampler2D shadows, lights;
uniform vec3 view;   // from the screen's pixels to those of the lights: start and size
uniform vec4 frame;  // of the camera on the screen

// Stone in lamplight, from the dark to beside the flame: blue, violet, plum, coral, amber.
vec3 warmed(vec3 stone, float warmth) {
    vec3 c = mix(vec3(.5, .5, .88), vec3(1., .94, 1.08), clamp(warmth, 0., 1.));
    c = mix(c, vec3(1.95, 1.2, 1.08), clamp(warmth - 1., 0., 1.));
    c = mix(c, vec3(3.2, 1.95, .95), clamp(warmth - 2., 0., 1.));
    return stone * mix(c, vec3(4.3, 3.1, 1.), clamp(warmth - 3., 0., 1.));
}

vec3 evening(vec4 c, float lit) {
    // Light falls on whole pixels of the room.
    vec2 uv = (floor(gl_FragCoord.xy * view.z + view.xy) + .5) * .5 / vec2(textureSize(lights, 0));
    vec4 light = textureLod(lights, uv, 0.);
    if (lit > .9 && lit < .97) light *= vec4(.3, .3, .3, .45);  // the rock behind the walls: a room's light hardly gets there
    float warmth = .95 + light.a * 4.;
    // Floor and walls take light and shadow in full. What stands on them takes a little, the living nothing.
    if (lit > .9) warmth *= 1. - .6 * textureLod(shadows, uv, 0.).r;
    else warmth = clamp(warmth, .9, 1.5);
    c.rgb = mix(c.rgb, warmed(c.rgb, warmth) * (1. + light.rgb), lit) + light.rgb * light.rgb * .4 * c.a;

    vec2 edge = min(gl_FragCoord.xy - frame.xy, frame.zw - gl_FragCoord.xy) * view.z;
    return mix(c.rgb, vec3(.075, .05, .15) * c.a, clamp(1. - min(edge.x, edge.y) / 30., 0., 1.));
}
)";

// The silhouette of a sprite, laid down on the floor. Without a picture it is the round shade underfoot, or a wall's straight one.
inline constexpr const char* shadow = R"(
in vec2 at;
in vec4 tint;
flat in vec4 part, over, how;
out vec4 colour;

void main() {
    float there = how.x < 100. ? picture(int(how.x), floor(at) + .5).a : 1.5 - dot(at, at);
    if (there < .5) discard;
    colour = vec4(tint.a);
}
)";

// Light on the floor and in the air. Colour glows by itself; alpha is warmth, which only stone takes on.
inline constexpr const char* light = R"(
in vec2 at;
in vec4 tint;
flat in vec4 part, over, how;
out vec4 colour;

// Edges soften with the way the light has come.
float pane(float from, float to, float x, float soft) {
    return smoothstep(from - soft, from + soft, x) - smoothstep(to - soft, to + soft, x);
}
// The evening sun through a window of three by two panes. x runs across the window, y away from the wall.
vec4 sun() {
    float soft = .03 + .06 * at.y;
    float across = pane(.03, .29, at.x, soft) + pane(.37, .63, at.x, soft) + pane(.71, .97, at.x, soft);
    float along = pane(.05, .45, at.y, .03) + pane(.51, .93, at.y, .05);
    float haze = pane(0., 1., at.x, .3) * (1. - at.y);
    return tint * across * along * (1. - .7 * at.y) + vec4(tint.rgb * haze * .35, 0);
}
void main() {
    if (how.x == 101.) {
        if (gl_FragCoord.x > part.z) discard;  // the room ends here
        colour = sun();
        return;
    }
    float near = max(0., 1. - length(at));
    colour = tint * vec4(vec3(near * near), near * sqrt(near));
}
)";

}  // namespace engine::shaders
