#include "Script/Data/Tables/NewSeasonPassTable.h"

#include "Script/Framework/KXUtil.h"

namespace {
using Step = PacketData::pd_SeasonPassNewRewardInfo;

// "[[1,101],[8,102]]". What is no list of lists reads as empty, with a line.
std::vector<std::vector<int>> NumberLists(const std::string& text) {
    std::vector<std::vector<int>> lists;
    if (text.empty()) return lists;
    if (auto document = ReadJson(text))
        for (const JsonValue& item : document->Items()) {
            std::vector<int>& list = lists.emplace_back();
            for (const JsonValue& number : item.Items()) list.push_back(static_cast<int>(number.Int()));
        }
    return lists;
}
}  // namespace

void NewSeasonPassTable::Read(KXTableFile& file) {
    auto Steps = [&](std::string_view sheet) {
        std::vector<std::shared_ptr<const Step>> steps;
        for (Step& step : file.Sheet<Step>(sheet)) {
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
    const Season* season = GetSeasonPassInfo(curSeason);
    return season && season != &list_Seasons->front() ? season - 1 : nullptr;
}

NewSeasonPassTable::Steps NewSeasonPassTable::Get_NewSeasonPassList(int seasonIDN) const {
    const Season* season = GetSeasonPassInfo(seasonIDN);
    if (!season) return {};
    Steps steps = *list_DefaultReward;
    for (const std::vector<int>& pair : NumberLists(season->ChangeReward)) {
        if (pair.size() != 2) {
            KXUtil::LogError("Invalid reward pair format in ChangeReward: " + JsonValue(pair).Json());
            continue;
        }
        auto Is = [](int idn) { return [idn](const auto& step) { return step->IDN == idn; }; };
        auto usual = std::find_if(steps.begin(), steps.end(), Is(pair[0]));
        auto own = std::find_if(list_SeasonReward.begin(), list_SeasonReward.end(), Is(pair[1]));
        if (usual != steps.end() && own != list_SeasonReward.end()) {
            *usual = *own;
        } else {
            KXUtil::LogError("Get_NewSeasonPassList find ERROR {0} {1}", pair[0], pair[1]);
        }
    }
    AddBonusSteps(*season, steps);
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
    const auto* first = Bonus(pairs.front());
    const int baseScore = first ? first->MinScorePoint : 0;
    int sequence = steps.empty() ? 0 : steps.back()->Sequence, bonusSteps = 0;
    for (int round = 0; round < season.BonusRewardRoopCount; ++round)
        for (const std::vector<int>& pair : pairs) {
            if (pair.empty() || pair[0] < 1) KXUtil::LogError("SeasonPass BonusRewardCount Zero.");
            const auto* bonus = Bonus(pair);
            for (int i = 0; bonus && i < pair[0]; ++i) {
                auto step = std::make_shared<Step>();
                step->IDN = bonus->IDN;
                step->Sequence = ++sequence;
                step->IsNeedGoldenPass = step->IsBonusReward = true;
                step->SeasonLP = baseScore + bonusSteps++ * bonus->NeedScorePoint;
                step->ProvideItem_Type = bonus->ProvideItem_Type;
                step->ProvideItem_IDN = bonus->ProvideItem_IDN;
                step->ProvideItem_Count = bonus->ProvideItem_Count;
                step->SetProvideItemList();
                steps.push_back(std::move(step));
            }
        }
}

PacketData::eSeasonPassRewardFlag NewSeasonPassTable::GetRewardFlag(int sequence) {
    if (sequence < 1 || sequence > 70) return PacketData::eSeasonPassRewardFlag::None;
    // Free, golden and platinum steps have a set of bits each. Of seven steps the last is platinum; the six before it
    // are free and golden in turn, three of each.
    const int group = (sequence - 1) / 7, step = (sequence - 1) % 7;
    const int bit = step == 6 ? group : group * 3 + step / 2;
    return static_cast<PacketData::eSeasonPassRewardFlag>(1 << bit);
}

int NewSeasonPassTable::GetBonusRewardCount(int seasonIDN) const {
    const Season* season = GetSeasonPassInfo(seasonIDN);
    if (!season) return 0;
    int count = 0;
    for (const std::vector<int>& pair : NumberLists(season->ChangeBonusReward)) count += pair.empty() ? 0 : pair[0];
    return count * season->BonusRewardRoopCount;
}
