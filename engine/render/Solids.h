#pragma once
// Meshes made of simple solids: turned profiles, pillows, boxes, plates. One mesh is one draw call.
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/render/Device.h"
#include "engine/render/Matrix.h"

namespace engine {

struct SolidVertex {
    Vec3 at;
    int8_t normal[4];  // the last one is unused
    uint8_t color[4];  // the last one is free for the mesh's own use
    uint8_t flatness;  // 0: two tones by the light, 255: the bare colour
    uint8_t edge;      // how bright a rim the light draws
    uint8_t bone, spare;
};
extern const VertexForm SolidForm;  // at, normal, color, flatness + edge, bone + spare

struct Mesh {
    std::string name;
    std::vector<SolidVertex> vertices;
    std::vector<uint32_t> indices;
    Bounds MeasureBounds() const;
};

struct Solid {
    std::vector<Vec3> at, normal;
    std::vector<uint32_t> indices;
};

// A profile (x: radius, y: height) from bottom to top, turned around the y axis; the normals are smooth.
Solid Lathe(std::span<const Vec2> profile, int segments, float fromDegrees = 0, float sweepDegrees = 360);
Solid Limb(float radius0, float radius1, float length, int segments);  // along y from 0 to length, with round ends
Solid Ball(float radius, int segments);
Solid Drum(float radius0, float radius1, float height, int segments);  // sharp edges
Solid Box(Vec3 size);
Solid Pillow(Vec3 size, float softness, int segments);    // softness 1: a ball; near 0: a box
Solid Plate(std::span<const Vec2> outline);               // x and z, lying on the ground, facing up
Solid Quad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 facing);  // turned towards `facing`

// Collects solids into one mesh. What is set here holds for the solids added next.
class Mesher {
public:
    explicit Mesher(float detail = 1) : detail(detail) {}
    float detail;  // of the solids made with Fine
    float flatness = 0, edge = 0.3f;
    uint8_t bone = 0, mark = 255;  // mark: the colour's last byte
    int Fine(int segments, int least = 6) const {
        return std::max(least, ToInt(static_cast<float>(segments) * detail + 0.5f));
    }
    void Add(const Solid& solid, Color color, const Matrix& place = {});
    Mesh mesh;
};

// A mesh on the graphics card.
struct DeviceMesh {
    uint32_t vertices = 0, indices = 0;
    int count = 0;
    void Make(Device& device, const Mesh& mesh) { Make(device, AsBytes(mesh.vertices), mesh.indices); }
    void Make(Device& device, std::span<const std::byte> vertices, const std::vector<uint32_t>& indices);
    void Free(Device& device);
};

}  // namespace engine
