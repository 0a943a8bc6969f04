#include "Script/Look/ZoneFrame.h"

#include "engine/render/Theme.h"

void DrawZoneFrame(Canvas& canvas, Rect r, float cover) {
    const Color white = ColorOf("White"), faint = white.WithAlpha(SizeOf("Zone.ThirdsCover"));
    canvas.Fill(r, ColorOf("Ink").WithAlpha(cover));
    const float thin = SizeOf("Zone.Thirds");
    for (int i = 1; i < 3; ++i) {
        const float part = static_cast<float>(i) / 3;
        canvas.Fill({r.x + r.width * part - thin / 2, r.y, thin, r.height}, faint);
        canvas.Fill({r.x, r.y + r.height * part - thin / 2, r.width, thin}, faint);
    }
    canvas.Frame(r, 3, SizeOf("Zone.Edge"), ColorOf("Ink").WithAlpha(Edging));
    canvas.Frame(r, 2, SizeOf("Zone.Line"), white);
    const float arm = std::min(r.width, r.height) * 0.22f;
    for (const float x : {r.x, r.x + r.width})
        for (const float y : {r.y, r.y + r.height}) {
            const float inX = x == r.x ? arm : -arm, inY = y == r.y ? arm : -arm;
            const Vec2 corner[] = {{x, y + inY}, {x, y}, {x + inX, y}};
            canvas.Line(corner, SizeOf("Zone.Corner"), white);
        }
}
