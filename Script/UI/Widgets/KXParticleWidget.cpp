#include "Script/UI/Widgets/KXParticleWidget.h"

#include "Script/Match/Presentation/Effects/EffectLook.h"
#include "engine/render/Canvas.h"

namespace {

// `radius` in units; the piece stands at the canvas's origin.
void DrawPiece(Canvas& canvas, eEffectShape shape, const EffectPiece& piece, float radius, Color colour) {
    switch (shape) {
    case eEffectShape::Star: {
        constexpr int Corners = 16;
        std::array<Vec2, Corners> outline;
        for (size_t i = 0; i < outline.size(); ++i) {
            const float angle = piece.turn * 0.1f + 2 * Pi * static_cast<float>(i) / Corners;
            outline[i] = Vec2{Cos(angle), Sin(angle)} * (i % 2 ? radius * 0.52f : radius);
        }
        return canvas.Polygon(outline, colour);
    }
    case eEffectShape::Flake: {  // seen from its edge and from its face in turn
        const Vec2 along = Vec2{Cos(piece.turn), Sin(piece.turn)} * (radius / 2);
        const Vec2 across = Vec2{-along.y, along.x} * (0.64f * Sin(piece.turn * 1.7f));
        return canvas.Polygon(std::array{-along - across, along - across, along + across, across - along}, colour);
    }
    case eEffectShape::Streak: {
        const Vec3 way = piece.way.Normalized() * (radius * 2.4f * piece.left);
        return canvas.Line(std::array{Vec2{-way.x, way.y}, Vec2{way.x, -way.y}}, radius * piece.left, colour);
    }
    case eEffectShape::Ring:
    case eEffectShape::Ground: return canvas.Ring({}, radius, radius * 0.22f * piece.left, colour);
    default: return canvas.Disc({}, radius, colour);
    }
}

}  // namespace

void KXParticleWidget::OnEnable() {
    Widget::OnEnable();
    Play();
}

void KXParticleWidget::Play() {
    m_look = effect.empty() ? nullptr : EffectLook::Find(effect);
    m_age = 0;
}

bool KXParticleWidget::IsPlaying() const { return Active() && m_look && (loop || m_age < m_look->length); }

void KXParticleWidget::Set_Scale(float scaleRate) {
    if (scaleRate != 0) mParticleScaleRate = scaleRate;
}

void KXParticleWidget::OnFrame() { m_age += Time().UnscaledDelta(); }

void KXParticleWidget::Draw(Canvas& canvas, Rect r) {
    if (!IsPlaying()) return;
    auto seed = static_cast<uint32_t>(Object().Serial());
    for (const EffectLayer& layer : m_look->layers) {
        ++seed;
        for (int i = 0; i < layer.many; ++i) {
            const float flown = layer.Flown(i, m_age, loop);
            if (flown < 0) continue;
            const EffectPiece piece = layer.PieceAt(seed, i, flown);
            canvas.PushPlace(r.Center() + Vec2{piece.at.x, -piece.at.y} * unitsPerMetre);
            DrawPiece(canvas, layer.shape, piece, piece.size * unitsPerMetre * mParticleScaleRate,
                      Tinted(piece.colour));
            canvas.Pop();
        }
    }
}

DESCRIBE(KXParticleWidget)
