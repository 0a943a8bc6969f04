#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager_Betting.h"

#include "Script/Network/Messages/Relay.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/InGame/Entrance/IntroCard.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Widgets/OptionalParts.h"

using namespace Tcp::PVP;

namespace {
std::string Signed(int amount) { return Format(amount > 0 ? "+{0:n0}" : "{0:n0}", amount); }
}  // namespace

void KXUIEndGameManager_Betting::ShowGains(const EndGameAck& result) {
    constexpr float SecondsBeforeMusic = 5;
    const bool isDraw = result.game_result == pe_GameResult::Draw;
    Show(decided, !isDraw);
    Show(drawn, isDraw);
    Write(label_BettingCoin_Total, Format("{0:n0}", result.total_betting_value));
    Write(label_getCoin, 0);
    Write(label_getRankingPoint, result.capture_rp);
    for (Label* share : {label_BettingCoin_DrawMe.Get(), label_BettingCoin_DrawYou.Get()})
        Write(share, Format("{0:n0}", result.total_betting_value / 2));

    Show(go_BettingDetail, false);
    Show(button_getCoinInfo, result.game_result == pe_GameResult::Win);
    Write(label_totalMyGetCoin, Format("+{0:n0}", result.winning_fee + result.capture_betting_value));
    Write(label_winningFee, Format("-{0:n0}", result.winning_fee));
    Show(label_TimeOut,
         result.game_result == pe_GameResult::Lose && result.giveup_type == GameGiveupType::VexorLeagueTimeout);

    PlayMusicAfter(SecondsBeforeMusic);
    Start(PlayBetting(result.capture_betting_value));
}

Routine<> KXUIEndGameManager_Betting::PlayBetting(int coins) {
    constexpr float DelaySeconds = 1.25f, CountSeconds = 1;  // seconds
    co_await Seconds(DelaySeconds);
    if (coins > 0) Play_BettingCoinEffect();
    for (float elapsed = 0; elapsed < CountSeconds; elapsed += Time().Delta()) {
        Write(label_getCoin, Signed(ToInt(static_cast<float>(coins) * elapsed / CountSeconds)));
        co_await NextFrame();
    }
    Write(label_getCoin, Signed(coins));
}

void KXUIEndGameManager_Betting::Play_BettingCoinEffect() {
    SO_MoveEffect flight = SO_BettingCoinEffect_1;
    flight.v3_Position = go_EffectMoveStart->place.Position();
    KXUIManager::Instance()->OpenUI<KXUIBettingCoinEffectController>()->StartEffect(flight, *go_EffectMoveEnd, 0);
}

void KXUIEndGameManager_Betting::OnClick_ShowDetail() { Show(go_BettingDetail, true); }

void KXUIEndGameManager_Betting::OpenSample() {
    OpenSampleOf(pe_GameResult::Win, [](EndGameAck& result) {
        result.total_betting_value = 4000;
        result.winning_fee = 200;
        result.capture_betting_value = 1800;
        result.capture_rp = 40;
    });
}

INGAME_UI_ON(KXUIEndGameManager_Betting, Ranked)
DESCRIBE(KXUIBettingCoinEffectController)
SAMPLE(
    "KXUIBettingCoinEffectController",
    [] {
        auto* result = KXUIManager::Instance()->RegistUI<KXUIEndGameManager_Betting>();
        result->OpenSample();
        result->Play_BettingCoinEffect();  // again, for the picture
    },
    ScreenSample::Stage::Ranked)
SAMPLE(
    "KXUIEndGameManager_Betting.draw",
    [] {
        EndGameScreen::OpenSampleOf(pe_GameResult::Draw, [](EndGameAck& result) { result.total_betting_value = 400; });
    },
    ScreenSample::Stage::Ranked)
