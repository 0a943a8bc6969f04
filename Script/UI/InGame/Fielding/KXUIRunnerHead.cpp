#include "Script/UI/InGame/Fielding/KXUIRunnerHead.h"

#include "Script/Data/Objects/KXObjectPoolKXT.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using enum eBASE;

namespace {
constexpr size_t IndexOf(eBASE base) {
    return base >= BASE_HOME && base <= BASE_3 ? static_cast<size_t>(base) - static_cast<size_t>(BASE_HOME) : 0;
}
std::string FirstLetter(std::string_view name) {
    size_t end = name.empty() ? 0 : 1;
    while (end < name.size() && (static_cast<uint8_t>(name[end]) & 0xc0) == 0x80) ++end;
    return Upper(name.substr(0, end));
}
}  // namespace

void KXUIRunnerHead::SetRunner(eEnterOrder runnerID) {
    KXActionHitter* runner = runnerID == eEnterOrder::NONE ? nullptr : Single::Engine()->GetActionToAttacker(runnerID);
    m_bIsSet = runner != nullptr;
    if (!runner) return;
    m_eRunnerID = runnerID;
    const KXPlayerInfo& info = *runner->Info();
    SetStat(ToInt(info.ViewRunSpeed()), info.strPlayerName());
    SetName(KFSLocalization::GetPlayerName(info.strPlayerName()), info.GetColorToGrade());
    SetActive(true);
    SetActiveIcon(runner);
    SetRotation(runner);
    SetSkillEffect(runner);
}
void KXUIRunnerHead::SetPosition(const HeadPlace& place) {
    Place().SetLocalPosition(place.at);
    if (tag) tag->place.SetLocalPosition(place.tag);
}
void KXUIRunnerHead::SetActive(bool isActive) {
    m_bIsActive = isActive;
    Show(&Object(), isActive);
}
void KXUIRunnerHead::SetStat(int stat, std::string_view playerName) {
    if (m_pStat) m_pStat->SetText(Format("{0}", stat));
    if (m_pInitial) m_pInitial->SetText(FirstLetter(KFSLocalization::GetPlayerName(std::string(playerName))));
    if (m_spritePlayer)
        m_spritePlayer->color = MatchFacts::OnInk(MatchFacts::ColourOf(*Single::Engine()->GetTeamToAttack()));
}
void KXUIRunnerHead::SetName(std::string_view name, Color color) {
    if (!m_pName) return;
    m_pName->SetText(name);
    m_pName->color = color;
}

void KXUIRunnerHead::SetActiveIcon(const KXActionHitter* runner) {
    const bool isOffBase = runner && !Single::GameState()->IsSafeRunner(runner->Info()->eOrderID);
    const auto Goes = [&](eStateToRunner lead) { return runner->IsStateToRunning() || runner->IsState(lead); };
    SetActiveIconToTurn(isOffBase && runner->IsBackRun() && Goes(eStateToRunner::Lead_LeftSideStep));
    SetActiveIconToAdvance(isOffBase && runner->IsFrontRun() && Goes(eStateToRunner::Lead_RightSideStep));
}
void KXUIRunnerHead::SetActiveIconToTurn(bool isActive) { Show(m_pIConTurn, isActive); }
void KXUIRunnerHead::SetActiveIconToAdvance(bool isActive) { Show(m_pIConAdvance, isActive); }

// The pointers, drawn upwards, turn to the base that he runs to.
void KXUIRunnerHead::SetRotation(const KXActionHitter* runner) {
    if (!runner) return;
    const eBASE from = Single::GameState()->GetBaseToLinePlayer(runner->Info()->eOrderID);
    if (from < BASE_HOME) return;
    const float angle = -45 + 90 * static_cast<float>(IndexOf(from)) + (runner->IsFrontRunToTopUI() ? 0 : 180);
    for (SceneObject* icon : {m_pIConAdvance.Get(), m_pIConTurn.Get()})
        if (icon) icon->place.SetLocalRotation(Quat::Around(Axis::Forward, angle));
}

