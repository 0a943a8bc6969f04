#include "Script/Data/Tables/KXTableData.h"

#include "Script/Data/Model/HardValueTable.h"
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
    for (auto& pTable : m_dicTables) pTable.reset();  // one by one: a table that ends may ask for another
}

size_t KXTableData::PlaceOf(std::type_index table) {
    return static_cast<size_t>(std::ranges::find(TableClasses(), table, &TableClass::type) - TableClasses().begin());
}

KXBaseTable* KXTableData::GetTable(std::string_view strFileName) const {
    for (const auto& pTable : m_dicTables)
        if (pTable && pTable->m_strFileName == strFileName) return pTable.get();
    return nullptr;
}

KXLoadList KXTableData::GetLoadList(eSceneType) {
    KXLoadList list;
    for (const auto& pTable : m_dicTables) {
        if (!pTable || pTable->IsLoadTable() || pTable->m_strFileName.empty()) continue;
        auto pData = std::make_shared<KXLoadData>();
        pData->m_eDataType = eDataType::LocalTable;
        pData->m_strName = pTable->m_strFileName;
        pData->m_pLoadFunc = [this](KXLoadData& data, const KXLoadStartCall& pStart, const KXLoadDoneCall& pDone) {
            Load(data, pStart, pDone);
        };
        list.Add(pData->m_strName, pData);
    }
    return list;
}

void KXTableData::Load(KXLoadData& pData, const KXLoadStartCall&, const KXLoadDoneCall& pDone) {
    KXBaseTable* pTable = GetTable(pData.m_strName);
    if (!pTable) {
        KXUtil::LogError("[TableData] 등록된 테이블이 아닙니다.!!({0})", pData.m_strName);
        return pDone(pData.m_strName, KXLoadEndInfo{false});
    }
    // What isn't read ahead waits for the first match.
    if (pTable->IsLoadTable() || (pData.m_IsBackground && !pTable->GetPreparation()))
        return pDone(pData.m_strName, KXLoadEndInfo{true});
    std::optional<bool> bLoaded = pTable->LoadBytes(pTable->m_strFileName);
    if (!bLoaded) bLoaded = pTable->LoadJson(pTable->m_strFileName);
    if (!bLoaded) bLoaded = pTable->LoadKFS();
    pDone(pData.m_strName, KXLoadEndInfo{bLoaded.value_or(false)});
}

bool KXTableData::LoadTables() {
    bool bAll = true;
    for (const auto& [strName, pData] : GetLoadList(eSceneType::None)) {
        try {
            Load(*pData, {}, {nullptr, "LoadTables", [&](const std::string&, const KXLoadEndInfo& info) {
                                  bAll = bAll && info.m_bIsSuccess;
                              }});
        } catch (const std::exception& e) {
            LogError(e.what());
            bAll = false;
        }
    }
    return bAll;
}

std::vector<KXBaseTable::Preparation> KXTableData::GetPreparations() const {
    std::vector<KXBaseTable::Preparation> list;
    for (const auto& pTable : m_dicTables)
        if (auto pPreparation = pTable ? pTable->GetPreparation() : nullptr) list.push_back(pPreparation);
    return list;
}
