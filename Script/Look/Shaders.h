#pragma once

// The one lighting model of the game and its kin. Colours are multiplied as typed: no linear space, no tone mapping.
// All that changes slowly over a surface is worked out at its corners: a pixel only picks between the lit and the unlit
// tone.

namespace Shaders {

// What lit and unlit faces are multiplied by, tints from above and below, a rim, and haze by distance.
constexpr const char* Light = R"(
#ifdef VERTEX
uniform vec3 sun, light, shade, sky, bounce, haze, from, hazeReach;
link vec3 vLit; link vec3 vUnlit; link vec3 vEdge;
void Shine(vec3 color, vec3 normal, vec3 at, float flatness, float edge) {
    vec3 toEye = from - at, tint = mix(bounce, sky, normal.y * 0.5 + 0.5);
    float away = length(toEye), fog = hazeReach.z * smoothstep(hazeReach.x, hazeReach.y, away);
    vLit = mix(color * mix(light * tint, vec3(1.0), flatness), haze, fog);
    vUnlit = mix(color * mix(shade * tint, vec3(1.0), flatness), haze, fog);
    vEdge = vec3(edge * (1.0 - flatness) * (1.0 - fog), 1.0 - dot(normal, toEye) / away, dot(normal, sun));
}
#else
link vec3 vLit; link vec3 vUnlit; link vec3 vEdge;  // rim's strength, turned away from the eye, towards the light
uniform vec3 rim;
vec3 Shone() {
    float side = clamp(vEdge.y, 0.0, 1.0), t = clamp(vEdge.z * 5.5556 - 0.1111, 0.0, 1.0);
    float glow = vEdge.x * side * side * side * clamp(vEdge.z * 1.6667 + 0.5833, 0.0, 1.0);
    return mix(vUnlit, vLit, t * t * (3.0 - 2.0 * t)) + rim * glow;
}
#endif
)";

// Solids of the park, of the crowd near the eye (CROWD) and far off (PEOPLE), and of the players (BONES).
constexpr const char* Solid = R"(
#ifdef VERTEX
layout(location = 0) in vec3 at;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 manner;
layout(location = 4) in uvec2 part;
uniform mat4 eye;
#ifdef BONES
uniform vec4 bones[45];
#endif
#ifdef CROWD
layout(location = 5) in vec3 seat;
layout(location = 6) in vec2 turn;
layout(location = 7) in vec4 cloth;
layout(location = 8) in vec4 skin;
layout(location = 9) in vec4 hat;
uniform vec3 ink, veil;
#endif
#if defined(CROWD) || defined(PEOPLE)
uniform vec2 jump;  // the beat; metres
float Jump(float late) { return jump.y * max(sin(6.2832 * (jump.x + late)), 0.0); }
#endif
void main() {
    vec3 p = at, n = normal.xyz, c = color.rgb;
#ifdef BONES
    int b = int(part.x) * 3;
    p = vec3(dot(bones[b], vec4(at, 1.0)), dot(bones[b + 1], vec4(at, 1.0)), dot(bones[b + 2], vec4(at, 1.0)));
    n = vec3(dot(bones[b].xyz, n), dot(bones[b + 1].xyz, n), dot(bones[b + 2].xyz, n));
#endif
#ifdef CROWD
    float size = length(turn);
    p = seat + vec3(0.0, Jump(fract(seat.x * 0.37 + seat.z * 0.61)), 0.0) + vec3(turn.y * at.x + turn.x * at.z, size * at.y, turn.y * at.z - turn.x * at.x);
    n = vec3(turn.y * n.x + turn.x * n.z, size * n.y, turn.y * n.z - turn.x * n.x) / size;
    c = part.x == 0u ? cloth.rgb : part.x == 1u ? skin.rgb : part.x == 2u ? hat.rgb : mix(ink, veil, cloth.a);
#endif
#ifdef PEOPLE
    p.y += Jump(color.a);
#endif
    Shine(c, n, p, manner.x, manner.y);
    gl_Position = eye * vec4(p, 1.0);
}
#else
void main() { pixel = vec4(Shone(), 1.0); }
#endif
)";

