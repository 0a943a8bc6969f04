#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Session/ServerInfo.h"
#include "tests/Test.h"

namespace {

// Two clubs on the field, the user's at bat; no step moves them.
class Diamond : public TestGame {
public:
    Diamond() {
        auto& teams = TableOf<TeamTable>();
        mine = teams.CreateClubTeam(101);
        theirs = teams.CreateClubTeam(102);
        ServerInfo::Instance()->AccountIdx = mine->TeamUID;
        teams.SetHomeAway(*mine, *theirs, true);
        Single::GameInfo()->m_eGameMode = PacketData::eGameMode::HitSimul_AI;
        KXGameEngineKXT& engine = *Single::Engine();
        engine.m_KXGameState = std::make_unique<KXGameState>();
        engine.m_KXJudge = std::make_unique<KXJudge>();
        engine.m_KXTeamUser = std::make_unique<KXTeam>();
        engine.m_KXTeamOpponent = std::make_unique<KXTeam>();
        state().m_bIsUserAttacker = true;
        state().m_iInningBegin = state().m_iInningCount = 1;
        EXPECT_TRUE(engine.m_KXTeamUser->CreateTeam(mine) && engine.m_KXTeamOpponent->CreateTeam(theirs));
        engine.SetActorAction();
        engine.m_KXTeamUser->CreateHitter();
        state().InitToRunnerInfo();
        batter = engine.GetActorToNowHitter()->Info();
        pitcher = engine.GetActorToPitcher()->Info();
        for (KXPlayerInfo* player : {batter, pitcher})
            player->OwnCard().Skill1 = player->OwnCard().Skill2 = player->OwnCard().Skill3 = 0;
    }
    KXGameState& state() { return *Single::GameState(); }
    void PutRunner(eBASE base, eEnterOrder who = eEnterOrder::STARTTING_HITTER_7) { state().AddRunner(base, who); }
    static int SkillWith(eSkillCondition condition) {  // the id of a row of the shipped table
        for (const auto& [id, skill] : TableOf<SkillTable>().GetTableDictionary())
            if (skill.Condition == condition) return id;
        ADD_FAILURE() << "no skill with " << NameOf(condition);
        return 0;
    }

    TeamData *mine, *theirs;
    KXPlayerInfo *batter, *pitcher;
};

}  // namespace

TEST(Skills, ConditionsFollowTheMatch) {
    using enum eSkillCondition;
    struct {
        eSkillCondition condition;
        bool ofPitcher;
        void (*change)(Diamond& f);  // what turns it on
    } const cases[] = {
        {RightPitcher, false, [](Diamond& f) { f.pitcher->OwnCard().ThrowingHand = eDirection::Right; }},
        {SidearmPitcher, false, [](Diamond& f) { f.pitcher->OwnCard().FormPitch = ePitchForm::Sidearm; }},
        {OnBase2or3, false, [](Diamond& f) { f.PutRunner(eBASE::BASE_2); }},
        {DefenderOnBase2or3, true, [](Diamond& f) { f.PutRunner(eBASE::BASE_3); }},
        {Strike2, false, [](Diamond& f) { f.state().m_iStrikeCount = 2; }},
        {Strike2ControlArea, true, [](Diamond& f) { f.state().m_iStrikeCount = 2; }},
        {Inning9, true, [](Diamond& f) { f.state().m_iInningCount = 9; }},
        {WinScore, false, [](Diamond& f) { f.mine->iTotalScore = 1; }},
        {LoseScore, true, [](Diamond& f) { f.mine->iTotalScore = 1; }},
        {LoseScore3over, false,
         [](Diamond& f) { f.mine->iTotalScore = 3; }},  // on when leading, whatever the name says
        {WinScore3over, false, [](Diamond& f) { f.theirs->iTotalScore = 3; }},
        {DefenderNonRunner, true, [](Diamond& f) { f.PutRunner(eBASE::BASE_1); }},  // on with one runner
        {MyHomerun, false, [](Diamond& f) { f.batter->m_eLastRecordToBatter = eWriteRecordToBatter::HomerunHits; }},
        {SameBall, false, [](Diamond& f) { f.pitcher->SkillRecordInfo.iSameBallCount = 1; }},
        {K2, true, [](Diamond& f) { f.pitcher->SkillRecordInfo.iContinuityMaxStrikeOut = 2; }},
        {OnFaul, false, [](Diamond& f) { f.batter->SkillRecordInfo.AddFoulCount(false); }},
        {GradeKiller, true, [](Diamond& f) { f.batter->OwnCard().CardGrade = eCardGrade::Rare; }},
        {IncreasedPower, false, [](Diamond& f) { f.state().m_iInningCount = 2; }},
        {Out2, false, [](Diamond& f) { f.state().m_iOutCount = 2; }},
    };
    Diamond field;
    field.batter->OwnCard().CardGrade = eCardGrade::Common;
    field.pitcher->OwnCard().ThrowingHand = eDirection::Left;
    field.pitcher->OwnCard().FormPitch = ePitchForm::Over;
    for (const auto& c : cases) {
        KXPlayerInfo& player = c.ofPitcher ? *field.pitcher : *field.batter;
        EXPECT_FALSE(player.IsOnCondition(c.condition, 0)) << NameOf(c.condition);
        c.change(field);
        EXPECT_TRUE(player.IsOnCondition(c.condition, 0)) << NameOf(c.condition);
        field.state().InitToRunnerInfo();
        field.state().m_iStrikeCount = field.state().m_iOutCount = 0;
        field.state().m_iInningCount = 1;
        field.mine->iTotalScore = field.theirs->iTotalScore = 0;
    }
    // In another slot than the first a skill isn't asked for by its condition.
    field.batter->OwnCard().Skill2 = Diamond::SkillWith(OnFaul);
    EXPECT_TRUE(field.batter->CheckSkillCondition(OnFaul));
    EXPECT_FALSE(field.batter->IsOnCondition(OnFaul));
}

