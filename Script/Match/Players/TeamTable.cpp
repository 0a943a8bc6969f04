#include "Script/Match/Players/TeamTable.h"

#include <stdexcept>

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Tables/CustomTeamTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Teams.h"

namespace {

constexpr eEnterOrder FirstHitter = eEnterOrder::STARTTING_HITTER_1;
eEnterOrder EntryOfHitter(int index) { return static_cast<eEnterOrder>(static_cast<int>(FirstHitter) + index); }

// Levels stand in texts as lists, counted from 1; one of them is drawn, counted from 0.
int DrawLevel(std::string_view levels) { return KXUtil::Get_KFS_RandomSingle(KXUtil::Get_StringtoList(levels)); }

void DrawAI(PacketData::pd_AIDifficulty& ai) {  // of a record that counts its levels from 1
    --ai.Main;
    ai.l_SwingRevision = DrawLevel(ai.Swing_Revision);
    ai.i_SwingS_B = DrawLevel(ai.SwingS_B);
    ai.i_SwingB_S = DrawLevel(ai.SwingB_S);
    --ai.SwingArrivePos;
    --ai.HittingTimming;
    ai.i_PitchNewType = DrawLevel(ai.PitchNewType);
    ai.ListBallCountPitch = KXUtil::Get_StringtoList(ai.BallCountPitch);
    --ai.StrikeZoneArea;
    ai.i_SwingBallType = DrawLevel(ai.SwingBallType);
    ai.i_SameBallTypeSwingUp = DrawLevel(ai.SameBallTypeSwingUp);
    ai.i_SameBallTypeMissSwingUp = DrawLevel(ai.SameBallTypeMissSwingUp);
    --ai.AreaSwingRevisionAILevel;
}

std::shared_ptr<PacketData::pd_AIDifficulty> AIOf(const PacketData::CustomTeam& team) {
    auto result = std::make_shared<PacketData::pd_AIDifficulty>();
    PacketData::pd_AIDifficulty& ai = *result;
    ai.Main = team.AIDifficulty - 1;
    ai.l_SwingRevision = DrawLevel(team.Swing_Revision_AIDifficulty);
    ai.i_SwingS_B = DrawLevel(team.SwingS_B_AIDifficulty);
    ai.i_SwingB_S = DrawLevel(team.SwingB_S_AIDifficulty);
    ai.StrikeZoneArea = team.StrikeZoneArea_AIDifficulty - 1;
    ai.AreaSwingRevisionAILevel = team.AreaSwingRevisionAILevel_AIDifficulty - 1;
    ai.SwingArrivePos = team.SwingArrivePos_AIDifficulty - 1;
    ai.HittingTimming = team.HittingTimming_AIDifficulty - 1;
    ai.i_PitchNewType = DrawLevel(team.PitchNewType_AIDifficulty);
    ai.ListBallCountPitch = KXUtil::Get_StringtoList(team.BallCountPitch);
    ai.i_SwingBallType = DrawLevel(team.SwingBallType_AIDifficulty);
    ai.i_SameBallTypeSwingUp = DrawLevel(team.SameBallTypeSwingUp_AIDifficulty);
    ai.i_SameBallTypeMissSwingUp = DrawLevel(team.SameBallTypeMissSwingUp_AIDifficulty);
    ai.OpponentTeamHitBalance = team.OpponentTeamHitBalance;
    ai.MyTeamOutBalance = team.MyTeamOutBalance;
    ai.MSS = team.MSS;
    ai.GainOpponentScore = team.GainOpponentScore;
    ai.DelayThrowMinTic = team.DelayThrowMinTic;
    ai.DelayThrowMaxTic = team.DelayThrowMaxTic;
    ai.OverRunCheck = team.OverRunCheck;
    ai.OverRunTic = team.OverRunTic;
    for (std::string* text :
         {&ai.ID, &ai.Swing_Revision, &ai.SwingS_B, &ai.SwingB_S, &ai.PitchNewType, &ai.BallCountPitch,
          &ai.SwingBallType, &ai.SameBallTypeSwingUp, &ai.SameBallTypeMissSwingUp})
        text->clear();
    return result;
}

void LogAI(const PacketData::pd_AIDifficulty& ai) {
    KXUtil::LogWarning(
        "SwingRevision : {0}SwingS_B : {1} SwingB_S : {2} SwingArrivePos : {3} HittingTimming : {4} PitchNewType : {5}"
        " StrikeZoneArea : {6} SwingBallType : {7} AreaSwingRevisionAILevel : {8} OpponentTeamHitBalance : {9}"
        " MyTeamOutBalance : {10} MSS : {11} GainOpponentScore : {12} DelayThrowMinTic : {13} DelayThrowMaxTic : {14}"
        " OverRunCheck : {15} OverRunTic : {16}",
        ai.l_SwingRevision, ai.i_SwingS_B, ai.i_SwingB_S, ai.SwingArrivePos, ai.HittingTimming, ai.i_PitchNewType,
        ai.StrikeZoneArea, ai.i_SwingBallType, ai.AreaSwingRevisionAILevel, ai.OpponentTeamHitBalance,
        ai.MyTeamOutBalance, ai.MSS, ai.GainOpponentScore, ai.DelayThrowMinTic, ai.DelayThrowMaxTic, ai.OverRunCheck,
        ai.OverRunTic);
}

// The user's side as the account has it.
struct Account {
    std::shared_ptr<Tcp::Session::Game::ConnectAck> answer = Single::Login()->m_ConnectAck;

