// The 35 special skills, in running matches.
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/Skill/KXSkillControlGauge.h"
#include "Script/Match/Ball/Skill/KXSkillUpgradeKnuckle.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Network/Messages/Peer.h"
#include "tests/Script/App/OrderPlayer.h"
#include "tests/Script/Match/GiveSkill.h"

using enum eSkillCondition;

namespace {

KXActionHitter& Batter() { return *Single::Engine()->GetActionToNowHitter(); }
KXActionPitcher& Pitcher() { return *Single::Engine()->GetActionToPitcher(); }
KXBall& Ball() { return *Single::Engine()->GetCurrentBall(); }

// A played match of two clubs without skills, at the moment when the user's first batter waits for a pitch.
struct Match : TestGame {
    explicit Match(uint64_t seed = 1, int innings = 3) : TestGame(seed) {
        StartMatch({seed, innings, true});
        while (!MatchNow::IsStep(eGameStep::EnterReady)) {
            Single::ActorCtrl()->Port().Skip();
            Step();
        }
    }
};

}  // namespace

TEST(SpecialSkill, ExactlyTheThirtyFiveConditionsHaveAnObject) {
    for (eSkillCondition condition : ValuesOf<eSkillCondition>())
        EXPECT_EQ(KXSkill::Create(condition) != nullptr,
                  condition >= BattingGuide && condition <= OneTimeSwing && condition != DefenseAniFast)
            << NameOf(condition);
}

