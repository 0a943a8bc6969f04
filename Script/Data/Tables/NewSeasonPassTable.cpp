#include "Script/Data/Tables/NewSeasonPassTable.h"

#include "Script/Framework/KXUtil.h"

namespace {
using Step = PacketData::pd_SeasonPassNewRewardInfo;

// "[[1,101],[8,102]]". What is no list of lists reads as empty, with a line.
std::vector<std::vector<int>> NumberLists(const std::string& strText) {
    std::vector<std::vector<int>> lists;
    if (strText.empty()) return lists;
    if (auto document = ReadJson(strText))
        for (const JsonValue& item : document->Items()) {
            std::vector<int>& list = lists.emplace_back();
            for (const JsonValue& number : item.Items()) list.push_back(static_cast<int>(number.Int()));
        }
    return lists;
}
}  // namespace

void NewSeasonPassTable::Read(KXTableFile& file) {
    auto Steps = [&](std::string_view strSheet) {
        std::vector<std::shared_ptr<const Step>> steps;
        for (Step& step : file.Sheet<Step>(strSheet)) {
            step.SetProvideItemList();
            steps.push_back(std::make_shared<const Step>(std::move(step)));
        }
        return steps;
    };
    list_Seasons = file.Sheet<Season>("SeasonPassInfo");
    list_DefaultReward = Steps("DefaultReward");
    list_SeasonReward = Steps("SeasonReward");
    list_BonusReward = file.Sheet<PacketData::pd_SeasonPassBonusRewardInfo>("BonusReward");
    list_BonusRewardDetail = file.Sheet<PacketData::pd_SeasonPassBounsRewardDetailInfo>("BonusRewardDetail");
}

const NewSeasonPassTable::Season* NewSeasonPassTable::GetNextSeasonPassInfo(int seasonIDN) const {
    for (const Season& season : list_Seasons)
        if (season.SeasonIDN > seasonIDN) return &season;
    return nullptr;
}

const NewSeasonPassTable::Season* NewSeasonPassTable::Get_PrevSeason(int curSeason) const {
    const Season* pSeason = GetSeasonPassInfo(curSeason);
    return pSeason && pSeason != &list_Seasons->front() ? pSeason - 1 : nullptr;
}

NewSeasonPassTable::Steps NewSeasonPassTable::Get_NewSeasonPassList(int seasonIDN) const {
    const Season* pSeason = GetSeasonPassInfo(seasonIDN);
    if (!pSeason) return {};
    Steps steps = *list_DefaultReward;
    for (const std::vector<int>& pair : NumberLists(pSeason->ChangeReward)) {
        if (pair.size() != 2) {
            KXUtil::LogError("Invalid reward pair format in ChangeReward: " + JsonValue(pair).Json());
            continue;
        }
        auto Is = [](int iIDN) { return [iIDN](const auto& pStep) { return pStep->IDN == iIDN; }; };
        auto usual = std::find_if(steps.begin(), steps.end(), Is(pair[0]));
        auto own = std::find_if(list_SeasonReward.begin(), list_SeasonReward.end(), Is(pair[1]));
        if (usual != steps.end() && own != list_SeasonReward.end()) {
            *usual = *own;
        } else {
            KXUtil::LogError("Get_NewSeasonPassList find ERROR {0} {1}", pair[0], pair[1]);
        }
    }
    AddBonusSteps(*pSeason, steps);
    std::stable_sort(steps.begin(), steps.end(),
                     [](const auto& a, const auto& b) { return a->Sequence < b->Sequence; });
    return steps;
}

void NewSeasonPassTable::AddBonusSteps(const Season& season, Steps& steps) const {
    const auto pairs = NumberLists(season.ChangeBonusReward);
    if (season.BonusRewardRoopCount <= 0 || pairs.empty()) return;
    auto Bonus = [&](const std::vector<int>& pair) {
        return pair.size() < 2 ? nullptr
                               : FindRow(list_BonusReward, &PacketData::pd_SeasonPassBonusRewardInfo::IDN, pair[1]);
    };
    const auto* pFirst = Bonus(pairs.front());
    const int iBaseScore = pFirst ? pFirst->MinScorePoint : 0;
    int iSequence = steps.empty() ? 0 : steps.back()->Sequence, iBonusSteps = 0;
    for (int iRound = 0; iRound < season.BonusRewardRoopCount; ++iRound)
        for (const std::vector<int>& pair : pairs) {
            if (pair.empty() || pair[0] < 1) KXUtil::LogError("SeasonPass BonusRewardCount Zero.");
            const auto* pBonus = Bonus(pair);
            for (int i = 0; pBonus && i < pair[0]; ++i) {
                auto pStep = std::make_shared<Step>();
                pStep->IDN = pBonus->IDN;
                pStep->Sequence = ++iSequence;
                pStep->IsNeedGoldenPass = pStep->IsBonusReward = true;
                pStep->SeasonLP = iBaseScore + iBonusSteps++ * pBonus->NeedScorePoint;
                pStep->ProvideItem_Type = pBonus->ProvideItem_Type;
                pStep->ProvideItem_IDN = pBonus->ProvideItem_IDN;
                pStep->ProvideItem_Count = pBonus->ProvideItem_Count;
                pStep->SetProvideItemList();
                steps.push_back(std::move(pStep));
            }
        }
}

PacketData::eSeasonPassRewardFlag NewSeasonPassTable::GetRewardFlag(int sequence) {
    if (sequence < 1 || sequence > 70) return PacketData::eSeasonPassRewardFlag::None;
    // Of seven steps six share three bits; the seventh is of another kind and has its own row of bits.
    const int iGroup = (sequence - 1) / 7, iStep = (sequence - 1) % 7;
    const int iBit = iStep == 6 ? iGroup : iGroup * 3 + iStep / 2;
    return static_cast<PacketData::eSeasonPassRewardFlag>(1 << iBit);
}

int NewSeasonPassTable::GetBonusRewardCount(int seasonIDN) const {
    const Season* pSeason = GetSeasonPassInfo(seasonIDN);
    if (!pSeason) return 0;
    int iCount = 0;
    for (const std::vector<int>& pair : NumberLists(pSeason->ChangeBonusReward)) iCount += pair.empty() ? 0 : pair[0];
    return iCount * pSeason->BonusRewardRoopCount;
}