TEST(Skills, BonusesReachTheShownStats) {
    Diamond field;
    KXPlayerInfo &batter = *field.batter, &pitcher = *field.pitcher;
    float plain = batter.ViewPower();
    int share = Diamond::SkillWith(eSkillCondition::OnFaul);
    batter.OwnCard().Skill1 = share;
    EXPECT_EQ(batter.ViewPower(), plain);
    for (int i = 0; i < 5; ++i) batter.SkillRecordInfo.AddFoulCount(false);  // three count
    float percent = static_cast<float>(batter.GetSkillData()->Special(1));
    EXPECT_NEAR(batter.ViewPower(), plain * (1 + 3 * percent * 0.01f), 1);

    // Skills that count from each other's stat come to an end.
    batter.SkillRecordInfo.iContinuousHitCount = 3;
    batter.OwnCard().Skill2 = Diamond::SkillWith(eSkillCondition::KeepHittingConPowUp);
    batter.OwnCard().Skill3 = Diamond::SkillWith(eSkillCondition::RhythmHitting);
    pitcher.OwnCard().Skill1 = Diamond::SkillWith(eSkillCondition::PitcherControlUp);
    pitcher.OwnCard().Skill2 = Diamond::SkillWith(eSkillCondition::RightPitcher);
    EXPECT_GE(batter.ViewPower(), plain);
    EXPECT_GT(pitcher.ViewSpin(), 0);

    struct {
        int hits;
        float contact, power;  // steps
    } const rows[] = {{1, 0, 0}, {2, 1, 0}, {3, 1, 1}, {4, 2, 1}, {5, 2, 2}};
    batter.OwnCard().Skill1 = batter.OwnCard().Skill2;
    float step = static_cast<float>(batter.GetSkillData()->Special(1)) * 0.01f;
    for (const auto& row : rows) {
        batter.SkillRecordInfo.iContinuousHitCount = row.hits;
        EXPECT_FLOAT_EQ(batter.GetKeepHittingConPowUp(1), row.contact * step) << row.hits;
        EXPECT_FLOAT_EQ(batter.GetKeepHittingConPowUp(0), row.power * step) << row.hits;
    }
}

TEST(Skills, GiveTheBatterWhatTheirTextsSay) {
    Diamond field;
    KXPlayerInfo& batter = *field.batter;
    const float plain = batter.ViewPower();
    batter.OwnCard().Skill1 = Diamond::SkillWith(eSkillCondition::HomerunCelemony);
    EXPECT_EQ(batter.ViewPower(), plain + 8);
    batter.OwnCard().Skill1 = Diamond::SkillWith(eSkillCondition::RhythmHitting);
    EXPECT_GT(batter.ViewPower(), plain);
    field.pitcher->Health = 0;
    EXPECT_LT(field.pitcher->ViewSpin(), plain);
    EXPECT_EQ(batter.ViewPower(), plain) << "a pitcher with less spin doesn't weaken him";
    batter.OwnCard().Skill1 = Diamond::SkillWith(eSkillCondition::FullCount);
    const float reach = KXCoach::CalcHittingAreaSize(ePitchType::FourSeam, 1, 1, false).x;
    field.state().m_iStrikeCount = 2;
    field.state().m_iBallCount = 3;
    EXPECT_FLOAT_EQ(KXCoach::CalcHittingAreaSize(ePitchType::FourSeam, 1, 1, false).x, reach * 1.25f);
}

TEST(Skills, MoodAfterAnOutcome) {
    Diamond field;
    for (int i = 0; i < 3; ++i) field.pitcher->PitcherMentalCheck(eWriteRecordToPitcher::StrikeOut, 1);
    EXPECT_EQ(field.pitcher->MentalInfo.iContinuityStrikeOut, 3);
    EXPECT_EQ(field.pitcher->SkillRecordInfo.iContinuityMaxStrikeOut, 3);
    field.pitcher->PitcherMentalCheck(eWriteRecordToPitcher::Hits, 1);
    EXPECT_EQ(field.pitcher->MentalInfo.iContinuityStrikeOut, 0);
    EXPECT_EQ(field.pitcher->MentalInfo.iAccumStrikeOut, 3);
    EXPECT_TRUE(field.pitcher->SkillRecordInfo.bVelocityByHitAndScore);
}
