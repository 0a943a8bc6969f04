#include "Script/UI/Framework/SceneAwning.h"

#include "Script/Framework/Single.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"

DESCRIBE(SceneAwning)

namespace {
constexpr int Stripes = 10;
constexpr float Scallop = 40;  // how far the rounded ends hang down
}  // namespace

void SceneAwning::GoTo(eSceneType eType) {
    Change({this, "GoTo", [eType] { Single::Scene()->GoTo(eType); }});
}
void SceneAwning::Change(Callback<> pChange) {
    if (IsMoving()) return;
    if (!TheDisplay().Draws()) {
        pChange();
        return;
    }
    m_pChange = std::move(pChange);
    m_eMove = eMove::Drop;
    m_fPassed = 0;
    KXUIManager::Instance()->SetActiveInput(false);
    Cover();
}

void SceneAwning::Cover() {
    TheDisplay().screens.RemoveOwner(this);
    TheDisplay().screens.Add(Callback<Canvas&>(this, "Draw", [this](Canvas& canvas) { Draw(canvas); }));
}

void SceneAwning::OnFrame() {
    if (!IsMoving()) return;
    constexpr float LongestFrame = 0.05f;  // loading makes long ones
    m_fPassed += std::min(Time().UnscaledDelta(), LongestFrame);
    const bool bOver = m_fPassed >= TimeOf("ScreenChange");
    switch (m_eMove) {
    case eMove::None: break;
    case eMove::Drop:
        if (!bOver) break;
        m_eMove = eMove::Wait;
        std::exchange(m_pChange, {})();
        break;
    case eMove::Wait:
        if (Single::Scene()->IsLoading()) break;
        m_eMove = eMove::Lift;
        m_fPassed = 0;
        KXUIManager::Instance()->SetActiveInput(true);
        Cover();
        break;
    case eMove::Lift:
        if (!bOver) break;
        m_eMove = eMove::None;
        TheDisplay().screens.RemoveOwner(this);
        break;
    }
}

void SceneAwning::Draw(Canvas& canvas) const {
    const float wide = canvas.Width() / Stripes, apart = TimeOf("AwningStripe");
    const float each = TimeOf("ScreenChange") - apart * (Stripes - 1);
    for (int i = 0; i < Stripes; ++i) {
        float part = m_eMove == eMove::Wait ? 1 : Clamp01((m_fPassed - static_cast<float>(i) * apart) / each);
        part = m_eMove == eMove::Lift ? 1 - part * part : 1 - (1 - part) * (1 - part);
        if (part <= 0) continue;
        const float down = part * (Canvas::Height + Scallop);
        canvas.FillRounded({static_cast<float>(i) * wide, -Scallop * 2, wide + 1, down + Scallop * 2}, Scallop,
                           ColorOf(i % 2 ? "AwningRed" : "AwningCream"));
    }
}