// Painted letters, on the park and on jerseys.
constexpr const char* Sign = R"(
#ifdef VERTEX
layout(location = 0) in vec3 at;
layout(location = 1) in vec2 part;
layout(location = 2) in vec4 normal;
layout(location = 3) in vec4 color;
layout(location = 4) in uint bone;
uniform mat4 eye;
uniform vec4 bones[45];
link vec2 vPart;
void main() {
    int b = int(bone) * 3;
    vec3 p = vec3(dot(bones[b], vec4(at, 1.0)), dot(bones[b + 1], vec4(at, 1.0)), dot(bones[b + 2], vec4(at, 1.0)));
    vec3 n = normal.xyz;
    Shine(color.rgb, vec3(dot(bones[b].xyz, n), dot(bones[b + 1].xyz, n), dot(bones[b + 2].xyz, n)), p, color.a, 0.0);
    vPart = part;
    gl_Position = eye * vec4(p, 1.0);
}
#else
link vec2 vPart;
uniform sampler2D map;
void main() { pixel = vec4(Shone(), texture(map, vPart).a); }
#endif
)";

// Flat shapes: the ground (lit alike everywhere, hence `tint`), marks on it, hills, clouds and the sky.
constexpr const char* Flat = R"(
#ifdef VERTEX
layout(location = 0) in vec3 at;
layout(location = 2) in vec4 color;
uniform mat4 eye;
uniform vec3 tint, haze, from, hazeReach;
link vec3 vColor;
void main() {
    vColor = mix(color.rgb * tint, haze, hazeReach.z * smoothstep(hazeReach.x, hazeReach.y, length(from - at)));
    gl_Position = eye * vec4(at, 1.0);
}
#else
link vec3 vColor;
uniform float cover;
void main() { pixel = vec4(vColor, cover); }
#endif
)";

// A flat colour over a player, or where he was. What faces his wake is drawn out along it.
constexpr const char* Veil = R"(
#ifdef VERTEX
layout(location = 0) in vec3 at;
layout(location = 1) in vec4 normal;
layout(location = 4) in uvec2 part;
uniform mat4 eye;
uniform vec4 bones[45];
uniform vec3 wake;
void main() {
    int b = int(part.x) * 3;
    vec3 p = vec3(dot(bones[b], vec4(at, 1.0)), dot(bones[b + 1], vec4(at, 1.0)), dot(bones[b + 2], vec4(at, 1.0)));
    vec3 n = vec3(dot(bones[b].xyz, normal.xyz), dot(bones[b + 1].xyz, normal.xyz), dot(bones[b + 2].xyz, normal.xyz));
    p += wake * clamp(dot(n, wake) / max(length(wake), 0.01), 0.0, 1.0);
    gl_Position = eye * vec4(p, 1.0);
}
#else
uniform vec4 veil;
void main() { pixel = veil; }
#endif
)";

// A player pressed flat on the ground along the light.
constexpr const char* Shadow = R"(
#ifdef VERTEX
layout(location = 0) in vec3 at;
layout(location = 4) in uvec2 part;
uniform mat4 eye;
uniform vec4 bones[45];
uniform vec3 sun;
uniform float ground;
void main() {
    int b = int(part.x) * 3;
    vec3 p = vec3(dot(bones[b], vec4(at, 1.0)), dot(bones[b + 1], vec4(at, 1.0)), dot(bones[b + 2], vec4(at, 1.0)));
    p -= sun * (max(p.y - ground, 0.0) / sun.y);
    gl_Position = eye * vec4(p, 1.0);
}
#else
uniform vec3 tint;
void main() { pixel = vec4(tint, 1.0); }
#endif
)";

}  // namespace Shaders