void KXUIRunnerHead::SetSkillEffect(KXActionHitter* runner) {
    const std::string effectName = runner ? runner->Info()->GetUISkillEffectForRunner() : std::string();
    bool found = false;
    for (const Ref<SceneObject>& effect : m_EffectObjs) {
        if (!effect) continue;
        const bool isWanted = !effectName.empty() && effect->name.find(effectName) != std::string::npos;
        Show(effect, isWanted);
        found |= isWanted;
    }
    if (effectName.empty() || found || !m_spritePlayer) return;
    SceneObject* effect = KXObjectPoolKXT::Instance()->GetObject(effectName, &m_spritePlayer->Object());
    if (effect) m_EffectObjs.emplace_back(effect);
}

void KXUIRunnerHead::SetShowFail(float time) {
    Show(m_pIConFail, true);
    Single::Coroutine()->WaitTime(Call<&KXUIRunnerHead::OnFailShown>(this), time);
}
void KXUIRunnerHead::OnFailShown() { Show(m_pIConFail, false); }

// ---- diagrams

Vec3 KXUIRunnerHead::GetUIPosToBase(const Diagram& bases, eBASE base) {
    const SceneObject* mark = bases[IndexOf(base)];
    return mark ? mark->place.LocalPosition() : Vec3{};
}
std::optional<KXUIRunnerHead::HeadPlace> KXUIRunnerHead::GetHeadUIPosToRunner(const Diagram& bases,
                                                                              eEnterOrder runnerID) {
    constexpr float Outwards = 37, Aside = 39, TagAbove = 32, TagAside = 44;  // units from the middle of a key
    const KXGameState& state = *Single::GameState();
    const auto Outward = [&](eBASE base) { return GetUIPosToBase(bases, base).Normalized(); };
    if (const eBASE base = state.GetBaseToSafePlayer(runnerID); base != BASE_NONE) {
        int before = 0;  // others on the same base, who have the first of its two places
        for (eEnterOrder other : state.GetRunnerInfo()) {
            if (other == runnerID) break;
            before += state.GetBaseToSafePlayer(other) == base;
        }
        const float side = before % 2 ? -1.0f : 1.0f;
        const bool upright = base == BASE_HOME || base == BASE_2;  // his places lie left and right of the key
        const Vec3 aside = upright ? Vec3{side, 0, 0} : Vec3{0, side, 0};
        return HeadPlace{GetUIPosToBase(bases, base) + Outward(base) * Outwards + aside * Aside,
                         base == BASE_HOME ? aside * TagAside
                         : upright         ? Vec3{0, TagAbove, 0}
                                           : aside * TagAbove};
    }
    const eBASE from = state.GetBaseToLinePlayer(runnerID);
    if (from == BASE_NONE) return {};
    const Vec3 middle = (GetUIPosToBase(bases, from) + GetUIPosToBase(bases, KXHardKXT::GetNextBase(from))) * 0.5f;
    return HeadPlace{middle, middle.Normalized() * Aside};
}
KXUIRunnerHead* KXUIRunnerHead::GetHeadUI(const std::vector<Ref<KXUIRunnerHead>>& heads, eEnterOrder runnerID) {
    for (const auto& head : heads)
        if (head && head->m_eRunnerID == runnerID) return head;
    return nullptr;
}
KXUIRunnerHead* KXUIRunnerHead::GetNoSetHeadUI(const std::vector<Ref<KXUIRunnerHead>>& heads) {
    for (const auto& head : heads)
        if (head && !head->m_bIsSet) return head;
    return nullptr;
}
// Everybody keeps the head that he had; newcomers take those that nobody needs.
void KXUIRunnerHead::UpdateToHead(const std::vector<Ref<KXUIRunnerHead>>& heads, const Diagram& bases) {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->m_bIsStartEngin) return;
    for (const auto& head : heads)
        if (head) head->InitRunnerInfo();
    const auto Put = [&](KXUIRunnerHead* head, eEnterOrder runnerID) {
        if (!head) return;
        head->SetRunner(runnerID);
        if (const auto place = GetHeadUIPosToRunner(bases, runnerID)) head->SetPosition(*place);
    };
    std::vector<eEnterOrder> newcomers;
    for (eEnterOrder runnerID : Single::GameState()->GetRunnerInfo()) {
        if (KXUIRunnerHead* head = GetHeadUI(heads, runnerID)) {
            Put(head, runnerID);
        } else {
            newcomers.push_back(runnerID);
        }
    }
    for (eEnterOrder runnerID : newcomers) Put(GetNoSetHeadUI(heads), runnerID);
    for (const auto& head : heads)
        if (head && !head->m_bIsSet) head->SetActive(false);
}

DESCRIBE(KXUIRunnerHead)
