#include "Script/Look/FigureView.h"

#include "engine/base/Clock.h"

#include "Script/Look/Studio.h"

DESCRIBE(FigureView)

void FigureView::Draw(Canvas& canvas, Rect r) {
    const int width = ToInt(r.width * canvas.PixelsPerUnit()), height = ToInt(r.height * canvas.PixelsPerUnit());
    if (!look || width <= 0 || height <= 0) return;
    m_motion.Pose({.at = Quat::Around(Axis::Up, -turn) * offset, .turn = -turn, .look = *look, .pose = pose},
                  Time().UnscaledDelta());
    const Matrix place = m_motion.place * Matrix::Of({}, {}, Vec3{1, 1, 1} * bodyScale);
    m_picture.Paint(canvas, width, height, Offscreen::Edges::Smooth, [&] {
        const float filmed = Canvas::Height / (1 + headroom);
        TheStudio().Film({canvas, shot, {0, Canvas::Height - filmed, canvas.Width(), filmed}, {}},
                         Studio::Toy{*look, m_motion.skeleton, place, holdsBall});
    });
    m_picture.Show(canvas, r, {.tint = color});
}

void FigureView::OnDisable() {
    Widget::OnDisable();
    m_picture.Free();
    m_motion = {};
}
