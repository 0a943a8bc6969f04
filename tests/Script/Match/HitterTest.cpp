// A batter at the plate: which motion fits his hand and the pitch, and how his bunt stance follows the bat.
#include "Script/Match/Action/KXActionHitterAI.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "tests/Script/Match/BareField.h"
#include "tests/Script/Match/ScriptedPlay.h"

namespace {

using enum eStateToHitter;

struct Plate : BareField {
    explicit Plate(eDirectionBatting hand = eDirectionBatting::Right) {
        KXActor* actor = AddPlayer();
        actor->Info()->OwnCard().BattingHand = hand;
        hitter = actor->SetAction<KXActionHitterAI>();
    }

    KXActionHitter* hitter;
};

}  // namespace

TEST(Hitter, TheSwingFitsHandAndZone) {
    struct Row {
        eDirectionBatting hand;
        eDirectionNine zone;
        eStateToHitter hit, homerun, miss;
    };
    using enum eDirectionNine;
    for (Row row : {Row{eDirectionBatting::Right, Top_Right, SwingOutHigh, HomerunOutHigh, SwingAirOutHigh},
                    Row{eDirectionBatting::Left, Top_Right, SwingInHigh, HomerunInHigh, SwingAirInHigh},
                    Row{eDirectionBatting::Left, Bottom_Left, SwingOutLow, HomerunOutLow, SwingAirOutLow},
                    Row{eDirectionBatting::Left, Middle_Center, SwingMidCenter, HomerunMidCenter, SwingAirMidCenter}}) {
        Plate plate(row.hand);
        EXPECT_EQ(plate.hitter->GetStateToSwing(eDecisionToHit::Foul, row.zone), row.hit);
        EXPECT_EQ(plate.hitter->GetStateToSwing(eDecisionToHit::NodoubtHomeRun, row.zone), row.homerun);
        for (int strikes : {0, 2}) {  // with two strikes he is out, and looks it
            plate.engine->GameState()->m_iStrikeCount = strikes;
            const int miss = static_cast<int>(row.miss) + (strikes == 2 ? 1 : 0);
            std::set<int> states;
            for (int i = 0; i < 50; ++i)
                states.insert(static_cast<int>(plate.hitter->GetStateToSwing(eDecisionToHit::None, row.zone)));
            EXPECT_EQ(states, (std::set<int>{miss, miss + 18}));
        }
    }
}

TEST(Hitter, TheBuntStanceFollowsTheBat) {
    Plate plate;
    const Vec4 zone = Single::StrikeZone()->GetRectToLimitToHitter();
    const float x = (zone.x + zone.z) / 2, y = (zone.y + zone.w) / 2;
    struct Row {
        Vec3 bat;
        eStateToHitter state;
        float ratio;
    };
    for (Row row : {Row{{x, y, 0}, Bunt_CCenter, 1}, Row{{zone.x, zone.w, 0}, Bunt_LHigh, 1},
                    Row{{zone.z, zone.y, 0}, Bunt_RLow, 1}, Row{{x, zone.w + (zone.w - y) / 2, 0}, Bunt_CHigh, 1.5f}}) {
        const auto motions = plate.hitter->GetBuntMotionListToInStrikeZone(row.bat);
        ASSERT_EQ(motions.size(), 4u);
        EXPECT_EQ(static_cast<eStateToHitter>(motions[0].eState), row.state);
        EXPECT_NEAR(motions[0].fRatio, row.ratio, 0.001f);
        float sum = 0;
        for (const auto& motion : motions) sum += motion.fRatio;
        EXPECT_NEAR(sum, 1, 0.001f);
    }
}

