#pragma once
// The result of a ranked season in three steps: the final rank, the reward, and a farewell. Only Continue leads on.
#include "Script/Records/Rewards.h"
#include "Script/UI/Framework/BaseUI.h"

namespace PacketData {
struct pd_VexorLeague;
}
namespace StaticData {
struct sd_VexorReward;
}
namespace Tcp::Session::Game {
struct VexorLeagueLobbyAck;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class VexorLeague_SeasonResult : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/VexorLeague/VexorLeague_Result", .HoldsBackKey = true};
    NAMED_ENUM(eStep, Step1 = 0, Step2, Step3)  // the template has a look for each

    void Set(const Tcp::Session::Game::VexorLeagueLobbyAck& answer);
    eStep Step() const { return m_step; }
    void OnClick_Continue();

    std::vector<Ref<SceneObject>> m_rewardBox;
    std::vector<Ref<Sprite>> m_rewardIcon;
    std::vector<Ref<Label>> m_rewardCount;
    Ref<Label> m_rank, m_rankPercent, m_point, m_tier;
    FIELDS(m_rewardBox, m_rewardIcon, m_rewardCount, m_rank, m_rankPercent, m_point, m_tier)
    METHODS(OnClick_Continue)

private:
    void SetReward(const StaticData::sd_VexorReward* tier);
    void OnChangeStep(eStep step);
    void PayReward();
    void OnRewardShown();

    eStep m_step = eStep::Step1;
    std::vector<std::shared_ptr<PacketData::pd_GetItemResult>> m_ItemResults;
    std::shared_ptr<PacketData::pd_VexorLeague> m_league;  // as it was when the reward came
    bool m_isPaid = false;
};