    PacketData::pd_UserInfo User() const {
        return answer && answer->user_info ? *answer->user_info : PacketData::pd_UserInfo();
    }
    std::vector<int32_t> Emoji() const {
        return answer && answer->emoji_info ? answer->emoji_info->equip_emoji : std::vector<int32_t>();
    }
    std::shared_ptr<TeamData> Team() const {  // without line-up and players
        const PacketData::pd_UserInfo user = User();
        auto team = std::make_shared<TeamData>();
        team->TeamUID = Single::Login()->AccountIdx;
        team->strUniformInfo = KXUtil::Get_UniformName(user.UseUniformIDN);
        team->m_pd_TeamInfo = std::make_shared<PacketData::pd_TeamInfo>();
        team->m_pd_TeamInfo->player_level = user.UserLevel;
        team->m_pd_TeamInfo->equip_emoji = Emoji();
        team->m_pHotZone = TeamTable::Get_DefaultHotZone();
        team->m_pNowHotZone = TeamTable::Get_DefaultHotZone();
        return team;
    }
    PlayerInfoTable::OwnedCards Cards() const {
        PlayerInfoTable::OwnedCards cards;
        for (const auto& card : ClientGameData::Model<ClientGameData::PlayersBaseInfo>().mList)
            cards.push_back(card->m_pd_PlayerData);
        return cards;
    }
};

std::string NicknameOf(const TeamData& team) {
    return team.m_pd_TeamInfo ? team.m_pd_TeamInfo->nickname : std::string();
}
bool Holds(const std::vector<int64_t>& list, int64_t seq) {
    return std::find(list.begin(), list.end(), seq) != list.end();
}

}  // namespace

// ---- fixed teams

TeamTable& TeamTable::Emptied() {
    TeamTable& table = TableOf<TeamTable>();
    table.Initialize();
    TableOf<PlayerInfoTable>().Initialize();
    return table;
}

TeamData* TeamTable::CreateTeam(const PacketData::CustomTeam& customTeam) {
    auto result = std::make_shared<TeamData>();
    TeamData& team = *result;
    team.m_pd_TeamInfo = std::make_shared<PacketData::pd_TeamInfo>();
    team.m_pHotZone = customTeam.HotZoneData ? customTeam.HotZoneData : Get_DefaultHotZone();
    team.m_pNowHotZone = Get_DefaultHotZone();
    switch (customTeam.TeamType) {
    case eCustomTeamType::Tutorial_You:
    case eCustomTeamType::Test_You:
        team.m_pd_TeamInfo->nickname = KFSLocalization::Get(eString::Ingame_Tutorial_AwayTeam);
        break;
    case eCustomTeamType::Tutorial_Me:
    case eCustomTeamType::Test_Me:
        team.m_pd_TeamInfo->nickname = KFSLocalization::Get(eString::Ingame_Tutorial_HomeTeam);
        break;
    default: break;
    }
    team.TeamUID = customTeam.TeamUID;
    team.strUniformInfo = customTeam.Uniform;
    team.AI = AIOf(customTeam);
    team.eStartPitcher = KXHardKXT::GetOrderIDToPitcherSlotID(customTeam.StartingPitcherSlotID);
    // The batters first: a pitcher who bats is found by his place in the batting order.
    for (int i = 0; i < 9; ++i) team.dicEnterPlayer.Set(EntryOfHitter(i), customTeam.GetSeq(EntryOfHitter(i)));
    team.dicEnterPlayer.Set(eEnterOrder::STARTTING_PITCHER_1, customTeam.GetSeq(eEnterOrder::STARTTING_PITCHER_1));
    const int positions[] = {customTeam.PositionToHitter1, customTeam.PositionToHitter2, customTeam.PositionToHitter3,
                             customTeam.PositionToHitter4, customTeam.PositionToHitter5, customTeam.PositionToHitter6,
                             customTeam.PositionToHitter7, customTeam.PositionToHitter8, customTeam.PositionToHitter9};
    team.dicDefPosToOrder.Set(team.eStartPitcher, eDefensePosition::PITCHER);
    for (int i = 0; i < 9; ++i) {
        eDefensePosition position = KXHardKXT::GetEnumToDefPosition(positions[i]);
        if (position != eDefensePosition::PITCHER) team.dicDefPosToOrder.Set(EntryOfHitter(i), position);
    }
    team.iHandiCapInitValue = customTeam.HandiCapInitValue;
    team.iHandiCapAccumulatedValue = customTeam.HandiCapAccumulatedValue;
    AddTeamDataToCommon(team.TeamUID, result);
    return &team;
}

