#include "Script/UI/Login/LoadingUI.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/Records/Presentation.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Data/Tables/UniformInfoTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/Look/CardLook.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Players/ClubMatch.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Match/Presentation/Look/TeamLook.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/Rankings.h"
#include "Script/Records/Teams.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/StateLooks.h"

namespace {

constexpr uint8_t GradeAlpha = 150;

float AverageOf(const TeamData& team, int64_t playerSeq) {
    const float* average = team.m_pd_TeamInfo ? team.m_pd_TeamInfo->players_batting_average.Find(playerSeq) : nullptr;
    return average ? *average : 0;
}

const UniformInfoData* ClubUniformIn(const std::string& colour) {
    for (const auto& [name, uniform] : *TableOf<UniformInfoTable>().m_Data)
        if (TeamColourOf(uniform) == colour && !FindThemeKit(name)) return &uniform;
    return nullptr;
}

}  // namespace

void LoadingUI::Set_ProgressBarValue(float value) { m_UIProgressBar->SetValue(value); }

void LoadingUI::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    const int64_t opponent = ServerInfo::Instance()->OpponentTeamID;
    const TeamData* team = TableOf<TeamTable>().GetTeamData(opponent);
    if (!team) return ShowNobody();

    ShowName(*team);
    ShowCoach(*team);
    const auto best = ShowLineUp(*team);
    mControl_PlayerCard = Control_Base::Get<Control_PlayerCard>(PlayerCardPos);
    if (mControl_PlayerCard) mControl_PlayerCard->Set_Loading(*best);
    ShowSkill(*best);
}

void LoadingUI::Hide() {
    if (const auto card = std::exchange(mControl_PlayerCard, {})) card->ReturnPool();
    BaseUI::Hide();
}

void LoadingUI::ShowNobody() {
    skillPanel->SetActive(true);
    texture_skillicon->Object().SetActive(false);
    label_AdversaryTeamName->SetText("");
    label_bestplayerskillname->SetText("");
    label_bestplayerskill->SetText(Format("No Exist td : {0}", ServerInfo::Instance()->OpponentTeamID));
    for (const auto& row : arr_StartingLineupItem) {
        SetLookIfAny(row->Object(), "Normal");
        row->bases->sprite = "None";
        for (const auto& label : {row->label_position, row->label_name, row->label_avg}) label->SetText("");
    }
}

void LoadingUI::ShowName(const TeamData& team) {
    const ServerInfo& session = *ServerInfo::Instance();
    const auto& info = team.m_pd_TeamInfo;
    const bool isPractice = Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode;
    const std::string name = isPractice ? "" : session.OpponentTeamName;
    const int worldRank = info && info->wc_prev_data ? static_cast<int>(info->wc_prev_data->wc_prev_rank) : 0;

    versus->SetActive(!isPractice);
    Label& plain = *label_AdversaryTeamName;
    m_adversaryTeamName->Object().SetActive(session.m_ConnectAck != nullptr);
    if (session.m_ConnectAck) m_adversaryTeamName->Set(session.OpponenetGoldPass, name, worldRank, true);
    plain.SetText(session.m_ConnectAck ? "" : name);
    if (GameConfig::IsInit() && GameConfig::IsDevOption() && info && info->account_idx < 0 && team.AI)
        plain.SetText(plain.Text() + Format("[sup] AI:{0}({1})", team.AI->ID, team.AI->Main));
    plain.align = session.m_ConnectAck ? TextAlign::Right : TextAlign::Left;  // the note stands beside the styled name
    plain.gradient = session.OpponenetGoldPass;
}

// In what his team will wear: visitors change a colour that is hard to tell from the home team's.
void LoadingUI::ShowCoach(const TeamData& team) {
    const TeamData* own = TableOf<TeamTable>().GetUserTeamData();
    const UniformInfoData* uniform = FindUniform(team.strUniformInfo);
    const UniformInfoData* home = own ? FindUniform(own->strUniformInfo) : nullptr;
    if (uniform && home && Single::GameInfo()->m_bIsHomeToUser) {
        const std::string colour = VisitorsColour(TeamColourOf(*home), TeamColourOf(*uniform));
        if (colour != TeamColourOf(*uniform)) uniform = ClubUniformIn(colour);
    }
    coach->sprite = "Toy.Arms.Veteran." + (uniform ? uniform->Uniform : "Kettles");
}

std::shared_ptr<KXPlayerInfo> LoadingUI::ShowLineUp(const TeamData& team) {
    const auto& players = TableOf<PlayerInfoTable>();
    std::shared_ptr<KXPlayerInfo> best;
    const StartingLineupItem* bestRow = nullptr;
    int order = static_cast<int>(eEnterOrder::STARTTING_HITTER_1);
    for (const auto& row : arr_StartingLineupItem) {
        const auto batter = players.GetPlayerInfoData(team.dicEnterPlayer.Get(static_cast<eEnterOrder>(order++)));
        const StaticData::sd_PlayerCard& card = batter->Card();
        const float average = AverageOf(team, batter->PlayerSeq);
        row->label_name->SetText(KFSLocalization::GetPlayerName(card.PlayerName));
        row->label_position->SetText(KFSLocalization::GetGroupPosition(card.GroupPosition, false));
        row->label_avg->SetText(Format("{0:F3}", average));
        row->sprite_backforgrade->color = KXUtil::Get_LineUpGradeColor(card.CardGrade, GradeAlpha);
        row->bases->sprite = "Bases." + NameOf(card.CardGrade);
        if (best && average <= AverageOf(team, best->PlayerSeq)) continue;
        best = batter;
        bestRow = row;
    }
    const bool hasBatted = AverageOf(team, best->PlayerSeq) > 0;  // a computer's team has no record to show
    for (const auto& row : arr_StartingLineupItem) {
        SetLookIfAny(row->Object(), hasBatted && row == bestRow ? "Best" : "Normal");
        row->label_avg->Object().SetActive(hasBatted);
    }
    return best;
}

void LoadingUI::ShowSkill(const KXPlayerInfo& batter) {
    const SkillData* skill = TableOf<SkillTable>().Get_SkillData(batter.Card().Skill1);
    skillPanel->SetActive(skill);
    texture_skillicon->Object().SetActive(skill);
    label_bestplayerskill->SetText(skill ? KFSLocalization::Get(skill->Description) : "");
    if (!skill) return;
    texture_skillicon->sprite = skill->Icon;
    label_bestplayerskillname->SetText(KFSLocalization::Get(Format("Skill_Name_{0}", skill->SkillID)));
}

DESCRIBE(LoadingUI)
DESCRIBE(LoadingUI::StartingLineupItem)
SCREEN(
    LoadingUI,
    [] {
        PrepareClubMatch({.bPlayed = true, .clubs = "Lanterns,Mittens"});
        TeamData& rival = *TableOf<TeamTable>().GetOpponentTeamData();
        constexpr float Averages[] = {0.284f, 0.301f, 0.262f, 0.347f, 0.255f, 0.290f, 0.238f, 0.271f, 0.143f};
        int order = static_cast<int>(eEnterOrder::STARTTING_HITTER_1);
        for (float average : Averages)
            rival.m_pd_TeamInfo->players_batting_average.Set(rival.dicEnterPlayer.Get(eEnterOrder{order++}), average);
    },
    [](LoadingUI& screen) { screen.Set_ProgressBarValue(0.68f); })