TEST(SpecialSkill, ReplacesStatesByItsOwn) {
    using H = eStateToHitter;
    using R = eStateToRunner;
    using P = eStateToPitcher;
    using D = eStateToDefender;
    using State = std::variant<H, R, P, D>;
    struct Case {
        eSkillCondition skill;
        State asked, entered;
        void (*prepare)(KXSkillRecordInfo&) = nullptr;
    };
    const auto step = [](eGameStep now) { Single::GameStep()->NameCurrentStep(now); };
    static const auto pitch = [=](ePitchType type) {
        step(eGameStep::StartPitch);
        Pitcher().m_pPitchInfo.m_ePitchType = type;
    };
    static const auto awaits = [](KXSkillRecordInfo& r, ePitchType comes) {
        r.ePitchTypeSittingOn = ePitchType::Curve;
        pitch(comes);
    };
    static const auto during = step;
    const Case cases[] = {
        {JustTimingBuff, H::Idle_N, H::HitterL_Skill_Teo_Idle},
        {JustTimingBuff, H::SwingReady_N, H::SwingReady_N},
        {SittingOn, H::Idle_N, H::HitterL_Skill_Suvi_Idle_02, [](auto& r) { awaits(r, ePitchType::Curve); }},
        {SittingOn, H::Idle_N, H::HitterL_Skill_Suvi_Idle_01, [](auto& r) { awaits(r, ePitchType::Slider); }},
        {FastballToSlow, H::Idle_N, H::HitterL_Skill_Ema_Idle_02, [](auto&) { pitch(ePitchType::FourSeam); }},
        {FastballToSlow, H::Idle_N, H::HitterL_Skill_Ema_Idle_01, [](auto&) { pitch(ePitchType::Curve); }},
        {LookingBuff, H::Idle_N, H::Idle_N},
        {LookingBuff, H::SideHitArea, H::HitterR_Skill_Stroud_Looking_01},
        {LookingBuff, H::Idle_N, H::HitterR_Skill_Stroud_Idle_01, [](auto& r) { r.iContinuousLookAt = 1; }},
        {LookingBuff, H::Idle_N, H::HitterR_Skill_Stroud_Idle_02, [](auto& r) { r.iContinuousLookAt = 2; }},
        {LookingBuff, H::SwingStart, H::HitterR_Skill_Stroud_SwingReady, [](auto& r) { r.iContinuousLookAt = 2; }},
        {LookingBuff, H::LookingInside, H::HitterR_Skill_Stroud_Looking, [](auto& r) { r.iContinuousLookAt = 1; }},
        {StrikeStrikeoutBallFaul, H::LookingOther, H::LookingOther},
        {StrikeStrikeoutBallFaul, H::LookingOther, H::HitterL_Skill_Ruvik_Ball_Looking,
         [](auto&) { Single::Judge()->m_bIsBall = true; }},
        {ReleaseSwing, H::SwingReady_N, H::SwingReady_N},
        {ReleaseSwing, H::SwingReady_N, H::HitterR_Skill_Ike_Charging, [](auto&) { Batter().PressForReleaseHitter(); }},
        {GuessHitting, H::SwingReady_N, H::HitterR_Skill_Merrit_SwingReady},
        {RandomConPowSpd, H::Idle_N, H::Idle_N},
        {DefenseSlow, R::Run_Normal, R::Runner_Skill_Lev_Run},
        {KeepStrikeZone, R::Run_Slow, R::Run_Skill_Hoku_Slow},
        {StealUpAfterHit, R::RunStop_SlidingHead, R::RunStop_SlidingHead,
         [](auto& r) { r.SetSkillRecord(eSkillRecord::hit, 1); }},
        {StealUpAfterHit, R::RunStop_SlidingHead, R::RunStop_SlidingHead, [](auto&) { during(eGameStep::StealPlay); }},
        {StealUpAfterHit, R::RunStop_SlidingHead, R::Runner_Skill_Bertil_Sliding,
         [](auto& r) {
             r.SetSkillRecord(eSkillRecord::hit, 1);
             during(eGameStep::StealPlay);
         }},
        {AllRunSpeedUp, P::Wide_PitchA, P::PitcherR_Skill_Veda_w_PitchA_Underhand},
        {AllRunSpeedUp, P::KKK, P::PitcherR_Skill_Veda_Good},
        {ControlGauge, P::Set_PitchB, P::PitcherR_Skill_Eamon_s_PitchB},
        {StrikeStrikeoutBallFaul, P::Stand, P::Stand},
        {StrikeStrikeoutBallFaul, P::Stand, P::PitcherR_Skill_Ruvik_Strike_Stand,
         [](auto&) {
             Single::Judge()->m_bIsStrike = true;
             during(eGameStep::CatcherCatch);
         }},
        {StrikeStrikeoutBallFaul, P::Good3, P::PitcherR_Skill_Ruvik_Good},
        {GunSlinger, D::Throw_Catcher, D::CatcherR_Skill_Tavish_Throw},
        {OutfielderSpeedUp, D::Run_Lookback_R, D::FielderR_Skill_Talon_Run},
        {JumpCatchThrow, D::Run_forehand, D::FielderR_Skill_Zef_Run,
         [](auto& r) { r.SetSkillRecord(eSkillRecord::Zef_SpeedUP, 1); }},
        {JumpCatchThrow, D::Run_forehand, D::Run_forehand},
        {TieStatThrowRunspeedUp, D::Run_Normal, D::FielderR_Skill_Dov_Run},
        {TieStatThrowRunspeedUp, D::Run_Normal, D::Run_Normal,
         [](auto&) { Single::GameState()->m_bIsSamePoint = false; }},
    };
    for (const Case& row : cases) {
        Match match;
        KXPlayerInfo& player = *Batter().Info();
        GiveSkill(player, row.skill);
        if (row.prepare) row.prepare(player.SkillRecordInfo);
        const auto exchange = [&](auto asked) -> State {
            return player.GetSkillObject()->ExchangeActionBySkill(&player, asked);
        };
        EXPECT_EQ(std::visit(exchange, row.asked), row.entered) << NameOf(row.skill) << ", row " << &row - cases;
    }
}

