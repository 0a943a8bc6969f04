#include "Script/Match/Presentation/SoundDecisionController.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {

struct DecisionSound {
    eGameStep eStep;
    eSoundID eID;
};
template<size_t N> eSoundID SoundAt(const DecisionSound (&list)[N], eGameStep eStep) {
    const auto* pRow = std::ranges::find(list, eStep, &DecisionSound::eStep);
    return pRow == std::end(list) ? eSoundID::None : pRow->eID;
}

bool IsExercise() { return Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode; }
KXActor* Hitter() { return Single::Engine() ? Single::Engine()->GetActorToNowHitter() : nullptr; }
eSoundID After(eSoundID eFirst, int iSteps) { return static_cast<eSoundID>(static_cast<int>(eFirst) + iSteps); }

}  // namespace

eSoundID SoundDecisionController::GetSoundID(eSoundType eType, eGameStep eStep) {
    using enum eSoundID;
    switch (eType) {
    case eSoundType::SoundEffect: return GetSoundEffectID(eStep);
    case eSoundType::SoundMainBGM: return GetSoundMainBGMID(eStep);
    case eSoundType::SoundReferee: return GetSoundRefereeID(eStep);
    case eSoundType::SoundCheer: return GetSoundCheerID_EnterHitter(eStep);
    case eSoundType::SoundSpectator: return GetSoundSpectatorID(eStep);
    case eSoundType::SoundCommentary: {
        eSoundID eID = None;
        GetSoundCommentaryID(eStep, eID);
        return eID;
    }
    default: return None;
    }
}
std::vector<eSoundID> SoundDecisionController::GetSoundIDList(eSoundType eType, eGameStep eStep) {
    std::vector<eSoundID> list;
    if (eType == eSoundType::SoundCommentary) GetSoundCommentaryIDList(eStep, list);
    return list;
}

eSoundID SoundDecisionController::GetSoundEffectID(eGameStep eStep) {
    using enum eSoundID;
    switch (eStep) {
    case eGameStep::StartGameClubInfo: return SoundEffect_Get_run;
    case eGameStep::DeadBallPlay: return SoundEffect_Sound_deadball;
    case eGameStep::EndGame:
        if (!Single::GameState()) return None;
        return Single::GameState()->IsLoseToMyTeam() ? SoundEffect_Result_Direction_Lost
                                                     : SoundEffect_Result_Direction_Win;
    case eGameStep::SelectBallSpeed: {
        const KXActionPitcher* pPitcher = Single::Engine() ? Single::Engine()->GetActionToPitcher() : nullptr;
        if (!pPitcher || pPitcher->m_pPitchInfo.IsErrorOrMistake()) return None;
        return pPitcher->m_pPitchInfo.m_fGaugeControll == 1 ? SoundEffect_Select_quality_Perfect
                                                            : SoundEffect_Select_quality_Normal;
    }
    default: return None;
    }
}

eSoundID SoundDecisionController::GetSoundMainBGMID(eGameStep eStep) {
    using enum eSoundID;
    static constexpr DecisionSound Music[] = {{eGameStep::StartGame, SoundBGM_effcet_BGM_intro},
                                              {eGameStep::StartSituation, SoundBGM_effect_change_inning},
                                              {eGameStep::StartGameEnterHitter, SoundBGM_spectator_base_BGM},
                                              {eGameStep::ChangeTurns, SoundBGM_spectator_base_BGM},
                                              {eGameStep::EnterHitter, SoundBGM_spectator_base_BGM},
                                              {eGameStep::HitsPlay, SoundBGM_Hit},
                                              {eGameStep::ChangeInning, SoundBGM_effect_change_inning}};
    if (eStep != eGameStep::EnterPitcher) return SoundAt(Music, eStep);
    return Single::GameState() && Single::GameState()->IsFirstPitcherOfGame() ? SoundBGM_spectator_base_BGM : None;
}
eSoundID SoundDecisionController::GetSoundRefereeID(eGameStep eStep) {
    using enum eSoundID;
    static constexpr DecisionSound Calls[] = {{eGameStep::DecisionStrike, SoundReferee_Voice_Strike},
                                              {eGameStep::DecisionBall, SoundReferee_Voice_Ball},
                                              {eGameStep::StrikeOut, SoundReferee_Voice_StrikeOut},
                                              {eGameStep::StrikeChange, SoundReferee_Voice_StrikeOut},
                                              {eGameStep::FoulPlay, SoundReferee_Voice_Foul}};
    return SoundAt(Calls, eStep);
}

eSoundID SoundDecisionController::GetSoundCheerID_EnterHitter(eGameStep eStep) {
    using enum eSoundID;
    const KXGameState* pState = Single::GameState();
    if (!pState || IsExercise()) return None;
    if (eStep == eGameStep::EndGame) return pState->IsWelcomeEnd() ? SoundBGM_BGS_Win_end : SoundBGM_BGS_Lose_end;
    if (eStep != eGameStep::EnterHitter || !pState->IsInningFirstHitterAndNoPitch()) return None;
    return Single::Engine()->GetTeamToAttack() ? GetSoundCheerID_EnterHitter(eCLUB::NONE, pState->m_iInningCount)
                                               : None;
}

