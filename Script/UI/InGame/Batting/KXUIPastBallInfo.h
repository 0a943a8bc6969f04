#pragma once
// The pitch that was hit: its kind and speed, where it met the bat on the zone, and how early or late the swing was.
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Label;
}

class KXUIPastBallInfo : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - BallInfo",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override;
    void OnEnable() override;

    void SetMark(Vec3 zoneLocalPos, float angle, Vec3 batPos);  // places from the middle of the zone, in metres
    void SetBallInfo();
    void SetBallPosition(Vec3 pos);
    void SetBatPosition(Vec3 pos, float angle);
    void SetTimingBar();
    void SetJustTiming();  // the window in which a skill makes the swing better

    Ref<SceneObject> m_spriteBall, m_pBat, m_goTimingBar;
    Ref<Label> m_labelPitchType, m_labelPitchSpeed;
    Ref<SceneObject> justTiming, perfect;
    float fMetre = 150;  // its size in the small picture of the zone
    FIELDS(m_spriteBall, m_pBat, m_goTimingBar, m_labelPitchType, m_labelPitchSpeed, justTiming, perfect, fMetre)

private:
    Vec3 OnCard(Vec3 pos) const;
};
