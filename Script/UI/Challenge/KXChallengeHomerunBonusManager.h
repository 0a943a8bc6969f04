#pragma once
// The result board of a home-run challenge: its four figures, the bonus of each record, and the coins.
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Widget.h"

// The bonus for one record.
class KXChallengeHomerunModeExpBonusController : public engine::Control {
public:
    Ref<SceneObject> m_goOn, m_goOff;
    Ref<Label> m_Exp;
    FIELDS_AFTER(engine::Control, m_goOn, m_goOff, m_Exp)

    void SetInfo(int bonus);
};

class KXChallengeHomerunBonusManager : public engine::Control {
public:
    struct Reward {
        int bestScoreBonus = 0, maxHomerunDistanceBonus = 0, maxHomerunBonus = 0, maxConsecutionHomerunBonus = 0;
        int rewardGP = 0, userGP = 0;
        float fBoost = 0;
    };
    using Bonus = KXChallengeHomerunModeExpBonusController;

    Ref<Label> m_labelHomerunCount, m_labelMaxConsecutiveHomerun, m_labelMaxDistance, m_labelTotalScore;
    Ref<Bonus> m_cBestScoreBonus, m_cMaxHomerunDistanceBonus, m_cMaxHomerunBonus, m_cMaxConsecutionHomerunBonus;
    Ref<Label> m_labelRewardGold, m_labelTotalGold, m_labelReardDescription;
    Ref<SceneObject> m_goHotTIme;
    FIELDS_AFTER(engine::Control, m_labelHomerunCount, m_labelMaxConsecutiveHomerun, m_labelMaxDistance,
                 m_labelTotalScore, m_cBestScoreBonus, m_cMaxHomerunDistanceBonus, m_cMaxHomerunBonus,
                 m_cMaxConsecutionHomerunBonus, m_labelRewardGold, m_labelTotalGold, m_labelReardDescription,
                 m_goHotTIme)
    METHODS(onClick)

    void OnEnable() override;
    void OnDisable() override;
    void setReward(const Reward& reward);  // with the figures of the running match
    void onClick();                        // leaves the match

    static std::string DescriptionOf(const Reward& reward);  // empty when no record has fallen

    bool m_bClear = false;  // this difficulty has been cleared for the first time

private:
    void SetChallengeHomerunResult() const;
};
