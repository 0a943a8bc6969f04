#pragma once
// Small rules that many screens share: texts by id, chests of packages, clubs' places, poses of clips.
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/UIPanel.h"

namespace engine {
class ClipPlayer;
class Grid;
class ScrollView;
class Widget;
}  // namespace engine
namespace StaticData {
struct sd_OutGameAdsReward;
struct sd_ShopInfoPackageData;
}  // namespace StaticData
namespace PacketData {
enum class eClubType : int32_t;
struct pd_ClubLeagueGroup;
}  // namespace PacketData
namespace Tcp::Session::Game {
struct ClubSearchFilter;
}

struct Extensions {
    // ---- texts. A key without a text shows itself.
    static std::string Get(eString stringCode) {
        return stringCode == eString::None ? "" : KFSLocalization::Get(stringCode);
    }
    static std::string Get(eString stringCode, eLanguage language);
    template<class... A> static std::string Format(eString stringCode, const A&... args) {
        return stringCode == eString::None ? "" : ::engine::Format(Get(stringCode), args...);
    }
    static std::string GetClubInvateString(PacketData::eClubType type);

    // ---- positions and chests
    using Chests = std::vector<eChestType>;
    static bool IsHitter(eGroupPosition eGroup) { return eGroup != eGroupPosition::Pitcher; }
    static eChestType GetChestType(std::string_view text);  // by its whole name, else the tutorial's
    static eChestType GetChest(eCardGrade grade) { return static_cast<eChestType>(static_cast<int>(grade) + 2); }
    static bool IsReplaceChest(eChestType eChest) {  // a club's chance chest
        return eChest >= eChestType::ChanceChest_Wood && eChest <= eChestType::ChanceChest_Legendary;
    }
    static bool IsChaceChest(eChestType eChest) { return IsReplaceChest(eChest); }
    static Chests GetList_ProvideChestItem(const StaticData::sd_ShopInfoPackageData& package, int orderNum);
    static Chests GetList_ProvideChestItem(const StaticData::sd_ShopInfoPackageData& package);
    static Chests GetList_ProvideChestItem(const StaticData::sd_OutGameAdsReward& adsReward);
    static std::string GetRepresentProvideItem(const StaticData::sd_ShopInfoPackageData& package, int orderNum);

    // ---- clubs
    using ClubGroups = std::vector<std::shared_ptr<PacketData::pd_ClubLeagueGroup>>;
    static int Get_ClubGroupRank(const ClubGroups& groups, int64_t clubIdx);  // 0 for a club of another group
    static int Get_ClubGroupRank(const ClubGroups& groups, const PacketData::pd_ClubLeagueGroup& target);
    // While a league is settled its clubs show the trophies from before.
    template<class Club, class League>
    static int Get_DisplayClubLeagueTrophy(const Club& clubInfo, const League* leagueInfo) {
        const bool bSettling = leagueInfo && leagueInfo->State == decltype(leagueInfo->State)::EndAdjustment &&
                               (leagueInfo->m_ClubLeagueIdx == clubInfo.reserved_clubleague_idx ||
                                leagueInfo->m_ClubLeagueIdx == clubInfo.non_reserved_clubleague_idx);
        return bSettling ? clubInfo.pre_clubleague_trophy : clubInfo.clubleague_trophy;
    }
    using ClubSearchFilter = Tcp::Session::Game::ClubSearchFilter;
    static void Init(ClubSearchFilter* filter);
    static bool IsInitData(const ClubSearchFilter* filter);
    static void Copy(const ClubSearchFilter& origin, ClubSearchFilter& target);

    // ---- places
    static void Init(SceneObject* object, SceneObject* parent = nullptr);  // at its parent's place
    static void Copy(SceneObject* object, const SceneObject& origin, SceneObject* parent = nullptr);
    static void SetGlobalScale(SceneObject* object, Vec3 globalScale);

    // ---- depths of panels. Panels on objects that `bExcept` names stay as they are; the answer is the highest new
    // depth.
    using Except = bool (*)(const SceneObject&);
    static int SetPanelDepth(UIPanel* panel, std::span<UIPanel* const> panels, int setDepth, Except bExcept = nullptr);
    static int SetPanelDepth(UIPanel* panel, int setDepth, Except bExcept = nullptr);  // it and all below it
    static int AdjustPanelDepth(UIPanel* panel, int maxDepth,
                                Except bExcept = nullptr);  // above all that lie below maxDepth

    // ---- scroll views. Points are in the world, ways and answers in the panel's units.
    static bool IsEnableScroll_Down(ScrollView& view, float offset = 0);  // more lies below
    static Vec3 RestrictScroll_Horizontal(ScrollView& view, Vec3 target);
    static Vec3 RestrictScroll_Horizontal_1(ScrollView& view, Vec3 target);
    // Bring a point into view: by a spring to the left side or to the middle, or at once to the middle.
    static void SetScrollPosition(ScrollView& view, Vec3 pos, Vec3 term, float xOffset);
    static void SetScrollPositionToCenter(ScrollView& view, Vec3 pos, Vec3 term, float xOffset, float strength);
    static void SetPosition(ScrollView& view, Vec3 pos, Vec3 term, float xOffset);
    static int IsRightPosition(const UIPanel& panel, const Widget& widget);  // 1: beyond the middle of the view
    static bool IsVisibleAll(const UIPanel& panel, const Widget& widget);
    static void SetSize(const Grid& grid, const ScrollView& view, Widget& widget);  // as much as the grid's cells take

    // ---- clips. Without a name: the default one. An unknown one does nothing.
    static void AnimationSample(ClipPlayer* anim, std::string_view clipName, float normalizedTime);
    static void AnimationSample(ClipPlayer* anim, float normalizedTime) { AnimationSample(anim, {}, normalizedTime); }
    static void AnimationPlay(ClipPlayer* anim, std::string_view clipName, float normalizedTime);
    static void AnimationPlay(ClipPlayer* anim, float normalizedTime) { AnimationPlay(anim, {}, normalizedTime); }
    static Routine<> PlayCoroutine(Ref<ClipPlayer> anim, std::string clipName, float duration);  // 0: the clip's length

    // ---- maps by value
    template<class K, class V> static bool TryGetKey(const OrderedMap<K, V>& map, const V& value, K& key) {
        key = K{};
        for (const auto& [k, v] : map)
            if (v == value) return key = k, true;
        return false;
    }
    template<class K, class V> static bool TryRemoveByValue(OrderedMap<K, V>& map, const V& value) {
        std::vector<K> listKey;
        for (const auto& [k, v] : map)
            if (v == value) listKey.push_back(k);
        for (const K& key : listKey) map.Remove(key);
        return !listKey.empty();
    }
};
