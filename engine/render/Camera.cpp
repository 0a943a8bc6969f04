#include "engine/render/Camera.h"

#include "engine/render/Display.h"
#include "engine/render/Renderer.h"

namespace engine {
namespace {

// Two tones by the light, as the whole game is lit.
const char* const SolidSource = R"(
#ifdef VERTEX
layout(location = 0) in vec3 at;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 manner;
uniform mat4 eye, place;
link vec3 vNormal; link vec4 vColor; link vec2 vManner;
void main() {
    vNormal = mat3(place) * normal.xyz; vColor = color; vManner = manner;
    gl_Position = eye * place * vec4(at, 1.0);
}
#else
link vec3 vNormal; link vec4 vColor; link vec2 vManner;
uniform vec3 sun; uniform vec4 tint;
void main() {
    float lit = smoothstep(0.02, 0.20, dot(normalize(vNormal), sun));
    pixel = vec4(vColor.rgb * tint.rgb * mix(mix(0.68, 1.0, lit), 1.0, vManner.x), tint.a);
}
#endif
)";

struct SceneMeshes {  // on the graphics card, for as long as somebody holds the mesh
    struct Held {
        std::weak_ptr<const Mesh> mesh;
        DeviceMesh there;
    };
    std::unordered_map<const Mesh*, Held> held;
    uint32_t shader = 0, generation = 0;

    const DeviceMesh& Of(const std::shared_ptr<const Mesh>& mesh) {
        Display& display = TheDisplay();
        if (generation != display.Generation()) {
            held.clear();
            generation = display.Generation();
            shader = display.GetDevice().MakeShader("Solid", SolidSource);
        }
        Held& h = held[mesh.get()];
        if (h.mesh.lock() != mesh) {
            for (auto& [old, other] : held)
                if (other.mesh.expired()) other.there.Free(display.GetDevice());
            std::erase_if(held, [&](const auto& entry) { return entry.second.mesh.expired() && &entry.second != &h; });
            h.mesh = mesh;
            h.there.Make(display.GetDevice(), *mesh);
        }
        return h.there;
    }
};

}  // namespace

void Camera::OnEnable() {
    auto& list = TheDisplay().cameras;
    list.insert(std::upper_bound(list.begin(), list.end(), this,
                                 [](const Camera* a, const Camera* b) { return a->depth < b->depth; }),
                this);
}
void Camera::OnDisable() { std::erase(TheDisplay().cameras, this); }

Matrix Camera::Projection() const {
    const float aspect = TheDisplay().Aspect();
    return orthographic ? Matrix::Parallel(orthographicSize, aspect, nearest, farthest)
                        : Matrix::Perspective(fov, aspect, nearest, farthest);
}

void Camera::RenderInto() {
    Display& display = TheDisplay();
    auto& meshes = Runtime::Current().Service<SceneMeshes>();
    std::vector<std::pair<Renderer*, Material*>> shown;
    for (Renderer* r : display.renderers) {
        if (!r->mesh || !((layers >> r->Object().layer) & 1)) continue;
        const auto materials = r->SharedMaterials();
        shown.emplace_back(r, materials.empty() ? nullptr : materials.front());
    }
    if (shown.empty()) return;
    const Matrix eye = display.eye = Projection() * ViewMatrix();
    const auto queue = [](const Material* m) { return m ? m->queue : 2000; };
    std::stable_sort(shown.begin(), shown.end(), [&](auto& a, auto& b) { return queue(a.second) < queue(b.second); });
    const Vec3 sun = Vec3{-0.62f, 0.66f, -0.42f}.Normalized();
    for (const auto& [renderer, material] : shown) {
        const DeviceMesh& there = meshes.Of(renderer->mesh);
        const Transform& at = renderer->Place();
        const Matrix place = Matrix::Of(at.Position(), at.Rotation(), at.Scale());
        Vec4 tint{1, 1, 1, 1};
        if (renderer->block.Has("_Color")) tint = renderer->block.GetVector("_Color");
        else if (material && material->Has("_Color")) tint = material->GetVector("_Color");
        const ShaderValue values[] = {
            {"eye", eye.m, 16}, {"place", place.m, 16}, {"sun", &sun.x, 3}, {"tint", &tint.x, 4}};
        display.GetDevice().Set(meshes.shader, values);
        DrawCall call;
        call.shader = meshes.shader;
        call.vertices = there.vertices;
        call.indices = there.indices;
        call.form = &SolidForm;
        call.count = there.count;
        const bool clear = queue(material) >= 3000;
        call.blend = clear ? Blend::Alpha : Blend::None;
        call.depthWrite = !clear;
        display.GetDevice().Draw(call);
    }
}

}  // namespace engine

DESCRIBE(engine::Camera)
