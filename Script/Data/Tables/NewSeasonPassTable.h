#pragma once
// The season pass: its seasons, and the steps of rewards that each of them has.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Records/SeasonPass.h"

class NewSeasonPassTable : public KXFileTable<NewSeasonPassTable> {
public:
    using Season = PacketData::pd_SeasonPassInfo;
    using Steps = std::vector<std::shared_ptr<const PacketData::pd_SeasonPassNewRewardInfo>>;

    NewSeasonPassTable() : KXFileTable("SeasonPassInfo") {}
    void Read(KXTableFile& file);
    const Season* GetSeasonPassInfo(int seasonIDN) const {
        return FindRow(list_Seasons, &Season::SeasonIDN, seasonIDN);
    }
    const Season* GetNextSeasonPassInfo(int seasonIDN) const;  // the first with a higher number
    const std::vector<Season>& GetListSeason() const { return *list_Seasons; }

    // By Sequence: the default steps, the season's own in place of some of them, then the bonus steps. Empty for a
    // season that doesn't exist.
    Steps Get_NewSeasonPassList(int seasonIDN) const;
    // The bit that marks a step as taken in the set of its kind; none outside 1 to 70.
    static PacketData::eSeasonPassRewardFlag GetRewardFlag(int sequence);

    RowList<Season> list_Seasons;
    RowList<std::shared_ptr<const PacketData::pd_SeasonPassNewRewardInfo>> list_DefaultReward, list_SeasonReward;
    RowList<PacketData::pd_SeasonPassBonusRewardInfo> list_BonusReward;
    RowList<PacketData::pd_SeasonPassBounsRewardDetailInfo> list_BonusRewardDetail;

private:
    void AddBonusSteps(const Season& season, Steps& steps) const;

public:
    // Not called by the game itself.
    const Season* Get_PrevSeason(int curSeason) const;  // the one that stands before it, or none
    int GetBonusRewardCount(int seasonIDN) const;
};