// ---- matches that a server has made

TeamData* TeamTable::CreateTeam(int userLevel, int16_t minLevel, int16_t maxLevel, const SkillList& skills,
                                const std::vector<int64_t>& usedPlayers, const PacketData::pd_Lineup* lineup,
                                const std::vector<int64_t>& bench) {
    auto selected = lineup ? nullptr : Single::GameInfo()->GetSelectLineUp();
    const PacketData::pd_Lineup* chosenLineup = lineup ? lineup : selected.get();
    if (!chosenLineup) throw std::invalid_argument("The user has no line-up");

    const Account account;
    const PacketData::pd_UserInfo user = account.User();
    const auto result = account.Team();
    TeamData& team = *result;
    team.m_pd_TeamInfo->player_level = userLevel;
    team.m_pd_TeamInfo->nickname = user.NickName;
    team.m_pd_TeamInfo->skills = skills;
    team.m_usedPlayer = usedPlayers;
    Set_LineUP(team, *chosenLineup, false);
    AddTeamDataToCommon(team.TeamUID, result);

    auto cards = account.Cards();
    std::erase_if(cards, [&](const auto& card) {
        return !Holds(chosenLineup->slot_player_seqs, card->player_seq) && !Holds(bench, card->player_seq);
    });
    TableOf<PlayerInfoTable>().AddPlayers(cards, team.TeamUID, userLevel == 0 ? user.UserLevel : userLevel, minLevel,
                                          maxLevel);
    return &team;
}

TeamData* TeamTable::CreateTeam(const std::shared_ptr<PacketData::pd_TeamInfo>& info,
                                const std::vector<int64_t>& usedPlayers) {
    if (!info) throw std::invalid_argument("pvpdata is null (_pvpdata)");
    if (!info->hotzone_info)
        throw std::invalid_argument(Format("hot zone data is null : {0} (_pvpdata.hotzone_info)", info->account_idx));
    if (!info->ai_info) throw std::runtime_error("ai_info is null");
    if (!info->lineup) throw std::invalid_argument("The opponent has no line-up (_pvpdata.lineup)");

    auto result = std::make_shared<TeamData>();
    TeamData& team = *result;
    team.m_pd_TeamInfo = info;
    team.m_pHotZone = info->hotzone_info;
    team.m_pNowHotZone = Get_DefaultHotZone();
    team.TeamUID = info->account_idx;
    Single::Login()->OpponenetGoldPass = info->is_goldenpass;
    Single::GameInfo()->MaximumEloPoint = std::max(Single::GameInfo()->MaximumEloPoint, info->elo_point);
    team.strUniformInfo = KXUtil::Get_UniformName(info->uniform_idn);
    team.AI = std::make_shared<PacketData::pd_AIDifficulty>(*info->ai_info);  // the record may build a side again
    DrawAI(*team.AI);
    LogAI(*team.AI);
    team.iHandiCapInitValue = info->handicap_level;
    team.m_usedPlayer = usedPlayers;
    Set_LineUP(team, *info->lineup, false);
    AddTeamDataToCommon(team.TeamUID, result);
    TableOf<PlayerInfoTable>().AddPlayers(info->players, team.TeamUID, info->player_level);
    return &team;
}

