#pragma once
// A batter who can read pitchers says before each pitch what he expects.
#include "Script/Framework/Enums/Pitch.h"
#include "Script/UI/InGame/IngameUI.h"

class KXUISelectPitchTypeManager;

class KXUIControllerPitchInfoForHitter : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Controller_Pitching_ForHitter",
                                            .UIType = eUIType::Modeless};
    // For the present pitcher. init_selected: a new batter, whose guess is still open.
    void InitUI(bool init_selected, Callback<ePitchType> typePitch);
    void OnEventToPitchButton(ePitchType eType);
    void OnDisable() override;

    Ref<KXUISelectPitchTypeManager> mPitchButtonManager;
    FIELDS(mPitchButtonManager)

    ePitchType ePitchType_Selected = ePitchType::None;
    Callback<ePitchType> PressButton;
};