eSoundID SoundDecisionController::GetSoundSpectatorID(eGameStep eStep) {
    using enum eSoundID;
    static constexpr DecisionSound Reactions[] = {{eGameStep::FourBallPlay, SoundSpectator_spectator_cheer_4ball},
                                                  {eGameStep::StrikeOut, SoundSpectator_spectator_cheer_letdown},
                                                  {eGameStep::DeadBallPlay, SoundSpectator_spectator_cheer_deadball}};
    if (IsExercise()) return None;
    if (eStep != eGameStep::EnterHitter) return SoundAt(Reactions, eStep);
    const KXTeam* pTeam = Single::Engine() ? Single::Engine()->GetTeamToAttack() : nullptr;
    if (!pTeam) return None;
    return pTeam->GetCheerHit_Sound()       ? SoundSpectator_spectator_cheer_hit
           : pTeam->GetCheerHomeRun_Sound() ? SoundSpectator_spectator_cheer_homerun
                                            : None;
}

std::string SoundDecisionController::GetCheerClubToString(eCLUB eClub) {
    constexpr std::string_view Keys[] = {"", "AA", "BB", "CC", "DD", "EE", "FF", "GG", "HH", "II", "JJ"};
    const auto i = static_cast<size_t>(eClub);
    return std::string(i < std::size(Keys) ? Keys[i] : "");
}
eSoundID SoundDecisionController::GetSoundCheerID_EnterHitter(eCLUB eClub, int iInning) {
    using enum eSoundID;
    const std::string strKey = GetCheerClubToString(eClub);
    KXActor* pHitter = strKey.empty() ? nullptr : Hitter();
    if (!pHitter) return None;
    const auto eOwn =
        KXUtil::StringToEnum<eSoundID>(Format("SoundCheer_BGS_inning_{0}_{1}", strKey, pHitter->Info()->iPlayerID()));
    if (eOwn != None) return eOwn;
    return KXUtil::StringToEnum<eSoundID>(Format("SoundCheer_BGS_inning_{0}_0{1}", strKey, std::min(iInning, 9) % 2));
}

// ---- commentary

void SoundDecisionController::GetSoundCommentaryID(eGameStep eStep, eSoundID& eID) {
    using enum eSoundID;
    eID = None;
    if (eStep == eGameStep::EnterHitter) GetSoundCommentaryID_EnterHitter(eID);
    if (eStep == eGameStep::InPlayReady) eID = GetSoundCommentaryID_InPlayReady();
    if (eStep == eGameStep::ChangeInning) GetSoundCommentaryID_ChangeInning(eID);
}

void SoundDecisionController::GetSoundCommentaryIDList(eGameStep eStep, std::vector<eSoundID>& list) {
    if (eStep == eGameStep::EndGame) GetSoundCommentaryIDList_EndGame_Formal(list);
}

void SoundDecisionController::GetSoundCommentaryID_EnterHitter(eSoundID& eID) {
    using enum eSoundID;
    eID = None;
    const KXActor* pHitter = Hitter();
    if (!pHitter) return;
    const KXPlayerInfo& cInfo = *pHitter->Info();
    switch (cInfo.m_eLastRecordToBatter) {
    case eWriteRecordToBatter::DoubleHits: eID = KXHardKXT::GetSoundToDoubleHits_EnterHitter(); break;
    case eWriteRecordToBatter::TripleHits: eID = KXHardKXT::GetSoundToTripleHits_EnterHitter(); break;
    case eWriteRecordToBatter::HomerunHits: eID = KXHardKXT::GetSoundToHomerun_EnterHitter(); break;
    case eWriteRecordToBatter::StrikeOut:
        if (!cInfo.m_bIsLastToNotOut && !cInfo.m_bIsLastToThreeBuntFoul)
            eID = KXHardKXT::GetSoundToStrikeOut_EnterHitter();
        break;
    case eWriteRecordToBatter::DoublePlay:
    case eWriteRecordToBatter::DoublePlayHit: eID = KXHardKXT::GetSoundToDoublePlay_EnterHitter(); break;
    default: break;
    }
}

eSoundID SoundDecisionController::GetSoundCommentaryID_InPlayReady() {
    using enum eSoundID;
    const KXGameState* pState = Single::GameState();
    if (!pState || KXGameStepManager::IsSimulationStep() || Single::Sound()->IsPlayCommentary()) return None;
    const int iStrikes = pState->m_iStrikeCount, iBalls = pState->m_iBallCount;
    if (iStrikes < 0 || iStrikes > 2 || iBalls < 0 || iBalls > 3) return None;
    return KXHardKXT::GetSoundBallCount(iStrikes, iBalls);
}

