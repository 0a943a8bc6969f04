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
constexpr size_t IndexOf(eBASE eBase) {
    return eBase >= BASE_HOME && eBase <= BASE_3 ? static_cast<size_t>(eBase) - static_cast<size_t>(BASE_HOME) : 0;
}
std::string FirstLetter(std::string_view strName) {
    size_t iEnd = strName.empty() ? 0 : 1;
    while (iEnd < strName.size() && (static_cast<uint8_t>(strName[iEnd]) & 0xc0) == 0x80) ++iEnd;
    return Upper(strName.substr(0, iEnd));
}
}  // namespace

void KXUIRunnerHead::SetRunner(eEnterOrder eRunner) {
    KXActionHitter* pRunner = eRunner == eEnterOrder::NONE ? nullptr : Single::Engine()->GetActionToAttacker(eRunner);
    m_bIsSet = pRunner != nullptr;
    if (!pRunner) return;
    m_eRunnerID = eRunner;
    const KXPlayerInfo& info = *pRunner->Info();
    SetStat(ToInt(info.ViewRunSpeed()), info.strPlayerName());
    SetName(KFSLocalization::GetPlayerName(info.strPlayerName()), info.GetColorToGrade());
    SetActive(true);
    SetActiveIcon(pRunner);
    SetRotation(pRunner);
    SetSkillEffect(pRunner);
}
void KXUIRunnerHead::SetPosition(const HeadPlace& place) {
    Place().SetLocalPosition(place.at);
    if (tag) tag->place.SetLocalPosition(place.tag);
}
void KXUIRunnerHead::SetActive(bool bIsActive) {
    m_bIsActive = bIsActive;
    Show(&Object(), bIsActive);
}
void KXUIRunnerHead::SetStat(int iStat, std::string_view szPlayerName) {
    if (m_pStat) m_pStat->SetText(Format("{0}", iStat));
    if (m_pInitial) m_pInitial->SetText(FirstLetter(KFSLocalization::GetPlayerName(std::string(szPlayerName))));
    if (m_spritePlayer)
        m_spritePlayer->color = MatchFacts::OnInk(MatchFacts::ColourOf(*Single::Engine()->GetTeamToAttack()));
}
void KXUIRunnerHead::SetName(std::string_view strName, Color color) {
    if (!m_pName) return;
    m_pName->SetText(strName);
    m_pName->color = color;
}

void KXUIRunnerHead::SetActiveIcon(const KXActionHitter* pRunner) {
    const bool bRuns = pRunner && !Single::GameState()->IsSafeRunner(pRunner->Info()->eOrderID);
    const auto Goes = [&](eStateToRunner eLead) { return pRunner->IsStateToRunning() || pRunner->IsState(eLead); };
    SetActiveIconToTurn(bRuns && pRunner->IsBackRun() && Goes(eStateToRunner::Lead_LeftSideStep));
    SetActiveIconToAdvance(bRuns && pRunner->IsFrontRun() && Goes(eStateToRunner::Lead_RightSideStep));
}
void KXUIRunnerHead::SetActiveIconToTurn(bool bIsActive) { Show(m_pIConTurn, bIsActive); }
void KXUIRunnerHead::SetActiveIconToAdvance(bool bIsActive) { Show(m_pIConAdvance, bIsActive); }

// The pointers, drawn upwards, turn to the base that he runs to.
void KXUIRunnerHead::SetRotation(const KXActionHitter* pRunner) {
    if (!pRunner) return;
    const eBASE eFrom = Single::GameState()->GetBaseToLinePlayer(pRunner->Info()->eOrderID);
    if (eFrom < BASE_HOME) return;
    const float fAngle = -45 + 90 * static_cast<float>(IndexOf(eFrom)) + (pRunner->IsFrontRunToTopUI() ? 0 : 180);
    for (SceneObject* pIcon : {m_pIConAdvance.Get(), m_pIConTurn.Get()})
        if (pIcon) pIcon->place.SetLocalRotation(Quat::Around(Axis::Forward, fAngle));
}

void KXUIRunnerHead::SetSkillEffect(KXActionHitter* pRunner) {
    const std::string strEffect = pRunner ? pRunner->Info()->GetUISkillEffectForRunner() : std::string();
    bool bFound = false;
    for (const Ref<SceneObject>& pEffect : m_EffectObjs) {
        if (!pEffect) continue;
        const bool bIsIt = !strEffect.empty() && pEffect->name.find(strEffect) != std::string::npos;
        Show(pEffect, bIsIt);
        bFound |= bIsIt;
    }
    if (strEffect.empty() || bFound || !m_spritePlayer) return;
    SceneObject* pEffect = KXObjectPoolKXT::Instance()->GetObject(strEffect, &m_spritePlayer->Object());
    if (pEffect) m_EffectObjs.emplace_back(pEffect);
}

