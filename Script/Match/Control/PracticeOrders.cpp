#include "Script/Match/Control/PracticeOrders.h"

#include "Script/ClientGameData/OwnedCardStats.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXCtrlPort.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"

namespace PracticeOrders {

namespace {

KXActor* FindPlayer(const KXTeam& team, int cardUID) {
    for (KXActor* actor : team.m_ChangeToExerciseList)
        if (actor->m_pInfo->CardUID == cardUID) return actor;
    return nullptr;
}

void ChangePlayers(const CtrlOrder& order) {
    KXActor* pitcher = FindPlayer(*Single::Engine()->TeamOpponent(), order.iValue);
    KXActor* hitter = FindPlayer(*Single::Engine()->TeamUser(), order.iOther);
    if (hitter) Single::GameState()->RegeditToChangeExerciseHitter(hitter);
    if (pitcher) {
        Single::GameState()->RegeditToChangeExercisePitcher(pitcher);
        MatchCheats::Set(&DevSwitches::m_ePitchType, ePitchType::None);
    }
    if (pitcher || hitter)
        Single::GameStep()->ChangeStepToDirect(pitcher ? eGameStep::ChangePitcher : eGameStep::ChangeHitter);
}

void SetLevel(const KXActor* player, int level) {
    if (!player || !player->m_pInfo->m_pServerPlayerInfo) return;
    const auto& account = Single::Login()->m_ConnectAck;
    const int userLevel = account && account->user_info ? account->user_info->UserLevel : 1;
    ObscuredPlayerInfo& info = *player->m_pInfo->m_pServerPlayerInfo;
    info.Data->player_level = static_cast<int16_t>(Clamp(level, 1, TopCardLevel));
    info.Stats = std::make_shared<ClientGameData::ObscuredPlayerStatData>(CalcStatPlayer(*info.Data, userLevel, false));
}
void SetLevels(const CtrlOrder& order) {
    SetLevel(Single::Engine()->GetActorToPitcher(), order.iValue);
    SetLevel(Single::Engine()->GetActorToNowHitter(false), order.iOther);
}

void ChoosePitch(const CtrlOrder& order) { MatchCheats::Set(&DevSwitches::m_ePitchType, order.As<ePitchType>()); }
void ShowGuide(const CtrlOrder& order) { Single::StrikeZone()->m_bGuideBall = order.IsOn(); }

}  // namespace

void Bind(KXCtrlPort& port) {
    port.Bind(eCtrlOrder::ChangeExercisePlayers, {&port, "ChangePlayers", ChangePlayers});
    port.Bind(eCtrlOrder::ExerciseLevels, {&port, "SetLevels", SetLevels});
    port.Bind(eCtrlOrder::ExercisePitch, {&port, "ChoosePitch", ChoosePitch});
    port.Bind(eCtrlOrder::ExerciseGuide, {&port, "ShowGuide", ShowGuide});
}

}  // namespace PracticeOrders
