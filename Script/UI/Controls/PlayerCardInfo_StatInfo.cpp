#include "Script/UI/Controls/PlayerCardInfo_StatInfo.h"

#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"
#include "Script/UI/Controls/CardStatRow.h"
#include "Script/UI/Controls/PlayerCardInfo_StatDetailInfo.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/StateLooks.h"

namespace {

using Stats = PacketData::pd_PlayerStatData;
struct StatRow {
    eString name, detail;
    float Stats::*value;
};
constexpr StatRow Batting[] = {{eString::Cards_S_Contact, eString::Cards_S_Info_Contact_Desc, &Stats::Contact},
                               {eString::Cards_S_Power, eString::Cards_S_Info_Power_Desc, &Stats::Power},
                               {eString::Cards_S_Speed, eString::Cards_S_Info_Speed_Desc, &Stats::RunSpeed},
                               {eString::Cards_S_Throwing, eString::Cards_S_Info_Throw_Desc, &Stats::Throwing},
                               {eString::Cards_S_Fielding, eString::Cards_S_Info_Defense_Desc, &Stats::Defend}};
constexpr StatRow Pitching[] = {{eString::Cards_S_Control, eString::Cards_S_Info_Control_Desc, &Stats::Control},
                                {eString::Cards_S_Velocity, eString::Cards_S_Info_Velocity_Desc, &Stats::Velocity},
                                {eString::Cards_S_Movement, eString::Cards_S_Info_Movement_Desc, &Stats::Movement},
                                {eString::Cards_S_Spin, eString::Cards_S_Info_Spin_Desc, &Stats::Spin}};

std::span<const StatRow> RowsOfTab(bool pitcherTab) {
    return pitcherTab ? std::span<const StatRow>(Pitching) : Batting;
}

int UserLevel() {
    const auto& answer = Single::Login()->m_ConnectAck;
    return answer && answer->user_info ? answer->user_info->UserLevel : 0;
}

}  // namespace

void PlayerCardInfo_StatInfo::Set(const StaticData::sd_PlayerCard& card, bool colourNames, int defaultLevel) {
    mPlayerInfo = nullptr;
    mSDPlayerInfo = &card;
    mDefaultLevel = defaultLevel;
    mNameColorChange = colourNames;
    Open();
}

void PlayerCardInfo_StatInfo::Set(const ClientGameData::PlayersBaseInfo::Card& owned, int fixLevel) {
    if (!owned || !owned->Table()) return;
    mPlayerInfo = owned;
    mSDPlayerInfo = owned->Table();
    mDefaultLevel = 0;
    mFixLevel = fixLevel;
    Open();
}

void PlayerCardInfo_StatInfo::Refresh() {
    if (mPlayerInfo) Set(mPlayerInfo, mFixLevel);
    else if (mSDPlayerInfo) Set(*mSDPlayerInfo, false, 0);
    else LogError("Not File");
}

void PlayerCardInfo_StatInfo::Open() {
    const bool isPitcher = mSDPlayerInfo->GroupPosition == eGroupPosition::Pitcher;  // batters have pitches too
    pitcherTab = type == eStatType::None ? isPitcher : type == eStatType::Pitcher;
    LevelUpButtonState = false;
    Set_TabUIState();
}

int PlayerCardInfo_StatInfo::ShownLevel() const {
    if (mPlayerInfo) return mFixLevel ? mFixLevel : mPlayerInfo->Level();
    return mDefaultLevel ? mDefaultLevel : BaseCradeLv(mSDPlayerInfo->CardGrade);
}

void PlayerCardInfo_StatInfo::Set_TabUIState() {
    m_preview.Stop();
    list_addvalue.clear();
    const std::span<const StatRow> shown = RowsOfTab(pitcherTab);
    const Stats stats = CalcStatPlayer(*mSDPlayerInfo, ShownLevel(), UserLevel());
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i]->Object().SetActive(i < shown.size());
        if (i < shown.size())
            rows[i]->Set(KFSLocalization::Get(shown[i].name), stats.*shown[i].value, mNameColorChange);
    }
    Show(m_goBallLeft, pitcherTab);
    Write(m_label_Mpt, Format("{0}", mSDPlayerInfo->Mpt));
    if (m_pitcherTab) SetLookIfAny(*m_pitcherTab, pitcherTab ? "On" : "Off");
    if (m_batterTab) SetLookIfAny(*m_batterTab, pitcherTab ? "Off" : "On");
}

void PlayerCardInfo_StatInfo::OnClick_Tab(eStatType tab) {
    if (m_levelUp.Running()) return;
    pitcherTab = tab == eStatType::Pitcher;
    ShowPresentLevel();
}

void PlayerCardInfo_StatInfo::ShowPresentLevel() {
    Set_TabUIState();
    if (LevelUpButtonState) Set_LvUp_Step1();
}

// The pitcher tab has the pitch limit in place of a fifth stat.
void PlayerCardInfo_StatInfo::OnClick_Detail(int row) {
    const auto index = static_cast<size_t>(row - 1);
    const std::span<const StatRow> shown = RowsOfTab(pitcherTab);
    const eString text = index < shown.size() ? shown[index].detail : eString::Cards_S_Info_Mpt_Desc;
    m_PlayerCardInfo_StatDetailInfo->Set(KFSLocalization::Get(text), rows.at(index)->Object());
}

// ---- the next level

std::vector<int> PlayerCardInfo_StatInfo::ValuesAt(int level) const {
    const Stats stats = CalcStatPlayer(*mSDPlayerInfo, level, UserLevel());
    std::vector<int> values;
    for (const StatRow& row : RowsOfTab(pitcherTab)) values.push_back(static_cast<int>(stats.*row.value));
    return values;
}

void PlayerCardInfo_StatInfo::Set_LvUp_Step1() {
    m_preview.Stop();
    LevelUpButtonState = true;
    if (!mPlayerInfo || mPlayerInfo->IsMaxLevel() || mFixLevel != 0) return;
    list_addvalue = ValuesAt(mPlayerInfo->OriginLevel() + 1);
    if (Active()) m_preview = Start(Preview());
}

Routine<> PlayerCardInfo_StatInfo::Preview() {
    for (size_t i = 0; i < list_addvalue.size(); ++i) co_await rows[i]->Lvup_StatUpdate(list_addvalue[i]);
}

void PlayerCardInfo_StatInfo::Set_LvUp_Step2(bool play, Callback<> after) {
    m_preview.Stop();
    m_levelUp.Stop();
    for (CardStatRow* row : rows) row->StopEffect();
    if (!play) return;
    if (Active()) m_levelUp = Start(PlayLevelUp(std::move(after)));
    else after();
}

Routine<> PlayerCardInfo_StatInfo::PlayLevelUp(Callback<> after) {
    for (size_t i = 0; i < RowsOfTab(pitcherTab).size(); ++i)
        co_await rows[i]->Raise(i < list_addvalue.size() ? list_addvalue[i] : 0);
    for (CardStatRow* row : rows) row->StopEffect();
    after();  // may raise the account's level, which adds to every stat
    ShowPresentLevel();
}

DESCRIBE(PlayerCardInfo_StatInfo)
