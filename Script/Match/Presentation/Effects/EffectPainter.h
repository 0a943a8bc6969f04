#pragma once
// Draws every shown effect into the picture of the match: flat shapes that players and walls can hide, in one call, and
// over them the effects of screens.
// What an effect does to a player himself, and the rings under him, it leaves to the stadium's view.
#include "Script/Look/StadiumView.h"
#include "Script/Match/Presentation/Effects/EffectShow.h"
#include "engine/render/Device.h"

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
    struct Ghost {
        uint32_t effect;  // its seed
        float age;        // of the effect, when it was left
        StadiumPicture::Figure figure;
    };
    static const VertexForm Form;

    void Draw();
    void DrawCorners(size_t first, size_t end, bool hidden) const;  // hidden: by what stands before them
    Vec3 PlaceOf(const EffectShow& show) const;
    void Add(const EffectShow& show);
    StadiumPicture::Figure* FigureAt(Vec3 body) const;
    Vec3 FeetAt(Vec3 body) const;
    float Enlarged(Vec3 at) const;
    void AddMarks(const EffectShow& show, const EffectLayer& layer);
    void AddGhosts(const EffectShow& show, const EffectLayer& layer);
    void AddTint(const EffectShow& show, const EffectLayer& layer);
    void AddWake(const EffectShow& show, const EffectLayer& layer);
    void AddTrail(const EffectShow& show, EffectPiece piece, float flown);
    void AddOnTheWay(const EffectShow& show, const EffectLayer& layer, EffectPiece piece, int index);
    void AddPiece(eEffectShape shape, const EffectPiece& piece);
    void Polygon(const EffectPiece& piece, int corners, float inner);
    void Quad(Vec3 middle, Vec3 along, Vec3 across, Color colour);
    void Corners(std::initializer_list<Vec3> list, Color colour);

    Ref<StadiumView> m_view;
    std::vector<Corner> m_corners;
    std::vector<Ghost> m_ghosts;
    Vec3 m_right, m_up, m_tint;
    uint32_t m_generation = 0, m_shader = 0, m_vertices = 0;
};