namespace {

// What only a skill brings about, asked of each player of its side after every tick.
using Sign = bool (*)(const KXAction& player);

bool Flies(eBallState state) { return Single::Engine()->GetCurrentBall() && Ball().IsState(state); }
bool Bats(const KXAction& p) { return &p == &Batter(); }
bool Faces(const KXAction& p) { return Bats(p) && Flies(eBallState::Pitch); }
bool Pitches(const KXAction& p) { return &p == &Pitcher() && Flies(eBallState::Pitch); }
const HitData* HitOf(const KXAction& p) {  // while it flies
    return Bats(p) && Flies(eBallState::HitToFly) && Batter().m_pHitInfo ? Batter().m_pHitInfo->m_pHitData.get()
                                                                         : nullptr;
}
bool IsActive(const KXAction& p) {
    return p.Info()->GetSkillData() && p.Info()->SkillRecordInfo.nSkillStateValue == p.Info()->Card().Skill1;
}
bool Throws(const KXAction& p) { return IsActive(p) && MatchNow::Defends(*p.Info()) && Flies(eBallState::Throw); }
int Gain(const KXAction& p, eStatType stat) { return p.Info()->GetAddStatToSkill(stat); }
template<class State> bool In(const KXAction& p, State state) { return p.IsState(static_cast<int>(state)); }
float SpeedRatio() { return Ball().PitchInfo().m_pPitchInfo.m_fSpeedRatio; }

struct SkillCase {
    eSkillCondition skill;
    Sign forUser, forComputer = nullptr;  // none: the same
};
using enum eStatType;
const SkillCase SkillCases[] = {
    {BattingGuide, [](const KXAction& p) { return Faces(p) && Single::StrikeZone()->GetHitGuide(0).has_value(); },
     [](const KXAction& p) { return Faces(p) && Gain(p, Contact) == 10; }},
    {RhythmHitting,
     [](const KXAction& p) { return Faces(p) && Gain(p, Power) > 0 && In(p, eStateToHitter::Skill_Rudge_SwingReady); }},
    {AngleReduction,
     [](const KXAction& p) { return &p == &Pitcher() && HitOf(Batter()) && HitOf(Batter())->m_bBatBroken; }},
    {PushHitBuff, [](const KXAction& p) { return HitOf(p) && Abs(HitOf(p)->fX2) >= 2; }},
    {LookingBuff, [](const KXAction& p) { return Faces(p) && Gain(p, Power) == 8 && Gain(p, Contact) == 8; }},
    {FlyoutThrowUp, [](const KXAction& p) { return p.Info()->IsFlyoutThrowUp() && Gain(p, Throwing) == 18; }},
    {GunSlinger, Throws},
    {GoldUp, [](const KXAction& p) { return Bats(p) && In(p, eStateToHitter::Skill_Odalys_Start); }},
    {SittingOn, [](const KXAction& p) { return Faces(p) && Abs(SpeedRatio() - 0.8f) < 0.001f; }},
    {StrikeStrikeoutBallFaul, [](const KXAction& p) { return Pitches(p) && Gain(p, Velocity) >= 5; }},
    {RandomConPowSpd,
     [](const KXAction& p) { return Faces(p) && Gain(p, Power) + Gain(p, Contact) + Gain(p, RunSpeed) == 30; }},
    {OutfielderSpeedUp,
     [](const KXAction& p) {
         return In(p, eStateToDefender::FielderR_Skill_Talon_Run) &&
                p.Info()->SkillRecordInfo.GetActionRunSpeedByBuff() > 0;
     }},
    {KeepStrikeZone,
     [](const KXAction& p) { return Faces(p) && Single::StrikeZone()->IsObjectActivated(eZoneObject::HokuSkillArea2); },
     [](const KXAction& p) { return Faces(p) && Gain(p, Contact) == 12; }},
    {ControlUpBallPowerDown,
     [](const KXAction& p) {
         return Pitches(p) && KXCoach::PowerReductionByBallSkill() < 1 && p.Info()->GetStrike2ControlArea() < 1;
     }},
    {DefenseSlow,
     [](const KXAction& p) {
         return MatchNow::Attacks(*p.Info()) && In(p, eStateToRunner::Runner_Skill_Lev_Run) && Gain(p, RunSpeed) == -15;
     }},
    {PitcherSpinUp, [](const KXAction& p) { return Pitches(p) && p.Info()->GetBuffSpin() == 18; }},
    {AcrobaticCatch, Throws},
    {TieStatThrowRunspeedUp, [](const KXAction& p) { return Faces(p) && Gain(p, Power) == 15; }},
    {IncreaseBallspeedAfterBreakingball, [](const KXAction& p) { return Pitches(p) && Gain(p, Velocity) == 30; }},
    {LeftCurveShot,
     [](const KXAction& p) {
         return HitOf(p) && IsActive(p) && Abs(HitOf(p)->fX2) >= 1 && HitOf(p)->fX == HitOf(p)->fX2;
     }},
    {SS2BStatUp, [](const KXAction& p) { return Gain(p, Defend) == 14 && p.Info()->GetKeyStoneBuffThrow() == 12; }},
    {AllRunSpeedUp, [](const KXAction& p) { return Pitches(p) && Gain(p, Velocity) == 8; }},
    {StealUpAfterHit,
     [](const KXAction& p) { return p.Info()->GetUISkillEffectForRunner() == "FX_Skill_Bertil_Icon"; }},
    {FastballToSlow, [](const KXAction& p) { return Faces(p) && Abs(SpeedRatio() - 0.85f) < 0.001f; }},
    {UpgradeKnuckle,
     [](const KXAction& p) { return Pitches(p) && Pitcher().m_bPowerBall == eBallPower::KnuckleBallUpGraded; },
     [](const KXAction& p) {  // any sequence; the three-pitch ones have a test of their own
         return Pitches(p) &&
                KXSkillUpgradeKnuckle::GetActiveSequence(p.Info()) != KXSkillUpgradeKnuckle::BallSequence::NONE;
     }},
    {ReleaseSwing, [](const KXAction& p) { return Bats(p) && Batter().IsDoSwing() && Gain(p, Power) >= 12; }},
    {JumpCatchThrow,
     [](const KXAction& p) { return MatchNow::Defends(*p.Info()) && In(p, eStateToDefender::FielderR_Skill_Zef_Run); }},
    {PositionBuff,
     [](const KXAction& p) {
         return Faces(p) && Gain(p, Power) == 15 && p.Info()->eDefensePos == eDefensePosition::BASE1;
     }},
    {FielderShift,
     [](const KXAction& p) {
         return Pitches(p) && Single::GameState()->m_eSimulCtrlShiftMode == eSimulCtrlShift::Back;
     },
     [](const KXAction& p) {
         return In(p, eStateToCatcher::Catcher_Skill_Osric_Ready) && &p == Single::Engine()->GetActionToCatcher();
     }},
    {DirectionDistanceUp, [](const KXAction& p) { return HitOf(p) && HitOf(p)->m_bDistanceUp; }},
    {ControlGauge,
     [](const KXAction& p) {
         return Pitches(p) && p.Info()->IsOnCondition() && KXCoach::GetDynamicControlRatioByPitcherSkill() < 0.8f;
     }},
    {JustTimingBuff,
     [](const KXAction& p) { return Throws(p) && p.Info()->GetSkillObject()->GetThrowSpeedBySkill(p.Info()) == 15; },
     [](const KXAction& p) { return HitOf(p) && Gain(p, Power) == 15; }},
    {PitchPrediction, [](const KXAction& p) { return Faces(p) && Gain(p, Power) == 25; }},
    {GuessHitting, [](const KXAction& p) { return Faces(p) && IsActive(p); }},
    {OneTimeSwing, [](const KXAction& p) { return Faces(p) && IsActive(p); }},
};

// Gives every player of one side the skill, if any, and plays until the sign shows.
bool ShowsInPlay(eSkillCondition skill, bool user, Sign sign, uint64_t mostMatches = 12) {
    for (uint64_t seed = 1; seed <= mostMatches; ++seed) {
        Match match(seed, 9);
        Single::StrikeZone()->MyTier = 4;
        KXTeam& team = *(user ? Single::Engine()->TeamUser() : Single::Engine()->TeamOpponent());
        GiveSkill(team, skill);
        Player player;
        while (!MatchNow::IsStep(eGameStep::EndGame)) {
            player.Act();
            match.Step();
            if (!Single::Engine()->GetActionToNowHitter() || !Single::Engine()->GetActionToPitcher()) continue;
            for (const auto& [orderID, actor] : team.m_dicActorToEnter)
                if (actor->Action && sign(*actor->Action)) return true;
        }
    }
    return false;
}

}  // namespace

