#include "Script/Data/Texts/Extensions.h"

#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Tables/Records/Shop.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/UIPanel.h"
#include "Script/Records/Clubs.h"
#include "engine/anim/ClipPlayer.h"

std::string Extensions::Get(eString stringCode, eLanguage language) {
    return stringCode == eString::None ? "" : KFSLocalization::Get(NameOf(stringCode), language);
}
std::string Extensions::GetClubInvateString(PacketData::eClubType type) {
    return Get(type == PacketData::eClubType::Open     ? eString::Club_Create_Info_Type_O
               : type == PacketData::eClubType::Closed ? eString::Club_Create_Info_Type_C
                                                       : eString::Club_SelectList_Info_Type_Only);
}

// ---- chests

eChestType Extensions::GetChestType(std::string_view text) { return KXUtil::StringToEnum<eChestType>(text); }

namespace {

int GradeOf(const std::string& key) {  // a name or a number
    if (auto grade = ValueOf<eCardGrade>(key)) return static_cast<int>(*grade);
    return static_cast<int>(ReadInt(key).value_or(0));
}

}  // namespace

Extensions::Chests Extensions::GetList_ProvideChestItem(const StaticData::sd_ShopInfoPackageData& package,
                                                        int orderNum) {
    const auto [type, items] = package.Items()[orderNum >= 2 && orderNum <= 4 ? static_cast<size_t>(orderNum) - 1 : 0];
    Chests chests;
    switch (type) {
    case pe_ItemType::Player:
        if (package.Condition == eShopPackageCondition::Unlock ||
            package.Condition == eShopPackageCondition::ResaleUnlockPack) {
            for (const auto& [key, count] : items)
                if (count >= 1) chests.push_back(GetChestType(key));
        } else if (items.Empty()) {
            chests.push_back(eChestType::Legendary_Chest);
        } else {
            int grade = static_cast<int>(eCardGrade::Common);
            for (const auto& [key, count] : items) grade = std::max(grade, GradeOf(key));
            chests.push_back(GetChest(static_cast<eCardGrade>(grade)));
        }
        break;
    case pe_ItemType::Chest:
        for (const auto& [key, count] : items)
            chests.insert(chests.end(), static_cast<size_t>(std::max(count, 0)), GetChestType(key));
        break;
    default: break;
    }
    return chests;
}
Extensions::Chests Extensions::GetList_ProvideChestItem(const StaticData::sd_ShopInfoPackageData& package) {
    Chests all;
    for (int i = 1; i <= 4; ++i)
        for (eChestType chest : GetList_ProvideChestItem(package, i)) all.push_back(chest);
    return all;
}
Extensions::Chests Extensions::GetList_ProvideChestItem(const StaticData::sd_OutGameAdsReward& adsReward) {
    if (adsReward.ItemType != pe_ItemType::Chest) return {};
    return {GetChestType(adsReward.ItemDetailType)};
}
std::string Extensions::GetRepresentProvideItem(const StaticData::sd_ShopInfoPackageData& package, int orderNum) {
    std::string last;
    for (const auto& [key, count] : orderNum == 2 ? package.Dic_ProvideItem2 : package.Dic_ProvideItem1) {
        last = key;
        if (key == "Legendary_Chest" || key == "Epic_Chest") break;
    }
    return last;
}

// ---- clubs

int Extensions::Get_ClubGroupRank(const ClubGroups& groups, int64_t clubIdx) {
    for (const auto& club : groups)
        if (club && club->club_idx == clubIdx) return Get_ClubGroupRank(groups, *club);
    return 0;
}
int Extensions::Get_ClubGroupRank(const ClubGroups& groups, const PacketData::pd_ClubLeagueGroup& target) {
    return 1 + static_cast<int>(std::count_if(groups.begin(), groups.end(), [&](const auto& club) {
               return club && club->win_count > target.win_count;
           }));
}

// ---- places

void Extensions::Init(SceneObject* object, SceneObject* parent) {
    if (parent) object->SetParent(parent);
    object->place.SetLocalScale({1, 1, 1});
    object->place.SetLocalPosition({});
    object->place.SetLocalRotation({});
}
void Extensions::Copy(SceneObject* object, const SceneObject& origin, SceneObject* parent) {
    if (parent) object->SetParent(parent);
    object->place.SetLocalScale(origin.place.LocalScale());
    object->place.SetLocalPosition(origin.place.LocalPosition());
    object->place.SetLocalRotation(origin.place.LocalRotation());
}
void Extensions::SetGlobalScale(SceneObject* object, Vec3 globalScale) {
    object->place.SetLocalScale({1, 1, 1});
    const Vec3 scale = object->place.Scale();
    object->place.SetLocalScale({globalScale.x / scale.x, globalScale.y / scale.y, globalScale.z / scale.z});
}

// ---- panels

int Extensions::SetPanelDepth(UIPanel* panel, std::span<UIPanel* const> panels, int setDepth, Except isExcepted) {
    const int from = panel->depth;
    int highest = 0;
    for (UIPanel* inner : panels) {
        if (isExcepted && isExcepted(inner->Object())) continue;
        inner->depth += setDepth - from;
        highest = std::max(highest, inner->depth);
    }
    return highest;
}
int Extensions::SetPanelDepth(UIPanel* panel, int setDepth, Except isExcepted) {
    return SetPanelDepth(panel, panel->Object().AllDown<UIPanel>(true), setDepth, isExcepted);
}
int Extensions::AdjustPanelDepth(UIPanel* panel, int maxDepth, Except isExcepted) {
    std::optional<int> highest;
    for (const UIPanel* other : All<UIPanel>())
        if (other->Enabled() && other->depth < maxDepth)
            highest = std::max(highest.value_or(other->depth), other->depth);
    return SetPanelDepth(panel, highest ? *highest + 1 : 0, isExcepted);
}

// ---- clips

void Extensions::AnimationSample(ClipPlayer* anim, std::string_view clipName, float normalizedTime) {
    if (anim) anim->Pose(clipName.empty() ? anim->defaultClip : clipName, normalizedTime);
}
void Extensions::AnimationPlay(ClipPlayer* anim, std::string_view clipName, float normalizedTime) {
    if (!anim) return;
    const std::string played(clipName.empty() ? std::string_view(anim->defaultClip) : clipName);
    if (!anim->Play(played)) return;
    anim->State(played)->SetNormalizedTime(normalizedTime == 1 ? 0.999f : normalizedTime);
}
void Extensions::AnimationSample(ClipPlayer* anim, float normalizedTime) { AnimationSample(anim, {}, normalizedTime); }
void Extensions::AnimationPlay(ClipPlayer* anim, float normalizedTime) { AnimationPlay(anim, {}, normalizedTime); }
Routine<> Extensions::PlayCoroutine(Ref<ClipPlayer> anim, std::string clipName, float duration) {
    if (!anim || !anim->Play(clipName)) co_return;
    if (duration == 0) duration = anim->State(clipName)->Length();
    for (float passed = Time().Delta(); passed <= duration; passed += Time().Delta()) co_await NextFrame();
    if (anim) anim->Stop();
}
