#pragma once
// One user level on the growth fund's track: its normal reward, the fund's reward, and its stretch of the rail.
#include "Script/UI/Shop/TrackStep.h"
#include "engine/ui/Screen.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace StaticData {
struct sd_UserLevelReward;
}

class GrowthFundCard : public ScreenPart {
public:
    using Reward = StaticData::sd_UserLevelReward;

    // One of the two reward tiles.
    class RewardCard : public ScreenPart {
    public:
        Ref<Sprite> m_picture;
        Ref<Label> m_amount;
        bool mSpecial = false;
        FIELDS_AFTER(ScreenPart, m_picture, m_amount, mSpecial)
        METHODS(GetReward)

        void Set(const Reward* reward, bool isLocked);  // none hides the tile
        void GetReward();
        Routine<> UnLock();
        StepState State() const { return m_State; }

    private:
        void Refresh() { Set(mSDUserLevelReward, m_State == StepState::Locked); }

        const Reward* mSDUserLevelReward = nullptr;
        StepState m_State = StepState::Normal;
    };

    Ref<RewardCard> m_RewardCard_Normal, m_RewardCard_Special;
    Ref<Sprite> m_passed;
    Ref<SceneObject> m_step;
    Ref<Label> m_count, m_LabelExp;
    FIELDS_AFTER(ScreenPart, m_RewardCard_Normal, m_RewardCard_Special, m_passed, m_step, m_count, m_LabelExp)

    void Set(const Reward& normal, const Reward* special, bool isFundLocked);
    int GetLevel() const { return m_level; }

private:
    int m_level = 0;
};