TEST(SpecialSkill, EachChangesPlayForTheUserAndForTheComputer) {
    EXPECT_EQ(std::size(SkillCases), 35u);
    for (const SkillCase& row : SkillCases) {
        EXPECT_TRUE(ShowsInPlay(row.skill, true, row.forUser)) << NameOf(row.skill) << " for the user";
        EXPECT_TRUE(ShowsInPlay(row.skill, false, row.forComputer ? row.forComputer : row.forUser))
            << NameOf(row.skill) << " for the computer";
    }
    const Sign anySign = [](const KXAction& player) {
        for (const SkillCase& row : SkillCases)
            if (row.forUser(player) || (row.forComputer && row.forComputer(player))) {
                ADD_FAILURE() << "the sign of " << NameOf(row.skill) << " shows without the skill";
                return true;
            }
        return false;
    };
    ShowsInPlay(None, true, anySign, 1);
}

template<eCommonEffect effect> bool Plays(const KXAction&) { return Single::Effect()->IsPlayEffect(effect); }

TEST(SpecialSkill, AnEffectShowsOnWhoeverUsesIt) {
    using enum eCommonEffect;
    constexpr std::pair<eSkillCondition, Sign> Cases[] = {
        {ThrowSpeed, Plays<FX_Skill_Velko_04>},  // in the glove
        {GetBase2or3, Plays<FX_Skill_Nerissa>},           {Stealing, Plays<FX_Skill_Wrenna>},
        {StealingPerfect, Plays<FX_Skill_Perfect_STEAL>}, {SuperCatch, Plays<FX_Skill_Vey_01>},
        {ControlUpByPitchCount, Plays<FX_Skill_Ilse_01>},
    };
    for (const auto& [skill, shows] : Cases) EXPECT_TRUE(ShowsInPlay(skill, true, shows)) << NameOf(skill);
}

