// The balance of bat and ball: an average batter swings at what an average pitcher throws him.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Match/Simulation/KXSimulator.h"
#include "tests/Script/Match/BareField.h"

namespace {

struct BattingPractice : BareField {
    KXActionPitcher* pitcher = nullptr;
    KXActionHitter* hitter = nullptr;

    BattingPractice() {
        Single::TableData()->LoadTables();
        engine->m_KXSimulator = std::make_unique<KXSimulator>();
        engine->m_KXCoach = std::make_unique<KXCoach>();
        auto& teams = TableOf<TeamTable>();
        engine->m_KXTeamUser->CreateTeam(teams.CreateClubTeam(101));
        engine->m_KXTeamOpponent->CreateTeam(teams.CreateClubTeam(102));
        engine->ExtractionStandardMinMaxGap();
        engine->GameState()->SelectTurns(true);
        engine->GameState()->m_eSimulHitMode = eSimulCtrlHit::Contact;
        KXTeam* defense = engine->m_KXTeamOpponent.get();
        defense->SetActionDefender(eDefensePosition::PITCHER);
        for (const auto& [position, actor] : defense->m_dicActorToDefPos)
            actor->SetPosition(defense->GetPosToBasicDefender(position, eSimulCtrlShift::Base));
        engine->m_KXTeamUser->CreateHitter();

        pitcher = engine->GetActionToPitcher();
        hitter = engine->GetActionToNowHitter();
        StaticData::sd_PlayerCard& pitcherCard = pitcher->Info()->OwnCard();
        pitcherCard.Velocity = pitcherCard.Spin = 150;
        pitcherCard.Movement = pitcherCard.Control = 130;
        StaticData::sd_PlayerCard& hitterCard = hitter->Info()->OwnCard();
        hitterCard.Power = 150;
        hitterCard.Contact = 170;
        hitterCard.PowerType = 2;
    }

    // Throws one pitch; none when the batter lets it go.
    std::shared_ptr<HitInfo> Pitch() {
        KXCoach& coach = *engine->Coach();
        PitchInfo& pitch = pitcher->m_pPitchInfo;
        pitch.InitPitchInfo();
        pitch.SetPitchType(coach.GetPitchType(), pitcher->Info()->eThrowingHand());
        const Vec2 aim = coach.GetPitchPos(pitch.m_ePitchType);
        pitch.SetPitchPos({aim.x, aim.y, 0});
        pitch.m_fGaugeSpeed = coach.GetPitchSpeed();
        pitch.m_fGaugeControll = coach.GetPitchControll();
        pitch.m_bNoConvertPitchDirection = true;
        KXBall* ball = engine->CreateBall();
        ball->ReadyToPitch(pitcher->MakeToPitchInfo(pitcher->GetPositionOfStartPitch()));
        if (!coach.CheckToAISwing()) return nullptr;

        hitter->m_pHitterInfo.m_iHitTiming = hitter->GetSwingTiming();
        ball->SetMoveToPitchFrame(ball->GetPitchFrameToAutoSwing());
        ++ball->PitchInfo().m_iFrame;  // he is told when the ball has moved there
        const Vec2 error = coach.CalcTraceBatError();
        return hitter->CreateHitInfo({.m_ePitchType = pitch.m_ePitchType,
                                      .m_fStatPitch = pitcher->Info()->GetStatSkillCheckPith(),
                                      .m_fStatPitchSpin = pitcher->Info()->GetStatToPitchBallSpin(),
                                      .m_vBatPos = {error.x, error.y, 0},
                                      .m_bIsAISwing = true,
                                      .m_bIsPower = coach.IsPowerOn()});
    }
};

}  // namespace

TEST(HitModel, AnAverageBatterAgainstAnAveragePitcher) {
    BattingPractice practice;
    KXGameState* state = practice.engine->GameState();
    constexpr int Swings = 20000, Slices = 10;
    constexpr float LeastRise = 12;  // degrees, of a fly
    enum { Misses, Fouls, Grounders, Flies, Outcomes };
    std::array<int, Outcomes> outcomes{};
    std::array<int, Slices> slices{};  // of the fair field, from third base to first
    for (int pitches = 0, swings = 0; swings < Swings; ++pitches) {
        state->m_iStrikeCount = pitches % 3;
        state->m_iBallCount = pitches / 3 % 4;
        const auto hit = practice.Pitch();
        if (!hit) continue;
        ++swings;
        if (hit->m_eDecision == eDecisionToHit::None || hit->m_eDecision == eDecisionToHit::Foul) {
            ++outcomes[hit->m_eDecision == eDecisionToHit::None ? Misses : Fouls];
            continue;
        }
        const Vec3 way = hit->m_vDirection;
        ++outcomes[Asin(way.y) * RadToDeg < LeastRise ? Grounders : Flies];
        const float angle = Atan2(way.x, way.z) * RadToDeg;
        ++slices[static_cast<size_t>(Clamp(ToInt((angle + 45) / 90 * Slices), 0, Slices - 1))];
    }

    struct Row {
        const char* what;
        int outcome;
        float from, to;
    };
    for (Row row : {Row{"misses", Misses, 0.19f, 0.31f}, Row{"fouls", Fouls, 0.17f, 0.3f},
                    Row{"grounders", Grounders, 0.15f, 0.26f}, Row{"flies", Flies, 0.24f, 0.38f}}) {
        const float share = static_cast<float>(outcomes[static_cast<size_t>(row.outcome)]) / Swings;
        EXPECT_GT(share, row.from) << row.what;
        EXPECT_LT(share, row.to) << row.what;
    }
    const int fair = outcomes[Grounders] + outcomes[Flies];
    for (size_t i = 0; i < slices.size(); ++i) EXPECT_GT(slices[i], fair / 40) << "tenth " << i;
}

TEST(RetainedFormulas, GiveTheirFigures) {
    const BattingPractice practice;
    EXPECT_EQ(KXCoach::GetHitPowerToChallengeHitOfRatio(1.4f, 0.04f), 60);
    EXPECT_EQ(KXCoach::GetHitPowerToChallengeHitOfRatio(0.7f, 0.5f), 35);
    EXPECT_NEAR(KXCoach::GetHitPowerToChallengeHit(0.3f, 1, 0.5f, 0.4f, 0.5f, false), 53.2f, 0.01f);
    EXPECT_EQ(KXCoach::GetHitPowerToChallengeHit(0.3f, 0, 0.5f, 0.4f, 0, true), 35);
    EXPECT_EQ(KXCoach::GetHitDirectionToYOfSpecial(20, ePitchType::Curve), 2.5f);
    EXPECT_EQ(KXCoach::GetHitDirectionToYOfSpecial(20, ePitchType::FourSeam), 20);
    for (int i = 0; i < 200; ++i) {
        EXPECT_GE(KXCoach::GetHitPowerOfRatio(1, 0), 45);
        EXPECT_LE(KXCoach::GetHitPowerOfRatio(1, 1), 25);
        HitData hit;
        hit.m_fPower = 30;
        hit.m_vDirection.x = static_cast<float>(i % 89 - 44);
        KXCoach::GetOutSafeBallInfo(static_cast<float>(i % 100 - 30),
                                    i % 2 ? eHitBalanceType::FindOut : eHitBalanceType::FindForceSafe, hit, false);
        EXPECT_GT(hit.m_fPower, 0);
        EXPECT_LE(Abs(hit.m_vDirection.x), hit.m_vDirection.z + 0.01f) << "a fair ball";
    }
}
