/*
 * Fills a name tag from an actor, or hides it when there is none. SetPlayerInfo writes the role,
 * name, mood and grade, then hands over to SetPlayerStatInfo, which picks one of two tables of
 * stats and writes it row by row. Nothing is remembered between calls, so the tag shows the values
 * of the last call until somebody calls again.
 */
#include "Script/UI/InGame/KXUISimplePlayerInfo.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

DESCRIBE(KXUISimplePlayerInfo)

namespace {

// One line of the tag: the key of its caption and the getter of its value. Holding the getter as a
// member pointer lets one loop serve batters and pitchers alike.
struct Row {
    std::string_view strKey;
    float (KXPlayerInfo::*pValue)() const;
};
// The order here is the order on the tag: row 0 goes to the first name label and the first value
// label.
constexpr Row OfBatter[] = {{"contact_simpleinfo", &KXPlayerInfo::ViewContact},
                            {"power_simpleinfo", &KXPlayerInfo::ViewPower},
                            {"brunt_simpleinfo", &KXPlayerInfo::ViewRunSpeed},
                            {"throw_simpleinfo", &KXPlayerInfo::ViewThrowing},
                            {"defense_simpleinfo", &KXPlayerInfo::ViewDefend}};
// Needs as many rows as OfBatter. The choice between the two in SetPlayerStatInfo becomes a span
// only while both arrays have the same type; with different lengths it would not compile.
constexpr Row OfPitcher[] = {{"stamina_simpleinfo", &KXPlayerInfo::ViewStamina},
                             {"bounceforce_simpleinfo", &KXPlayerInfo::ViewControl},
                             {"velocity_simpleinfo", &KXPlayerInfo::ViewVelocity},
                             {"movement_simpleinfo", &KXPlayerInfo::ViewMovement},
                             {"spin_simpleinfo", &KXPlayerInfo::ViewSpin}};

}  // namespace

void KXUISimplePlayerInfo::SetPlayerInfo(const KXActor* pActor) {
    // Without an actor the tag is hidden and its labels keep their old text, which is written over
    // before the next player is seen for long.
    Object().SetActive(pActor != nullptr);
    if (!pActor) return;
    const KXPlayerInfo& info = *pActor->Info();
    Write(m_pOrderName, GetStrToHitterOrder(info));
    Write(m_pPlayerName, Upper(MatchFacts::PlayerName(info)));
    if (m_spriteMental) m_spriteMental->sprite = KXUtil::Get_MentalSpriteName(info.MentalInfo.eMentalStatel);
    if (cardGrade) cardGrade->sprite = "Bases." + NameOf(info.eCardGrade());
    SetPlayerStatInfo(info);
}
// A pitcher shows his role even if he also has a place in the batting order, because his position
// is asked first. Somebody who neither pitches nor bats gets an empty text.
std::string KXUISimplePlayerInfo::GetStrToHitterOrder(const KXPlayerInfo& info) {
    if (info.eDefensePos == eDefensePosition::PITCHER)
        return KFSLocalization::Get(KXHardKXT::IsStartingPitcher(info.eOrderID) ? "Ingame_Role_Starter"
                                                                                : "Ingame_Role_Reliever");
    return info.eHitterOrderID == eOrderHitters::None ? std::string()
                                                      : KFSLocalization::GetOrderHitter(info.eHitterOrderID);
}
void KXUISimplePlayerInfo::SetPlayerStatInfo(const KXPlayerInfo& info) const {
    const std::span<const Row> rows = info.IsHitter() ? OfBatter : OfPitcher;
    // The shortest list sets the number of lines: 3 name labels, 5 value labels and 5 rows fill 3
    // lines. Labels beyond that keep the text they had.
    for (size_t i = 0; i < std::min({m_arrStatName.size(), m_arrStatValue.size(), rows.size()}); ++i) {
        Write(m_arrStatName[i], KFSLocalization::Get(rows[i].strKey));
        Write(m_arrStatValue[i], ToInt((info.*rows[i].pValue)()));
    }
}