TEST(SpecialSkill, SkilledClubsPlayWithoutAnErrorAndAgainFromTheNotes) {
    uint64_t seed = 0;
    for (const char* clubs : {"Mittens,Ladders", "Ladders,Spoons", "Spoons,Buttons", "Buttons,Wheelbarrows",
                              "Wheelbarrows,Doorbells", "Doorbells,Mittens"}) {
        const MatchOrder order{.iSeed = ++seed, .iInnings = 3, .bPlayed = true, .clubs = clubs};
        const Outcome played = Play(order);
        for (const LogLine& line : played.log) EXPECT_LT(line.level, Level::Error) << clubs << ": " << line.text;
        EXPECT_EQ(Play(order, {}, &played.notes).box.Final(), played.box.Final()) << clubs;
    }
}

TEST(SpecialSkill, EffectsDecideNothing) {
    for (uint64_t seed = 6; seed < 12; ++seed) {  // the skilled clubs, each against the next
        const auto play = [seed](bool effects) {
            TestGame game(seed);
            const MatchOrder order{.iSeed = seed, .iInnings = 4, .clubs = "all"};
            StartMatch(order);
            KXHardKXT::Instance()->m_LowGameOptionToEffect = effects;
            MatchRadio radio(FirstInning(order.iInnings), {});
            for (; !MatchNow::IsStep(eGameStep::EndGame); radio.FrameMove()) game.Step();
            return radio.m_iState;
        };
        EXPECT_EQ(play(true), play(false)) << seed;
    }
}

TEST(SpecialSkill, ARelieversBonusCountsHerOwnInnings) {
    Match match(1, 9);
    const auto untilUserPitches = [&] {
        while (!MatchNow::IsStep(eGameStep::SelectBallType) || Single::Engine()->IsAttackToUser()) {
            Single::ActorCtrl()->Port().Ready();
            match.Step();
        }
    };
    untilUserPitches();
    int& inning = Single::GameState()->m_iInningCount = 5;
    KXTeam& team = *Single::Engine()->TeamUser();
    GiveSkill(team, AllRunSpeedUp);
    for (const auto& [orderID, reliever] : team.m_dicChangeToPitcher) GiveSkill(*reliever->Info(), AllRunSpeedUp);
    const KXActionPitcher* starter = &Pitcher();
    EXPECT_EQ(Gain(*starter, Velocity), 16);
    ASSERT_TRUE(Single::ActorCtrl()->Port().ChangePitcher(team.m_dicChangeToPitcher.begin()->first));
    match.Step();
    untilUserPitches();
    ASSERT_NE(&Pitcher(), starter);
    for (int bonus : {4, 8}) {
        EXPECT_EQ(Gain(Pitcher(), Velocity), bonus);
        ++inning;
    }
}

TEST(SpecialSkill, ATranceInAnotherSlotDoesNotStopTheMatch) {
    Match match;
    for (const auto& [orderID, actor] : Single::Engine()->TeamUser()->m_dicActorToEnter) {
        GiveSkill(*actor->Info(), RandomConPowSpd);
        StaticData::sd_PlayerCard& card = actor->Info()->OwnCard();
        card.Skill2 = std::exchange(card.Skill1, 0);
    }
    std::set<eOrderHitters> batters;
    for (int i = 0; i < 20000 && batters.size() < 3; ++i) {
        Single::ActorCtrl()->Port().Ready();
        match.Step();
        if (MatchNow::IsStep(eGameStep::Pitching) && Single::Engine()->IsAttackToUser())
            batters.insert(Batter().Info()->eHitterOrderID);
    }
    EXPECT_EQ(batters.size(), 3);
}

