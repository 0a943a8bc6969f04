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
    eGameStep step;
    eSoundID id;
};
template<size_t N> eSoundID SoundAt(const DecisionSound (&list)[N], eGameStep step) {
    const auto* row = std::ranges::find(list, step, &DecisionSound::step);
    return row == std::end(list) ? eSoundID::None : row->id;
}

bool IsExercise() { return Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode; }
KXActor* Hitter() { return Single::Engine() ? Single::Engine()->GetActorToNowHitter() : nullptr; }
eSoundID After(eSoundID first, int steps) { return static_cast<eSoundID>(static_cast<int>(first) + steps); }

}  // namespace

eSoundID SoundDecisionController::GetSoundID(eSoundType type, eGameStep step) {
    using enum eSoundID;
    switch (type) {
    case eSoundType::SoundEffect: return GetSoundEffectID(step);
    case eSoundType::SoundMainBGM: return GetSoundMainBGMID(step);
    case eSoundType::SoundReferee: return GetSoundRefereeID(step);
    case eSoundType::SoundCheer: return GetSoundCheerID_EnterHitter(step);
    case eSoundType::SoundSpectator: return GetSoundSpectatorID(step);
    case eSoundType::SoundCommentary: {
        eSoundID id = None;
        GetSoundCommentaryID(step, id);
        return id;
    }
    default: return None;
    }
}
std::vector<eSoundID> SoundDecisionController::GetSoundIDList(eSoundType type, eGameStep step) {
    std::vector<eSoundID> list;
    if (type == eSoundType::SoundCommentary) GetSoundCommentaryIDList(step, list);
    return list;
}

eSoundID SoundDecisionController::GetSoundEffectID(eGameStep step) {
    using enum eSoundID;
    switch (step) {
    case eGameStep::StartGameClubInfo: return SoundEffect_Get_run;
    case eGameStep::DeadBallPlay: return SoundEffect_Sound_deadball;
    case eGameStep::EndGame:
        if (!Single::GameState()) return None;
        return Single::GameState()->IsLoseToMyTeam() ? SoundEffect_Result_Direction_Lost
                                                     : SoundEffect_Result_Direction_Win;
    case eGameStep::SelectBallSpeed: {
        const KXActionPitcher* pitcher = Single::Engine() ? Single::Engine()->GetActionToPitcher() : nullptr;
        if (!pitcher || pitcher->m_pPitchInfo.IsErrorOrMistake()) return None;
        return pitcher->m_pPitchInfo.m_fGaugeControll == 1 ? SoundEffect_Select_quality_Perfect
                                                           : SoundEffect_Select_quality_Normal;
    }
    default: return None;
    }
}

eSoundID SoundDecisionController::GetSoundMainBGMID(eGameStep step) {
    using enum eSoundID;
    static constexpr DecisionSound Music[] = {{eGameStep::StartGame, SoundBGM_effcet_BGM_intro},
                                              {eGameStep::StartSituation, SoundBGM_effect_change_inning},
                                              {eGameStep::StartGameEnterHitter, SoundBGM_spectator_base_BGM},
                                              {eGameStep::ChangeTurns, SoundBGM_spectator_base_BGM},
                                              {eGameStep::EnterHitter, SoundBGM_spectator_base_BGM},
                                              {eGameStep::HitsPlay, SoundBGM_Hit},
                                              {eGameStep::ChangeInning, SoundBGM_effect_change_inning}};
    if (step != eGameStep::EnterPitcher) return SoundAt(Music, step);
    return Single::GameState() && Single::GameState()->IsFirstPitcherOfGame() ? SoundBGM_spectator_base_BGM : None;
}
eSoundID SoundDecisionController::GetSoundRefereeID(eGameStep step) {
    using enum eSoundID;
    static constexpr DecisionSound Calls[] = {{eGameStep::DecisionStrike, SoundReferee_Voice_Strike},
                                              {eGameStep::DecisionBall, SoundReferee_Voice_Ball},
                                              {eGameStep::StrikeOut, SoundReferee_Voice_StrikeOut},
                                              {eGameStep::StrikeChange, SoundReferee_Voice_StrikeOut},
                                              {eGameStep::FoulPlay, SoundReferee_Voice_Foul}};
    return SoundAt(Calls, step);
}

