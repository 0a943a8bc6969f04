#include "Script/UI/InGame/KXUISimplePlayerInfoManager.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

DESCRIBE(KXUISimplePlayerInfo)
INGAME_UI(KXUISimplePlayerInfoManager)

namespace {
struct Row {
    std::string_view strKey;
    float (KXPlayerInfo::*pValue)() const;
};
// The two that decide a duel stand first; a box shows as many as it has room for.
constexpr Row OfBatter[] = {{"contact_simpleinfo", &KXPlayerInfo::ViewContact},
                            {"power_simpleinfo", &KXPlayerInfo::ViewPower},
                            {"brunt_simpleinfo", &KXPlayerInfo::ViewRunSpeed},
                            {"throw_simpleinfo", &KXPlayerInfo::ViewThrowing},
                            {"defense_simpleinfo", &KXPlayerInfo::ViewDefend}};
constexpr Row OfPitcher[] = {{"bounceforce_simpleinfo", &KXPlayerInfo::ViewControl},
                             {"velocity_simpleinfo", &KXPlayerInfo::BaseVelocity},
                             {"stamina_simpleinfo", &KXPlayerInfo::ViewStamina},
                             {"movement_simpleinfo", &KXPlayerInfo::ViewMovement},
                             {"spin_simpleinfo", &KXPlayerInfo::ViewSpin}};
}  // namespace

bool KXUISimplePlayerInfo::SetPlayerInfo(KXActor* pActor) {
    if (Object().ActiveSelf() != (pActor != nullptr)) Object().SetActive(pActor != nullptr);
    if (!pActor) return false;
    SetPlayerBaseInfo(*pActor);
    SetPlayerStatInfo(*pActor);
    return std::exchange(m_pSetActor, pActor) != pActor;
}
void KXUISimplePlayerInfo::SetPlayerBaseInfo(const KXActor& cActor) {
    const KXPlayerInfo& info = *cActor.Info();
    Write(m_pOrderName, Format("{0}", info.iBackNumber()));
    Write(m_pPlayerName, Upper(KFSLocalization::GetPlayerName(info.strPlayerName())));
}
void KXUISimplePlayerInfo::SetPlayerStatInfo(const KXActor& cActor) {
    constexpr float Between = 5, Apart = 12;
    const KXPlayerInfo& info = *cActor.Info();
    const Row* pRows = info.IsHitter() ? OfBatter : OfPitcher;
    float fRight = 0;
    for (size_t i = std::min({m_arrStatName.size(), m_arrStatValue.size(), std::size(OfBatter)}); i-- > 0;) {
        Label *pName = m_arrStatName[i], *pValue = m_arrStatValue[i];
        if (!pName || !pValue) continue;
        Write(pName, KFSLocalization::Get(pRows[i].strKey));
        Write(pValue, Format("{0}", ToInt((info.*pRows[i].pValue)() + 0.5f)));
        for (Label* pLabel : {pValue, pName}) {
            pLabel->Place().SetLocalPosition({fRight, 0, 0});
            fRight -= pLabel->TextSize().x + (pLabel == pValue ? Between : Apart);
        }
    }
}

std::optional<bool> KXUISimplePlayerInfoManager::IsWanted() const {
    using enum eGameStep;
    return IsStep({EnterReady, InPlayReady, SelectBallType, SelectBallSpeed, ShiftPlay, StartPitch, Pitching,
                   CatcherCatch, DecisionStrike, DecisionBall, StrikeOut});
}
void KXUISimplePlayerInfoManager::OnFrame() {
    constexpr int Between = 15;
    if (m_iUntil-- > 0) return;
    m_iUntil = Between;
    SetInformation();
}
void KXUISimplePlayerInfoManager::SetInformation() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->TeamUser()) return;
    KXActor *pPitcher = pEngine->GetActorToPitcher(), *pBatter = pEngine->GetActorToNowHitter();
    const bool bAwayBats = !pEngine->GetTeamToAttack()->IsHome();
    if (m_pAwayInfo) m_pAwayInfo->SetPlayerInfo(bAwayBats ? pBatter : pPitcher);
    if (m_pHomeInfo) m_pHomeInfo->SetPlayerInfo(bAwayBats ? pPitcher : pBatter);
}
