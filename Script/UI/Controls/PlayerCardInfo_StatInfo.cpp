#include "Script/UI/Controls/PlayerCardInfo_StatInfo.h"

#include "Script/Data/Model/CalcStatPlayer.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

DESCRIBE(PlayerCardInfo_StatInfo)

namespace {

using Stats = PacketData::pd_PlayerStatData;
struct StatRow {
    eString name;
    float Stats::*value;
};
constexpr StatRow Batting[] = {{eString::Cards_S_Contact, &Stats::Contact},
                               {eString::Cards_S_Power, &Stats::Power},
                               {eString::Cards_S_Speed, &Stats::RunSpeed},
                               {eString::Cards_S_Throwing, &Stats::Throwing},
                               {eString::Cards_S_Fielding, &Stats::Defend}};
constexpr StatRow Pitching[] = {{eString::Cards_S_Control, &Stats::Control},
                                {eString::Cards_S_Velocity, &Stats::Velocity},
                                {eString::Cards_S_Movement, &Stats::Movement},
                                {eString::Cards_S_Spin, &Stats::Spin}};
constexpr float EmptyStat = 49, FillPerPoint = 1.2866f;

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
    Set_TabUIState();
}

void PlayerCardInfo_StatInfo::Set(const ClientGameData::PlayersBaseInfo::Card& owned, int fixLevel) {
    if (!owned || !owned->Table()) return;
    mPlayerInfo = owned;
    mSDPlayerInfo = owned->Table();
    mDefaultLevel = 0;
    mFixLevel = fixLevel;
    Set_TabUIState();
}

void PlayerCardInfo_StatInfo::Refresh() {
    if (mPlayerInfo) Set(mPlayerInfo, mFixLevel);
    else if (mSDPlayerInfo) Set(*mSDPlayerInfo, false, 0);
    else LogError("Not File");
}

int PlayerCardInfo_StatInfo::ShownLevel() const {
    if (mPlayerInfo) return mFixLevel ? mFixLevel : mPlayerInfo->Level();
    return mDefaultLevel ? mDefaultLevel : BaseCradeLv(mSDPlayerInfo->CardGrade);
}

void PlayerCardInfo_StatInfo::Set_TabUIState() {
    const bool pitcherTab =
        type == eStatType::None ? mSDPlayerInfo->PitchSlot1 != ePitchType::None : type == eStatType::Pitcher;
    const std::span<const StatRow> rows = pitcherTab ? std::span<const StatRow>(Pitching) : Batting;
    const Stats stats = CalcStatPlayer(*mSDPlayerInfo, ShownLevel(), UserLevel());
    for (size_t i = 0; i < sliders_stat.size(); ++i) {
        ProgressBar& bar = *sliders_stat[i];
        bar.Object().SetActive(i < rows.size());
        if (i >= rows.size()) continue;
        const float value = stats.*rows[i].value;
        Label &name = *bar.Object().Below("Name")->Get<Label>(), &number = *bar.Object().Below("Value")->Get<Label>();
        bar.SetValue((value - EmptyStat) * FillPerPoint / MaxStat);
        name.SetText(KFSLocalization::Get(rows[i].name));
        number.SetText(Format("{0}", value));
        bar.foreground->color = number.color = KXUtil::GetStatColor(value);
        if (mNameColorChange) name.color = number.color;
    }
}
