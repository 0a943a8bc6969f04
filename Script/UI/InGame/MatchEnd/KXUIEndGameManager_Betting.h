#pragma once
// The result of a ranked match: the pot, the gold won or lost, and the ranking points. It never leaves by itself.
#include "Script/UI/InGame/MatchEnd/EndGameScreen.h"
#include "Script/UI/Money/MoneyController.h"

// The coins that fly from the pot to the winner.
class KXUIBettingCoinEffectController : public MoneyController {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "InGame/Prefab/UI/BettingCoinEffect", .UIType = eUIType::Modeless, .IsOverlap = true, .depthGroup = 3};
    FIELDS_AFTER(MoneyController)
};

class KXUIEndGameManager_Betting : public EndGameScreen {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panel - EndBettingGameResult",
                                            .UIType = eUIType::Modeless};
    void OnClick_ShowDetail();
    void Play_BettingCoinEffect();  // what he has won flies into his purse
    void OpenSample() override;

    Ref<Label> label_getCoin, label_getRankingPoint, label_BettingCoin_Total, label_BettingCoin_DrawMe,
        label_BettingCoin_DrawYou, label_totalMyGetCoin, label_winningFee;
    Ref<SceneObject> decided, drawn;  // hold the labels of a win or a loss, and of a draw
    Ref<SceneObject> button_getCoinInfo, go_BettingDetail, label_TimeOut, go_EffectMoveStart, go_EffectMoveEnd;
    SO_MoveEffect SO_BettingCoinEffect_1;
    FIELDS_AFTER(EndGameScreen, SO_BettingCoinEffect_1, label_getCoin, label_getRankingPoint, label_BettingCoin_Total,
                 label_BettingCoin_DrawMe, label_BettingCoin_DrawYou, label_totalMyGetCoin, label_winningFee, decided,
                 drawn, button_getCoinInfo, go_BettingDetail, label_TimeOut, go_EffectMoveStart, go_EffectMoveEnd)
    METHODS(OnClick_ShowDetail)

private:
    void ShowGains(const Tcp::PVP::EndGameAck& result) override;
    Routine<> PlayBetting(int coins);
};
