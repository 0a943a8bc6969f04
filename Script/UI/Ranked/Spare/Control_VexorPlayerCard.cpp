#include "Script/UI/Ranked/Spare/Control_VexorPlayerCard.h"

#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/UI/Cards/LineUpRules.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "Script/UI/Ranked/Spare/VexorLeaguePlayerCard.h"

void Control_VexorPlayerCard::Set(Card owned, const StaticData::sd_PlayerCard& row, int show, ClickAction onClick) {
    mShow = show;
    OnClickCard = onClick;
    if (owned) {
        Set_VexorLeague(owned, std::move(onClick), false);
        mFixLevel = FixLevelIn(PacketData::eLineupType::VexorLeague, *owned);
        Set_Info(true);
        SetActive_Info(false, true);
    } else {
        Set_Normal(row, std::move(onClick));
    }
    SetLock((show & Lock) && !IsInReach(), true);
    m_marks->m_Uncontracted->SetActive((show & Lock) && IsInReach());
    m_marks->m_CalibrationLevel->SetActive(mFixLevel != 0);
    m_marks->m_Charge->SetActive((show & Change) && IsRestingNextGame());
    m_marks->SetActiveBenchMember(false);
}

bool Control_VexorPlayerCard::IsRestingNextGame() const {
    return mPlayerInfo && Ranked::Roster().IsRestingNextGamePitcher(mPlayerInfo->m_pd_PlayerData->player_seq);
}

void Control_VexorPlayerCard::SetEnableRepalce(eGroupPosition selectPosition) {
    const bool fits = mPlayerInfo && (selectPosition == eGroupPosition::None || selectPosition == m_GroupPosition);
    SetDisable(!fits);
    SetActive_Info(fits, true);
}

bool Control_VexorPlayerCard::IsInReach() const {
    return Ranked::Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier() >= m_sd_PlayerCard->UnlockLeague;
}

// Owned cards come first, then those that the player's league can find.
void Control_VexorPlayerCard::Sort_Name(eCollectSort sort) {
    using enum eCollectSort;
    const bool byGrade = sort == a1_Rare_Descendingorder || sort == a2_Rare_Ascending;
    if (!byGrade && sort != a5_Position_Descendingorder && sort != a6_Position_Ascending) return;
    const StaticData::sd_PlayerCard& row = *m_sd_PlayerCard;
    const int reach = mPlayerInfo ? 0 : IsInReach() ? 1 : 2;
    const int grade = static_cast<int>(eCardGrade::Legendary) - static_cast<int>(row.CardGrade);
    const int group = static_cast<int>(row.GroupPosition);
    Object().name = Format("{0}_{1}_{2}_{3}", reach, byGrade ? grade : group, byGrade ? group : grade, row.CardUID);
}

DESCRIBE(VexorLeaguePlayerCard)
DESCRIBE(Control_VexorPlayerCard)
