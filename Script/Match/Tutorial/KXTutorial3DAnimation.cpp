#include "Script/Match/Tutorial/KXTutorial3DAnimation.h"

#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXStep_Opening.h"
#include "Script/Match/Step/Orders.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"

namespace {

constexpr std::string_view PitcherClip = "PitcherR_Good", HeroClip = "FielderR_Win01", TeamMateClip = "FielderR_Win02";

// Where the batter and the five after him cheer, in metres from home plate.
constexpr Vec3 Huddle[] = {{0, 0, 0},        {-1.1f, 0, 0.5f}, {1.1f, 0, 0.5f},
                           {-1.9f, 0, 1.3f}, {1.9f, 0, 1.3f},  {0, 0, 1.6f}};

struct StagedScene {
    eInGameTutorialStep step;
    float seconds;
    void (*start)();
    void (*stop)() = nullptr;
};

}  // namespace

bool KXTutorial3DAnimation::PlayAnimation(eInGameTutorialStep step, Callback<> next) {
    using enum eInGameTutorialStep;
    static constexpr StagedScene Scenes[] = {
        {Animation_Start3D_Scene04, 2, ShowPitcher<eCameraStep::StartGame_LeftTeam>, ShowShadows},
        {Animation_Start3D_Scene05, 2, ShowPitcher<eCameraStep::EnterPitcher_LeftHander>, ShowShadows},
        {Animation_Start3D_Scene06, 2, ShowPitcher<eCameraStep::StartGame_RightTeam>, ShowShadows},
        {Animation_Start3D_Scene07, 2, ShowPitcher<eCameraStep::EnterPitcher_RightHander>, ShowShadows},
        {Animation_Start3D_Scene08, 3, TakeTheMound},
        {Animation_Start3D_Scene09, 2, LoadTheBases},
        {Animation_Start3D_Scene10, 4, Celebrate},
    };
    const auto scene = std::ranges::find(Scenes, step, &StagedScene::step);
    if (scene == std::end(Scenes)) return false;
    scene->start();
    const auto finish = [scene, next] {
        if (scene->stop) scene->stop();
        next();
    };
    Single::Coroutine()->WaitTime({nullptr, "KXTutorial3DAnimation", finish}, scene->seconds);
    return true;
}

template<eCameraStep Camera> void KXTutorial3DAnimation::ShowPitcher() {
    Single::GameData()->Stadium()->SetActiveToShadow(false);
    Ctrl(P::Stretch);
    SetCamera(Camera);
}

void KXTutorial3DAnimation::ShowShadows() { Single::GameData()->Stadium()->SetActiveToShadow(true); }

void KXTutorial3DAnimation::TakeTheMound() {
    Ctrl(D::SkipToStandReadyPositioning);
    if (KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher()) pitcher->SetDirectAnimation(PitcherClip);
    Single::GameState()->InitToEnterHitter();
    Single::StrikeZone()->InitToPastBallMark();
    Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_spectator_base_BGM);
    Ctrl({C::ToggleOn, C::ReadyToCatch});
    CtrlToJudge({eJudge::Chief}, J::EnterPlayer);
    Ctrl({H::EnterToTutorialNewHitter, H::ReadyHitter});
}

void KXTutorial3DAnimation::LoadTheBases() {
    constexpr float FadeSeconds = 1;
    const KXCameraInfo before = Single::Camera()->GetPose(1);
    SetCamera(Single::Hard()->GetCameraToInPlayReady());
    Single::Camera()->FadeCamera(before, FadeSeconds);
    const KXTeam& team = *Single::Engine()->GetTeamToAttack();
    for (const auto& [batter, base] :
         {std::pair{eOrderHitters::Hitter_1, eBASE::BASE_3}, std::pair{eOrderHitters::Hitter_2, eBASE::BASE_2},
          std::pair{eOrderHitters::Hitter_3, eBASE::BASE_1}}) {
        const eEnterOrder runner = team.GetEnterOrderToHitterOrder(batter);
        if (KXStep_EnterHitter::SetBaseToRunner(runner, base) != eHitters::None)
            Single::Engine()->GetActionToAttacker(runner)->ToggleActor(eActorType::Runner, true);
    }
}

void KXTutorial3DAnimation::Celebrate() {
    Single::Engine()->ToggleOffToAllActor();
    CtrlToAllJudge(J::ToggleOff);
    eOrderHitters order = Single::Engine()->GetTeamToAttack()->m_eNowHitter;
    for (const Vec3& place : Huddle) {
        const bool isHero = &place == Huddle;
        KXActionHitter* player = Single::Engine()->GetActionToAttacker(order);
        order = KXHardKXT::GetNextHitterOrder(order);
        if (!player) continue;
        player->InitRunnerActionInfo();
        player->ToggleActor(eActorType::Runner, true);
        player->Actor->SetPosition(place);
        player->Actor->SetEulerRotation({0, 180, 0});
        player->Model()->ToggleToParts(ePlayerMesh::HelmetHitter, isHero);
        player->Model()->ToggleToParts(ePlayerMesh::Cap, !isHero);
        player->SetDirectAnimation(isHero ? HeroClip : TeamMateClip);
        if (isHero) SetCamera(eCameraStep::DeadBallPlay, player->Actor->Body());
    }
}
