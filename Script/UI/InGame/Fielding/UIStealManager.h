#pragma once
// Sends runners to steal: a button for each who stands on a base, with his head. Whom he pushes on goes with him.
#include "Script/Framework/MatchEnums.h"
#include "engine/ui/Control.h"

class KXUIRunnerHead;

namespace engine {
class Label;
class Panel;
}  // namespace engine

class UIStealManager : public engine::Control {
public:
    // Each of first, second and third base.
    std::vector<Ref<SceneObject>> m_arrClickBase;  // what is touched
    std::vector<Ref<KXUIRunnerHead>> m_arrRunnerBase;
    std::vector<Ref<Label>> m_arrLabelBase;
    std::vector<Ref<SceneObject>> m_arrBaseSteal;  // shown while he will steal
    Ref<Panel> m_arrStealBtn;                      // pale while nobody may be sent
    float fRow = 72;                               // from one button up to the next
    FIELDS_AFTER(engine::Control, m_arrClickBase, m_arrRunnerBase, m_arrLabelBase, m_arrBaseSteal, m_arrStealBtn, fRow)
    METHODS(OnUIEventToggleStealBase)

    void OnFrame() override;
    bool UpdateToButton();  // false: nobody is on base
    void SetStateToButton(eBASE base, bool isOn);
    static eEnterOrder GetRunnerToBase(eBASE base);
    void OnUIEventToggleStealBase(eBASE base);

private:
    float buttonDelay = 0.2f;  // seconds until the next tap counts
};