eSoundID SoundDecisionController::GetSoundCheerID_EnterHitter(eGameStep step) {
    using enum eSoundID;
    const KXGameState* state = Single::GameState();
    if (!state || IsExercise()) return None;
    if (step == eGameStep::EndGame) return state->IsWelcomeEnd() ? SoundBGM_BGS_Win_end : SoundBGM_BGS_Lose_end;
    if (step != eGameStep::EnterHitter || !state->IsInningFirstHitterAndNoPitch()) return None;
    return Single::Engine()->GetTeamToAttack() ? GetSoundCheerID_EnterHitter(eCLUB::NONE, state->m_iInningCount) : None;
}

eSoundID SoundDecisionController::GetSoundSpectatorID(eGameStep step) {
    using enum eSoundID;
    static constexpr DecisionSound Reactions[] = {{eGameStep::FourBallPlay, SoundSpectator_spectator_cheer_4ball},
                                                  {eGameStep::StrikeOut, SoundSpectator_spectator_cheer_letdown},
                                                  {eGameStep::DeadBallPlay, SoundSpectator_spectator_cheer_deadball}};
    if (IsExercise()) return None;
    if (step != eGameStep::EnterHitter) return SoundAt(Reactions, step);
    const KXTeam* team = Single::Engine() ? Single::Engine()->GetTeamToAttack() : nullptr;
    if (!team) return None;
    return team->GetCheerHit_Sound()       ? SoundSpectator_spectator_cheer_hit
           : team->GetCheerHomeRun_Sound() ? SoundSpectator_spectator_cheer_homerun
                                           : None;
}

std::string SoundDecisionController::GetCheerClubToString(eCLUB club) {
    constexpr std::string_view Keys[] = {"", "AA", "BB", "CC", "DD", "EE", "FF", "GG", "HH", "II", "JJ"};
    const auto i = static_cast<size_t>(club);
    return std::string(i < std::size(Keys) ? Keys[i] : "");
}
eSoundID SoundDecisionController::GetSoundCheerID_EnterHitter(eCLUB club, int inning) {
    using enum eSoundID;
    const std::string key = GetCheerClubToString(club);
    KXActor* hitter = key.empty() ? nullptr : Hitter();
    if (!hitter) return None;
    const auto ownCheer =
        KXUtil::StringToEnum<eSoundID>(Format("SoundCheer_BGS_inning_{0}_{1}", key, hitter->Info()->iPlayerID()));
    if (ownCheer != None) return ownCheer;
    return KXUtil::StringToEnum<eSoundID>(Format("SoundCheer_BGS_inning_{0}_0{1}", key, std::min(inning, 9) % 2));
}

// ---- commentary

void SoundDecisionController::GetSoundCommentaryID(eGameStep step, eSoundID& id) {
    using enum eSoundID;
    id = None;
    if (step == eGameStep::EnterHitter) GetSoundCommentaryID_EnterHitter(id);
    if (step == eGameStep::InPlayReady) id = GetSoundCommentaryID_InPlayReady();
    if (step == eGameStep::ChangeInning) GetSoundCommentaryID_ChangeInning(id);
}

void SoundDecisionController::GetSoundCommentaryIDList(eGameStep step, std::vector<eSoundID>& list) {
    if (step == eGameStep::EndGame) GetSoundCommentaryIDList_EndGame_Formal(list);
}

void SoundDecisionController::GetSoundCommentaryID_EnterHitter(eSoundID& id) {
    using enum eSoundID;
    id = None;
    const KXActor* hitter = Hitter();
    if (!hitter) return;
    const KXPlayerInfo& info = *hitter->Info();
    switch (info.m_eLastRecordToBatter) {
    case eWriteRecordToBatter::DoubleHits: id = KXHardKXT::GetSoundToDoubleHits_EnterHitter(); break;
    case eWriteRecordToBatter::TripleHits: id = KXHardKXT::GetSoundToTripleHits_EnterHitter(); break;
    case eWriteRecordToBatter::HomerunHits: id = KXHardKXT::GetSoundToHomerun_EnterHitter(); break;
    case eWriteRecordToBatter::StrikeOut:
        if (!info.m_bIsLastToNotOut && !info.m_bIsLastToThreeBuntFoul)
            id = KXHardKXT::GetSoundToStrikeOut_EnterHitter();
        break;
    case eWriteRecordToBatter::DoublePlay:
    case eWriteRecordToBatter::DoublePlayHit: id = KXHardKXT::GetSoundToDoublePlay_EnterHitter(); break;
    default: break;
    }
}

eSoundID SoundDecisionController::GetSoundCommentaryID_InPlayReady() {
    using enum eSoundID;
    const KXGameState* state = Single::GameState();
    if (!state || KXGameStepManager::IsSimulationStep() || Single::Sound()->IsPlayCommentary()) return None;
    const int strikes = state->m_iStrikeCount, balls = state->m_iBallCount;
    if (strikes < 0 || strikes > 2 || balls < 0 || balls > 3) return None;
    return KXHardKXT::GetSoundBallCount(strikes, balls);
}

