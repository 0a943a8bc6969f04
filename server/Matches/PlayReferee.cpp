#include "server/Matches/PlayReferee.h"

#include "Script/Framework/MatchEnums.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Records/Play.h"
#include "server/ServerRules.h"

namespace Server {

using namespace Tcp::PVP;

namespace {

constexpr size_t Fielders = 9, HardCatchFlags = 3;
constexpr int LongestWaitTicks = 300, MostBasesPassed = 4;
constexpr float GreatestPing = 0.3f;
constexpr float GreatestVariation = 0.2f;  // metres by which a pitch strays; with more it might never arrive
constexpr float FarthestAim = 3;           // metres from the plate; no fielder fetches a ball from outside the park

Verdict WellFormedIf(bool condition) { return condition ? Verdict::Taken : Verdict::Malformed; }

Verdict FirstTime(bool& happened) { return std::exchange(happened, true) ? Verdict::OutOfTurn : Verdict::Taken; }

Verdict Spend(int& used, int allowed) {
    if (used >= allowed) return Verdict::OutOfTurn;
    ++used;
    return Verdict::Taken;
}

bool IsAnyOf(eGameStep step, std::initializer_list<eGameStep> steps) { return Contains(steps, step); }
bool IsFielding(eDefensePosition position) {
    return position >= eDefensePosition::PITCHER && position <= eDefensePosition::FIELDER_RIGHT;
}
bool IsWait(int ticks) { return ticks >= -LongestWaitTicks && ticks <= LongestWaitTicks; }
template<class E> bool IsNameOf(const std::string& text) { return text.empty() || ValueOf<E>(text); }

// The step that stands for a batted ball's outcome; None for any other step.
eGameStep FlightOf(eGameStep step) {
    if (step >= eGameStep::HomeRunNormal && step <= eGameStep::HomeRunAction) return eGameStep::HomeRunNormal;
    return step == eGameStep::HitsPlay || step == eGameStep::FoulPlay ? step : eGameStep::None;
}

}  // namespace

PlayReferee::PlayReferee(const MatchMode& mode, const BySide<MatchTeam>& teams, const Scorebook& book)
    : m_mode(mode), m_teams(teams), m_book(book) {}

std::pair<Side, int> PlayReferee::PresentTurnAtBat() const { return {m_book.Agreed().batting, m_book.Agreed().batter}; }

// A client offers his power to the pitcher again with the next batter, after a steal and after the record.
void PlayReferee::ForgetPlay() {
    if (m_play.stealing || PresentTurnAtBat() != m_spentOn) m_spentPitcher.reset();
    m_play = {};
}

void PlayReferee::UndoPlay() {
    m_spentPitcher.reset();
    m_play = {};
}

void PlayReferee::SpendPower(std::optional<int64_t> pitcher) {
    m_spentPitcher = pitcher;
    m_spentOn = PresentTurnAtBat();
}

const char* PlayReferee::Difference() const {
    if (m_play.decidedTwice) return "a second swing or call was dropped";
    const bool haveBothSeenIt = !Contains(m_play.flights, eGameStep::None);
    return haveBothSeenIt && m_play.flights[Home] != m_play.flights[Visitors]
               ? "the clients see different flights of the ball"
               : nullptr;
}

Verdict PlayReferee::DecideOnce(const Sender& sender, bool& decided, Turn next) {
    m_play.decidedTwice |= decided;
    PassTurn(sender, next);
    return FirstTime(decided);
}

// After the ball is thrown. What becomes of a swing is not known again before the next meeting.
void PlayReferee::PassTurn(const Sender& sender, Turn next) {
    if (m_play.turn != Turn::Unknown) m_play.turn = next;
    m_play.seenByBoth |= !sender.alone;
}

// The first word counts: who finishes the play alone can't change it.
void PlayReferee::NoteMiss(bool isStrike) {
    if (!std::exchange(m_play.missed, true)) m_play.struck = isStrike;
}

int PlayReferee::PickOffsLeft(Side side) const { return Rules().PickOffs - m_sides[side].pickOffs; }

bool PlayReferee::IsFielder(int64_t seq) const { return m_teams[m_book.Agreed().Fielding()].PlaceOf(seq).has_value(); }

bool PlayReferee::IsBatterOrRunner(std::optional<int> place) const {
    return place && (*place == m_book.Agreed().batter || m_book.Agreed().IsOnBase(*place));
}

bool PlayReferee::IsBatterOrRunner(int64_t seq) const {
    return IsBatterOrRunner(m_teams[m_book.Agreed().batting].PlaceOf(seq));
}

template<class M> Verdict PlayReferee::Check(const Sender&, M&) { return Verdict::Taken; }

// ---- the pitch

template<> Verdict PlayReferee::Check(const Sender&, C2C_EndSelectBallType&) {
    return m_play.typeChosen ? FirstTime(m_play.gaugeStarted) : Verdict::OutOfTurn;
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_BallInfo& pitch) {
    pitch.m_fGaugeSpeed = std::clamp(pitch.m_fGaugeSpeed, 0.f, 1.f);
    pitch.m_fGaugeControll = std::clamp(pitch.m_fGaugeControll, 0.f, 1.f);
    for (const auto& [point, offsets] : pitch.m_IndexBallRotationVariation)
        if (std::ranges::any_of(offsets, [](float offset) { return std::abs(offset) > GreatestVariation; }))
            return Verdict::Malformed;
    if (pitch.m_vPitchPos.Length() > FarthestAim || pitch.m_vErrorPos.Length() > FarthestAim) return Verdict::Malformed;
    if (!m_play.gaugeStarted || m_play.turn != Turn::Fielder) return Verdict::OutOfTurn;
    m_play.pitched = true;
    m_play.swingCell = pd_HotZoneData::CellOf(pitch.m_vPitchPos + pitch.m_vErrorPos);
    m_play.turn = Turn::Batter;
    const int64_t pitcher = m_teams[m_book.Agreed().Fielding()].Pitcher().seq;
    pitch.m_bPitchingPower &= m_spentPitcher != pitcher;
    if (pitch.m_bPitchingPower) SpendPower(pitcher);
    return Verdict::Taken;
}

template<> Verdict PlayReferee::Check(const Sender& sender, C2C_CheckBase& pickOff) {
    const Situation& situation = m_book.Agreed();
    const auto base = std::ranges::find(Situation::Bases, pickOff.eCheckBase);
    if (base == std::end(Situation::Bases) || !situation.runners[static_cast<size_t>(base - Situation::Bases)])
        return Verdict::Malformed;
    if (m_play.pitched || m_play.walked) return Verdict::OutOfTurn;
    // A pitcher with this skill picks off a stealing runner by himself, once the pitch type is chosen.
    const bool automatic =
        m_play.typeChosen && m_teams[situation.Fielding()].Pitcher().Skill(eSkillCondition::AutoCheck);
    const Verdict verdict =
        automatic ? Verdict::Taken : Spend(m_sides[situation.Fielding()].pickOffs, Rules().PickOffs);
    if (verdict != Verdict::Taken) return verdict;
    m_play.begun = m_play.pickedOff = true;
    PassTurn(sender, Turn::Unknown);
    return verdict;
}

template<> Verdict PlayReferee::Check(const Sender& sender, C2C_ChangeStepToDirect& jump) {
    if (IsAnyOf(jump.eStep, {eGameStep::InPlayEnd, eGameStep::EndInning}))
        return sender.stage == Stage::Play && m_play.stealing ? Verdict::Taken : Verdict::OutOfTurn;
    if (jump.eStep != eGameStep::IntentionFourBall) return Verdict::Malformed;
    if (m_play.pitched || m_play.pickedOff) return Verdict::OutOfTurn;
    const Verdict verdict = Spend(m_sides[m_book.Agreed().Fielding()].walks, Rules().ChosenWalks);
    if (verdict != Verdict::Taken) return verdict;
    m_play.begun = m_play.walked = true;
    PassTurn(sender, Turn::Unknown);
    return verdict;
}

template<> Verdict PlayReferee::Check(const Sender& sender, C2C_Swing& swing) {
    if (swing.bRapidSwing) return Verdict::Taken;
    const pd_SwingData* data = swing.SwingData.get();
    const float power =
        !data ? 0 : std::max(std::abs(data->m_fPower), data->m_HitData ? std::abs(data->m_HitData->m_fPower) : 0);
    if (!data || power > static_cast<float>(Rules().GreatestHitPower)) return Verdict::Malformed;
    if (sender.stage != Stage::Play || !m_play.pitched) return Verdict::OutOfTurn;
    if (!m_play.swung) {
        m_play.staysInPark = data->m_eDecision == eDecisionToHit::Hits;
        const bool isByComputer = sender.side != m_book.Agreed().batting;  // in place of a player who is away
        if (data->m_bIsBunt || isByComputer) m_play.swingCell = -1;
    }
    return DecideOnce(sender, m_play.swung, Turn::Unknown);
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_PitchBallCatch&) {
    return m_play.pitched ? Verdict::Taken : Verdict::OutOfTurn;
}

template<> Verdict PlayReferee::Check(const Sender& sender, C2C_PitchDecision& decision) {
    using enum eGameStep;
    const eGameStep step = decision.eStep;
    if (!decision.result ||
        (!IsAnyOf(step, {CatcherCatch, ErrorPlay, DeadBallPlay}) && (step < HitsPlay || step > GroundRuleDoublePlay)))
        return Verdict::Malformed;
    if (!m_play.pitched) return Verdict::OutOfTurn;
    if (IsAnyOf(step, {ErrorPlay, DeadBallPlay})) NoteMiss(decision.result->m_bIsStrike);
    if (step == CatcherCatch) m_play.caught = true;
    else PassTurn(sender, Turn::Unknown);
    return Verdict::Taken;
}

template<> Verdict PlayReferee::Check(const Sender& sender, C2C_CatcherCatch& call) {
    using enum eGameStep;
    if ((call.bBall && call.bStrike) || !IsAnyOf(call.eStep, {EndInning, StrikeChange, StealPlay, StrikeOut,
                                                              FourBallPlay, DecisionStrike, DecisionBall, InPlayEnd}))
        return Verdict::Malformed;
    const Turn next = call.eStep == StealPlay ? Turn::Unknown : Turn::Everyone;
    if (!m_play.caught || DecideOnce(sender, m_play.called, next) != Verdict::Taken) return Verdict::OutOfTurn;
    m_play.stealing = call.eStep == StealPlay;
    NoteMiss(call.bStrike);
    return Verdict::Taken;
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_SkillActiveInfo& skill) {
    m_play.armed |= skill.bIsActive;
    return WellFormedIf(IsBatterOrRunner(skill.iSeqID));
}

// ---- running

template<> Verdict PlayReferee::Check(const Sender& sender, C2C_Steal& steal) {
    const std::optional<int> runner = PlaceOf(steal.eOrder);
    if (!runner || !m_book.Agreed().IsOnBase(*runner)) return Verdict::Malformed;
    m_play.steals += steal.bSteal && sender.side == m_book.Agreed().batting;
    return Verdict::Taken;
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_Run& run) {
    const pd_RunParam* how = run.RunParam.get();
    return WellFormedIf(IsBatterOrRunner(run.iSeqId) && how && IsNameOf<eRunnerAimToRun>(how->eAimRun) &&
                        IsNameOf<eRunnerTypeToRun>(how->eRunType) && IsNameOf<eRunnerTypeToStop>(how->eStopType));
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_RunPos& places) {
    return WellFormedIf(
        std::ranges::all_of(places.listPos, [&](const auto& place) { return IsBatterOrRunner(place.first); }));
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_RunStop& stop) {
    return WellFormedIf(IsBatterOrRunner(stop.iSeqId) && IsNameOf<eRunnerTypeToRun>(stop.eRun) &&
                        IsNameOf<eRunnerTypeToStop>(stop.eStop));
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_RunUturn& turn) {
    return WellFormedIf(IsBatterOrRunner(turn.iSeqId));
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_RenewDest& route) {
    return WellFormedIf(IsBatterOrRunner(PlaceOf(route.eOrder)) &&
                        (route.iPass == -1 || (route.iPass >= 1 && route.iPass <= MostBasesPassed)));
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_PossibleTagUp& tagUp) {
    return WellFormedIf(IsBatterOrRunner(tagUp.iSeqId));
}

// ---- fielding

template<> Verdict PlayReferee::Check(const Sender&, C2C_HardCatch& draws) {
    const bool isWellFormed = std::ranges::all_of(draws.dicHardCatch, [&](const auto& fielder) {
        return IsFielder(fielder.first) && fielder.second.size() <= HardCatchFlags;
    });
    if (!isWellFormed) return Verdict::Malformed;
    if (m_play.turn != Turn::Unknown) return Verdict::OutOfTurn;  // the batter's client forgets it with the next pitch
    m_play.drawn = true;
    return Verdict::Taken;
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_CatchPlayerInfo& plan) {
    return WellFormedIf(plan.dicCatchBallInfo.size() <= Fielders && plan.dicFakeCatchBallInfo.size() <= Fielders);
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_Catch& caught) {
    return WellFormedIf(IsFielding(caught.ePosition));
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_CatchMotion& motion) {
    return WellFormedIf(IsFielding(motion.ePosition));
}

// A client tells a throw just before the decision from which it comes. With the decision alone, the batter's match
// would stand still until the throw is told, while the fielder's goes on.
template<> Verdict PlayReferee::Check(const Sender&, C2C_CatchedAction& action) {
    const pd_CheckAIResultToCatchedAction* what = action.pCatchedAction.get();
    if (!IsFielder(action.iSeqID) || !what || !IsWait(what->iWaitTagTic) || !IsNameOf<eThrowAim>(what->eAimToThrow))
        return Verdict::Malformed;
    const bool throwsToBase = what->bIsPvPNowThrow && what->eBaseToThrow != eBASE::BASE_NONE;
    const bool throws = throwsToBase || !(what->vRelayToThrow == Vec3{});
    const auto thrown = std::exchange(m_play.thrown, nullptr);
    return WellFormedIf(!throws || (thrown && thrown->m_iPlayerSeq == action.iSeqID));
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_ThrowInfo& thrown) {
    const pd_ThrowActionInfo* how = thrown.ThrowInfo.get();
    if (!IsFielder(thrown.m_iPlayerSeq) || !IsWait(thrown.iWaitTic) || !how || !IsWait(how->m_iDelayTic) ||
        !IsNameOf<eThrowAim>(how->m_eAim))
        return Verdict::Malformed;
    m_play.thrown = Shared(thrown);
    return Verdict::Taken;
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_ChangeCatcher& change) {
    return WellFormedIf(IsFielding(change.eDefender) && change.eCatcher != eDefensePosition::DESIGNATED_HITTER);
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_DefenderTargetPos& targets) {
    return WellFormedIf(std::ranges::all_of(targets.list, [&](const auto& one) { return IsFielder(one->iSeqId); }));
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_FlowActionToSlowStopRunAim& stops) {
    return WellFormedIf(std::ranges::all_of(stops.list, [&](const auto& one) { return IsFielder(one->iSeqID); }));
}

// ---- calls, runs and the end of a play

template<> Verdict PlayReferee::Check(const Sender&, C2C_JudgeDecision& call) {
    const pd_JudgeDecision* decision = call.pDecision.get();
    return WellFormedIf(decision && IsBatterOrRunner(PlaceOf(decision->eOrder)) && IsWait(decision->iForceDecisionTic));
}

template<> Verdict PlayReferee::Check(const Sender& sender, C2C_AddScore& run) {
    if (!sender.alone && (m_play.turn == Turn::Fielder || m_play.turn == Turn::Batter)) return Verdict::OutOfTurn;
    const std::optional<int> runner = PlaceOf(run.eRunner);
    if (run.iScore != 1 || !IsBatterOrRunner(runner) || Contains(m_play.scorers, *runner)) return Verdict::Malformed;
    m_play.scorers.push_back(*runner);
    m_play.hasFielderToldOfRun |= !sender.alone;
    return Verdict::Taken;
}

// The batting side ends a hit. The fielding side ends only a match, by the run or walk that wins it.
template<> Verdict PlayReferee::Check(const Sender& sender, C2C_HitPlayEnd& end) {
    const Situation& situation = m_book.Agreed();
    if (end.eNextStep == eGameStep::EndInning)
        return WellFormedIf(m_book.IsInLastInning() && situation.batting == Home);
    if (!IsAnyOf(end.eNextStep, {eGameStep::InPlayEnd, eGameStep::GroundRuleDoublePlay})) return Verdict::Malformed;
    return sender.alone || sender.side == situation.batting ? Verdict::Taken : Verdict::OutOfTurn;
}

template<> Verdict PlayReferee::Check(const Sender& sender, C2C_CurrentGameStep& entered) {
    if (sender.stage != Stage::Play) return Verdict::Taken;
    m_play.goesOn[sender.side] |= IsAnyOf(entered.eStep, {eGameStep::EnterHitter, eGameStep::InPlayReady});
    if (m_play.flights[sender.side] != eGameStep::None) return Verdict::Taken;
    m_play.flights[sender.side] = FlightOf(entered.eStep);
    m_play.fouled |= entered.eStep == eGameStep::FoulPlay;
    m_play.homered = std::ranges::count(m_play.flights, eGameStep::HomeRunNormal) == std::ssize(m_play.flights);
    return Verdict::Taken;
}

// ---- beside the play

template<> Verdict PlayReferee::Check(const Sender& sender, C2C_Emoji& emoji) {
    const auto equipped = std::ssize(m_teams[sender.side].profile.equip_emoji);
    return WellFormedIf(emoji.emoji_seq >= 0 && emoji.emoji_seq < equipped);
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_Ping& ping) {
    return WellFormedIf(ping.ping >= 0 && ping.ping <= GreatestPing);
}

template<> Verdict PlayReferee::Check(const Sender&, C2C_FriendlyPvPAbstaining&) {
    return WellFormedIf(m_mode.IsFriendly());
}

// ---- the table

template<class M> std::pair<const std::type_index, PlayReferee::Row> PlayReferee::RowFor(Role role, When when) {
    const auto check = [](PlayReferee& referee, const Sender& sender, Record& message) {
        return referee.Check(sender, static_cast<M&>(message));
    };
    return {typeid(M), {role, when, check}};
}

const std::unordered_map<std::type_index, PlayReferee::Row>& PlayReferee::Rows() {
    using enum Role;
    using enum When;
    static const std::unordered_map<std::type_index, Row> rows = {
        RowFor<C2C_EndSelectBallType>(Fielding, InPlay),
        RowFor<C2C_BallInfo>(Fielding, InPlay),
        RowFor<C2C_CheckBase>(Fielding, AtBat),
        RowFor<C2C_ChangeStepToDirect>(Fielding, AtBat),
        RowFor<C2C_HardCatch>(Fielding, InPlay),
        RowFor<C2C_CatchPlayerInfo>(Fielding, InPlay),
        RowFor<C2C_Catch>(Fielding, OnceDrawn),
        RowFor<C2C_CatchMotion>(Fielding, OnceDrawn),
        RowFor<C2C_CatchedAction>(Fielding, OnceDrawn),
        RowFor<C2C_ThrowInfo>(Fielding, OnceDrawn),
        RowFor<C2C_ChangeCatcher>(Fielding, InPlay),
        RowFor<C2C_DefenderTargetPos>(Fielding, InPlay),
        RowFor<C2C_FlowActionToSlowStopRunAim>(Fielding, InPlay),
        RowFor<C2C_JudgeDecision>(Fielding, OnceDrawn),
        RowFor<C2C_AddScore>(Fielding, InPlay),
        RowFor<C2C_FoulEnd>(Fielding, InPlay),

        RowFor<C2C_Bunt>(Batting, AtBat),
        RowFor<C2C_Steal>(Batting, AtBat),
        RowFor<C2C_SkillActiveInfo>(Batting, AtBat),
        RowFor<C2C_Swing>(Batting, Always),
        RowFor<C2C_PitchBallCatch>(Batting, InPlay),
        RowFor<C2C_PitchDecision>(Batting, InPlay),
        RowFor<C2C_CatcherCatch>(Batting, InPlay),
        RowFor<C2C_Run>(Batting, InPlay),
        RowFor<C2C_RunPos>(Batting, InPlay),
        RowFor<C2C_RunStop>(Batting, InPlay),
        RowFor<C2C_RunUturn>(Batting, InPlay),
        RowFor<C2C_RenewDest>(Batting, InPlay),
        RowFor<C2C_PossibleTagUp>(Batting, InPlay),

        RowFor<C2C_HitPlayEnd>(Either, InPlay),
        RowFor<C2C_CurrentGameStep>(Either, Always),
        RowFor<C2C_Emoji>(Either, Always),
        RowFor<C2C_Talk>(Either, Always),
        RowFor<C2C_Ping>(Either, Always),
        RowFor<C2C_FriendlyPvPAbstaining>(Either, Always),

        // No client can reach these, and the first would stop the receiver's match.
        RowFor<C2C_ChangePopup>(Either, Never),
        RowFor<C2C_ChangePlayer>(Either, Never),
        RowFor<C2C_CheckUnreceivedMessage>(Either, Never),
    };
    return rows;
}

bool PlayReferee::LacksDraws(const Network::TcpGroupC2C& message) const {
    const auto row = Rows().find(typeid(message));
    const bool isBallLoose = !m_play.stealing && !m_play.pickedOff && !m_play.walked;  // hit, or past the catcher
    return isBallLoose && !m_play.drawn && row != Rows().end() && row->second.when == When::OnceDrawn;
}

Verdict PlayReferee::Judge(const Sender& sender, Network::TcpGroupC2C& message) {
    const auto found = Rows().find(typeid(message));
    if (found == Rows().end() || found->second.when == When::Never) return Verdict::Malformed;
    const Row& row = found->second;
    const Role role = sender.side == m_book.Agreed().batting ? Role::Batting : Role::Fielding;
    if (row.role != Role::Either && row.role != role && !sender.alone) return Verdict::OutOfTurn;
    const bool isInPlay = row.when == When::InPlay || row.when == When::OnceDrawn;
    if (isInPlay ? sender.stage != Stage::Play : row.when == When::AtBat && sender.stage == Stage::Between)
        return Verdict::OutOfTurn;
    return row.check(*this, sender, message);
}

}  // namespace Server
