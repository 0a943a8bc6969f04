#pragma once
// Small rules that many screens share: texts by id, chests of packages, clubs' places, poses of clips.
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/UIPanel.h"

namespace engine {
class ClipPlayer;
}
namespace StaticData {
struct sd_OutGameAdsReward;
struct sd_ShopInfoPackageData;
}  // namespace StaticData
namespace PacketData {
enum class eClubType : int32_t;
struct pd_ClubLeagueGroup;
}  // namespace PacketData

namespace Extensions {

// ---- texts. A key without a text shows itself.
inline std::string Get(eString stringCode) {
    return stringCode == eString::None ? "" : KFSLocalization::Get(stringCode);
}
template<class... A> std::string Format(eString stringCode, const A&... args) {
    return stringCode == eString::None ? "" : ::engine::Format(Get(stringCode), args...);
}
std::string GetClubInvateString(PacketData::eClubType type);

// ---- chests
eChestType GetChestType(std::string_view text);  // by its whole name, else the tutorial's
// Common_Chest for a common card, and so on.
inline eChestType GetChest(eCardGrade grade) { return static_cast<eChestType>(static_cast<int>(grade) + 2); }
inline bool IsReplaceChest(eChestType chest) {  // a club's chance chest
    return chest >= eChestType::ChanceChest_Wood && chest <= eChestType::ChanceChest_Legendary;
}

// ---- clubs
using ClubGroups = std::vector<std::shared_ptr<PacketData::pd_ClubLeagueGroup>>;
int Get_ClubGroupRank(const ClubGroups& groups, int64_t clubIdx);  // 0 for a club of another group
int Get_ClubGroupRank(const ClubGroups& groups, const PacketData::pd_ClubLeagueGroup& target);
// While a league is settled its clubs show the trophies from before.
template<class Club, class League> int Get_DisplayClubLeagueTrophy(const Club& clubInfo, const League* leagueInfo) {
    const bool settling = leagueInfo && leagueInfo->State == decltype(leagueInfo->State)::EndAdjustment &&
                          (leagueInfo->m_ClubLeagueIdx == clubInfo.reserved_clubleague_idx ||
                           leagueInfo->m_ClubLeagueIdx == clubInfo.non_reserved_clubleague_idx);
    return settling ? clubInfo.pre_clubleague_trophy : clubInfo.clubleague_trophy;
}

// ---- places
void Init(SceneObject* object, SceneObject* parent = nullptr);  // at its parent's place
void SetGlobalScale(SceneObject* object, Vec3 globalScale);

// ---- Not called by the game itself.
std::string Get(eString stringCode, eLanguage language);
inline bool IsHitter(eGroupPosition group) { return group != eGroupPosition::Pitcher; }

using Chests = std::vector<eChestType>;
Chests GetList_ProvideChestItem(const StaticData::sd_ShopInfoPackageData& package, int orderNum);
Chests GetList_ProvideChestItem(const StaticData::sd_ShopInfoPackageData& package);
Chests GetList_ProvideChestItem(const StaticData::sd_OutGameAdsReward& adsReward);
std::string GetRepresentProvideItem(const StaticData::sd_ShopInfoPackageData& package, int orderNum);

void Copy(SceneObject* object, const SceneObject& origin, SceneObject* parent = nullptr);
void AnimationSample(ClipPlayer* anim, std::string_view clipName, float normalizedTime);  // an unknown clip: nothing
void AnimationSample(ClipPlayer* anim, float normalizedTime);                             // of the default clip
void AnimationPlay(ClipPlayer* anim, std::string_view clipName, float normalizedTime);
void AnimationPlay(ClipPlayer* anim, float normalizedTime);
Routine<> PlayCoroutine(Ref<ClipPlayer> anim, std::string clipName, float duration);  // 0: the clip's length

// Depths of panels. Panels on objects that `isExcepted` names stay as they are; the answer is the highest new depth.
using Except = bool (*)(const SceneObject&);
int SetPanelDepth(UIPanel* panel, std::span<UIPanel* const> panels, int setDepth, Except isExcepted = nullptr);
int SetPanelDepth(UIPanel* panel, int setDepth, Except isExcepted = nullptr);     // it and all below it
int AdjustPanelDepth(UIPanel* panel, int maxDepth, Except isExcepted = nullptr);  // above all that lie below maxDepth

template<class K, class V> bool TryGetKey(const OrderedMap<K, V>& map, const V& value, K& key) {
    key = K{};
    for (const auto& [k, v] : map)
        if (v == value) return key = k, true;
    return false;
}
template<class K, class V> bool TryRemoveByValue(OrderedMap<K, V>& map, const V& value) {
    std::vector<K> keys;
    for (const auto& [k, v] : map)
        if (v == value) keys.push_back(k);
    for (const K& key : keys) map.Remove(key);
    return !keys.empty();
}

}  // namespace Extensions
