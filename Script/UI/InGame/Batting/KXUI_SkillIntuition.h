#pragma once
// Names the type of the coming pitch when the batter's skill predicts it.
#include "Script/Match/Players/OnPitchingPredictionEvent.h"
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Label;
}

class KXUI_SkillIntuition : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - SkillIntuition",
                                            .UIType = eUIType::Modeless};
    void OnCreate() override;
    void OnFrame() override;
    void OpenSample() override;
    void OnPitchingPrediction(const OnPitchingPredictionEvent& event) { SetSkillIntuition(true, event.eType); }
    void SetSkillIntuition(bool visible, ePitchType type);

    Ref<engine::Label> m_Label;
    FIELDS(m_Label)

private:
    float m_fShowTime = 0;  // seconds left
};
