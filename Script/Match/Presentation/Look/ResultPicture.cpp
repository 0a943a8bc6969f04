#include "Script/Match/Presentation/Look/ResultPicture.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Presentation/Look/MatchFigures.h"
#include "Script/Match/Presentation/Look/TeamLook.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Relay.h"

DESCRIBE(ResultPicture)

namespace {
struct Spot {
    Vec3 at;
    float turn;  // degrees off the lens
    ePoseKind won, lost;
};
constexpr Spot Spots[] = {{{-1.28f, 0, -2}, 8, ePoseKind::Cheer, ePoseKind::Sad},
                          {{-2.66f, 0, -0.4f}, 26, ePoseKind::Jump, ePoseKind::Sad},
                          {{-0.1f, 0, -0.6f}, -22, ePoseKind::Clap, ePoseKind::Arms}};
// Beside home plate, as the winning run comes in.
constexpr Spot Welcome[] = {{{1.3f, 0, -0.5f}, 35, ePoseKind::Cheer, ePoseKind::Clap},
                            {{2.1f, 0, 0.4f}, 40, ePoseKind::Clap, ePoseKind::Clap},
                            {{2.85f, 0, -0.2f}, 45, ePoseKind::Jump, ePoseKind::Clap}};
float Beat(size_t i) { return static_cast<float>(Time().Now()) * 0.8f + static_cast<float>(i) * 0.37f; }
}  // namespace

// Whoever is seen of a team may stand there at the end.
void ResultPicture::Meet(const StadiumPicture& picture) {
    for (const StadiumPicture::Figure& figure : picture.figures) {
        auto& team = m_teams[figure.look.home];
        if (team.size() == std::size(Spots) || figure.look.role == eFigureRole::Umpire) continue;
        const bool known = std::any_of(team.begin(), team.end(), [&](const auto& f) { return f.id == figure.id; });
        if (!known) team.push_back(figure);
    }
}

StadiumPicture::Figure ResultPicture::FigureOf(const KXActor& actor, const KXTeam& team, const TeamLook& dress) {
    StadiumPicture::Figure figure;
    figure.id = MatchFigures::IdOf(&actor);
    figure.look = LookOfPlayer(*actor.Info(), team, dress);
    figure.look.equipment = actor.Model()->Equipment();
    figure.scale = actor.Info()->BodySacale();
    return figure;
}

// Others of the team join those who were seen, but nobody who is elsewhere in the picture.
void ResultPicture::Complete(std::vector<StadiumPicture::Figure>& shown, const KXTeam& team,
                             std::span<const StadiumPicture::Figure> elsewhere) {
    if (shown.size() == std::size(Spots)) return;
    const TeamLook dress = LookOfTeam(team);
    for (const auto& [orderID, actor] : team.m_dicActorToEnter) {
        if (shown.size() == std::size(Spots)) return;
        const int32_t id = MatchFigures::IdOf(actor);
        if (!actor || std::ranges::count(shown, id, &StadiumPicture::Figure::id) > 0 ||
            std::ranges::count(elsewhere, id, &StadiumPicture::Figure::id) > 0)
            continue;
        shown.push_back(FigureOf(*actor, team, dress));
    }
}

// Whose run wins the match, from when he is home.
const KXActor* ResultPicture::GetWinner() {
    const KXGameState& state = *Single::GameState();
    const KXJudge& judge = *Single::Judge();
    if (judge.m_bIsHomeRun) {
        const KXActor* batter = Single::Engine()->GetActorToNowHitter(false);
        return batter && judge.IsHomeInPlayer(batter->Info()->eOrderID) ? batter : nullptr;
    }
    const auto& pending = judge.m_pScoreKeepInfo;
    const eEnterOrder orderID = state.IsWinToAttacker() ? state.m_eTurnAroundRunner
                                : pending.empty()       ? eEnterOrder::NONE
                                                        : pending.front();
    return orderID == eEnterOrder::NONE ? nullptr : Single::Engine()->GetActorToAttacker(orderID);
}

// He hops on to the plate, wherever the match has him run on to.
void ResultPicture::CheerAtHome(const KXActor& actor, const StadiumPicture& picture) {
    constexpr float Pace = 3;  // metres a second
    if (!m_winner) {
        const auto seen = std::ranges::find(picture.figures, MatchFigures::IdOf(&actor), &StadiumPicture::Figure::id);
        const KXTeam& team = *Single::Engine()->GetTeamToHome();
        m_winner = seen != picture.figures.end() ? *seen : FigureOf(actor, team, LookOfTeam(team));
        if (m_winner->at.Flat().Length() > KXCameraManagerKXT::LastSteps) m_winner->at = {};
        m_winner->look.role = eFigureRole::Runner;
        MatchFigures::Rejoice(*m_winner);
        m_winner->turn = 180;
    }
    m_winner->at = MoveTowards(m_winner->at, Vec3{}, Pace * Time().Delta());
    m_winner->pose = {.kind = ePoseKind::Cheer, .phase = Beat(0)};
}

