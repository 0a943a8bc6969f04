#pragma once
// The balls that are left in a home-run challenge, and the banner of a pitch's bonus.
#include "Script/Framework/MatchEnums.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Widget.h"

class KXChallengeDecisionController : public engine::Control {
public:
    Ref<Label> m_labelCurrentBallCount, m_labelBonus;
    std::vector<Ref<SceneObject>> m_goListBall;
    Ref<SceneObject> m_goBonus;
    Ref<Sprite> m_pIconBonus;
    float bonusSeconds = 2;  // for which the banner shows
    FIELDS_AFTER(engine::Control, m_labelCurrentBallCount, m_labelBonus, m_goListBall, m_goBonus, m_pIconBonus,
                 bonusSeconds)

    void OnEnable() override;
    void OnFrame() override;
    void setCurrentBall(int usedCount, int maxCount);
    void ActiveBonusPanel(eChallengeHitBonus bonus);

private:
    float m_bonusLeft = 0;  // seconds
};
