#pragma once
// Draws every shown effect into the picture of the match: flat shapes that players and walls can hide, in one call.
#include "Script/Match/Presentation/Effects/EffectShow.h"
#include "engine/render/Device.h"

class StadiumView;

class EffectPainter : public Component {
public:
    int Order() const override { return -4; }  // after the match has filled its picture, before that is drawn
    void OnEnable() override;
    void OnDisable() override;
    void OnLate() override;
    FIELDS()

private:
    struct Corner {
        Vec3 at;
        uint8_t colour[4];
    };
    static const VertexForm Form;

    void Draw();
    Vec3 FeetAt(Vec3 body) const;
    float Enlarged(Vec3 at) const;
    void AddMarks(const EffectShow& show, const EffectLayer& layer);
    void AddLeftBehind(const EffectShow& show, const EffectLayer& layer, EffectPiece piece, float flown);
    void AddOnTheWay(const EffectShow& show, const EffectLayer& layer, EffectPiece piece, int index);
    void AddPiece(eEffectShape shape, const EffectPiece& piece);
    void Polygon(const EffectPiece& piece, int corners, float inner);
    void Quad(Vec3 middle, Vec3 along, Vec3 across, Color colour);
    void Corners(std::initializer_list<Vec3> list, Color colour);

    Ref<StadiumView> m_view;
    std::vector<Corner> m_corners;
    Vec3 m_right, m_up, m_tint;
    uint32_t m_generation = 0, m_shader = 0, m_vertices = 0;
};
