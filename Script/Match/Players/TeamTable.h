#pragma once
// The two sides of the match, by team id. It has no file: whoever sets up a match fills it, side by side, and the match
// scene empties it.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Match/Players/TeamData.h"

namespace PacketData {
struct CustomTeam;
struct pd_Lineup;
struct pd_PlayerGlobalSkill;
}  // namespace PacketData

class TeamTable : public KXBaseTable {
public:
    using SkillList = std::vector<std::shared_ptr<PacketData::pd_PlayerGlobalSkill>>;

    // Without sides, and the table of their players without players, as every match is set up.
    static TeamTable& Emptied();
    void Initialize() override { m_Data.Clear(); }
    bool IsLoadTable() const override { return !m_Data.Empty(); }

    // A fixed team; its players are registered by the caller.
    TeamData* CreateTeam(const PacketData::CustomTeam& customTeam);
    // The user's side of a server match with its players, their levels kept between the lowest and the highest.
    TeamData* CreateTeam(int userLevel, int16_t minLevel, int16_t maxLevel, const SkillList& skills,
                         const std::vector<int64_t>& usedPlayers, const PacketData::pd_Lineup* lineup,
                         const std::vector<int64_t>& bench);
    // The opponent of a server match with its players.
    TeamData* CreateTeam(const std::shared_ptr<PacketData::pd_TeamInfo>& info, const std::vector<int64_t>& usedPlayers);
    // One side of a practice match with its players; the opponent is a mirror of the user's cards.
    TeamData* CreateExerciesTeam(bool isHitter, bool isMe);
    // A club of the league with its players: nine batters with a designated hitter, a starter and three relievers.
    TeamData* CreateClubTeam(int64_t clubUID);

    void Set_LineUP(TeamData& team, const PacketData::pd_Lineup& lineup, bool isReverseSeq);
    static eDefensePosition Get_eDefensePosition(int hitterIndex, const PacketData::pd_Lineup& lineup);
    void AddTeamDataToCommon(int64_t teamUID, std::shared_ptr<TeamData> team);  // replaces a side of that id
    void SetHomeAway(const TeamData& me, const TeamData& you, bool isHome);

    TeamData* GetTeamData(int64_t teamUID) const;  // or none
    TeamData* GetUserTeamData() const;             // this and the next: if unknown, the team with the id 1, or none
    TeamData* GetOpponentTeamData() const;
    static std::shared_ptr<PacketData::pd_HotZoneData> Get_DefaultHotZone();

private:
    OrderedMap<int64_t, std::shared_ptr<TeamData>> m_Data;

public:
    // Not called by the game itself.
    std::vector<int64_t> GameMode_TeamUID() const;  // of all sides
};
