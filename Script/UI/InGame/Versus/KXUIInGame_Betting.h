#pragma once
// The bet button of a ranked match, with the stake and a note on the bets. It shows what the relay's last notice said
// and keeps no amounts of its own.
#include "Script/Records/Enums.h"
#include "Script/UI/InGame/IngameUI.h"

class TalkBubble;
enum class eString : int32_t;
struct OnBettingEvent;
namespace Tcp::PVP {
struct S2C_BettingPointNotify;
}
namespace engine {
class Label;
class StateLooks;
}  // namespace engine

class KXUIInGame_Betting : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - VexorBetting",
                                            .UIType = eUIType::Modeless,
                                            .depthGroup = 0};  // a run's banner jumps in over it
    using Notice = Tcp::PVP::S2C_BettingPointNotify;

    struct Display {
        std::string_view look;  // Open: a bet can be made. Waiting: none can. Challenged: the opponent has made one.
        int stake = 0;
        std::optional<int> nextStake = {};  // once the open bets are called
        bool isHighest = false;
    };
    static Display DisplayOf(const Notice& notice, int64_t account);
    static std::optional<eString> NoteOf(const Notice& notice, int64_t account, int64_t gold);

    void OnBettingClick();
    void OnClickBubbleBox();

    void OpenSample() override;
    void OnCreate() override;
    void Present(bool shown) override;

    Ref<Label> m_point, m_description, m_bubbleText;
    Ref<StateLooks> looks;
    Ref<TalkBubble> m_bubble;
    FIELDS(m_point, m_description, m_bubbleText, looks, m_bubble)
    METHODS(OnBettingClick)

private:
    void OnBetting(const OnBettingEvent& event);
    void ReportBet() const;
    void UpdateUI();

    std::shared_ptr<const Notice> m_notice;  // the last one; or none
};
