#include "Script/Data/Rules/HardValueTable.h"
#include "Script/DevTools/Console/DevTool.h"
#include "Script/DevTools/Tools/MarkerSphere.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

// Stops the match, throws its ball from a fielder's place to a base, and logs the time until it could be caught there.
class KXTestThrow : public MatchTool {
public:
    eDefensePosition eThrow = eDefensePosition::PITCHER;  // NONE: from `start`
    Vec3 start;
    eBASE eDestBase = eBASE::BASE_1;
    eThrowDist eDistEnum = eThrowDist::Normal;  // of the last throw
    float fPower = 0;
    bool IsMaxPower = false, IsMinPower = false;
    float fMaxThrowY_Shortest = 0, fMaxThrowY_Short = 0, fMaxThrowY_Normal = 0, fMaxThrowY_Long = 0,
          fMaxThrowY_Longest = 0;
    float flightSeconds = 0;  // of the last throw that arrived
    Ref<SceneObject> eDestObject;
    FIELDS_AFTER(MatchTool, eThrow, start, eDestBase, fPower, IsMaxPower, IsMinPower, fMaxThrowY_Shortest,
                 fMaxThrowY_Short, fMaxThrowY_Normal, fMaxThrowY_Long, fMaxThrowY_Longest, eDestObject)
    MORE_FIELDS(eDistEnum, flightSeconds)
    METHODS(StartThrow, Destroy)

    void OnCreate() override {
        if (!MatchCheats::AreAllowed()) return;
        const HardValueTable& balance = *Single::HardValue();
        fPower = balance.f_DEF_MaxThrowSpeed;
        fMaxThrowY_Shortest = balance.f_DEF_ThrowY_Shortest;
        fMaxThrowY_Short = balance.f_DEF_ThrowY_Short;
        fMaxThrowY_Normal = balance.f_DEF_ThrowY_Normal;
        fMaxThrowY_Long = balance.f_DEF_ThrowY_Long;
        fMaxThrowY_Longest = balance.f_DEF_ThrowY_Longest;
        TakeOver();
    }

    void OnTick() override {
        if (!eDestObject || !MatchCheats::AreAllowed() || !Single::Engine()->IsPause) return;
        Single::Timer()->FrameMove();
        Single::Judge()->FrameMove();
        CheckCatch();
    }

    void StartThrow() {
        constexpr float ReleaseHeight = 0.7f;  // of a player's
        KXBall* ball = Single::Engine()->GetCurrentBall();
        if (!ball) ball = Single::Engine()->CreateBall();
        TakeOver();
        if (eThrow != eDefensePosition::NONE) start = KXHardKXT::GetPositionToCurDefender(eThrow);
        start.y = KXHardKXT::GetActorHeightToRatio(ReleaseHeight);
        const Vec3 target = KXHardKXT::GetPosToBase(eDestBase);
        eDestObject->place.SetPosition(target);
        if (IsMaxPower) fPower = Single::HardValue()->f_DEF_MaxThrowSpeed;
        if (IsMinPower) fPower = Single::HardValue()->f_DEF_MinThrowSpeed;
        eDistEnum = GetEnumToDist((target - start).Length());
        // In the order of eThrowDist.
        const float peaks[] = {fMaxThrowY_Longest, fMaxThrowY_Long, fMaxThrowY_Normal, fMaxThrowY_Short,
                               fMaxThrowY_Shortest};

        BaseFlyInfo flight;
        flight.SetInfo(fPower, {}, start, target);
        ball->SetActive(true);
        ball->SetToggleRender(true);
        ball->SetThrow(flight, peaks[static_cast<size_t>(eDistEnum)], eDestBase, eDefensePosition::PITCHER, 0);
        Single::Timer()->StartDeltaTic(Stopwatch);
    }

    void Destroy() {  // gives the match back
        Single::Engine()->Pause(false, ePauseReason::Developer);
        MarkerSphere::Remove(eDestObject);
    }

private:
    static constexpr std::string_view Stopwatch = "TestThrow";

    void TakeOver() {
        if (!eDestObject) eDestObject = MarkerSphere::Create("TestThrowDestObject");
        Single::Engine()->Pause(true, ePauseReason::Developer);
        Single::Judge()->Pause(false);
        Single::Camera()->SetCamera(eCameraStep::SimulationView);  // the whole field
    }

    static eThrowDist GetEnumToDist(float distance) {
        const HardValueTable& balance = *Single::HardValue();
        if (distance < balance.f_DEF_ThrowDist_Shortest) return eThrowDist::Shortest;
        if (distance < balance.f_DEF_ThrowDist_Short) return eThrowDist::Short;
        if (distance < balance.f_DEF_ThrowDist_Normal) return eThrowDist::Normal;
        return distance < balance.f_DEF_ThrowDist_Longest ? eThrowDist::Long : eThrowDist::Longest;
    }

    void CheckCatch() {
        KXBall* ball = Single::Engine()->GetCurrentBall();
        if (!ball || !ball->IsState(eBallState::Throw) ||
            !KXHardKXT::IsCatchBallOfInDist(eDestObject->place.Position(), ball->BasicInfo()))
            return;
        flightSeconds = Single::Timer()->GetDeltaTicToSecond(Stopwatch);
        KXUtil::Log("<color=yellow>공 잡힘!!(송구시간 : {0:F2}sec)</color>", flightSeconds);
        ball->Initialize();
        ball->SetActive(false);
    }
};

DEV_TOOL(KXTestThrow, Match)
