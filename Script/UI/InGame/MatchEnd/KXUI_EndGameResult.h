#pragma once
// The result of a match that is played or watched without the relay: the outcome, the score and the line score.
#include "Script/UI/InGame/IngameUI.h"

class KXUIEndGameResultController;
class KXUIEndGameResultManager_Step2;
namespace engine {
class Label;
}  // namespace engine

class KXUI_EndGameResult : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - EndGameResult",
                                            .UIType = eUIType::Modeless};
    void OpenSample() override;
    void OnEnable() override;
    void OnNext();
    void OnClick_Play();  // another match of the same two teams

    Ref<engine::Label> m_pOutcome;         // of all but a victory
    std::vector<Ref<SceneObject>> m_pWon;  // shown only after a victory
    Ref<KXUIEndGameResultController> m_pResult;
    Ref<KXUIEndGameResultManager_Step2> m_pStep2;
    Ref<SceneObject> next, again;
    Ref<engine::Label> awayWho, homeWho;  // "You" or "Computer"
    FIELDS(next, again, awayWho, homeWho, m_pOutcome, m_pWon, m_pResult, m_pStep2)
    METHODS(OnClick_Play)
};
