#pragma once
// A batter who can read pitchers says before each pitch what he expects.
#include "Script/Framework/Enums/Pitch.h"
#include "Script/UI/InGame/IngameUI.h"

class KXUISelectPitchTypeManager;

class KXUIControllerPitchInfoForHitter : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Controller_Pitching_ForHitter",
                                            .UIType = eUIType::Modeless,
                                            .depthGroup = 2};
    bool IsWanted() const override;
    void OnEnable() override { InitUI(); }
    void OpenSample() override;
    void OnFrame() override;
    void InitUI();  // for the present pitcher
    void OnEventToPitchButton(ePitchType type);

    Ref<KXUISelectPitchTypeManager> mPitchButtonManager;
    FIELDS(mPitchButtonManager)
};