// ---- practice

TeamData* TeamTable::CreateExerciesTeam(bool isHitter, bool isMe) {
    auto lineup = Single::GameInfo()->GetSelectLineUp();
    if (!lineup) throw std::invalid_argument("The user has no line-up");
    const Account account;
    const PacketData::pd_UserInfo user = account.User();
    const auto result = account.Team();
    TeamData& team = *result;
    if (!isMe) team.TeamUID = -team.TeamUID;
    AddTeamDataToCommon(team.TeamUID, result);

    auto owned = account.Cards();
    if (!isHitter) {
        PlayerCardTable& cards = TableOf<PlayerCardTable>();
        std::erase_if(owned, [&](const auto& card) {
            const StaticData::sd_PlayerCard* row = cards.Get_BasePlayerCardData(card->player_idn);
            bool isPitcher = row && row->GroupPosition == eGroupPosition::Pitcher;
            return !isPitcher && !Holds(lineup->hitter_player_seqs, card->player_seq);
        });
    }
    if (!isMe)
        if (const PacketData::CustomTeam* custom = TableOf<CustomTeamTable>().Get(eCustomTeamType::Tutorial_You))
            team.AI = AIOf(*custom);
    Set_LineUP(team, *lineup, !isMe);
    TableOf<PlayerInfoTable>().AddExerciesPlayer(owned, team.TeamUID, user.UserLevel, isMe);
    return &team;
}

// ---- clubs of the league

TeamData* TeamTable::CreateClubTeam(int64_t clubUID) {
    const Club* club = FindClub(clubUID);
    if (!club) throw std::invalid_argument(Format("There is no club {0}", clubUID));
    // Numbers below pd_PlayerData::LowestSeq: the practice roster has those above. One club, one hundred.
    int64_t seq = (club - Clubs().data() + 1) * 100;
    PlayerInfoTable::ServerPlayers players;
    auto enlist = [&](int cardID) {
        auto player = std::make_shared<PacketData::pd_PlayerInfo>();
        player->Data = std::make_shared<PacketData::pd_PlayerData>();
        player->Data->player_seq = ++seq;
        player->Data->player_idn = cardID;
        player->Data->player_level = 1;
        players.push_back(player);
        return seq;
    };

    // The starter doesn't bat: a designated hitter does, so that a reliever takes nobody's place in the order.
    PacketData::pd_Lineup lineup;
    lineup.slot_player_seqs.assign(10, 0);
    lineup.slot_player_seqs[0] = enlist(club->Starter);
    for (size_t i = 0; i < club->Batting.size(); ++i) {
        lineup.hitter_player_seqs.push_back(enlist(club->Batting[i]));
        lineup.slot_player_seqs.at(static_cast<size_t>(club->Positions[i]) - 1) = lineup.hitter_player_seqs.back();
    }

    auto result = std::make_shared<TeamData>();
    TeamData& team = *result;
    team.TeamUID = club->TeamUID;
    team.strUniformInfo = club->Uniform;
    team.m_pd_TeamInfo = std::make_shared<PacketData::pd_TeamInfo>();
    team.m_pd_TeamInfo->account_idx = club->TeamUID;
    team.m_pd_TeamInfo->nickname = club->Name;
    team.m_pHotZone = Get_DefaultHotZone();
    team.m_pNowHotZone = Get_DefaultHotZone();
    team.AI->Main = 6;
    team.AI->OverRunCheck = 100;  // its runners trust their legs by so many ticks on long hits: that gives doubles
    team.AI->OverRunTic = 25;
    team.AI->BallCountPitch = "[1,1,2,3,1,1,2,3,4,4,1,3]";  // a level for each count: strikes x 4 + balls
    DrawAI(*team.AI);
    Set_LineUP(team, lineup, false);
    for (size_t i = 0; i < club->Bullpen.size(); ++i)
        team.dicEnterPlayer.Set(
            static_cast<eEnterOrder>(static_cast<int>(eEnterOrder::BULLPEN_PITCHER_1) + static_cast<int>(i)),
            enlist(club->Bullpen[i]));
    AddTeamDataToCommon(team.TeamUID, result);
    TableOf<PlayerInfoTable>().AddPlayers(players, team.TeamUID, 0);
    return &team;
}

// ---- parts of the builders

