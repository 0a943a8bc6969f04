#pragma once
// The runners on their bases: a touch on one throws to his base, to pick him off.
#include "Script/Framework/MatchEnums.h"
#include "engine/ui/Control.h"

class KXUIRunnerHead;
namespace engine {
class Label;
}  // namespace engine

class KXUICheckBaseManager : public engine::Control {
public:
    Ref<KXUIRunnerHead> m_goRunnerBase1, m_goRunnerBase2, m_goRunnerBase3;
    Ref<SceneObject> m_pBoard;                 // shown while there are runners
    std::vector<Ref<SceneObject>> m_arrCount;  // a pip for each pick-off that is left
    Ref<Label> m_labelCheckCount;
    FIELDS_AFTER(engine::Control, m_arrCount, m_labelCheckCount, m_goRunnerBase1, m_goRunnerBase2, m_goRunnerBase3,
                 m_pBoard)
    METHODS(OnUIEventOnClickPickOff)

    void OnFrame() override;
    void OnUIEventOnClickPickOff(eBASE base);
    static eEnterOrder GetRunnerToBase(eBASE base);
};
