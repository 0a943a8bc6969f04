#include "Script/Match/Presentation/Look/MatchBoard.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/Look/TeamLook.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/render/Theme.h"

namespace {

StadiumPicture::Score LineScore(const KXTeam& team) {
    const KXGameState& state = *Single::GameState();
    StadiumPicture::Score score{Upper(LookOfTeam(team).name), {}};
    const int played = state.m_iInningCount - (team.IsHome() && !state.IsBottomInning() ? 1 : 0);
    // A short match begins with a later inning, and leaves the columns before empty.
    for (int i = 1; i <= played; ++i) {
        const TeamRecordInfo* inning = team.Info()->dicRecordInfo.Find(i);
        score.innings.push_back(i < state.m_iInningBegin ? "" : Format("{0}", inning ? inning->iScore : 0));
    }
    return score;
}

// The frames are those of StadiumPicture::Marquee::lamps.
template<class Animation> Animation* AddLamps(SceneObject& parent, int start, int end, float secondsEach) {
    SceneObject* lamps = Create("Lamps");
    lamps->SetParent(&parent, false);
    lamps->SetActive(false);
    auto* animation = lamps->Add<Animation>();
    animation->m_PartialStartIndex = start;
    animation->m_PartialEndIndex = end;
    animation->m_AnimationTerm = secondsEach;
    lamps->SetActive(true);
    return animation;
}

}  // namespace

MatchBoard::MatchBoard(SceneObject& parent)
    : m_chase(AddLamps<AD_SpriteAnimation>(parent, 0, 3, 0.5f)),
      m_flash(AddLamps<AD_SpritePartialAnimation>(parent, 3, 4, 0.25f)), m_ribbon(parent.Add<AD_UVAnimation>()),
      m_colour(ColorOf("AwningRed")) {}

void MatchBoard::Show(StadiumPicture& picture, float seconds) {
    const KXGameState& state = *Single::GameState();
    const KXGameEngineKXT& match = *Single::Engine();
    const int half = state.m_iInningCount * 2 + state.IsBottomInning();
    const int now = half * 10000 + state.GetTotalScoreToAway() * 100 + state.GetTotalScoreToHome();
    if (now != std::exchange(m_scoresOf, now)) {
        picture.scores = {LineScore(*match.GetTeamToAway()), LineScore(*match.GetTeamToHome())};
        const KXTeam& batting = state.IsBottomInning() ? *match.GetTeamToHome() : *match.GetTeamToAway();
        m_colour.CrossFadeTo(ColorOf("Team." + LookOfTeam(batting).colour));
    }
    m_colour.Update(seconds);
    const AD_SpriteAnimation* lamps = Single::GameStep()->IsCurrentStep(GameSteps::HomeRun) ? m_flash : m_chase;
    picture.marquee = {lamps->ShownFrame(), m_ribbon->m_v2UVOffset.y * static_cast<float>(m_ribbon->m_iSplitCount),
                       m_colour.Shown()};
}
