#include "Script/UI/InGame/MatchFacts.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Rules/HardValueTable.h"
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
const Club* MatchFacts::ClubOf(const KXTeam& team) {
    const bool isBetweenAccounts = MatchKinds::Current() & (MatchKinds::Relayed | MatchKinds::League);
    return isBetweenAccounts ? nullptr : FindClub(team.Info()->TeamUID);
}
bool MatchFacts::IsUser(const KXTeam& team) { return Single::GameInfo()->IsUserTeam(team.Info()->TeamUID); }

std::string MatchFacts::TeamName(const KXTeam& team) {
    if (KXHardKXT::IsTutorialMode())
        return KFSLocalization::Get(team.IsHome() ? eString::Ingame_Tutorial_HomeTeam
                                                  : eString::Ingame_Tutorial_AwayTeam);
    if (const Club* club = ClubOf(team)) return KFSLocalization::GetUniformName(club->Uniform);
    return team.IsHome() ? Single::Login()->HomeTeamName : Single::Login()->AwayTeamName;
}
void MatchFacts::SetName(PlayerNickName* name, const KXTeam& team) {
    if (!name) return;
    if (ClubOf(team)) return name->Set(false, Upper(TeamName(team)), 0, IsUser(team));
    if (IsUser(team))
        return name->Set(Model<ClientGameData::SeasonInfo>().IsGoldenPass(), TeamName(team),
                         Model<ClientGameData::WorldClass>().PrevSeasonMyRank, true);
    const auto& record = team.Info()->m_pd_TeamInfo;
    name->Set(Single::Login()->OpponenetGoldPass, TeamName(team), record ? static_cast<int>(record->PrevRank()) : 0,
              false);
}

void MatchFacts::SetPatch(Sprite* sprite, const KXTeam& team) {
    if (!sprite) return;
    if (const Club* club = ClubOf(team)) {
        sprite->sprite = Format("Patch.{0}.{1}", club->Colour, club->Name);
        return;
    }
    const auto& record = team.Info()->m_pd_TeamInfo;
    const auto& login = Single::Login()->m_ConnectAck;
    const int pictureID = IsUser(team) && login ? login->user_info->UseThumbIDN : record ? record->thumb_idn : 0;
    const auto* picture = TableOf<ProfileTable>().Get_ProfileData(pictureID);
    sprite->sprite =
        picture ? picture->ProfileName : Format("Patch.{0}.{1}", LookOfTeam(team).colour, team.Info()->TeamUID);
}
Color MatchFacts::ColourOf(const KXTeam& team) { return ColorOf("Team." + LookOfTeam(team).colour); }

std::string MatchFacts::PlayerName(const KXPlayerInfo& info) {
    return KFSLocalization::GetPlayerName(info.GetStrToYearName());
}

namespace {
struct StatRow {
    eStatType stat;
    std::string_view key;
    float (KXPlayerInfo::*value)() const;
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
const StatRow& RowOf(eStatType stat) { return *std::ranges::find(Stats, stat, &StatRow::stat); }
}  // namespace

std::string MatchFacts::StatName(eStatType stat) { return KFSLocalization::Get(RowOf(stat).key); }
float MatchFacts::StatOf(const KXPlayerInfo& info, eStatType stat) { return (info.*RowOf(stat).value)(); }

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

int MatchFacts::PitchRating(const KXPlayerInfo& info, ePitchType type) {
    if (info.GetBaseStatToPitch(type) > 0) return info.GetViewStatToPitch(type);
    return ToInt(type == ePitchType::FourSeam   ? info.ViewVelocity()
                 : type == ePitchType::ChangeUp ? info.ViewSpin()
                                                : info.ViewMovement());
}
Color MatchFacts::GradeColour(const KXPlayerInfo& info) { return OnInk(ColorOf("Grade." + NameOf(info.eCardGrade()))); }
Color MatchFacts::OnInk(Color color) {
    constexpr float Paler = 0.5f;
    return Mix(color, ColorOf("Cream"), Paler);
}

int MatchFacts::FirstInning() {  // eInningMode is 0 for one inning
    return Single::HardValue()->i_MaxInning - static_cast<int>(Single::GameInfo()->m_eMaxInning);
}