TEST(SpecialSkill, AKnuckleballTakesTheLongestSequence) {
    TestGame game;
    using enum ePitchType;
    using Sequence = KXSkillUpgradeKnuckle::BallSequence;
    const std::tuple<ePitchType, ePitchType, ePitchType, Sequence> cases[] = {
        {None, TwoSeam, Knuckle, Sequence::TK},     {TwoSeam, Curve, Knuckle, Sequence::TCK},
        {Knuckle, Curve, Knuckle, Sequence::CK},    {Knuckle, Knuckle, Knuckle, Sequence::KKK},
        {TwoSeam, Slider, Knuckle, Sequence::NONE}, {TwoSeam, Curve, Curve, Sequence::NONE},
        {None, None, Knuckle, Sequence::NONE},
    };
    for (const auto& [first, second, third, sequence] : cases)
        EXPECT_EQ(KXSkillUpgradeKnuckle::GetKnuckleballEffect(first, second, third), sequence) << NameOf(sequence);
}

// The computer doesn't plan sequences, and few at-bats last three pitches: these pitches are ordered, and taken.
TEST(SpecialSkill, TheComputersKnuckleballGainsByItsSequence) {
    using enum ePitchType;
    using Sequence = KXSkillUpgradeKnuckle::BallSequence;
    const std::tuple<ePitchType, ePitchType, Sequence, eBallPower> cases[] = {
        {TwoSeam, Curve, Sequence::TCK, eBallPower::KnuckleBallUpGraded},
        {Curve, TwoSeam, Sequence::CTK, eBallPower::None},
        {TwoSeam, TwoSeam, Sequence::TTK, eBallPower::None}};
    for (const auto& [first, second, sequence, power] : cases) {
        Match match;
        GiveSkill(*Pitcher().Info(), UpgradeKnuckle);
        KXHardKXT::Instance()->m_bPitchToCenterPos = true;
        for (ePitchType type : {first, second, Knuckle}) {
            KXHardKXT::Instance()->m_ePitchType = type;
            for (eGameStep step : {eGameStep::SelectBallType, eGameStep::Pitching})
                for (int i = 0; i < 2000 && !MatchNow::IsStep(step); ++i) {
                    Single::ActorCtrl()->Port().Ready();
                    match.Step();
                }
        }
        EXPECT_EQ(KXSkillUpgradeKnuckle::GetActiveSequence(Pitcher().Info()), sequence);
        EXPECT_EQ(Pitcher().m_bPowerBall, power) << NameOf(sequence);
    }
}

TEST(SpecialSkill, EyesThatASkillClosesStayClosed) {
    Match match;
    KXPlayerModel& model = *Batter().Actor->Model();
    const auto ticksShut = [&] {
        int shut = 0;
        for (int i = 0; i < 200; ++i, match.Step()) shut += model.AreEyesShut();
        return shut;
    };
    const int blinking = ticksShut();
    EXPECT_TRUE(blinking > 0 && blinking < 30) << blinking;
    model.CloseEye();
    EXPECT_EQ(ticksShut(), 200);
}

TEST(SpecialSkill, TheControlGaugeIsHeldOnceAPitch) {
    Match match;
    GiveSkill(*Pitcher().Info(), ControlGauge);
    KXSkillRecordInfo& record = Pitcher().Info()->SkillRecordInfo;
    using Gauge = KXSkillControlGauge;
    const std::tuple<int, int, float> cases[] = {
        {37, Gauge::Fine, 0.45f}, {45, Gauge::Plain, 0.865f}, {56, Gauge::Wild, 1.295f}};
    for (const auto& [tick, state, factor] : cases) {  // a cycle takes 37 ticks
        record.mFrameHold = record.nSkillStateValue = 0;
        for (int now : {tick, tick + 10}) {
            Single::Engine()->m_lFixedUpdateCount = now;
            Gauge::HoldPitchingGauge(&Pitcher());
        }
        EXPECT_EQ(record.nSkillStateValue, state);
        EXPECT_NEAR(Gauge::ControlFrameCount(&Pitcher()), factor, 0.01f);
    }
}

TEST(SpecialSkill, TheOtherClientsMessagesActivateOnlyTheBatter) {
    for (eSkillCondition skill : {GuessHitting, PitchPrediction, OneTimeSwing}) {
        Match match;
        for (KXAction* player : std::initializer_list<KXAction*>{&Pitcher(), &Batter()}) {
            GiveSkill(*player->Info(), skill);
            Tcp::PVP::C2C_SkillActiveInfo message;
            message.iSkillData1 = 2;
            message.iSkillData2 = player->Info()->Card().Skill1;
            message.bIsActive = true;
            player->Info()->GetSkillObject()->SkillActiveMessageReceived(player->Actor, message);
            EXPECT_EQ(player->Info()->IsOnCondition(skill), Bats(*player)) << NameOf(skill);
        }
    }
}
