#include "Script/Match/Engine/KXGamePlayData.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Records/Cards.h"
#include "Script/Records/LoginRecord.h"

KXGamePlayData* Single::GameInfo() { return &Runtime::Current().Service<KXGamePlayData>(); }

int64_t KXGamePlayData::UserTeamUID() const {
    const LoginRecord& login = *Single::Login();
    return login.ClubTeamUID.value_or(login.AccountIdx);
}
int64_t KXGamePlayData::OpponentTeamUID() const { return Single::Login()->OpponentTeamID; }
int64_t KXGamePlayData::GetHomeTeamUID() const { return Single::Login()->HomeTeamUID; }
bool KXGamePlayData::IsHomeTo3DManager(eHomeGround homeGround, int64_t uid) const {
    return homeGround == eHomeGround::Home || (homeGround == eHomeGround::None && IsHome(uid));
}

void KXGamePlayData::SetGameInfo() {
    constexpr std::string_view Key = "eStadium";
    if (m_eGameMode == PacketData::eGameMode::Tutorial) {
        m_eStadium = eStadium::ST_002;
        return;
    }
    if (!TableOf<TeamTable>().GetTeamData(GetHomeTeamUID())) return;
    if (!Single::Login()->m_ConnectAck) {
        m_eStadium = eStadium::ST_002;
    } else if (m_eGameMode == PacketData::eGameMode::ExerciseMode) {
        m_eStadium = eStadium::ST_001;
    } else {
        m_eStadium = KXUtil::StringToEnum<eStadium>(EncryptedPlayerPrefs::GetString(Key));
        if (m_eStadium != eStadium::None) return;
        m_eStadium = static_cast<eStadium>(
            Dice().Between(static_cast<int>(eStadium::ST_001), static_cast<int>(eStadium::ST_009)));
        EncryptedPlayerPrefs::SetString(Key, NameOf(m_eStadium));
    }
}

std::shared_ptr<PacketData::pd_Lineup> KXGamePlayData::GetSelectLineUp() const {  // none before the login
    using PacketData::eGameMode, PacketData::eLineupType;
    auto* lineups = ClientGameData::GameDataManager::GetData<ClientGameData::LineUpInfo>();
    return lineups->GetLineup(m_eGameMode == eGameMode::VexorLeague ? eLineupType::VexorLeague
                              : m_eGameMode == eGameMode::FullCount ? eLineupType::EventMode_FullCount
                                                                    : lineups->SelectedLineup());
}

// ---- not called by the game itself

int64_t KXGamePlayData::GetAwayTeamUID() const { return Single::Login()->AwayTeamUID; }
void KXGamePlayData::ResetKXGamePlayData() {
    const KXGamePlayData fresh;
    CopyTo(&fresh);
    m_bIsHomeToUser = false;
    m_eStadium = eStadium::HomePark_02;
}
KXGamePlayData KXGamePlayData::DeepCopy() const {
    KXGamePlayData copy;
    copy.CopyTo(this);
    copy.m_bIsHomeToUser = m_bIsHomeToUser;
    return copy;
}
void KXGamePlayData::CopyTo(const KXGamePlayData* source) {
    if (!source) return;
    m_eGameMode = source->m_eGameMode;
    m_eStadium = source->m_eStadium;
    m_eMaxInning = source->m_eMaxInning;
    m_iDiffLevelToChallengeMode = source->m_iDiffLevelToChallengeMode;
    m_bIsFirstClearOnCurrnetDifficulty = source->m_bIsFirstClearOnCurrnetDifficulty;
    m_eSimulMode = source->m_eSimulMode;
}
