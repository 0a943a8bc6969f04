#include "Script/Look/FigurePainter.h"

#include "engine/base/Clock.h"
#include "engine/render/Display.h"

#include "Script/Look/Shaders.h"

namespace {

constexpr size_t MostModels = 120;
constexpr float FigureShadowDetail = 0.2f;

}  // namespace

FigurePainter::Placement::Placement(const Matrix& rigid) { Add(rigid); }
FigurePainter::Placement::Placement(const Matrix& place, const Skeleton& skeleton) {
    for (const Matrix& bone : skeleton.bones) Add(place * bone);
}
void FigurePainter::Placement::Add(const Matrix& bone) {
    float* rows = m_rows + m_count++ * 12;
    for (size_t row = 0; row < 3; ++row)
        for (size_t column = 0; column < 4; ++column) rows[row * 4 + column] = bone.m[column * 4 + row];
}

void FigurePainter::Begin(const Lighting& lighting) {
    if (m_generation != TheDisplay().Generation()) {
        m_models.clear();
        m_generation = TheDisplay().Generation();
        const std::string light = Shaders::Light;
        m_bodyShader = TheDevice().MakeShader("Body", "#define BONES\n" + light + Shaders::Solid);
        m_signShader = TheDevice().MakeShader("Sign", light + Shaders::Sign);
        m_shadowShader = TheDevice().MakeShader("Shadow", Shaders::Shadow);
        m_veilShader = TheDevice().MakeShader("Veil", Shaders::Veil);
        m_signs.Make(TheDevice());
    }
    for (uint32_t shader : {m_bodyShader, m_signShader, m_shadowShader, m_veilShader}) lighting.Apply(shader);
}

void FigurePainter::Free() {
    if (m_generation != TheDisplay().Generation()) return;  // gone with its device
    FreeModels(0, m_models.size());
    TheDevice().FreeTexture(m_signs.texture);
    m_generation = 0;
}

// ---- players

void FigurePainter::DrawBody(const FigureLook& look, float detail, const Placement& placement) {
    DrawSolids(ModelOf(look, detail).solids, placement);
}
void FigurePainter::DrawSigns(const FigureLook& look, float detail, const Placement& placement) {
    DrawSigns(ModelOf(look, detail).signs, placement);
}
void FigurePainter::DrawShadow(const FigureLook& look, const Placement& placement, float groundHeight, Vec3 tint) {
    Draw(ShadowCall(groundHeight, tint), ModelOf(look, FigureShadowDetail).solids, placement);
}

// The first draw leaves only its depth, so that the second paints each pixel once.
void FigurePainter::DrawVeil(const FigureLook& look, float detail, const Placement& placement, Color colour,
                             Vec3 wake) {
    constexpr Color Unseen{1, 1, 1, 1};
    const DeviceMesh& mesh = ModelOf(look, detail).solids;
    DrawCall call{.shader = m_veilShader, .form = &SolidForm, .blend = Blend::Multiply, .bias = 1};
    const auto draw = [&](const Color& c) {
        const ShaderValue values[] = {{"veil", &c.r, 4}, {"wake", &wake.x, 3}};
        TheDevice().Set(m_veilShader, values);
        Draw(call, mesh, placement);
    };
    draw(Unseen);
    call.blend = Blend::Alpha;
    call.depthWrite = false;
    draw(colour);
}

const FigurePainter::Model& FigurePainter::ModelOf(const FigureLook& look, float detail) {
    const int64_t frame = Time().Frame();
    for (Model& model : m_models)
        if (model.detail == detail && model.look == look) {
            model.usedInFrame = frame;
            return model;
        }
    if (m_models.size() >= MostModels) {
        const auto oldest = std::min_element(m_models.begin(), m_models.end(),
                                             [](auto& a, auto& b) { return a.usedInFrame < b.usedInFrame; });
        FreeModels(static_cast<size_t>(oldest - m_models.begin()), 1);
    }
    const FigureMesh mesh = MakeFigure(
        look, detail, [this](const std::string& text, eSign sign) { return m_signs.Of(TheDevice(), text, sign); });
    Model& model = m_models.emplace_back(Model{look, detail, {}, {}, frame});
    model.solids.Make(TheDevice(), mesh.solids);
    model.signs.Make(TheDevice(), AsBytes(mesh.signs), mesh.signIndices);
    return model;
}

void FigurePainter::FreeModels(size_t first, size_t count) {
    for (Model& model : std::span(m_models).subspan(first, count)) {
        model.solids.Free(TheDevice());
        model.signs.Free(TheDevice());
    }
    const auto from = m_models.begin() + static_cast<std::ptrdiff_t>(first);
    m_models.erase(from, from + static_cast<std::ptrdiff_t>(count));
}

// ---- any mesh

void FigurePainter::DrawSolids(const DeviceMesh& mesh, const Placement& placement) {
    Draw({.shader = m_bodyShader, .form = &SolidForm}, mesh, placement);
}

void FigurePainter::DrawSigns(const DeviceMesh& mesh, const Placement& placement) {
    Draw({.shader = m_signShader,
          .texture = m_signs.texture,
          .form = &SignForm,
          .blend = Blend::Alpha,
          .depthWrite = false,
          .bias = 1},
         mesh, placement);
}

void FigurePainter::DrawShadowOverAll(const DeviceMesh& mesh, Vec3 tint) {
    DrawCall call = ShadowCall(0, tint);
    call.depthTest = false;
    Draw(call, mesh, Placement());
}

DrawCall FigurePainter::ShadowCall(float groundHeight, Vec3 tint) {
    const ShaderValue values[] = {{"ground", &groundHeight, 1}, {"tint", &tint.x, 3}};
    TheDevice().Set(m_shadowShader, values);
    return {.shader = m_shadowShader,
            .form = &SolidForm,
            .blend = Blend::Multiply,
            .depthWrite = false,
            .twoSided = true,
            .once = true,
            .bias = 1};
}

void FigurePainter::Draw(DrawCall call, const DeviceMesh& mesh, const Placement& placement) {
    if (!mesh.count) return;
    const ShaderValue bones[] = {placement.Bones()};
    TheDevice().Set(call.shader, bones);
    call.vertices = mesh.vertices;
    call.indices = mesh.indices;
    call.count = mesh.count;
    TheDevice().Draw(call);
}

// ---- signs

SignPart FigurePainter::SignOf(const std::string& text) { return m_signs.Of(TheDevice(), text, eSign::Words); }

bool FigurePainter::MakeRoomForSigns() {
    if (!m_signs.NearlyFull()) return false;
    FreeModels(0, m_models.size());
    m_signs.Clear();
    return true;
}
