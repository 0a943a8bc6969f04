#include "Script/UI/InGame/Hud/InGamePlayerSkillInfo.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/StepEvents.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBarManager.h"
#include "Script/UI/InGame/Hud/SkillInfoSide.h"
#include "Script/UI/InGame/Hud/StatCell.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/PanelTable.h"
#include "Script/UI/Widgets/OptionalParts.h"

namespace {

constexpr eStatType OfHitter[] = {eStatType::Contact, eStatType::Power, eStatType::RunSpeed, eStatType::Defend,
                                  eStatType::Throwing};
constexpr eStatType OfPitcher[] = {eStatType::Spin, eStatType::Movement, eStatType::Velocity, eStatType::Control};

void Fill(const SkillInfoSide& side, std::span<const eStatType> shown, const KXPlayerInfo& info) {
    for (size_t i = 0; i < side.stats.size(); ++i) {
        side.stats[i]->Object().SetActive(i < shown.size());
        if (i < shown.size())
            side.stats[i]->Set(MatchFacts::StatName(shown[i]), ToInt(MatchFacts::StatOf(info, shown[i])));
    }
    Show(side.arrowDown, false);
    side.SetMarker(info);
}
StatCell* Find(const SkillInfoSide& side, std::span<const eStatType> shown, eStatType stat) {
    for (size_t i = 0; i < shown.size(); ++i)
        if (shown[i] == stat) return side.stats.at(i);
    return nullptr;
}

}  // namespace

void InGamePlayerSkillInfo::OnCreate() {
    IngameUI::OnCreate();
    EventManager::Instance().AddHandler<OnSkillStatEvent>(::Call<&InGamePlayerSkillInfo::OnSkillStat>(this));
    EventManager::Instance().AddHandler<OnChangeStepEvent>(::Call<&InGamePlayerSkillInfo::OnChangeStep>(this));
    // The signals, the flag and the bets stand where the stats open in other matches.
    if (KXUIGameStateBarManager::ShowsSignals())
        for (const auto& side : {left, right}) side->OpenStatsBelow();
}
void InGamePlayerSkillInfo::OnEnable() {
    if (IsOpen()) Set();
}
void InGamePlayerSkillInfo::OnFrame() { PlayRemainStatAnimation(); }

SkillInfoSide& InGamePlayerSkillInfo::SideOfHitter() const {
    return Single::Engine()->IsAttackToUser() ? *left : *right;
}
SkillInfoSide& InGamePlayerSkillInfo::SideOfPitcher() const {
    return Single::Engine()->IsAttackToUser() ? *right : *left;
}
StatCell* InGamePlayerSkillInfo::CellOf(eStatType stat) const {
    StatCell* cell = Find(SideOfHitter(), OfHitter, stat);
    return cell ? cell : Find(SideOfPitcher(), OfPitcher, stat);
}

void InGamePlayerSkillInfo::Set() {
    const KXActor *hitter = Single::Engine()->GetActorToNowHitter(false),
                  *pitcher = Single::Engine()->GetActorToPitcher();
    SideOfHitter().Object().SetActive(hitter != nullptr);
    SideOfPitcher().Object().SetActive(pitcher != nullptr);
    if (hitter) SideOfHitter().SetPlayer(*hitter->Info(), true);
    if (pitcher) SideOfPitcher().SetPlayer(*pitcher->Info(), false);
    ResetStatPitcher();
    ResetStatHitter();
}
void InGamePlayerSkillInfo::ResetStatHitter() const {
    if (const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false))
        Fill(SideOfHitter(), OfHitter, *hitter->Info());
}
// In the league a fifth cell counts down the pitches that he has left.
void InGamePlayerSkillInfo::ResetStatPitcher() const {
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!pitcher) return;
    const SkillInfoSide& side = SideOfPitcher();
    Fill(side, OfPitcher, *pitcher->Info());
    if (MatchKinds::Current() != MatchKinds::League) return;
    const int remaining = ToInt(pitcher->Info()->Mpt()) - pitcher->RecordToPitcher.iPitchCount;
    side.stats.back()->Object().SetActive(true);
    side.stats.back()->Set(KFSLocalization::Get(eString::Vexor_Ingame_CardChange_Info_PIT), std::max(remaining, 0),
                           false);
    Show(side.arrowDown, remaining == 0);
}

// ---- what the match tells it

void InGamePlayerSkillInfo::OnChangeStep(const OnChangeStepEvent& event) {
    using enum eGameStep;
    constexpr StepSet NewCount{EnterHitter, EnterReady, InPlayReady, SelectBallType, DecisionStrike, DecisionBall};
    if (event.NextStep == ChangeInning) Queue_StatAnim_Remained.clear();
    if (Object().ActiveSelf() && NewCount.Has(event.NextStep)) Set();
}
void InGamePlayerSkillInfo::OnSkillStat(const OnSkillStatEvent& event) {
    using Kind = OnSkillStatEvent::Kind;
    if (event.kind == Kind::SetArrowStatInfo || event.kind == Kind::StartStatAnimation)
        return Queue_StatAnim_Remained.push_back(event);
    if (!Object().ActiveSelf()) return;
    if (event.kind == Kind::ResetHitterInfo) ResetStatHitter();
    if (event.kind == Kind::ResetPitcherInfo) ResetStatPitcher();
    if (event.kind == Kind::SetSimplePlayerInfo) Set();
    if (StatCell* cell = event.kind == Kind::SetStat ? CellOf(event.stat) : nullptr) cell->SetValue(event.value);
}
void InGamePlayerSkillInfo::PlayRemainStatAnimation() {
    if (Queue_StatAnim_Remained.empty()) return;
    Set();
    for (const OnSkillStatEvent& raise : std::exchange(Queue_StatAnim_Remained, {})) {
        StatCell* cell = CellOf(raise.stat);
        if (!cell || raise.value <= 0) continue;
        raise.kind == OnSkillStatEvent::Kind::StartStatAnimation ? cell->CountUp(raise.value) : cell->ShowArrow();
    }
}

void InGamePlayerSkillInfo::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::EnterReady}); });
    left->ToggleStats();
    StatPanel::StartStatAnimation(eStatType::Velocity, 3);
}

INGAME_UI(InGamePlayerSkillInfo)
