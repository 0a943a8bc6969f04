#include "Script/Match/Players/TeamTable.h"

#include <stdexcept>

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Data/Model/Clubs.h"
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
eEnterOrder EntryOfHitter(int iIndex) { return static_cast<eEnterOrder>(static_cast<int>(FirstHitter) + iIndex); }

// Levels stand in texts as lists, counted from 1; one of them is drawn, counted from 0.
int DrawLevel(std::string_view strLevels) { return KXUtil::Get_KFS_RandomSingle(KXUtil::Get_StringtoList(strLevels)); }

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
    auto pAI = std::make_shared<PacketData::pd_AIDifficulty>();
    PacketData::pd_AIDifficulty& ai = *pAI;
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
    for (std::string* pText :
         {&ai.ID, &ai.Swing_Revision, &ai.SwingS_B, &ai.SwingB_S, &ai.PitchNewType, &ai.BallCountPitch,
          &ai.SwingBallType, &ai.SameBallTypeSwingUp, &ai.SameBallTypeMissSwingUp})
        pText->clear();
    return pAI;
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
    std::shared_ptr<Tcp::Session::Game::ConnectAck> pAnswer = Single::Login()->m_ConnectAck;

    PacketData::pd_UserInfo User() const {
        return pAnswer && pAnswer->user_info ? *pAnswer->user_info : PacketData::pd_UserInfo();
    }
    std::vector<int32_t> Emoji() const {
        return pAnswer && pAnswer->emoji_info ? pAnswer->emoji_info->equip_emoji : std::vector<int32_t>();
    }
    std::shared_ptr<TeamData> Team() const {  // without line-up and players
        const PacketData::pd_UserInfo user = User();
        auto pTeam = std::make_shared<TeamData>();
        pTeam->TeamUID = Single::Login()->AccountIdx;
        pTeam->strUniformInfo = KXUtil::Get_UniformName(user.UseUniformIDN);
        pTeam->m_pd_TeamInfo = std::make_shared<PacketData::pd_TeamInfo>();
        pTeam->m_pd_TeamInfo->player_level = user.UserLevel;
        pTeam->m_pd_TeamInfo->equip_emoji = Emoji();
        pTeam->m_pHotZone = TeamTable::Get_DefaultHotZone();
        pTeam->m_pNowHotZone = TeamTable::Get_DefaultHotZone();
        return pTeam;
    }
    PlayerInfoTable::OwnedCards Cards() const {
        PlayerInfoTable::OwnedCards listCard;
        for (const auto& card : ClientGameData::Model<ClientGameData::PlayersBaseInfo>().mList)
            listCard.push_back(card->m_pd_PlayerData);
        return listCard;
    }
};

std::string NicknameOf(const TeamData& team) {
    return team.m_pd_TeamInfo ? team.m_pd_TeamInfo->nickname : std::string();
}
bool Holds(const std::vector<int64_t>& list, int64_t iSeq) {
    return std::find(list.begin(), list.end(), iSeq) != list.end();
}

}  // namespace

// ---- fixed teams

TeamTable& TeamTable::Emptied() {
    TeamTable& table = TableOf<TeamTable>();
    table.Initialize();
    TableOf<PlayerInfoTable>().Initialize();
    return table;
}

