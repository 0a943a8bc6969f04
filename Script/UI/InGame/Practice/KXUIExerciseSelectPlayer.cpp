#include "Script/UI/InGame/Practice/KXUIExerciseSelectPlayer.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/InGame/Practice/ExercisePlayerDetails.h"
#include "Script/UI/InGame/Practice/KXUIExercisePlayerWheel.h"

namespace {

const KXPlayerInfo* ChosenOn(const KXUIExercisePlayerWheel& wheel) {
    const KXActor* actor = wheel.Selected();
    return actor ? actor->Info() : nullptr;
}

// The card that comes in for `current`; 0 when he stays.
int Substitute(const KXUIExercisePlayerWheel& wheel, const KXActor* current) {
    const KXPlayerInfo* chosen = ChosenOn(wheel);
    return chosen && !(current && current->Info()->CardUID == chosen->CardUID) ? chosen->CardUID : 0;
}

// The server knows no record of the league clubs' players, and refuses to be asked for one.
bool PlaysWithOwnCards() {
    const LoginRecord& login = *Single::Login();
    return login.m_ConnectAck && !login.ClubTeamUID;
}

}  // namespace

void KXUIExerciseSelectPlayer::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::EnterReady}); });
    OpenExerciseSelectPlayerPopup();
}

ePauseReason KXUIExerciseSelectPlayer::Reason() const { return ePauseReason::ChangePlayer; }

void KXUIExerciseSelectPlayer::OpenExerciseSelectPlayerPopup() {
    if (!OpenPopup()) return;
    const KXGameEngineKXT* engine = Single::Engine();
    m_pPitcherWheel->Open(engine->TeamOpponent()->m_ChangeToExerciseList, engine->GetActorToPitcher());
    m_pHitterWheel->Open(engine->TeamUser()->m_ChangeToExerciseList, engine->GetActorToNowHitter(false));
    dicRequestHitterPlayerRecordAck.lastAsked = dicRequestPitcherPlayerRecordAck.lastAsked = 0;
    ShowChosen();
}

void KXUIExerciseSelectPlayer::OnFrame() {
    if (IsUp()) ShowChosen();
}

void KXUIExerciseSelectPlayer::ShowChosen() {
    if (m_pPitcherWheel->IsAtRest()) m_pHitterWheel->Exclude(m_pPitcherWheel->Selected());
    const KXPlayerInfo* hitter = ChosenOn(*m_pHitterWheel);
    m_pPitcherDetails->Set(ChosenOn(*m_pPitcherWheel));
    m_pHitterDetails->Set(hitter);
    m_pHitterDetails->SetRecord(hitter ? dicRequestHitterPlayerRecordAck.byPlayerSeq.Find(hitter->PlayerSeq) : nullptr);
    RecordRefresh(*m_pHitterWheel, dicRequestHitterPlayerRecordAck);
    RecordRefresh(*m_pPitcherWheel, dicRequestPitcherPlayerRecordAck);
}

// Only a wheel at rest asks, so that a flick does not send a request for every player who passes the line.
void KXUIExerciseSelectPlayer::RecordRefresh(const KXUIExercisePlayerWheel& wheel, RecordCache& cache) {
    const KXPlayerInfo* player = ChosenOn(wheel);
    if (!player || !wheel.IsAtRest() || !PlaysWithOwnCards()) return;
    const int64_t seq = player->PlayerSeq;
    if (seq <= 0 || std::exchange(cache.lastAsked, seq) == seq || cache.byPlayerSeq.Has(seq)) return;
    Tcp::Session::Game::RequestPlayerRecord request;
    request.player_seq = seq;
    request.include_pitcher = cache.includesPitching;
    ServerInfo::C2S_Send(request, {.owner = this, .show = [&cache, seq](const RecordAck& answer) {
                                       cache.byPlayerSeq.Set(seq, answer);
                                   }});
}

void KXUIExerciseSelectPlayer::Ok() {
    if (!IsUp()) return;
    m_pHitterWheel->Exclude(m_pPitcherWheel->Selected());
    const int pitcher = Substitute(*m_pPitcherWheel, Single::Engine()->GetActorToPitcher());
    const int hitter = Substitute(*m_pHitterWheel, Single::Engine()->GetActorToNowHitter(false));
    Close();
    if (pitcher || hitter) Port().ChangeExercisePlayers(pitcher, hitter);
}

INGAME_UI_ON(KXUIExerciseSelectPlayer, Practice)