// His team waits for the runner with the winning run, and cheers with him once he is home. Of the others only the
// catcher stands there; a runner who comes home behind him is left out.
void ResultPicture::WelcomeWinner(StadiumPicture& picture) {
    constexpr float AtHome = 20, Seen = 6;  // metres from home
    if (const KXActor* winner = GetWinner()) CheerAtHome(*winner, picture);
    if (m_mates.empty()) {
        std::vector<StadiumPicture::Figure> others = picture.figures;
        if (m_winner) others.push_back(*m_winner);
        m_mates = m_teams[true];
        std::erase_if(m_mates, [&](const StadiumPicture::Figure& mate) {
            return std::ranges::count(others, mate.id, &StadiumPicture::Figure::id) > 0;
        });
        Complete(m_mates, *Single::Engine()->GetTeamToHome(), others);
    }
    std::erase_if(picture.figures, [&](const StadiumPicture::Figure& figure) {
        const float away = figure.at.Flat().Length();
        if (figure.look.role == eFigureRole::Umpire || figure.look.role == eFigureRole::Catcher) return false;
        return figure.look.home ? m_winner && (away < Seen || figure.id == m_winner->id) : away < AtHome;
    });
    for (StadiumPicture::Figure& figure : picture.figures) {
        if (figure.look.home || figure.look.role != eFigureRole::Catcher) continue;
        figure.at = {-2.7f, 0, 4.4f};  // behind the runner's way, as the camera sees it
        figure.turn = 160;
        figure.pose = {.kind = ePoseKind::Sad};
        MatchFigures::Despair(figure);
    }
    picture.ball = {};  // nothing hangs on the last throw any more
    if (m_winner) picture.figures.push_back(*m_winner);
    const bool cheers = m_winner.has_value();
    for (size_t i = 0; i < m_mates.size(); ++i) {
        StadiumPicture::Figure& mate = picture.figures.emplace_back(m_mates[i]);
        mate.at = Welcome[i].at;
        mate.turn = 180 + Welcome[i].turn;
        mate.look.role = eFigureRole::Fielder;
        mate.look.equipment = eEquipment::Cap;
        MatchFigures::Rejoice(mate);
        mate.pose = {.kind = cheers ? Welcome[i].won : Welcome[i].lost, .phase = Beat(i)};
        mate.ballInHand = mate.rosinBag = false;
    }
}

// At the match's end the last pitcher or batter cheers into the camera.
void ResultPicture::TurnToCamera(StadiumPicture& picture) {
    const int32_t id = MatchFigures::IdOf(CameraController::GetWinner());
    for (StadiumPicture::Figure& figure : picture.figures) {
        const Vec3 way = picture.eye.at - figure.at;
        if (figure.id == id) figure.turn = Atan2(way.x, way.z) * RadToDeg;
    }
}

void ResultPicture::OnLate() {
    StadiumView* view = Object().Get<StadiumView>();
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!view || !engine || !engine->TeamUser() || !engine->GameStep()) return;
    StadiumPicture& picture = view->picture;
    Meet(picture);
    // The relay's result may differ from the score: whoever gives up has lost.
    const auto& relayed = KXPvPMgr::Instance()->Facts.pEndGame;
    const bool isResult = engine->GameStep()->IsCurrentStep(eGameStep::EndGameScore) ||
                          (relayed && engine->GameStep()->IsCurrentStep(eGameStep::EndGame));
    if (!isResult && Single::Camera()->FilmsWinningRun()) return WelcomeWinner(picture);
    m_winner.reset();
    m_mates.clear();
    const bool watched = Single::GameInfo()->IsWatched();
    if (!watched && Single::GameInfo()->m_eGameMode != PacketData::eGameMode::HitSimul && !KXHardKXT::IsPvPMode())
        return;
    if (Single::Camera()->Shot() == eMatchShot::End) TurnToCamera(picture);
    if (!isResult) return;
    const KXGameState& state = *Single::GameState();
    const bool lost = relayed ? relayed->game_result == PacketData::pe_GameResult::Lose : state.IsLoseToMyTeam();
    const bool won = relayed ? relayed->game_result == PacketData::pe_GameResult::Win : state.IsWinToMyTeam();
    const bool glad = won || (watched && lost);  // of a watched match the winners are shown
    const KXTeam& shownTeam = watched && lost ? *engine->TeamOpponent() : *engine->TeamUser();
    auto& team = m_teams[shownTeam.IsHome()];
    Complete(team, shownTeam, {});
    for (size_t i = 0; i < team.size(); ++i) {
        const Spot& spot = Spots[i];
        StadiumPicture::Figure& figure = team[i];
        figure.at = spot.at;
        figure.turn = 180 - spot.turn;
        figure.look.role = eFigureRole::Fielder;
        figure.look.eyesShut = m_eyes[i].AreShut(Time().UnscaledDelta());
        figure.look.equipment = i > 0 ? eEquipment::Cap : FigureLook().equipment;
        figure.pose = {};
        figure.pose.kind = glad ? spot.won : lost ? spot.lost : ePoseKind::Idle;
        figure.pose.phase = Beat(i);
        figure.ballInHand = false;
        if (glad) MatchFigures::Rejoice(figure);
        else if (lost) MatchFigures::Despair(figure);
    }
    constexpr int32_t ShotOfItsOwn = 1000000;
    picture.view = "Result";
    picture.eye = EyeOf(picture.view);
    picture.eye.shot = ShotOfItsOwn;
    picture.figures = team;
    picture.ball.shown = false;
    picture.marks.clear();
}
