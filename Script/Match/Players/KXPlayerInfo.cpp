#include "Script/Match/Players/KXPlayerInfo.h"

#include "Script/ClientGameData/OwnedCardStats.h"
#include "Script/Data/Tables/EquipmentTable.h"
#include "Script/Data/Tables/KXBodyTypeTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Records/LoginRecord.h"
#include "engine/reflect/Describe.h"

DESCRIBE(KXPlayerInfo)

void KXPlayerInfo::Initialize() {
    eOrderID = eEnterOrder::NONE;
    eBattingDir = eDirection::None;
    eSlidingDir = eDirectionToSliding::None;
    eDefensePos = eDefensePosition::NONE;
    eFaceExpression = ::eFaceExpression::Normal;
    InitToRecord();
}
void KXPlayerInfo::InitToRecord() {
    m_fBPToHitting = 0;
    m_bIsOnBPLimite = false;
    m_fBPToError = 0;
    m_eLastRecordToBatter = eWriteRecordToBatter::None;
    ServerBatterRecord.Initialize();
    ServerPitcherRecord.Initialize();
    MentalInfo.ResetMentalCount();
    SkillRecordInfo.Reset();
}

void KXPlayerInfo::Set_ServerPlayerInfo(const PacketData::pd_PlayerInfo& serverInfo, int64_t teamUID, int userLevel) {
    if (!serverInfo.Data) {
        LogError("A player without card data can't take part in a match");
        return;
    }
    const KXGamePlayData* game = Single::GameInfo();
    bool isBoosted = game && game->IsApplyBoost && Single::Login()->IsThatMe(teamUID);
    m_pServerPlayerInfo = std::make_shared<ObscuredPlayerInfo>();
    m_pServerPlayerInfo->Data = serverInfo.Data;
    // Never the stats that were sent: both clients of a match compute the same.
    m_pServerPlayerInfo->Stats = std::make_shared<ClientGameData::ObscuredPlayerStatData>(
        CalcStatPlayer(*serverInfo.Data, userLevel, isBoosted));
    TeamUID = teamUID;
    PlayerSeq = serverInfo.Data->player_seq;
    CardUID = serverInfo.Data->player_idn;
    StartHealth = Health = 100;
    m_pCardData = TableOf<PlayerCardTable>().Get_BasePlayerCardData(CardUID);
    if (TeamData* team = TableOf<TeamTable>().GetTeamData(TeamUID)) {
        m_pTeamInfo = team;
        eOrderID = team->GetOrder(PlayerSeq);
        eDefensePos = team->GetDefensePosition(eOrderID);
    }
}

// ---- copies

std::shared_ptr<KXPlayerInfo> KXPlayerInfo::DeepCopy() const {
    auto copy = std::make_shared<KXPlayerInfo>();
    copy->CopyTo(this);
    copy->bEyeCloseManually = bEyeCloseManually;
    copy->m_pTeamInfo = m_pTeamInfo;
    copy->m_pCardData = m_pCardData;
    copy->m_pOwnCard = m_pOwnCard;
    return copy;
}
void KXPlayerInfo::CopyTo(const KXPlayerInfo* source) {
    if (!source) return;
    TeamUID = source->TeamUID;
    PlayerSeq = source->PlayerSeq;
    CardUID = source->CardUID;
    Health = source->Health;
    StartHealth = source->StartHealth;
    eOrderID = source->eOrderID;
    eHitterOrderID = source->eHitterOrderID;
    eDefensePos = source->eDefensePos;
    eBattingDir = source->eBattingDir;
    eSlidingDir = source->eSlidingDir;
    bIsEyeClose = source->bIsEyeClose;
    eFaceExpression = source->eFaceExpression;
    bIsIntrude = source->bIsIntrude;
    _bissameplayerId = source->_bissameplayerId;
    CopyOfRecordTo(source);
}
void KXPlayerInfo::DeepCopyOfRecord(KXPlayerInfo& copy) const { copy.CopyOfRecordTo(this); }
void KXPlayerInfo::CopyOfRecordTo(const KXPlayerInfo* source) {
    if (!source) return;
    m_eLastRecordToBatter = source->m_eLastRecordToBatter;
    ServerBatterRecord = source->ServerBatterRecord;
    ServerPitcherRecord = source->ServerPitcherRecord;
}

// ---- the card

const StaticData::sd_PlayerCard& KXPlayerInfo::NoCard() {
    static const StaticData::sd_PlayerCard none;
    return none;
}
StaticData::sd_PlayerCard& KXPlayerInfo::OwnCard() {
    if (!m_pOwnCard || m_pCardData != m_pOwnCard.get()) {
        m_pOwnCard = std::make_shared<StaticData::sd_PlayerCard>(Card());
        m_pCardData = m_pOwnCard.get();
    }
    return *m_pOwnCard;
}
const KXBodyTypeData* KXPlayerInfo::GetBody() const {
    if (m_iBodyType != Card().BodyType) {
        m_iBodyType = Card().BodyType;
        m_pBody = TableOf<KXBodyTypeTable>().Item(m_iBodyType);
    }
    return m_pBody;
}
eBodyType KXPlayerInfo::GetBodyType() const { return GetBody() ? GetBody()->BodyType : eBodyType::Normal_M; }
float KXPlayerInfo::GetRevisionHeight() const { return GetBody() ? GetBody()->RevisionHeight : 0.06f; }
std::string KXPlayerInfo::strClubToUnifor() const { return m_pTeamInfo ? m_pTeamInfo->strUniformInfo : std::string(); }

// ---- the team

bool KXPlayerInfo::IsUser() const { return m_pTeamInfo && Single::GameInfo()->IsUserTeam(m_pTeamInfo->TeamUID); }
bool KXPlayerInfo::IsHomeTo3DManager() const {
    return m_pTeamInfo &&
           Single::GameInfo()->IsHomeTo3DManager(m_pTeamInfo->e3DOutGameToHomeGround, m_pTeamInfo->TeamUID);
}
int KXPlayerInfo::iHandiCapInitValue() const { return m_pTeamInfo ? m_pTeamInfo->iHandiCapInitValue : 0; }
int KXPlayerInfo::iHandiCapAccumulatedValue() const { return m_pTeamInfo ? m_pTeamInfo->iHandiCapAccumulatedValue : 0; }

// ---- not called by the game itself

bool KXPlayerInfo::IsHitter() const {
    return Card().GroupPosition != ::eGroupPosition::Pitcher || (m_pTeamInfo && MatchNow::Attacks(*this));
}
const EquipmentData* KXPlayerInfo::GetEquipData(int equipID) const {
    return TableOf<EquipmentTable>().GetData(equipID);
}
bool KXPlayerInfo::IsHome() const { return m_pTeamInfo && Single::GameInfo()->IsHome(m_pTeamInfo->TeamUID); }
