#pragma once
// A radial blur of the park that fades by itself, when a skill lets the batter read the pitch.
#include "Script/UI/InGame/IngameUI.h"

struct OnRadialBlurEvent;

class KXUIFXBlur : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Blur",
                                            .UIType = eUIType::Modeless};
    void OnCreate() override;
    void OnEnable() override { _timeblur = timeToBlur; }
    void OnFrame() override;
    void OnDisable() override { ReSetToOriginSetting(); }

    float timeToBlur = 1;  // seconds
    float FSampleDist = 1, FSampleStrength = 2;
    FIELDS(timeToBlur, FSampleDist, FSampleStrength)

private:
    void OnBlur(const OnRadialBlurEvent& event);
    static void ReSetToOriginSetting();

    float _timeblur = 1;  // seconds left
};