void KXUIRunnerHead::SetShowFail(float fTime) {
    Show(m_pIConFail, true);
    Single::Coroutine()->WaitTime(Call<&KXUIRunnerHead::OnFailShown>(this), fTime);
}
void KXUIRunnerHead::OnFailShown() { Show(m_pIConFail, false); }

// ---- diagrams

Vec3 KXUIRunnerHead::GetUIPosToBase(const Diagram& bases, eBASE eBase) {
    const SceneObject* pBase = bases[IndexOf(eBase)];
    return pBase ? pBase->place.LocalPosition() : Vec3{};
}
std::optional<KXUIRunnerHead::HeadPlace> KXUIRunnerHead::GetHeadUIPosToRunner(const Diagram& bases,
                                                                              eEnterOrder eRunner) {
    constexpr float Outwards = 37, Aside = 39, TagAbove = 32, TagAside = 44;  // units from the middle of a key
    const KXGameState& state = *Single::GameState();
    const auto Outward = [&](eBASE eBase) { return GetUIPosToBase(bases, eBase).Normalized(); };
    if (const eBASE eBase = state.GetBaseToSafePlayer(eRunner); eBase != BASE_NONE) {
        int iBefore = 0;  // others on the same base, who have the first of its two places
        for (eEnterOrder eOther : state.GetRunnerInfo()) {
            if (eOther == eRunner) break;
            iBefore += state.GetBaseToSafePlayer(eOther) == eBase;
        }
        const float fSide = iBefore % 2 ? -1.0f : 1.0f;
        const bool bUpright = eBase == BASE_HOME || eBase == BASE_2;  // his places lie left and right of the key
        const Vec3 vAside = bUpright ? Vec3{fSide, 0, 0} : Vec3{0, fSide, 0};
        return HeadPlace{GetUIPosToBase(bases, eBase) + Outward(eBase) * Outwards + vAside * Aside,
                         eBase == BASE_HOME ? vAside * TagAside
                         : bUpright         ? Vec3{0, TagAbove, 0}
                                            : vAside * TagAbove};
    }
    const eBASE eFrom = state.GetBaseToLinePlayer(eRunner);
    if (eFrom == BASE_NONE) return {};
    const Vec3 vMiddle = (GetUIPosToBase(bases, eFrom) + GetUIPosToBase(bases, KXHardKXT::GetNextBase(eFrom))) * 0.5f;
    return HeadPlace{vMiddle, vMiddle.Normalized() * Aside};
}
KXUIRunnerHead* KXUIRunnerHead::GetHeadUI(const std::vector<Ref<KXUIRunnerHead>>& heads, eEnterOrder eRunner) {
    for (const auto& pHead : heads)
        if (pHead && pHead->m_eRunnerID == eRunner) return pHead;
    return nullptr;
}
KXUIRunnerHead* KXUIRunnerHead::GetNoSetHeadUI(const std::vector<Ref<KXUIRunnerHead>>& heads) {
    for (const auto& pHead : heads)
        if (pHead && !pHead->m_bIsSet) return pHead;
    return nullptr;
}
// Everybody keeps the head that he had; newcomers take those that nobody needs.
void KXUIRunnerHead::UpdateToHead(const std::vector<Ref<KXUIRunnerHead>>& heads, const Diagram& bases) {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->m_bIsStartEngin) return;
    for (const auto& pHead : heads)
        if (pHead) pHead->InitRunnerInfo();
    const auto Put = [&](KXUIRunnerHead* pHead, eEnterOrder eRunner) {
        if (!pHead) return;
        pHead->SetRunner(eRunner);
        if (const auto place = GetHeadUIPosToRunner(bases, eRunner)) pHead->SetPosition(*place);
    };
    std::vector<eEnterOrder> listNew;
    for (eEnterOrder eRunner : Single::GameState()->GetRunnerInfo()) {
        if (KXUIRunnerHead* pHead = GetHeadUI(heads, eRunner)) {
            Put(pHead, eRunner);
        } else {
            listNew.push_back(eRunner);
        }
    }
    for (eEnterOrder eRunner : listNew) Put(GetNoSetHeadUI(heads), eRunner);
    for (const auto& pHead : heads)
        if (pHead && !pHead->m_bIsSet) pHead->SetActive(false);
}

DESCRIBE(KXUIRunnerHead)