void SoundDecisionController::GetSoundCommentaryID_ChangeInning(eSoundID& eID) {
    using enum eSoundID;
    GetSoundCommentaryID_ChangeInning_Scored(eID);
    if (eID == None) GetSoundCommentaryID_ChangeInning_LeftOnBase(eID);
    if (eID == None) GetSoundCommentaryID_ChangeInning_Normal(eID);
}
void SoundDecisionController::GetSoundCommentaryID_ChangeInning_Scored(eSoundID& eID) {
    using enum eSoundID;
    eID = None;
    const KXGameState* pState = Single::GameState();
    const KXTeam* pTeam = pState ? Single::Engine()->GetTeamToAttack() : nullptr;
    if (!pTeam || !pTeam->Info()) return;
    const int iNow = pTeam->Info()->GetRecordInfo(pState->m_iInningCount).iScore;
    DecisionScored(eID, pState->GetTotalScoreToAttack() - iNow, pState->GetTotalScoreToDefense(), iNow);
}
void SoundDecisionController::DecisionScored(eSoundID& eID, int iAttackerTotalScore, int iDefenderTotalScore,
                                             int iAttackerCurrentScore) {
    enum Group { First = 0, Behind = 4, Ahead = 8, Level = 12, Turned = 16 };
    const int iBefore = iAttackerTotalScore - iDefenderTotalScore, iAfter = iBefore + iAttackerCurrentScore;
    const Group eGroup = !iAttackerTotalScore && !iDefenderTotalScore ? First
                         : iBefore > 0                                ? Ahead
                         : iBefore == 0 || iAfter > 0                 ? Turned
                         : iAfter == 0                                ? Level
                                                                      : Behind;
    eID = GetSoundID(iAttackerCurrentScore, eGroup);
}
eSoundID SoundDecisionController::GetSoundID(int iAttackerCurrentScore, int iSoundIDDecision) {
    using enum eSoundID;
    if (iAttackerCurrentScore <= 0) return None;
    return After(SoundCommentary_AD_INNCHANGE_B_1, iSoundIDDecision + std::min(iAttackerCurrentScore, 4) - 1);
}
void SoundDecisionController::GetSoundCommentaryID_ChangeInning_LeftOnBase(eSoundID& eID) {
    using enum eSoundID;
    eID = None;
    const KXGameState* pState = Single::GameState();
    if (!pState) return;
    const eEnterOrder e1 = pState->GetPlayerToLastBase(eBASE::BASE_1), e2 = pState->GetPlayerToLastBase(eBASE::BASE_2),
                      e3 = pState->GetPlayerToLastBase(eBASE::BASE_3);
    if (On(e2) && On(e3)) {
        eID = SoundCommentary_AD_INNCHANGE_A_4;
    } else if (On(e3)) {
        eID = SoundCommentary_AD_INNCHANGE_A_3;
    } else if (On(e2)) {
        eID = SoundCommentary_AD_INNCHANGE_A_2;
    } else if (!On(e1) && pState->m_iHitterCntOfInning == 3 && !pState->m_bIsLastOnBase) {
        eID = SoundCommentary_AD_INNCHANGE_A_1;
    }
}
void SoundDecisionController::GetSoundCommentaryID_ChangeInning_Normal(eSoundID& eID) {
    using enum eSoundID;
    eID = None;
    const KXGameState* pState = Single::GameState();
    if (!pState) return;
    const int iInning = pState->m_iInningCount, iBottom = pState->IsTopInning() ? 0 : 1;
    eID = iInning >= 1 && iInning <= 9 ? After(SoundCommentary_AD_INNCHANGE_PB_10, 2 * (iInning - 1) + iBottom)
                                       : After(SoundCommentary_AD_INNCHANGE_PB_A0, iBottom);
}

void SoundDecisionController::GetSoundCommentaryIDList_EndGame_Formal(std::vector<eSoundID>& list) {
    using enum eSoundID;
    const KXGameState* pState = Single::GameState();
    if (!pState) return;
    const bool bExtra = pState->m_iInningCount >= 10;
    list.push_back(pState->IsWinToHome()    ? bExtra ? SoundCommentary_AD_GAMESET_EX_H : SoundCommentary_AD_GAMESET_RG_H
                   : pState->IsLoseToHome() ? bExtra ? SoundCommentary_AD_GAMESET_EX_A : SoundCommentary_AD_GAMESET_RG_A
                   : bExtra                 ? SoundCommentary_AD_GAMESET_EX_D
                                            : None);
    GetSoundCommentaryIDList_EndGame_PostSeason(list);
}
void SoundDecisionController::GetSoundCommentaryIDList_EndGame_PostSeason(std::vector<eSoundID>& list) {
    list.push_back(KXHardKXT::GetSoundEndGame());
}
