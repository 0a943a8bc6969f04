#include "Script/App/TeamSheet.h"

#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Match/Players/TeamTable.h"

namespace {

using Players = std::vector<const KXPlayerInfo*>;

struct Stat {
    eString name;
    float (*read)(const KXPlayerInfo&);
};
template<eStatType eType> float Read(const KXPlayerInfo& player) { return player.Get_MyStat(eType); }
constexpr Stat BatterStats[] = {{eString::Cards_S_Power, Read<eStatType::Power>},
                                {eString::Cards_S_Contact, Read<eStatType::Contact>},
                                {eString::Cards_S_Speed, Read<eStatType::RunSpeed>},
                                {eString::Cards_S_Throwing, Read<eStatType::Throwing>},
                                {eString::Cards_S_Fielding, Read<eStatType::Defend>}};
constexpr Stat PitcherStats[] = {{eString::Cards_S_Velocity, Read<eStatType::Velocity>},
                                 {eString::Cards_S_Movement, Read<eStatType::Movement>},
                                 {eString::Cards_S_Spin, Read<eStatType::Spin>},
                                 {eString::Cards_S_Control, Read<eStatType::Control>},
                                 {eString::Cards_S_MPT, [](const KXPlayerInfo& player) { return player.Mpt(); }}};

// To that width; letters of the Far East take the room of two.
std::string Blanks(const std::string& text, int width) {
    for (char32_t letter : Decode(text)) width -= letter >= 0x1100 ? 2 : 1;
    return std::string(static_cast<size_t>(std::max(width, 0)), ' ');
}
std::string Left(const std::string& text, int width) { return text + Blanks(text, width); }
std::string Right(const std::string& text, int width) { return Blanks(text, width) + text; }

std::string NamesOf(std::span<const Stat> stats) {
    std::string names;
    for (const Stat& stat : stats) names += Right(KFSLocalization::Get(stat.name), 10);
    return names;
}
std::string MeansOf(std::span<const Stat> stats, const Players& players) {
    std::string means;
    for (const Stat& stat : stats) {
        float sum = 0;
        for (const KXPlayerInfo* player : players) sum += stat.read(*player);
        means += Format("{0,10:F0}", sum / static_cast<float>(players.size()));
    }
    return means;
}
std::string PlayerName(const StaticData::sd_PlayerCard& card) {
    return KFSLocalization::GetPlayerName(card.PlayerName);
}
std::string Row(std::string_view place, const KXPlayerInfo& player, const std::string& hand,
                std::span<const Stat> stats) {
    return "\n" + Left(std::string(place), 5) + Format("{0,2}  ", player.iBackNumber()) +
           Left(PlayerName(player.Card()), 13) + Left(hand, 16) + MeansOf(stats, {&player});
}

struct Sheet {
    const Club& club;
    Players Batters, Pitchers;  // in batting order; the starter first

    explicit Sheet(const Club& shownClub) : club(shownClub) {
        const TeamData& team = *TableOf<TeamTable>().CreateClubTeam(shownClub.TeamUID);
        auto& players = TableOf<PlayerInfoTable>();
        for (const auto& [orderID, seq] : team.dicEnterPlayer)
            (orderID < eEnterOrder::STARTTING_HITTER_1 ? Pitchers : Batters)
                .push_back(players.GetPlayerInfoData(seq).get());
    }

    std::string Text() const {
        std::string text = Format("{0} of {1}\n\n", club.Name, club.Town) +
                           Left(KFSLocalization::Get(eString::Common_StartingLineUP), 38) + NamesOf(BatterStats);
        for (size_t i = 0; i < Batters.size(); ++i) {
            const eDefensePosition position = club.Positions[i];
            const eDirectionBatting hand = Batters[i]->eBattingHand();
            text +=
                Row(position == eDefensePosition::DESIGNATED_HITTER ? "DH"
                                                                    : KFSLocalization::GetVexorGroupPosition(position),
                    *Batters[i], hand == eDirectionBatting::Switch ? NameOf(hand) : KFSLocalization::GetBatting(hand),
                    BatterStats);
        }
        text += "\n\n" + Left(KFSLocalization::Get(eString::Cards_S_Info_Pitcher), 38) + NamesOf(PitcherStats);
        for (const KXPlayerInfo* pitcher : Pitchers) {
            std::vector<std::string> pitches;
            for (ePitchType type : pitcher->GetPitchType()) pitches.push_back(KFSLocalization::GetPitchType(type));
            text += Row(KFSLocalization::GetVexorGroupPosition(eDefensePosition::PITCHER), *pitcher,
                        KFSLocalization::GetThrow(pitcher->eThrowingHand()) + " " +
                            KFSLocalization::GetPitching(pitcher->ePitchForm()),
                        PitcherStats) +
                    "   " + Join(pitches, ", ");
        }
        std::vector<std::string> bench;
        for (int cardID : club.Bench)
            bench.push_back(PlayerName(*TableOf<PlayerCardTable>().Get_BasePlayerCardData(cardID)));
        return text + "\n\n" + KFSLocalization::Get(eString::Vexor_BenchMember) + ": " + Join(bench, ", ") + "\n" +
               Skills();
    }
    std::string Skills() const {
        std::string text;
        for (const Players* list : {&Batters, &Pitchers})
            for (const KXPlayerInfo* player : *list) {
                const StaticData::sd_PlayerCard& card = player->Card();
                for (int skillID : {card.Skill1, card.Skill2, card.Skill3})
                    if (const SkillData* skill = skillID ? TableOf<SkillTable>().Get_SkillData(skillID) : nullptr)
                        text += "\n" + Left(PlayerName(card), 13) + Left(KFSLocalization::Get(skill->Name), 25) +
                                KFSLocalization::Get(skill->Description);
            }
        return text.empty() ? text : text + "\n";
    }
};

}  // namespace

std::string TeamSheet(std::shared_ptr<const Content> content, std::string_view team, std::string_view language) {
    Runtime runtime(std::move(content), 1);
    Runtime::Use use(runtime);
    if (!language.empty()) KFSLocalization::Choose(language);
    if (SameIgnoringCase(team, "all")) {
        std::string text = std::string(34, ' ') + NamesOf(BatterStats) + NamesOf(PitcherStats);
        for (const Club& club : Clubs()) {
            const Sheet sheet(club);
            text += Format("\n{0,-14}{1,-20}", club.Name, club.Town) + MeansOf(BatterStats, sheet.Batters) +
                    MeansOf(PitcherStats, sheet.Pitchers);
        }
        return text + "\n";
    }
    std::vector<std::string> names;
    for (const Club& club : Clubs()) {
        if (SameIgnoringCase(club.Name, team)) return Sheet(club).Text();
        names.push_back(club.Name);
    }
    throw std::runtime_error(Format("There is no team {0}. The teams: {1}", team, Join(names, ", ")));
}
