#include "Script/Match/Presentation/Look/ResultPicture.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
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

// After a match that ended early, others of the team join those who were seen.
void ResultPicture::Complete(std::vector<StadiumPicture::Figure>& shown, const KXTeam& team) {
    if (shown.size() == std::size(Spots)) return;
    const TeamLook dress = LookOfTeam(team);
    for (const auto& [order, actor] : team.m_dicActorToEnter) {
        if (shown.size() == std::size(Spots)) return;
        const int32_t id = MatchFigures::IdOf(actor);
        if (!actor || std::ranges::count(shown, id, &StadiumPicture::Figure::id) > 0) continue;
        StadiumPicture::Figure& figure = shown.emplace_back();
        figure.id = id;
        figure.look = LookOfPlayer(*actor->Info(), team, dress);
        figure.scale = actor->Info()->BodySacale();
    }
}

// His team waits for the runner with the winning run, and cheers with him once he is home. Of the others only the
// catcher stands there.
void ResultPicture::WelcomeWinner(StadiumPicture& picture) {
    constexpr float AtHome = 20;  // metres
    const bool won = Single::GameState()->IsWinToAttacker();
    const auto away = [](const StadiumPicture::Figure& figure) { return figure.at.Flat().Length(); };
    std::erase_if(picture.figures, [&](const StadiumPicture::Figure& figure) {
        return !figure.look.home && figure.look.role != eFigureRole::Catcher && away(figure) < AtHome;
    });
    for (StadiumPicture::Figure& figure : picture.figures) {
        if (figure.look.home || away(figure) > AtHome) continue;
        figure.at = {-0.9f, 0, -0.8f};  // out of the runner's way
        figure.turn = 160;
        figure.pose = {.kind = ePoseKind::Arms};
    }
    const auto nearest = std::ranges::min_element(picture.figures, {}, [&](const StadiumPicture::Figure& figure) {
        return figure.look.home && figure.look.role != eFigureRole::Umpire ? away(figure) : AtHome;
    });
    if (won && !m_winner && nearest != picture.figures.end()) m_winner = *nearest;
    if (m_winner) {
        std::erase_if(picture.figures, [&](const StadiumPicture::Figure& figure) { return figure.id == m_winner->id; });
        m_winner->pose = {.kind = ePoseKind::Cheer, .phase = Beat(0)};
        m_winner->look.mouth = eFigureMouth::Open;
        m_winner->turn = 180;
        picture.figures.push_back(*m_winner);
    }
    const auto& team = m_teams[true];
    for (size_t i = 0; i < team.size(); ++i) {
        if (std::ranges::count(picture.figures, team[i].id, &StadiumPicture::Figure::id) > 0) continue;  // he runs
        StadiumPicture::Figure& mate = picture.figures.emplace_back(team[i]);
        mate.at = Welcome[i].at;
        mate.turn = 180 + Welcome[i].turn;
        mate.look.role = eFigureRole::Fielder;
        mate.look.equipment = eEquipment::Cap;
        mate.look.mouth = eFigureMouth::Open;
        mate.pose = {.kind = won ? Welcome[i].won : Welcome[i].lost, .phase = Beat(i)};
        mate.ballInHand = mate.rosinBag = false;
    }
}

void ResultPicture::OnLate() {
    StadiumView* view = Object().Get<StadiumView>();
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!view || !engine || !engine->TeamUser() || !engine->GameStep()) return;
    const PacketData::eGameMode mode = Single::GameInfo()->m_eGameMode;
    const bool watched = mode == PacketData::eGameMode::HitSimul_AI;
    if (!watched && mode != PacketData::eGameMode::HitSimul && !KXHardKXT::IsPvPMode()) return;
    StadiumPicture& picture = view->picture;
    Meet(picture);
    if (Single::Camera()->FilmsWinningRun()) return WelcomeWinner(picture);
    m_winner.reset();
    // The relay's result may differ from the score: whoever gives up has lost.
    const auto& relayed = KXPvPMgr::Instance()->Facts.pEndGame;
    if (!engine->GameStep()->IsCurrentStep(eGameStep::EndGameScore) &&
        !(relayed && engine->GameStep()->IsCurrentStep(eGameStep::EndGame)))
        return;
    const KXGameState& state = *Single::GameState();
    const bool lost = relayed ? relayed->game_result == PacketData::pe_GameResult::Lose : state.IsLoseToMyTeam();
    const bool won = relayed ? relayed->game_result == PacketData::pe_GameResult::Win : state.IsWinToMyTeam();
    const bool glad = won || (watched && lost);  // of a watched match the winners are shown
    const KXTeam& shownTeam = watched && lost ? *engine->TeamOpponent() : *engine->TeamUser();
    auto& team = m_teams[shownTeam.IsHome()];
    Complete(team, shownTeam);
    for (size_t i = 0; i < team.size(); ++i) {
        const Spot& spot = Spots[i];
        StadiumPicture::Figure& figure = team[i];
        figure.at = spot.at;
        figure.turn = 180 - spot.turn;
        figure.look.role = eFigureRole::Fielder;
        figure.look.eyesShut = m_eyes[i].AreShut(Time().UnscaledDelta());
        figure.look.equipment = i > 0 ? std::optional(eEquipment::Cap) : std::nullopt;
        figure.pose = {};
        figure.pose.kind = glad ? spot.won : lost ? spot.lost : ePoseKind::Idle;
        figure.pose.phase = Beat(i);
        figure.ballInHand = false;
    }
    constexpr int32_t ShotOfItsOwn = 1000000;
    picture.view = "Result";
    picture.eye = EyeOf(picture.view);
    picture.eye.shot = ShotOfItsOwn;
    picture.figures = team;
    picture.ball.shown = false;
    picture.marks.clear();
}
