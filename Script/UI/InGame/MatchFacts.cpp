#include "Script/UI/InGame/MatchFacts.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/Look/TeamLook.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Teams.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/InGame/PanelTable.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using ClientGameData::Model;

// In a match through the relay an account's number may happen to be that of a local club.
const Club* MatchFacts::ClubOf(const KXTeam& cTeam) {
    const bool bAccounts = MatchKinds::Current() & (MatchKinds::Relayed | MatchKinds::League);
    return bAccounts ? nullptr : FindClub(cTeam.Info()->TeamUID);
}
bool MatchFacts::IsUser(const KXTeam& cTeam) { return Single::GameInfo()->IsUserTeam(cTeam.Info()->TeamUID); }

std::string MatchFacts::TeamName(const KXTeam& cTeam) {
    if (KXHardKXT::IsTutorialMode())
        return KFSLocalization::Get(cTeam.IsHome() ? eString::Ingame_Tutorial_HomeTeam
                                                   : eString::Ingame_Tutorial_AwayTeam);
    if (const Club* pClub = ClubOf(cTeam)) return KFSLocalization::GetUniformName(pClub->Uniform);
    return cTeam.IsHome() ? Single::Login()->HomeTeamName : Single::Login()->AwayTeamName;
}
void MatchFacts::SetName(PlayerNickName* pName, const KXTeam& cTeam) {
    if (!pName) return;
    if (ClubOf(cTeam)) return pName->Set(false, Upper(TeamName(cTeam)), 0, IsUser(cTeam));
    if (IsUser(cTeam))
        return pName->Set(Model<ClientGameData::SeasonInfo>().IsGoldenPass(), TeamName(cTeam),
                          Model<ClientGameData::WorldClass>().PrevSeasonMyRank, true);
    const auto& pRecord = cTeam.Info()->m_pd_TeamInfo;
    pName->Set(Single::Login()->OpponenetGoldPass, TeamName(cTeam), pRecord ? static_cast<int>(pRecord->PrevRank()) : 0,
               false);
}

void MatchFacts::SetPatch(Sprite* pSprite, const KXTeam& cTeam) {
    if (!pSprite) return;
    if (const Club* pClub = ClubOf(cTeam)) {
        pSprite->sprite = Format("Patch.{0}.{1}", pClub->Colour, pClub->Name);
        return;
    }
    const auto& pRecord = cTeam.Info()->m_pd_TeamInfo;
    const auto& pLogin = Single::Login()->m_ConnectAck;
    const int iPicture = IsUser(cTeam) && pLogin ? pLogin->user_info->UseThumbIDN : pRecord ? pRecord->thumb_idn : 0;
    const auto* pPicture = TableOf<ProfileTable>().Get_ProfileData(iPicture);
    pSprite->sprite =
        pPicture ? pPicture->ProfileName : Format("Patch.{0}.{1}", LookOfTeam(cTeam).colour, cTeam.Info()->TeamUID);
}
Color MatchFacts::ColourOf(const KXTeam& cTeam) { return ColorOf("Team." + LookOfTeam(cTeam).colour); }

std::string MatchFacts::PlayerName(const KXPlayerInfo& info) {
    return KFSLocalization::GetPlayerName(info.GetStrToYearName());
}

namespace {
struct StatRow {
    eStatType eStat;
    std::string_view strKey;
    float (KXPlayerInfo::*pValue)() const;
};
constexpr StatRow Stats[] = {{eStatType::Power, "power_simpleinfo", &KXPlayerInfo::ViewPower},
                             {eStatType::Contact, "contact_simpleinfo", &KXPlayerInfo::ViewContact},
                             {eStatType::RunSpeed, "brunt_simpleinfo", &KXPlayerInfo::ViewRunSpeed},
                             {eStatType::Throwing, "throw_simpleinfo", &KXPlayerInfo::ViewThrowing},
                             {eStatType::Defend, "defense_simpleinfo", &KXPlayerInfo::ViewDefend},
                             {eStatType::Control, "bounceforce_simpleinfo", &KXPlayerInfo::ViewControl},
                             {eStatType::Stamina, "stamina_simpleinfo", &KXPlayerInfo::ViewStamina},
                             {eStatType::Velocity, "velocity_simpleinfo", &KXPlayerInfo::ViewVelocity},
                             {eStatType::Movement, "movement_simpleinfo", &KXPlayerInfo::ViewMovement},
                             {eStatType::Spin, "spin_simpleinfo", &KXPlayerInfo::ViewSpin}};
const StatRow& RowOf(eStatType eStat) { return *std::ranges::find(Stats, eStat, &StatRow::eStat); }
}  // namespace

std::string MatchFacts::StatName(eStatType eStat) { return KFSLocalization::Get(RowOf(eStat).strKey); }
float MatchFacts::StatOf(const KXPlayerInfo& info, eStatType eStat) { return (info.*RowOf(eStat).pValue)(); }

bool MatchFacts::TakesBoost(const KXPlayerInfo& info) {
    return Single::GameInfo()->IsApplyBoost && Single::Login()->IsThatMe(info.TeamUID);
}
std::string MatchFacts::LevelText(const KXPlayerInfo& info) {
    return Format("{0}{1}", KFSLocalization::Get(eString::Common_LVDot), info.GetLevel(TakesBoost(info)));
}
void MatchFacts::ShowCard(Control_PlayerCard& card, const KXPlayerInfo& info) {
    card.SetWidth(card.Object().Get<Widget>()->Width());
    card.Set_Normal(info, false);  // marked as new, every card would be
    const auto& boosts = Model<ClientGameData::PlayersBoost>();
    card.Set_BoostInfo(TakesBoost(info) && boosts.GetBoostInfo(info.iPlayerID()), boosts.mBoostLevel);
}
bool MatchFacts::ShowSkill(const KXPlayerInfo& info, Sprite& icon, Label& description) {
    const SkillData* skill = TableOf<SkillTable>().Get_SkillData(info.Card().Skill1);
    icon.sprite = skill ? skill->Icon : "None";
    description.SetText(skill ? KFSLocalization::Get(skill->Description) : "");
    return skill != nullptr;
}
bool MatchFacts::IsOnMound(const KXActor& player) { return &player == Single::Engine()->GetActorToPitcher(); }
const KXActor* MatchFacts::AttackerAt(eBASE base) {
    const KXTeam& team = *Single::Engine()->GetTeamToAttack();
    if (base != eBASE::BASE_HOME) return team.GetActorToOrderID(Single::GameState()->GetPlayerToMainSafeBase(base));
    return team.NowHitter() ? team.NowHitter() : team.GetActorToNextHitter();
}

int MatchFacts::PitchRating(const KXPlayerInfo& info, ePitchType eType) {
    if (info.GetBaseStatToPitch(eType) > 0) return info.GetViewStatToPitch(eType);
    return ToInt(eType == ePitchType::FourSeam   ? info.ViewVelocity()
                 : eType == ePitchType::ChangeUp ? info.ViewSpin()
                                                 : info.ViewMovement());
}
Color MatchFacts::GradeColour(const KXPlayerInfo& info) { return OnInk(ColorOf("Grade." + NameOf(info.eCardGrade()))); }
Color MatchFacts::OnInk(Color color) {
    constexpr float Paler = 0.5f;
    return Mix(color, ColorOf("Cream"), Paler);
}

int MatchFacts::FirstInning() {
    return Single::HardValue()->i_MaxInning - static_cast<int>(Single::GameInfo()->m_eMaxInning);
}
