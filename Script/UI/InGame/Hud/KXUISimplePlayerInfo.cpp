#include "Script/UI/InGame/Hud/KXUISimplePlayerInfo.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/PanelTable.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/render/Theme.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Sprite.h"

bool KXUISimplePlayerInfo::SetPlayerInfo(const KXActor* actor, bool isNewPitcher) {
    Object().SetActive(actor != nullptr);
    if (!actor) return false;
    const KXPlayerInfo& info = *actor->Info();
    // In practice the user's own pitcher throws to him, so that the team doesn't tell who pitches.
    const bool isPitcher = actor == Single::Engine()->GetActorToPitcher();
    Write(m_pOrderName, isPitcher ? GetStrToPitcherRole(*actor) : GetStrToHitterOrder(info));
    Write(m_pPlayerName, Upper(MatchFacts::PlayerName(info)));
    if (m_spriteMental) m_spriteMental->sprite = KXUtil::Get_MentalSpriteName(info.MentalInfo.eMentalStatel);
    if (cardGrade) cardGrade->sprite = "Bases." + NameOf(info.eCardGrade());
    SetPlayerStatInfo(info, isPitcher);
    const bool changed = std::exchange(m_pSetActor, actor) != actor;
    if (changed || isNewPitcher) {
        m_arrPitchType.Clear();
        m_eSelectPitchType = ePitchType::None;
        m_hinted = false;
    }
    return changed;
}

void KXUISimplePlayerInfo::OnClick_Arrow() {
    m_closed = !m_closed;
    if (tab) tab->place.SetLocalScale({m_closed ? -1.0f : 1.0f, 1, 1});
}
void KXUISimplePlayerInfo::OnFrame() {
    const float step = Time().UnscaledDelta() / TimeOf("MatchPanel");
    const float before = std::exchange(m_slid, Clamp01(m_slid + (m_closed ? step : -step)));
    if (tab && m_slid != before) {
        const Vec3 way = Axis::Right * (slide * (m_slid - before));
        Place().SetLocalPosition(Place().LocalPosition() + way);
        tab->place.SetLocalPosition(tab->place.LocalPosition() - way);
    }
    if (contactHint) contactHint->opacity = Clamp01(contactHint->opacity + (m_hinted ? step : -step));
}

void KXUISimplePlayerInfo::ChagePitchType(ePitchType type, bool isSelected) {
    m_eSelectPitchType = isSelected ? type : ePitchType::None;
    m_hinted = !isSelected && m_arrPitchType[type] > 0;
}
void KXUISimplePlayerInfo::RealChagePitchType() {
    constexpr int First = 10, Step = 5;
    const ePitchType thrown = std::exchange(m_eSelectPitchType, ePitchType::None);
    if (thrown == ePitchType::None) return;
    const int before = m_arrPitchType[thrown];
    for (auto& [type, plus] : m_arrPitchType) plus = std::max(plus - Step, 0);
    m_arrPitchType[thrown] = before == 0 ? First : before + Step;
}

std::string KXUISimplePlayerInfo::GetStrToPitcherRole(const KXActor& actor) {
    // His place in the order doesn't tell: who comes from the bench takes over the starter's.
    const bool started = actor.RecordToPitcher.IsStartPitcher || MatchKinds::Current() == MatchKinds::Practice;
    return KFSLocalization::Get(started ? "Ingame_Role_Starter" : "Ingame_Role_Reliever");
}
std::string KXUISimplePlayerInfo::GetStrToHitterOrder(const KXPlayerInfo& info) {
    return info.eHitterOrderID == eOrderHitters::None ? std::string()
                                                      : KFSLocalization::GetOrderHitter(info.eHitterOrderID);
}
void KXUISimplePlayerInfo::SetPlayerStatInfo(const KXPlayerInfo& info, bool isPitcher) const {
    using enum eStatType;
    constexpr std::array OfBatter{Contact, Power, RunSpeed, Throwing, Defend};
    constexpr std::array OfPitcher{Stamina, Control, Velocity, Movement, Spin};
    const auto& shown = isPitcher ? OfPitcher : OfBatter;
    for (size_t i = 0; i < std::min({m_arrStatName.size(), m_arrStatValue.size(), shown.size()}); ++i) {
        Write(m_arrStatName[i], MatchFacts::StatName(shown[i]));
        Write(m_arrStatValue[i], ToInt(MatchFacts::StatOf(info, shown[i])));
    }
}

DESCRIBE(KXUISimplePlayerInfo)
