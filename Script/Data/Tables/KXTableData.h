#pragma once
// The registry of the design tables: one of each class. GetTable costs nothing: the place of a table is known when the
// game is compiled.
#include <array>

#include "Script/Data/Tables/KXBaseData.h"
#include "Script/Data/Tables/KXBaseTable.h"

template<class... T> struct KXTableList {
    static constexpr int Count = sizeof...(T);
    template<class Wanted> static constexpr int IndexOf() {
        int iIndex = 0;
        return ((std::is_same_v<Wanted, T> || (++iIndex, false)) || ...) ? iIndex : -1;
    }
};

// In this order they load.
using KXTables = KXTableList<
    class KXPreLoadResourceTable, class KXResourceTable, class NotAllowWordTable, class PitchingTable,
    class AnimationPositionTable, class DefensePosTable, class AddEffectTable, class ControlTypeTable,
    class PlayerCardTable, class UserLevelTable, class LeagueInfoTable, class CardUpgradeTable,
    class StadiumDecorationTable, class SoundTable, class MentalInfoTable, class EquipmentTable, class KXBodyTypeTable,
    class CommonEffectTable, class SkillTable, class AnimationSoundTable, class AnimationEffectTable,
    class CameraViewPointTable, class RewardBoxTable, class ProfileTable, class UniformTable, class QuestInfoTable,
    class AchievementTable, class ShopInfoTable, class StadiumInfoTable, class NewSeasonPassTable,
    class UniformInfoTable, class EmojiTable, class TrophyRewardTable, class ClubLogoTable, class ClubGiftTable,
    class ClubDonationTable, class CountryTable, class CustomTeamTable, class PromotionTable,
    class UserLevelRewardTable, class EventPromotionTable, class ClubLeagueTable, class LinkedPromotionTable,
    class PurchaseErrorTable, class OutGameAdsTable, class VexorLeagueTable, class PiggyBankTable, class EventModeTable,
    class BundlePackageTable, class BoostTable, class WorldClassTable, class EliteShardTable, class AttendanceTable,
    class CustomPackageTable, class HardValueTable, class PlayerInfoTable, class TeamTable>;

class KXTableData : public KXBaseData {
public:
    KXTableData();
    ~KXTableData() override;

    template<class T> T* GetTable() const {  // none for a class that isn't registered; loads nothing
        constexpr int iIndex = KXTables::IndexOf<T>();
        if constexpr (iIndex < 0) {
            return nullptr;
        } else {
            return static_cast<T*>(m_dicTables[static_cast<size_t>(iIndex)].get());
        }
    }
    KXBaseTable* GetTable(std::string_view strFileName) const;
    const auto& Tables() const { return m_dicTables; }

    void OnInitialize() override;
    void OnFinalize() override;
    KXLoadList GetLoadList(eSceneType eScene) override;
    void Load(KXLoadData& pData, const KXLoadStartCall& pStart, const KXLoadDoneCall& pDone) override;
    bool LoadTables();  // all at once, for whoever shows no loading screen; false when one failed
    std::vector<KXBaseTable::Preparation> GetPreparations() const;  // of the tables that are read ahead

private:
    std::array<std::unique_ptr<KXBaseTable>, KXTables::Count> m_dicTables;
};
