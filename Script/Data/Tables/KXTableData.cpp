#include "Script/Data/Tables/KXTableData.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/ControlTypeTable.h"
#include "Script/Data/Tables/CustomTeamTable.h"
#include "Script/Data/Tables/DefensePosTable.h"
#include "Script/Data/Tables/EquipmentTable.h"
#include "Script/Data/Tables/EventTables.h"
#include "Script/Data/Tables/KXBodyTypeTable.h"
#include "Script/Data/Tables/KXResourceTables.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/MentalInfoTable.h"
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/PitchingTable.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Tables/UniformInfoTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Match/Players/TeamTable.h"

namespace {

struct TableClass {
    std::type_index type;
    std::unique_ptr<KXBaseTable> (*make)();
};
template<class... T> std::vector<TableClass> Listed() {
    return {{typeid(T), []() -> std::unique_ptr<KXBaseTable> { return std::make_unique<T>(); }}...};
}

// In this order they load.
const std::vector<TableClass>& TableClasses() {
    static const std::vector<TableClass> classes =
        Listed<KXPreLoadResourceTable, KXResourceTable, NotAllowWordTable, PitchingTable, AnimationPositionTable,
               DefensePosTable, AddEffectTable, ControlTypeTable, PlayerCardTable, UserLevelTable, LeagueInfoTable,
               CardUpgradeTable, StadiumDecorationTable, SoundTable, MentalInfoTable, EquipmentTable, KXBodyTypeTable,
               CommonEffectTable, SkillTable, AnimationSoundTable, AnimationEffectTable, CameraViewPointTable,
               RewardBoxTable, ProfileTable, UniformTable, QuestInfoTable, AchievementTable, ShopInfoTable,
               StadiumInfoTable, NewSeasonPassTable, UniformInfoTable, EmojiTable, TrophyRewardTable, ClubLogoTable,
               ClubGiftTable, ClubDonationTable, CountryTable, CustomTeamTable, PromotionTable, UserLevelRewardTable,
               EventPromotionTable, ClubLeagueTable, LinkedPromotionTable, PurchaseErrorTable, OutGameAdsTable,
               VexorLeagueTable, PiggyBankTable, EventModeTable, BundlePackageTable, BoostTable, WorldClassTable,
               EliteShardTable, AttendanceTable, CustomPackageTable, HardValueTable, PlayerInfoTable, TeamTable>();
    return classes;
}

}  // namespace

KXTableData::KXTableData() = default;
KXTableData::~KXTableData() = default;

void KXTableData::OnInitialize() {
    m_dicTables.clear();
    for (const TableClass& table : TableClasses()) m_dicTables.push_back(table.make());
}
void KXTableData::OnFinalize() {
    for (auto& table : m_dicTables) table.reset();  // one by one: a table that ends may ask for another
}

size_t KXTableData::PlaceOf(std::type_index table) {
    return static_cast<size_t>(std::ranges::find(TableClasses(), table, &TableClass::type) - TableClasses().begin());
}

KXBaseTable* KXTableData::GetTable(std::string_view fileName) const {
    for (const auto& table : m_dicTables)
        if (table && table->m_strFileName == fileName) return table.get();
    return nullptr;
}

KXLoadList KXTableData::GetLoadList(eSceneType) {
    KXLoadList list;
    for (const auto& table : m_dicTables) {
        if (!table || table->IsLoadTable() || table->m_strFileName.empty()) continue;
        auto load = std::make_shared<KXLoadData>();
        load->m_eDataType = eDataType::LocalTable;
        load->m_strName = table->m_strFileName;
        load->m_pLoadFunc = [this](KXLoadData& data, const KXLoadStartCall& start, const KXLoadDoneCall& done) {
            Load(data, start, done);
        };
        list.Add(load->m_strName, load);
    }
    return list;
}

void KXTableData::Load(KXLoadData& data, const KXLoadStartCall&, const KXLoadDoneCall& done) {
    KXBaseTable* table = GetTable(data.m_strName);
    if (!table) {
        KXUtil::LogError("[TableData] 등록된 테이블이 아닙니다.!!({0})", data.m_strName);
        return done(data.m_strName, KXLoadEndInfo{false});
    }
    // What isn't read ahead waits for the first match.
    if (table->IsLoadTable() || (data.m_IsBackground && !table->GetPreparation()))
        return done(data.m_strName, KXLoadEndInfo{true});
    std::optional<bool> loaded = table->LoadBytes(table->m_strFileName);
    if (!loaded) loaded = table->LoadJson(table->m_strFileName);
    if (!loaded) loaded = table->LoadKFS();
    done(data.m_strName, KXLoadEndInfo{loaded.value_or(false)});
}

bool KXTableData::LoadTables() {
    bool allLoaded = true;
    for (const auto& [name, data] : GetLoadList(eSceneType::None)) {
        try {
            Load(*data, {}, {nullptr, "LoadTables", [&](const std::string&, const KXLoadEndInfo& info) {
                                 allLoaded = allLoaded && info.m_bIsSuccess;
                             }});
        } catch (const std::exception& e) {
            LogError(e.what());
            allLoaded = false;
        }
    }
    return allLoaded;
}

std::vector<KXBaseTable::Preparation> KXTableData::GetPreparations() const {
    std::vector<KXBaseTable::Preparation> list;
    for (const auto& table : m_dicTables)
        if (auto preparation = table ? table->GetPreparation() : nullptr) list.push_back(preparation);
    return list;
}