void TeamTable::Set_LineUP(TeamData& team, const PacketData::pd_Lineup& lineup, bool isReverseSeq) {
    int64_t sign = isReverseSeq ? -1 : 1;
    int hitters = static_cast<int>(lineup.hitter_player_seqs.size());
    team.dicEnterPlayer.Clear();
    for (int i = 0; i < hitters; ++i)
        team.dicEnterPlayer.Set(EntryOfHitter(i), lineup.hitter_player_seqs[static_cast<size_t>(i)] * sign);
    if (!lineup.slot_player_seqs.empty())
        team.dicEnterPlayer.Set(eEnterOrder::STARTTING_PITCHER_1, lineup.slot_player_seqs[0] * sign);
    team.eStartPitcher = eEnterOrder::STARTTING_PITCHER_1;
    team.dicDefPosToOrder.Clear();
    team.dicDefPosToOrder.Set(eEnterOrder::STARTTING_PITCHER_1, eDefensePosition::PITCHER);
    for (int i = 0; i < hitters; ++i) {
        eDefensePosition position = Get_eDefensePosition(i, lineup);
        if (position != eDefensePosition::PITCHER) team.dicDefPosToOrder.Set(EntryOfHitter(i), position);
    }
}
eDefensePosition TeamTable::Get_eDefensePosition(int hitterIndex, const PacketData::pd_Lineup& lineup) {
    const std::vector<int64_t>& slots = lineup.slot_player_seqs;
    auto found = std::find(slots.begin(), slots.end(), lineup.hitter_player_seqs.at(static_cast<size_t>(hitterIndex)));
    return found == slots.end() ? eDefensePosition::NONE : static_cast<eDefensePosition>(found - slots.begin() + 1);
}
void TeamTable::AddTeamDataToCommon(int64_t teamUID, std::shared_ptr<TeamData> team) {
    if (LogWanted() && team->m_pd_TeamInfo && !team->m_pd_TeamInfo->players.empty()) {
        KXUtil::Log("==========={0}==============", teamUID);
        for (const auto& player : team->m_pd_TeamInfo->players)
            if (player && player->Data) KXUtil::Log("{0} : {1}", player->Data->player_seq, player->Data->player_idn);
        KXUtil::Log("===========End==============");
    }
    m_Data.Remove(teamUID);
    m_Data.Set(teamUID, std::move(team));
}
void TeamTable::SetHomeAway(const TeamData& me, const TeamData& you, bool isHome) {
    LoginRecord& info = *Single::Login();
    info.ClubTeamUID.reset();
    info.OpponentTeamID = you.TeamUID;
    info.OpponentTeamName = NicknameOf(you);
    Single::GameInfo()->m_bIsHomeToUser = isHome;
    const TeamData &home = isHome ? me : you, &away = isHome ? you : me;
    info.HomeTeamUID = home.TeamUID;
    info.HomeTeamName = NicknameOf(home);
    info.AwayTeamUID = away.TeamUID;
    info.AwayTeamName = NicknameOf(away);
    KXUtil::Log("{0}, {1}", info.HomeTeamName, info.AwayTeamName);
}

// ---- look-ups

TeamData* TeamTable::GetTeamData(int64_t teamUID) const {
    const std::shared_ptr<TeamData>* team = m_Data.Find(teamUID);
    return team ? team->get() : nullptr;
}
TeamData* TeamTable::GetUserTeamData() const {
    TeamData* team = GetTeamData(Single::GameInfo()->UserTeamUID());
    return team ? team : GetTeamData(1);
}
TeamData* TeamTable::GetOpponentTeamData() const {
    int64_t teamUID = Single::GameInfo()->OpponentTeamUID();
    if (TeamData* team = GetTeamData(teamUID)) return team;
    KXUtil::Log("Not found TeamData (OpponentTeamUID) : {0}, (GameMode) : {1}", teamUID,
                Single::GameInfo()->m_eGameMode);
    return GetTeamData(1);
}
std::shared_ptr<PacketData::pd_HotZoneData> TeamTable::Get_DefaultHotZone() {
    auto zone = std::make_shared<PacketData::pd_HotZoneData>();
    zone->swing_data.assign(9, 0);
    zone->hit_data.assign(9, 0);
    return zone;
}

// ---- not called by the game itself

std::vector<int64_t> TeamTable::GameMode_TeamUID() const {
    std::vector<int64_t> uids;
    for (const auto& entry : m_Data) uids.push_back(entry.first);
    return uids;
}
