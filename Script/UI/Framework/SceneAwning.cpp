#include "Script/UI/Framework/SceneAwning.h"

#include "Script/UI/Framework/FadeUI.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/render/Canvas.h"
#include "engine/render/Theme.h"

void AwningStripes::Draw(Canvas& canvas, Rect r) {
    constexpr int Stripes = 10;
    constexpr float Scallop = 40;  // how far the rounded ends hang down
    const float apart = TimeOf("AwningStripe") / TimeOf("ScreenChange"), each = 1 - apart * (Stripes - 1);
    const float wide = r.width / Stripes, progress = lifts ? 1 - Alpha() : Alpha();
    for (int i = 0; i < Stripes; ++i) {
        const float moved = Clamp01((progress - static_cast<float>(i) * apart) / each);
        const float down = lifts ? 1 - moved * moved : 1 - (1 - moved) * (1 - moved);
        if (down <= 0) continue;
        canvas.FillRounded({r.x + static_cast<float>(i) * wide, r.y - 2 * Scallop, wide + 1,
                            down * (r.height + Scallop) + 2 * Scallop},
                           Scallop, ColorOf(i % 2 ? "AwningRed" : "AwningCream"));
    }
}

Routine<> SceneAwning::Drop() {
    if (!std::exchange(m_isDown, true)) {
        stripes->lifts = false;
        fade->FadeIn(TimeOf("ScreenChange"));
    }
    for (const Ref<FadeUI> fading = fade; fading && fading->IsFading();) co_await NextFrame();
}

void SceneAwning::Lift() {
    if (!std::exchange(m_isDown, false)) return;
    stripes->lifts = true;
    fade->FadeOut(TimeOf("ScreenChange"));
}

void SceneAwning::OnFrame() {
    if (!m_isDown && !fade->IsFading()) Hide();
}

void SceneAwning::Hide() {
    m_isDown = false;
    BaseUI::Hide();
}

DESCRIBE(AwningStripes)
DESCRIBE(SceneAwning)
SCREEN(SceneAwning, [](SceneAwning& awning) { Run(awning.Drop()); })
