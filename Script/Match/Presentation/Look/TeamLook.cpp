#include "Script/Match/Presentation/Look/TeamLook.h"

#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/Presentation.h"
#include "Script/Data/Texts/KXUtil_Names.h"
#include "Script/Framework/Single.h"
#include "Script/Look/CardLook.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Records/Teams.h"

namespace {

// Colours that stay apart for every kind of colour vision.
constexpr std::pair<std::string_view, std::string_view> Partners[] = {
    {"Blue", "Orange"}, {"Navy", "Gold"}, {"Blue", "Gold"}, {"Navy", "Orange"}, {"Red", "Sky"}, {"Violet", "Gold"}};

const UniformInfoData* UniformOf(const TeamData& team) {
    if (const UniformInfoData* own = FindUniform(team.strUniformInfo)) return own;
    const Club* club = FindClub(team.TeamUID);
    return club ? FindUniform(club->Uniform) : nullptr;
}

std::string ColourOf(const TeamData& team) {
    const UniformInfoData* uniform = UniformOf(team);
    return uniform ? TeamColourOf(*uniform) : FigureLook().team;
}

// An account's index may equal a club's id; its nickname tells them apart.
std::string NameOfTeam(const TeamData& team) {
    const std::string nickname = team.m_pd_TeamInfo ? team.m_pd_TeamInfo->nickname : std::string();
    const Club* club = FindClub(team.TeamUID);
    if (!nickname.empty() && !(club && club->Name == nickname)) return nickname;
    const std::string& uniform = club ? club->Uniform : team.strUniformInfo;
    return uniform.empty() ? std::string() : KFSLocalization::GetUniformName(uniform);
}

eHomeGround SetOf(const KXTeam& team) {
    const bool isHome = &team == Single::Engine()->GetTeamToHome();
    return team.m_wearsHomeSet.value_or(isHome) ? eHomeGround::Home : eHomeGround::Away;
}

// In capitals; a short name in Hangul is spread out.
std::string NameOnBack(const std::string& name) {
    constexpr size_t Syllable = 3;  // bytes
    const std::string hangul = KXUtil::GetStringOnlyKorean(name);
    const auto syllable = [&](size_t index) { return hangul.substr(index * Syllable, Syllable); };
    if (hangul.size() == 2 * Syllable) return syllable(0) + "  " + syllable(1);
    if (hangul.size() == 3 * Syllable) return syllable(0) + " " + syllable(1) + " " + syllable(2);
    return Upper(name);
}

}  // namespace

TeamLook LookOfTeam(const KXTeam& team) {
    TeamLook look{NameOfTeam(*team.Info()), UniformOf(*team.Info()), ColourOf(*team.Info())};
    const KXTeam* home = Single::Engine()->GetTeamToHome();
    if (home && home != &team) look.colour = VisitorsColour(ColourOf(*home->Info()), look.colour);
    return look;
}

FigureLook LookOfPlayer(const KXPlayerInfo& info, const KXTeam& team, const TeamLook& dress) {
    constexpr float BigHead = 1.3f;
    FigureLook look = LookOf(*info.m_pCardData, dress.uniform, SetOf(team));
    look.team = dress.colour;
    if (Single::GameInfo()->BigHeadMode) look.build.head *= BigHead;
    look.name = NameOnBack(info.strPlayerName());
    return look;
}

std::string PictureInKit(const KXPlayerInfo& info, const KXTeam& team) {
    const TeamLook dress = LookOfTeam(team);
    return Format("InKit.{0}.{1}.{2}.{3}", info.strPlayerName(), dress.uniform ? dress.uniform->Uniform : "",
                  dress.colour, NameOf(SetOf(team)));
}

std::string VisitorsColour(std::string_view home, std::string_view own) {
    std::string_view first;
    for (const auto& [one, other] : Partners) {
        const std::string_view partner = one == home ? other : other == home ? one : std::string_view();
        if (partner == own) return std::string(own);
        if (first.empty()) first = partner;
    }
    return std::string(first.empty() ? own : first);
}
