#include "Script/Match/Presentation/Look/ResultPicture.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXHardKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Match/Step/KXGameStepManager.h"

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
}  // namespace

// Whoever is seen of the team may stand there at the end.
void ResultPicture::Meet(const StadiumPicture& picture) {
    const bool home = Single::Engine()->TeamUser()->IsHome();
    for (const StadiumPicture::Figure& figure : picture.figures) {
        if (m_team.size() == std::size(Spots)) return;
        const bool known = std::any_of(m_team.begin(), m_team.end(), [&](const auto& f) { return f.id == figure.id; });
        if (!known && figure.look.role != eFigureRole::Umpire && figure.look.home == home) m_team.push_back(figure);
    }
}

void ResultPicture::OnLate() {
    StadiumView* view = Object().Get<StadiumView>();
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!view || !engine || !engine->TeamUser() || !engine->GameStep()) return;
    if (Single::GameInfo()->m_eGameMode != PacketData::eGameMode::HitSimul && !KXHardKXT::IsPvPMode()) return;
    StadiumPicture& picture = view->picture;
    if (m_team.size() < std::size(Spots)) Meet(picture);
    // The relay's result may differ from the score: whoever gives up has lost.
    const auto& relayed = KXPvPMgr::Instance()->Facts.pEndGame;
    if (!engine->GameStep()->IsCurrentStep(eGameStep::EndGameScore) &&
        !(relayed && engine->GameStep()->IsCurrentStep(eGameStep::EndGame)))
        return;
    const bool lost =
        relayed ? relayed->game_result == PacketData::pe_GameResult::Lose : Single::GameState()->IsLoseToMyTeam();
    const bool won =
        relayed ? relayed->game_result == PacketData::pe_GameResult::Win : Single::GameState()->IsWinToMyTeam();
    for (size_t i = 0; i < m_team.size(); ++i) {
        const Spot& spot = Spots[i];
        StadiumPicture::Figure& figure = m_team[i];
        figure.at = spot.at;
        figure.turn = 180 - spot.turn;
        figure.look.role = eFigureRole::Fielder;
        figure.look.equipment = i > 0 ? std::optional(eEquipment::Cap) : std::nullopt;
        figure.pose = {};
        figure.pose.kind = won ? spot.won : lost ? spot.lost : ePoseKind::Idle;
        figure.pose.phase = static_cast<float>(Time().Now()) * 0.8f + static_cast<float>(i) * 0.37f;
        figure.ballInHand = false;
    }
    constexpr int32_t ShotOfItsOwn = 1000000;
    picture.view = "Result";
    picture.eye = EyeOf(picture.view);
    picture.eye.shot = ShotOfItsOwn;
    picture.figures = m_team;
    picture.ball.shown = false;
    picture.marks.clear();
}
