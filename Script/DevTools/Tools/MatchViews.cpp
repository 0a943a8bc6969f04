// Small tools for looking at the players, the umpires and the cameras of the running match.
#include "Script/DevTools/Console/DevTool.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionJudge.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/scene/World.h"

// Stops the match and lines up both teams in two rows.
class KXViewPlayerSort : public MatchTool {
public:
    FIELDS_AFTER(MatchTool)
    METHODS(SetSort, SetDirection)

    void SetSort() { SetDirection(eDirection3D::Front); }

    void SetDirection(eDirection3D direction) {
        constexpr Vec3 AttackersRow{0, 0, 30}, DefendersRow{0, 0, 40};
        const Vec3 facing = direction == eDirection3D::LookBack   ? Vec3{0, 0, -1}
                            : direction == eDirection3D::ForeHand ? Vec3{1, 0, 0}
                            : direction == eDirection3D::BackHand ? Vec3{-1, 0, 0}
                                                                  : Vec3{0, 0, 1};
        Single::Engine()->Pause(true, ePauseReason::Developer);
        SortTeam(*Single::Engine()->GetTeamToAttack(), AttackersRow, facing);
        SortTeam(*Single::Engine()->GetTeamToDefense(), DefendersRow, facing);
    }

private:
    // Whoever has an action of his side keeps it, so that the match can go on afterwards.
    static void SortTeam(KXTeam& team, Vec3 at, Vec3 facing) {
        const bool attacks = &team == Single::Engine()->GetTeamToAttack();
        for (const auto& [orderID, actor] : team.m_dicActorToEnter) {
            if (attacks && !actor->IsAction<KXActionHitter>()) team.SetActionAttack(orderID);
            if (!attacks && !actor->IsAction<KXActionDefender>())
                team.SetActionDefender(actor, eDefensePosition::FIELDER_CENTER);
            actor->ToggleActor(attacks ? eActorType::Hitter : eActorType::Defender, true);
            attacks ? actor->GetAction<KXActionHitter>()->SetAnimToStandIdle()
                    : actor->GetAction<KXActionDefender>()->SetAnimIdle(eDefenderAimToWait::None);
            actor->SetPosition(at);
            actor->SetRotation(facing, false);
            at.x += 1;
        }
        team.Pause(false);
    }
};

// Starts one of the match's camera shots, perhaps on an object that it finds by its name, or shakes the camera.
class KXUICameraDirectionTestManager : public DevTool {
public:
    eCameraStep shot = eCameraStep::InPlayReady_Hitter_Down;
    std::string m_targetName;  // a player's body bears his name
    FIELDS_AFTER(DevTool, shot, m_targetName)
    METHODS(StartDirection, StartDirectionWithTarget, StartCameraShake)

    std::string Refusal() const override { return Single::GameStep() ? "" : "Needs a running match."; }

    void StartDirection() { Film(nullptr); }
    void StartDirectionWithTarget() {
        if (SceneObject* target = Find(m_targetName)) Film(target);
    }
    void StartCameraShake() {
        constexpr float Seconds = 0.5f;
        Single::Camera()->ShakeCurrentCamera(Seconds);
    }

private:
    void Film(SceneObject* target) const {
        KXUtil::Log("m_cCameraController : {0}", shot);
        Single::Camera()->SetCamera(shot, target);
    }
};

// Shows the record of one player.
class PlayerInfoInspector : public MatchTool {
public:
    bool isUserTeam = true;
    eEnterOrder order = eEnterOrder::STARTTING_HITTER_1;
    FIELDS_AFTER(MatchTool, isUserTeam, order)

    DevEntries Entries() override {
        DevEntries entries = DevTool::Entries();
#define SHOW(member) entries.push_back(Row(#member, [](const KXPlayerInfo& info) { return info.member; }))
        SHOW(strPlayerName());
        SHOW(PlayerSeq);
        SHOW(CardUID);
        SHOW(TeamUID);
        SHOW(GetLevel(true));
        SHOW(eHitterOrderID);
        SHOW(eDefensePos);
        SHOW(eBattingDir);
        SHOW(Health);
        SHOW(StartHealth);
        SHOW(MentalInfo.eMentalStatel);
        SHOW(m_eLastRecordToBatter);
        SHOW(ViewPower());
        SHOW(ViewContact());
        SHOW(ViewRunSpeed());
        SHOW(ViewThrowing());
        SHOW(ViewDefend());
        SHOW(ViewControl());
        SHOW(ViewStamina());
        SHOW(GetPitchType());
        SHOW(Card().Skill1);
#undef SHOW
        return entries;
    }

private:
    const KXPlayerInfo* Info() const {
        const KXActor* actor = Refusal().empty() ? Single::Engine()->GetActorToEnterPlayer(order, isUserTeam) : nullptr;
        return actor ? actor->Info() : nullptr;
    }

    template<class Read> DevEntry Row(std::string name, Read read) {
        return DevEntry::Value(std::move(name), [read, tool = Ref<PlayerInfoInspector>(this)] {
            const KXPlayerInfo* info = tool ? tool->Info() : nullptr;
            return info ? read(*info) : decltype(read(*info)){};
        });
    }
};

// Lets an umpire play one of his states.
class UmpireStates : public MatchTool {
public:
    eJudge umpire = eJudge::Chief;
    eStateToJudge eJudgeState = eStateToJudge::Strike;
    FIELDS_AFTER(MatchTool, umpire, eJudgeState)
    METHODS(Play)

    void Play() {
        const auto* action = Single::Judge()->Action().Find(umpire);
        if (!action) return;
        (*action)->eJudgeState = eJudgeState;
        (*action)->m_bCheatPlayAction = true;
    }
};

DEV_TOOL(KXViewPlayerSort, Match)
DEV_TOOL(KXUICameraDirectionTestManager, Match)
DEV_TOOL(PlayerInfoInspector, Match)
DEV_TOOL(UmpireStates, Match)