TEST(Hitter, AShownBuntCanBeTakenBackInTime) {
    Plate plate;
    KXActionHitter& hitter = *plate.hitter;
    hitter.SetAnimToSwingReady(0);
    EXPECT_TRUE(hitter.SetAnimToBuntReady());
    hitter.SetAnimBuntCancel();
    EXPECT_TRUE(hitter.IsStateToBuntCancel());
    hitter.SetAnimToSwingReady(0);  // not before the bat is back
    EXPECT_TRUE(hitter.IsStateToBuntCancel());
    hitter.SetAnimToNoSwing();
    EXPECT_EQ(hitter.Info()->SkillRecordInfo.iContinuousLookAt, 1);  // also if the pitch arrives meanwhile
    hitter.OnEndAnimToBuntCancel(hitter.GetCurrentState(), 0);
    EXPECT_TRUE(hitter.IsStateToSwingReady());

    hitter.m_pHitterInfo.m_bIsDoSwing = true;  // at this pitch; the ready stance would allow another swing
    EXPECT_TRUE(hitter.SetAnimToBuntReady());
    hitter.SetAnimBuntCancel();
    hitter.OnEndAnimToBuntCancel(hitter.GetCurrentState(), 0);
    EXPECT_FALSE(hitter.IsStateToSwingReady());

    hitter.ChangeToState(Skill_Quenby_Start, 0);  // he would show it after his own start
    EXPECT_TRUE(hitter.SetAnimToBuntReady());
    EXPECT_TRUE(hitter.IsBuntting());
    hitter.SetAnimBuntCancel();
    EXPECT_FALSE(hitter.IsBuntting());
    EXPECT_TRUE(hitter.IsState(Skill_Quenby_Start));
}

TEST(Hitter, TakesAPitchThoughAPracticeSwingStillShows) {
    for (const bool swingsAfterCatch : {false, true}) {
        Plate plate;
        plate.hitter->SetAnimToRapidSwing(eDirectionNine::Middle_Center);
        if (swingsAfterCatch) Single::Judge()->SetHitterSwing(plate.hitter->Info()->eOrderID, false, false);
        plate.hitter->SetAnimToNoSwing();
        const int& taken = plate.hitter->Info()->SkillRecordInfo.iContinuousLookAt;
        EXPECT_EQ(taken, swingsAfterCatch ? 0 : 1);
        plate.hitter->SetAnimToRapidSwing(eDirectionNine::Middle_Center);
        EXPECT_EQ(taken, 0);
    }
}

TEST(Hitter, CountsPitchesOfOneType) {
    Plate plate;
    const std::pair<ePitchType, std::pair<int, int>> Pitches[] = {// repeats now, and the row that has just ended
                                                                  {static_cast<ePitchType>(1), {0, 0}},
                                                                  {static_cast<ePitchType>(1), {1, 0}},
                                                                  {static_cast<ePitchType>(1), {2, 0}},
                                                                  {static_cast<ePitchType>(2), {0, 3}}};
    for (auto [type, counts] : Pitches) {
        plate.hitter->CheckSamePitchType(type);
        EXPECT_EQ(std::pair(plate.hitter->m_iSamePitchTypeCount, plate.hitter->m_iBeforeSamePitchTypeCount), counts);
    }
}

TEST(Hitter, TheBatIsHandedOverAtTheFramesOfAClip) {
    ScriptedPlay play;
    KXActionHitter& hitter = *Single::Engine()->GetActionToNowHitter();
    hitter.ChangeBattingDirection(eDirection::Left);
    hitter.ChangeBattingDirection(eDirection::Right);
    for (const char* bone : {"Bip01 L Hand", "Bip01 R Hand"}) Create(bone, hitter.Model()->GetParts(ePlayerMesh::Body));
    hitter.SetActionTable();
    hitter.SetEventFrameToBatChangeTwo();
    const SceneObject* bat = hitter.Model()->GetParts(ePlayerMesh::Bat);
    // Each frame waits for its turn: the hand at 25, the old place at 76, and round again.
    for (const auto& [frame, bone] : {std::pair{76, "Bip01 Prop1"},
                                      {25, "Bip01 R Hand"},
                                      {26, "Bip01 R Hand"},
                                      {25, "Bip01 R Hand"},
                                      {76, "Bip01 Prop1"},
                                      {25, "Bip01 R Hand"}}) {
        hitter.ChangeParentBoneToBat(static_cast<int>(FourBall), frame);
        EXPECT_EQ(bat->Parent()->name, bone) << frame;
    }
}
