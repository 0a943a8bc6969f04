#include "Script/App/TeamSheet.h"

#include "Script/Data/Model/Clubs.h"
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
    eString eName;
    float (*pRead)(const KXPlayerInfo&);
};
template<eStatType eType> float Read(const KXPlayerInfo& cPlayer) { return cPlayer.Get_MyStat(eType); }
constexpr Stat BatterStats[] = {{eString::Cards_S_Power, Read<eStatType::Power>},
                                {eString::Cards_S_Contact, Read<eStatType::Contact>},
                                {eString::Cards_S_Speed, Read<eStatType::RunSpeed>},
                                {eString::Cards_S_Throwing, Read<eStatType::Throwing>},
                                {eString::Cards_S_Fielding, Read<eStatType::Defend>}};
constexpr Stat PitcherStats[] = {{eString::Cards_S_Velocity, Read<eStatType::Velocity>},
                                 {eString::Cards_S_Movement, Read<eStatType::Movement>},
                                 {eString::Cards_S_Spin, Read<eStatType::Spin>},
                                 {eString::Cards_S_Control, Read<eStatType::Control>},
                                 {eString::Cards_S_MPT, [](const KXPlayerInfo& cPlayer) { return cPlayer.Mpt(); }}};

std::string Blanks(const std::string& strText,
                   int iWidth) {  // to that width; letters of the Far East take the room of two
    for (char32_t cLetter : Decode(strText)) iWidth -= cLetter >= 0x1100 ? 2 : 1;
    return std::string(static_cast<size_t>(std::max(iWidth, 0)), ' ');
}
std::string Left(const std::string& strText, int iWidth) { return strText + Blanks(strText, iWidth); }
std::string Right(const std::string& strText, int iWidth) { return Blanks(strText, iWidth) + strText; }

std::string NamesOf(std::span<const Stat> listStat) {
    std::string strNames;
    for (const Stat& cStat : listStat) strNames += Right(KFSLocalization::Get(cStat.eName), 10);
    return strNames;
}
std::string MeansOf(std::span<const Stat> listStat, const Players& listPlayer) {
    std::string strMeans;
    for (const Stat& cStat : listStat) {
        float fSum = 0;
        for (const KXPlayerInfo* pPlayer : listPlayer) fSum += cStat.pRead(*pPlayer);
        strMeans += Format("{0,10:F0}", fSum / static_cast<float>(listPlayer.size()));
    }
    return strMeans;
}
std::string PlayerName(const StaticData::sd_PlayerCard& cCard) {
    return KFSLocalization::GetPlayerName(cCard.PlayerName);
}
std::string Row(std::string_view strPlace, const KXPlayerInfo& cPlayer, const std::string& strHand,
                std::span<const Stat> listStat) {
    return "\n" + Left(std::string(strPlace), 5) + Format("{0,2}  ", cPlayer.iBackNumber()) +
           Left(PlayerName(cPlayer.Card()), 13) + Left(strHand, 16) + MeansOf(listStat, {&cPlayer});
}

struct Sheet {
    const Club& cClub;
    Players Batters, Pitchers;  // in batting order; the starter first

    explicit Sheet(const Club& club) : cClub(club) {
        const TeamData& cTeam = *TableOf<TeamTable>().CreateClubTeam(club.TeamUID);
        auto& players = TableOf<PlayerInfoTable>();
        for (const auto& [eOrder, iSeq] : cTeam.dicEnterPlayer)
            (eOrder < eEnterOrder::STARTTING_HITTER_1 ? Pitchers : Batters)
                .push_back(players.GetPlayerInfoData(iSeq).get());
    }

    std::string Text() const {
        std::string strText = Format("{0} of {1}\n\n", cClub.Name, cClub.Town) +
                              Left(KFSLocalization::Get(eString::Common_StartingLineUP), 38) + NamesOf(BatterStats);
        for (size_t i = 0; i < Batters.size(); ++i) {
            const eDefensePosition ePosition = cClub.Positions[i];
            const eDirectionBatting eHand = Batters[i]->eBattingHand();
            strText += Row(
                ePosition == eDefensePosition::DESIGNATED_HITTER ? "DH"
                                                                 : KFSLocalization::GetVexorGroupPosition(ePosition),
                *Batters[i], eHand == eDirectionBatting::Switch ? NameOf(eHand) : KFSLocalization::GetBatting(eHand),
                BatterStats);
        }
        strText += "\n\n" + Left(KFSLocalization::Get(eString::Cards_S_Info_Pitcher), 38) + NamesOf(PitcherStats);
        for (const KXPlayerInfo* pPitcher : Pitchers) {
            std::vector<std::string> listPitch;
            for (ePitchType eType : pPitcher->GetPitchType()) listPitch.push_back(KFSLocalization::GetPitchType(eType));
            strText += Row(KFSLocalization::GetVexorGroupPosition(eDefensePosition::PITCHER), *pPitcher,
                           KFSLocalization::GetThrow(pPitcher->eThrowingHand()) + " " +
                               KFSLocalization::GetPitching(pPitcher->ePitchForm()),
                           PitcherStats) +
                       "   " + Join(listPitch, ", ");
        }
        std::vector<std::string> listBench;
        for (int iCard : cClub.Bench)
            listBench.push_back(PlayerName(*TableOf<PlayerCardTable>().Get_BasePlayerCardData(iCard)));
        return strText + "\n\n" + KFSLocalization::Get(eString::Vexor_BenchMember) + ": " + Join(listBench, ", ") +
               "\n" + Skills();
    }
    std::string Skills() const {
        std::string strText;
        for (const Players* pList : {&Batters, &Pitchers})
            for (const KXPlayerInfo* pPlayer : *pList) {
                const StaticData::sd_PlayerCard& cCard = pPlayer->Card();
                for (int iSkill : {cCard.Skill1, cCard.Skill2, cCard.Skill3})
                    if (const SkillData* pSkill = iSkill ? TableOf<SkillTable>().Get_SkillData(iSkill) : nullptr)
                        strText += "\n" + Left(PlayerName(cCard), 13) + Left(KFSLocalization::Get(pSkill->Name), 25) +
                                   KFSLocalization::Get(pSkill->Description);
            }
        return strText.empty() ? strText : strText + "\n";
    }
};

}  // namespace

std::string TeamSheet(std::shared_ptr<const Content> pContent, std::string_view strTeam, std::string_view strLanguage) {
    Runtime cRuntime(std::move(pContent), 1);
    Runtime::Use cUse(cRuntime);
    if (!strLanguage.empty()) KFSLocalization::Choose(strLanguage);
    if (SameIgnoringCase(strTeam, "all")) {
        std::string strText = std::string(34, ' ') + NamesOf(BatterStats) + NamesOf(PitcherStats);
        for (const Club& cClub : Clubs()) {
            const Sheet cSheet(cClub);
            strText += Format("\n{0,-14}{1,-20}", cClub.Name, cClub.Town) + MeansOf(BatterStats, cSheet.Batters) +
                       MeansOf(PitcherStats, cSheet.Pitchers);
        }
        return strText + "\n";
    }
    std::vector<std::string> listName;
    for (const Club& cClub : Clubs()) {
        if (SameIgnoringCase(cClub.Name, strTeam)) return Sheet(cClub).Text();
        listName.push_back(cClub.Name);
    }
    throw std::runtime_error(Format("There is no team {0}. The teams: {1}", strTeam, Join(listName, ", ")));
}
