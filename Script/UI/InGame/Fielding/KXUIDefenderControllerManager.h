#pragma once
// Where his fielders throw: a diamond of bases. A touch counts before the ball is fielded, too.
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Sprite;
}
class KXActionDefender;
class KXUIRunnerHead;

class KXUIDefenderControllerManager : public engine::Control {
public:
    std::vector<Ref<Sprite>> m_arrBaseBtn;  // home, first, second, third
    std::vector<Ref<KXUIRunnerHead>> m_pHeads;
    Ref<SceneObject> m_pHint;          // shown until the user has thrown a few times
    Ref<SceneObject> pointer, chosen;  // above the suggested key; on the pressed one
    FIELDS_AFTER(engine::Control, m_arrBaseBtn, m_pHeads, m_pHint, pointer, chosen)
    METHODS(OnEventToBase)

    void OnEnable() override;
    void OnFrame() override;
    void OnEventToBase(eBASE base);
    void SetBaseBtn(eBASE base);   // the one chosen, or none
    void SetGuideBtn(eBASE base);  // the one that promises most
    void UpdateGuideBtn();
    static bool IsAnybodyAdvancing();

    bool m_bGuide = true;  // he hasn't chosen himself

private:
    void Mark(eBASE base, bool pressed);
    int m_iThrows = 0;
};
