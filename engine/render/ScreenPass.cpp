#include "engine/render/ScreenPass.h"

#include <cmath>

namespace engine {

namespace {

constexpr const char* Shader = R"(
link vec2 vAt;
#ifdef VERTEX
layout(location = 0) in vec2 corner;
void main() {
    vAt = corner * 0.5 + 0.5;
    gl_Position = vec4(corner, 0.0, 1.0);
}
#else
uniform sampler2D map;
uniform float blur, sampleDist, sampleStrength, bloom, aspect, beat;
uniform vec4 lines;
const int Taps = 12;
float Chance(float n) { return fract(sin(n * 12.9898 + beat * 7.233) * 43758.5453); }
void main() {
    vec2 outward = vAt - 0.5;
    vec3 sharp = texture(map, vAt).rgb, around = vec3(0.0), along = vec3(0.0);
    for (int i = 0; i < Taps; ++i) {
        float part = (float(i) + 0.5) / float(Taps), turn = float(i) * 2.4;
        around += texture(map, vAt + vec2(cos(turn) / aspect, sin(turn)) * sqrt(part) * 0.008).rgb;
        along += texture(map, vAt - outward * (part - 0.5) * sampleDist * 0.07).rgb;
    }
    around /= float(Taps);
    vec3 colour = mix(sharp, along / float(Taps), clamp(length(outward) * sampleStrength, 0.0, 1.0));
    colour = mix(colour, around, blur) + max(dot(around, vec3(0.3, 0.6, 0.1)) - 0.7, 0.0) * bloom * 0.5;

    float spoke = (atan(outward.y, outward.x * aspect) / 6.2832 + 0.5) * 90.0, chance = Chance(floor(spoke));
    float width = max(length(outward) - 0.36 - 0.5 * chance, 0.0) * 0.9;
    float line = 1.0 - smoothstep(width - 0.04, width, abs(fract(spoke) - 0.5));
    pixel = vec4(mix(colour, lines.rgb, line * lines.a * 0.5), 1.0);
}
#endif
)";

const VertexForm CornerForm{{{VertexField::Float, 2, 0}}, sizeof(Vec2)};
constexpr double LineChanges = 15, LinePatterns = 64;  // a second; until they repeat

}  // namespace

void ScreenPass::Draw(Device& device, uint32_t texture, const ScreenEffects& effects, float aspect, double seconds) {
    if (!m_shader) {
        m_shader = device.MakeShader("ScreenPass", Shader);
        m_corners = device.MakeBuffer(AsBytes(std::vector<Vec2>{{-1, -1}, {3, -1}, {-1, 3}}));
    }
    const auto beat = static_cast<float>(std::fmod(std::floor(seconds * LineChanges), LinePatterns));
    const Color lines = effects.lineColour.WithAlpha(effects.speedLines);
    const ShaderValue values[] = {{"blur", &effects.blur, 1},
                                  {"sampleDist", &effects.sampleDist, 1},
                                  {"sampleStrength", &effects.sampleStrength, 1},
                                  {"bloom", &effects.bloom, 1},
                                  {"aspect", &aspect, 1},
                                  {"beat", &beat, 1},
                                  {"lines", &lines.r, 4}};
    device.Set(m_shader, values);
    device.Draw({.shader = m_shader,
                 .vertices = m_corners,
                 .texture = texture,
                 .form = &CornerForm,
                 .count = 3,
                 .depthTest = false,
                 .depthWrite = false,
                 .twoSided = true});
}

}  // namespace engine
