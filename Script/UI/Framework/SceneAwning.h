#pragma once
// Hides a change of scene: an awning of ten stripes drops over the screen, the next scene is brought, and it lifts
// again.
#include "Script/Framework/MonoSingleton.h"
#include "Script/Framework/eSceneType.h"

namespace engine {
class Canvas;
}

class SceneAwning : public MonoSingleton<SceneAwning> {
public:
    void OnInitialize() override { SetDontDestroy(); }
    void Change(Callback<> pChange);  // what leads to the next scene; without a picture at once
    void GoTo(eSceneType eType);
    bool IsMoving() const { return m_eMove != eMove::None; }

    void OnFrame() override;
    FIELDS()

private:
    enum class eMove { None, Drop, Wait, Lift };
    void Cover();  // above all that is drawn by now
    void Draw(Canvas& canvas) const;

    eMove m_eMove = eMove::None;
    Callback<> m_pChange;
    float m_fPassed = 0;  // seconds of the move
};