TeamData* TeamTable::CreateTeam(const PacketData::CustomTeam& _customTeam) {
    auto pTeam = std::make_shared<TeamData>();
    TeamData& team = *pTeam;
    team.m_pd_TeamInfo = std::make_shared<PacketData::pd_TeamInfo>();
    team.m_pHotZone = _customTeam.HotZoneData ? _customTeam.HotZoneData : Get_DefaultHotZone();
    team.m_pNowHotZone = Get_DefaultHotZone();
    switch (_customTeam.TeamType) {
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
    team.TeamUID = _customTeam.TeamUID;
    team.strUniformInfo = _customTeam.Uniform;
    team.AI = AIOf(_customTeam);
    team.eStartPitcher = KXHardKXT::GetOrderIDToPitcherSlotID(_customTeam.StartingPitcherSlotID);
    // The batters first: a pitcher who bats is found by his place in the batting order.
    for (int i = 0; i < 9; ++i) team.dicEnterPlayer.Set(EntryOfHitter(i), _customTeam.GetSeq(EntryOfHitter(i)));
    team.dicEnterPlayer.Set(eEnterOrder::STARTTING_PITCHER_1, _customTeam.GetSeq(eEnterOrder::STARTTING_PITCHER_1));
    const int positions[] = {
        _customTeam.PositionToHitter1, _customTeam.PositionToHitter2, _customTeam.PositionToHitter3,
        _customTeam.PositionToHitter4, _customTeam.PositionToHitter5, _customTeam.PositionToHitter6,
        _customTeam.PositionToHitter7, _customTeam.PositionToHitter8, _customTeam.PositionToHitter9};
    team.dicDefPosToOrder.Set(team.eStartPitcher, eDefensePosition::PITCHER);
    for (int i = 0; i < 9; ++i) {
        eDefensePosition ePosition = KXHardKXT::GetEnumToDefPosition(positions[i]);
        if (ePosition != eDefensePosition::PITCHER) team.dicDefPosToOrder.Set(EntryOfHitter(i), ePosition);
    }
    team.iHandiCapInitValue = _customTeam.HandiCapInitValue;
    team.iHandiCapAccumulatedValue = _customTeam.HandiCapAccumulatedValue;
    AddTeamDataToCommon(team.TeamUID, pTeam);
    return &team;
}

// ---- matches that a server has made

TeamData* TeamTable::CreateTeam(int _userLevel, int16_t _minLevel, int16_t _maxLevel, const SkillList& _skills,
                                const std::vector<int64_t>& _usedPlayers, const PacketData::pd_Lineup* _lineup,
                                const std::vector<int64_t>& _bench) {
    auto pSelected = _lineup ? nullptr : Single::GameInfo()->GetSelectLineUp();
    const PacketData::pd_Lineup* pLineup = _lineup ? _lineup : pSelected.get();
    if (!pLineup) throw std::invalid_argument("The user has no line-up");

    const Account account;
    const PacketData::pd_UserInfo user = account.User();
    const auto pTeam = account.Team();
    TeamData& team = *pTeam;
    team.m_pd_TeamInfo->player_level = _userLevel;
    team.m_pd_TeamInfo->nickname = user.NickName;
    team.m_pd_TeamInfo->skills = _skills;
    team.m_usedPlayer = _usedPlayers;
    Set_LineUP(team, *pLineup, false);
    AddTeamDataToCommon(team.TeamUID, pTeam);

    auto listCard = account.Cards();
    std::erase_if(listCard, [&](const auto& pCard) {
        return !Holds(pLineup->slot_player_seqs, pCard->player_seq) && !Holds(_bench, pCard->player_seq);
    });
    TableOf<PlayerInfoTable>().AddPlayers(listCard, team.TeamUID, _userLevel == 0 ? user.UserLevel : _userLevel,
                                          _minLevel, _maxLevel);
    return &team;
}

TeamData* TeamTable::CreateTeam(const std::shared_ptr<PacketData::pd_TeamInfo>& _pvpdata,
                                const std::vector<int64_t>& _usedPlayers) {
    if (!_pvpdata) throw std::invalid_argument("pvpdata is null (_pvpdata)");
    if (!_pvpdata->hotzone_info)
        throw std::invalid_argument(
            Format("hot zone data is null : {0} (_pvpdata.hotzone_info)", _pvpdata->account_idx));
    if (!_pvpdata->ai_info) throw std::runtime_error("ai_info is null");
    if (!_pvpdata->lineup) throw std::invalid_argument("The opponent has no line-up (_pvpdata.lineup)");

    auto pTeam = std::make_shared<TeamData>();
    TeamData& team = *pTeam;
    team.m_pd_TeamInfo = _pvpdata;
    team.m_pHotZone = _pvpdata->hotzone_info;
    team.m_pNowHotZone = Get_DefaultHotZone();
    team.TeamUID = _pvpdata->account_idx;
    Single::Login()->OpponenetGoldPass = _pvpdata->is_goldenpass;
    Single::GameInfo()->MaximumEloPoint = std::max(Single::GameInfo()->MaximumEloPoint, _pvpdata->elo_point);
    team.strUniformInfo = KXUtil::Get_UniformName(_pvpdata->uniform_idn);
    team.AI = std::make_shared<PacketData::pd_AIDifficulty>(*_pvpdata->ai_info);  // the record may build a side again
    DrawAI(*team.AI);
    LogAI(*team.AI);
    team.iHandiCapInitValue = _pvpdata->handicap_level;
    team.m_usedPlayer = _usedPlayers;
    Set_LineUP(team, *_pvpdata->lineup, false);
    AddTeamDataToCommon(team.TeamUID, pTeam);
    TableOf<PlayerInfoTable>().AddPlayers(_pvpdata->players, team.TeamUID, _pvpdata->player_level);
    return &team;
}

// ---- practice

TeamData* TeamTable::CreateExerciesTeam(bool isHitter, bool isMe) {
    auto pLineup = Single::GameInfo()->GetSelectLineUp();
    if (!pLineup) throw std::invalid_argument("The user has no line-up");
    const Account account;
    const PacketData::pd_UserInfo user = account.User();
    const auto pTeam = account.Team();
    TeamData& team = *pTeam;
    if (!isMe) team.TeamUID = -team.TeamUID;
    AddTeamDataToCommon(team.TeamUID, pTeam);

    auto listCard = account.Cards();
    if (!isHitter) {
        PlayerCardTable& cards = TableOf<PlayerCardTable>();
        std::erase_if(listCard, [&](const auto& pCard) {
            const StaticData::sd_PlayerCard* pRow = cards.Get_BasePlayerCardData(pCard->player_idn);
            bool bPitcher = pRow && pRow->GroupPosition == eGroupPosition::Pitcher;
            return !bPitcher && !Holds(pLineup->hitter_player_seqs, pCard->player_seq);
        });
    }
    if (!isMe)
        if (const PacketData::CustomTeam* pCustom = TableOf<CustomTeamTable>().Get(eCustomTeamType::Tutorial_You))
            team.AI = AIOf(*pCustom);
    Set_LineUP(team, *pLineup, !isMe);
    TableOf<PlayerInfoTable>().AddExerciesPlayer(listCard, team.TeamUID, user.UserLevel, isMe);
    return &team;
}

// ---- clubs of the league

TeamData* TeamTable::CreateClubTeam(int64_t iClubUID) {
    const Club* pClub = FindClub(iClubUID);
    if (!pClub) throw std::invalid_argument(Format("There is no club {0}", iClubUID));
    // Numbers below 10000: the practice roster has those above. One club, one hundred.
    int64_t iSeq = (pClub - Clubs().data() + 1) * 100;
    PlayerInfoTable::ServerPlayers listPlayer;
    auto enlist = [&](int iCardID) {
        auto pPlayer = std::make_shared<PacketData::pd_PlayerInfo>();
        pPlayer->Data = std::make_shared<PacketData::pd_PlayerData>();
        pPlayer->Data->player_seq = ++iSeq;
        pPlayer->Data->player_idn = iCardID;
        pPlayer->Data->player_level = 1;
        listPlayer.push_back(pPlayer);
        return iSeq;
    };

    // The starter doesn't bat: a designated hitter does, so that a reliever takes nobody's place in the order.
    PacketData::pd_Lineup lineup;
    lineup.slot_player_seqs.assign(10, 0);
    lineup.slot_player_seqs[0] = enlist(pClub->Starter);
    for (size_t i = 0; i < pClub->Batting.size(); ++i) {
        lineup.hitter_player_seqs.push_back(enlist(pClub->Batting[i]));
        lineup.slot_player_seqs.at(static_cast<size_t>(pClub->Positions[i]) - 1) = lineup.hitter_player_seqs.back();
    }

    auto pTeam = std::make_shared<TeamData>();
    TeamData& team = *pTeam;
    team.TeamUID = pClub->TeamUID;
    team.strUniformInfo = pClub->Uniform;
    team.m_pd_TeamInfo = std::make_shared<PacketData::pd_TeamInfo>();
    team.m_pd_TeamInfo->account_idx = pClub->TeamUID;
    team.m_pd_TeamInfo->nickname = pClub->Name;
    team.m_pHotZone = Get_DefaultHotZone();
    team.m_pNowHotZone = Get_DefaultHotZone();
    team.AI->Main = 6;
    team.AI->OverRunCheck = 100;  // its runners trust their legs by so many ticks on long hits: that gives doubles
    team.AI->OverRunTic = 25;
    team.AI->BallCountPitch = "[1,1,2,3,1,1,2,3,4,4,1,3]";  // a level for each count: strikes x 4 + balls
    DrawAI(*team.AI);
    Set_LineUP(team, lineup, false);
    for (size_t i = 0; i < pClub->Bullpen.size(); ++i)
        team.dicEnterPlayer.Set(
            static_cast<eEnterOrder>(static_cast<int>(eEnterOrder::BULLPEN_PITCHER_1) + static_cast<int>(i)),
            enlist(pClub->Bullpen[i]));
    AddTeamDataToCommon(team.TeamUID, pTeam);
    TableOf<PlayerInfoTable>().AddPlayers(listPlayer, team.TeamUID, 0);
    return &team;
}

// ---- parts of the builders

void TeamTable::Set_LineUP(TeamData& _team, const PacketData::pd_Lineup& _lineup, bool isReverse_Seq) {
    int64_t iSign = isReverse_Seq ? -1 : 1;
    int iHitters = static_cast<int>(_lineup.hitter_player_seqs.size());
    _team.dicEnterPlayer.Clear();
    for (int i = 0; i < iHitters; ++i)
        _team.dicEnterPlayer.Set(EntryOfHitter(i), _lineup.hitter_player_seqs[static_cast<size_t>(i)] * iSign);
    if (!_lineup.slot_player_seqs.empty())
        _team.dicEnterPlayer.Set(eEnterOrder::STARTTING_PITCHER_1, _lineup.slot_player_seqs[0] * iSign);
    _team.eStartPitcher = eEnterOrder::STARTTING_PITCHER_1;
    _team.dicDefPosToOrder.Clear();
    _team.dicDefPosToOrder.Set(eEnterOrder::STARTTING_PITCHER_1, eDefensePosition::PITCHER);
    for (int i = 0; i < iHitters; ++i) {
        eDefensePosition ePosition = Get_eDefensePosition(i, _lineup);
        if (ePosition != eDefensePosition::PITCHER) _team.dicDefPosToOrder.Set(EntryOfHitter(i), ePosition);
    }
}
eDefensePosition TeamTable::Get_eDefensePosition(int _hitterIndex, const PacketData::pd_Lineup& _lineup) {
    const std::vector<int64_t>& slots = _lineup.slot_player_seqs;
    auto found =
        std::find(slots.begin(), slots.end(), _lineup.hitter_player_seqs.at(static_cast<size_t>(_hitterIndex)));
    return found == slots.end() ? eDefensePosition::NONE : static_cast<eDefensePosition>(found - slots.begin() + 1);
}
void TeamTable::AddTeamDataToCommon(int64_t iTeamUID, std::shared_ptr<TeamData> pTeam) {
    if (LogWanted() && pTeam->m_pd_TeamInfo && !pTeam->m_pd_TeamInfo->players.empty()) {
        KXUtil::Log("==========={0}==============", iTeamUID);
        for (const auto& pPlayer : pTeam->m_pd_TeamInfo->players)
            if (pPlayer && pPlayer->Data)
                KXUtil::Log("{0} : {1}", pPlayer->Data->player_seq, pPlayer->Data->player_idn);
        KXUtil::Log("===========End==============");
    }
    m_Data.Remove(iTeamUID);
    m_Data.Set(iTeamUID, std::move(pTeam));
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

TeamData* TeamTable::GetTeamData(int64_t iTeamUID) const {
    const std::shared_ptr<TeamData>* pTeam = m_Data.Find(iTeamUID);
    return pTeam ? pTeam->get() : nullptr;
}
TeamData* TeamTable::GetUserTeamData() const {
    TeamData* pTeam = GetTeamData(Single::GameInfo()->UserTeamUID());
    return pTeam ? pTeam : GetTeamData(1);
}
TeamData* TeamTable::GetOpponentTeamData() const {
    int64_t iTeamUID = Single::GameInfo()->OpponentTeamUID();
    if (TeamData* pTeam = GetTeamData(iTeamUID)) return pTeam;
    KXUtil::Log("Not found TeamData (OpponentTeamUID) : {0}, (GameMode) : {1}", iTeamUID,
                Single::GameInfo()->m_eGameMode);
    return GetTeamData(1);
}
std::shared_ptr<PacketData::pd_HotZoneData> TeamTable::Get_DefaultHotZone() {
    auto pZone = std::make_shared<PacketData::pd_HotZoneData>();
    pZone->swing_data.assign(9, 0);
    pZone->hit_data.assign(9, 0);
    return pZone;
}

// ---- not called by the game itself

std::vector<int64_t> TeamTable::GameMode_TeamUID() const {
    std::vector<int64_t> listUID;
    for (const auto& entry : m_Data) listUID.push_back(entry.first);
    return listUID;
}