void SoundDecisionController::GetSoundCommentaryID_ChangeInning(eSoundID& id) {
    using enum eSoundID;
    GetSoundCommentaryID_ChangeInning_Scored(id);
    if (id == None) GetSoundCommentaryID_ChangeInning_LeftOnBase(id);
    if (id == None) GetSoundCommentaryID_ChangeInning_Normal(id);
}
void SoundDecisionController::GetSoundCommentaryID_ChangeInning_Scored(eSoundID& id) {
    using enum eSoundID;
    id = None;
    const KXGameState* state = Single::GameState();
    const KXTeam* team = state ? Single::Engine()->GetTeamToAttack() : nullptr;
    if (!team || !team->Info()) return;
    const int inningScore = team->Info()->GetRecordInfo(state->m_iInningCount).iScore;
    DecisionScored(id, state->GetTotalScoreToAttack() - inningScore, state->GetTotalScoreToDefense(), inningScore);
}
void SoundDecisionController::DecisionScored(eSoundID& id, int attackerScoreBefore, int defenderScore,
                                             int inningScore) {
    enum Group { First = 0, Behind = 4, Ahead = 8, Level = 12, Turned = 16 };  // four sounds each, for 1 to 4 runs
    const int before = attackerScoreBefore - defenderScore, after = before + inningScore;
    const Group group = !attackerScoreBefore && !defenderScore ? First
                        : before > 0                           ? Ahead
                        : before == 0 || after > 0             ? Turned
                        : after == 0                           ? Level
                                                               : Behind;
    id = GetSoundID(inningScore, group);
}
eSoundID SoundDecisionController::GetSoundID(int inningScore, int group) {
    using enum eSoundID;
    if (inningScore <= 0) return None;
    return After(SoundCommentary_AD_INNCHANGE_B_1, group + std::min(inningScore, 4) - 1);
}
void SoundDecisionController::GetSoundCommentaryID_ChangeInning_LeftOnBase(eSoundID& id) {
    using enum eSoundID;
    id = None;
    const KXGameState* state = Single::GameState();
    if (!state) return;
    const eEnterOrder first = state->GetPlayerToLastBase(eBASE::BASE_1),
                      second = state->GetPlayerToLastBase(eBASE::BASE_2),
                      third = state->GetPlayerToLastBase(eBASE::BASE_3);
    if (On(second) && On(third)) {
        id = SoundCommentary_AD_INNCHANGE_A_4;
    } else if (On(third)) {
        id = SoundCommentary_AD_INNCHANGE_A_3;
    } else if (On(second)) {
        id = SoundCommentary_AD_INNCHANGE_A_2;
    } else if (!On(first) && state->m_iHitterCntOfInning == 3 && !state->m_bIsLastOnBase) {
        id = SoundCommentary_AD_INNCHANGE_A_1;
    }
}
void SoundDecisionController::GetSoundCommentaryID_ChangeInning_Normal(eSoundID& id) {
    using enum eSoundID;
    id = None;
    const KXGameState* state = Single::GameState();
    if (!state) return;
    const int inning = state->m_iInningCount, bottom = state->IsTopInning() ? 0 : 1;
    id = inning >= 1 && inning <= 9 ? After(SoundCommentary_AD_INNCHANGE_PB_10, 2 * (inning - 1) + bottom)
                                    : After(SoundCommentary_AD_INNCHANGE_PB_A0, bottom);
}

void SoundDecisionController::GetSoundCommentaryIDList_EndGame_Formal(std::vector<eSoundID>& list) {
    using enum eSoundID;
    const KXGameState* state = Single::GameState();
    if (!state) return;
    const bool hasExtraInnings = state->m_iInningCount >= 10;
    list.push_back(
        state->IsWinToHome()    ? hasExtraInnings ? SoundCommentary_AD_GAMESET_EX_H : SoundCommentary_AD_GAMESET_RG_H
        : state->IsLoseToHome() ? hasExtraInnings ? SoundCommentary_AD_GAMESET_EX_A : SoundCommentary_AD_GAMESET_RG_A
        : hasExtraInnings       ? SoundCommentary_AD_GAMESET_EX_D
                                : None);
    GetSoundCommentaryIDList_EndGame_PostSeason(list);
}
void SoundDecisionController::GetSoundCommentaryIDList_EndGame_PostSeason(std::vector<eSoundID>& list) {
    list.push_back(KXHardKXT::GetSoundEndGame());
}
