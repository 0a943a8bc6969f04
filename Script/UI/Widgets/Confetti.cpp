#include "Script/UI/Widgets/Confetti.h"

#include "engine/render/Canvas.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"

void Confetti::OnEnable() {
    Widget::OnEnable();
    m_fPassed = 0;
}
void Confetti::OnFrame() { m_fPassed += Time().UnscaledDelta(); }

void Confetti::Draw(engine::Canvas& canvas, Rect r) {
    constexpr std::string_view Colours[] = {"Tomato", "Sun", "Mint", "Cream", "Team.Blue"};
    constexpr float Way = 1.15f;  // of the height, until a piece begins again at the top
    for (int i = 0; i < pieces; ++i) {
        const auto Part = [i](float step) {  // the same for a piece at all times, and spread evenly
            const float f = static_cast<float>(i + 1) * step;
            return f - std::floor(f);
        };
        const float speed = 0.1f + 0.09f * Part(0.7549f), down = Part(0.5698f) * Way + m_fPassed * speed;
        const float turn = m_fPassed * (60 + 120 * Part(0.3247f)) + 360 * Part(0.1459f);
        const Vec2 at{r.x + r.width * Part(0.618f) + 16 * Sin(m_fPassed * 1.4f + static_cast<float>(i)),
                      r.y + r.height * (down - Way * std::floor(down / Way) - (Way - 1) / 2)};
        const float width = 10 + 8 * Part(0.4142f), height = width * (0.55f + 0.3f * Part(0.7321f));
        canvas.PushPlace(at, 1, turn);
        canvas.FillRounded({-width / 2, -height / 2, width, height}, 2,
                           engine::ColorOf(Colours[static_cast<size_t>(i) % std::size(Colours)]));
        canvas.Pop();
    }
}

DESCRIBE(Confetti)
