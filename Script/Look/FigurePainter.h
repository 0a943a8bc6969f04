#pragma once

// Draws toy players and other solids into whatever the device is drawing: the park, a photo, a preview. It keeps its
// shaders and the players' meshes on the device.

#include <memory>
#include <vector>

#include "Script/Look/Lighting.h"
#include "Script/Look/PaintedSigns.h"
#include "Script/Look/Poses.h"

class FigurePainter {
public:
    // Where the parts of a mesh stand in the world.
    class Placement {
    public:
        explicit Placement(const Matrix& rigid = {});
        Placement(const Matrix& place, const Skeleton& skeleton);
        ShaderValue Bones() const { return {"bones", m_rows, 4, m_count * 3}; }

    private:
        void Add(const Matrix& bone);
        float m_rows[BoneCount * 12];
        int m_count = 0;
    };

    explicit FigurePainter(int signRows) : m_signs(signRows) {}

    void Begin(const Lighting& lighting);  // before the draws of each view
    void Free();

    // `detail` as MakeFigure takes it. Signs are blended, so they are drawn after all bodies.
    void DrawBody(const FigureLook& look, float detail, const Placement& placement);
    void DrawSigns(const FigureLook& look, float detail, const Placement& placement);
    void DrawShadow(const FigureLook& look, const Placement& placement, float groundHeight, Vec3 tint);
    void DrawVeil(const FigureLook& look, float detail, const Placement& placement, Color colour, Vec3 wake);

    void DrawSolids(const DeviceMesh& mesh, const Placement& placement);
    void DrawSigns(const DeviceMesh& mesh, const Placement& placement);
    void DrawShadowOverAll(const DeviceMesh& mesh, Vec3 tint);  // on ground of any height; draw the mesh after it

    SignPart SignOf(const std::string& text);  // for meshes of signs; valid until MakeRoomForSigns
    bool MakeRoomForSigns();  // true: the sheet was nearly full, and all signs and figures are forgotten

private:
    struct Model {
        FigureLook look;
        float detail = 1;
        DeviceMesh solids, signs;
        int64_t usedInFrame = 0;
    };
    const Model& ModelOf(const FigureLook& look, float detail);
    void FreeModels(size_t first, size_t count);
    void Draw(DrawCall call, const DeviceMesh& mesh, const Placement& placement);
    DrawCall ShadowCall(float groundHeight, Vec3 tint);

    uint32_t m_generation = 0;  // of the device that all this was made for
    uint32_t m_bodyShader = 0, m_signShader = 0, m_shadowShader = 0, m_veilShader = 0;
    PaintedSigns m_signs;
    std::vector<Model> m_models;
};
