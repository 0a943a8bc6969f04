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

void KXPlayerInfo::Set_ServerPlayerInfo(const PacketData::pd_PlayerInfo& pServerInfo, int64_t iTeamUID,
                                        int iUserLevel) {
    if (!pServerInfo.Data) {
        LogError("A player without card data can't take part in a match");
        return;
    }
    const KXGamePlayData* pGame = Single::GameInfo();
    bool bBoost = pGame && pGame->IsApplyBoost && Single::Login()->IsThatMe(iTeamUID);
    m_pServerPlayerInfo = std::make_shared<ObscuredPlayerInfo>();
    m_pServerPlayerInfo->Data = pServerInfo.Data;
    // Never the stats that were sent: both clients of a match compute the same.
    m_pServerPlayerInfo->Stats =
        std::make_shared<ClientGameData::ObscuredPlayerStatData>(CalcStatPlayer(*pServerInfo.Data, iUserLevel, bBoost));
    TeamUID = iTeamUID;
    PlayerSeq = pServerInfo.Data->player_seq;
    CardUID = pServerInfo.Data->player_idn;
    StartHealth = Health = 100;
    m_pCardData = TableOf<PlayerCardTable>().Get_BasePlayerCardData(CardUID);
    if (TeamData* pTeam = TableOf<TeamTable>().GetTeamData(TeamUID)) {
        m_pTeamInfo = pTeam;
        eOrderID = pTeam->GetOrder(PlayerSeq);
        eDefensePos = pTeam->GetDefensePosition(eOrderID);
    }
}

// ---- copies

std::shared_ptr<KXPlayerInfo> KXPlayerInfo::DeepCopy() const {
    auto pCopy = std::make_shared<KXPlayerInfo>();
    pCopy->CopyTo(this);
    pCopy->bEyeCloseManually = bEyeCloseManually;
    pCopy->m_pTeamInfo = m_pTeamInfo;
    pCopy->m_pCardData = m_pCardData;
    pCopy->m_pOwnCard = m_pOwnCard;
    return pCopy;
}
void KXPlayerInfo::CopyTo(const KXPlayerInfo* pSource) {
    if (!pSource) return;
    TeamUID = pSource->TeamUID;
    PlayerSeq = pSource->PlayerSeq;
    CardUID = pSource->CardUID;
    Health = pSource->Health;
    StartHealth = pSource->StartHealth;
    eOrderID = pSource->eOrderID;
    eHitterOrderID = pSource->eHitterOrderID;
    eDefensePos = pSource->eDefensePos;
    eBattingDir = pSource->eBattingDir;
    eSlidingDir = pSource->eSlidingDir;
    bIsEyeClose = pSource->bIsEyeClose;
    eFaceExpression = pSource->eFaceExpression;
    bIsIntrude = pSource->bIsIntrude;
    _bissameplayerId = pSource->_bissameplayerId;
    CopyOfRecordTo(pSource);
}
void KXPlayerInfo::DeepCopyOfRecord(KXPlayerInfo& copy) const { copy.CopyOfRecordTo(this); }
void KXPlayerInfo::CopyOfRecordTo(const KXPlayerInfo* pSource) {
    if (!pSource) return;
    m_eLastRecordToBatter = pSource->m_eLastRecordToBatter;
    ServerBatterRecord = pSource->ServerBatterRecord;
    ServerPitcherRecord = pSource->ServerPitcherRecord;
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
const EquipmentData* KXPlayerInfo::GetEquipData(int iEquipID) const {
    return TableOf<EquipmentTable>().GetData(iEquipID);
}
bool KXPlayerInfo::IsHome() const { return m_pTeamInfo && Single::GameInfo()->IsHome(m_pTeamInfo->TeamUID); }
