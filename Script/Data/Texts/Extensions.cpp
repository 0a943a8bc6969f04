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

int GradeOf(const std::string& strKey) {  // a name or a number
    if (auto eGrade = ValueOf<eCardGrade>(strKey)) return static_cast<int>(*eGrade);
    return static_cast<int>(ReadInt(strKey).value_or(0));
}

}  // namespace

Extensions::Chests Extensions::GetList_ProvideChestItem(const StaticData::sd_ShopInfoPackageData& package,
                                                        int orderNum) {
    const auto [eType, dicItem] =
        package.Items()[orderNum >= 2 && orderNum <= 4 ? static_cast<size_t>(orderNum) - 1 : 0];
    Chests listChest;
    switch (eType) {
    case pe_ItemType::Player:
        if (package.Condition == eShopPackageCondition::Unlock ||
            package.Condition == eShopPackageCondition::ResaleUnlockPack) {
            for (const auto& [strKey, iCount] : dicItem)
                if (iCount >= 1) listChest.push_back(GetChestType(strKey));
        } else if (dicItem.Empty()) {
            listChest.push_back(eChestType::Legendary_Chest);
        } else {
            int iGrade = static_cast<int>(eCardGrade::Common);
            for (const auto& [strKey, iCount] : dicItem) iGrade = std::max(iGrade, GradeOf(strKey));
            listChest.push_back(GetChest(static_cast<eCardGrade>(iGrade)));
        }
        break;
    case pe_ItemType::Chest:
        for (const auto& [strKey, iCount] : dicItem)
            listChest.insert(listChest.end(), static_cast<size_t>(std::max(iCount, 0)), GetChestType(strKey));
        break;
    default: break;
    }
    return listChest;
}
Extensions::Chests Extensions::GetList_ProvideChestItem(const StaticData::sd_ShopInfoPackageData& package) {
    Chests listAll;
    for (int i = 1; i <= 4; ++i)
        for (eChestType eChest : GetList_ProvideChestItem(package, i)) listAll.push_back(eChest);
    return listAll;
}
Extensions::Chests Extensions::GetList_ProvideChestItem(const StaticData::sd_OutGameAdsReward& adsReward) {
    if (adsReward.ItemType != pe_ItemType::Chest) return {};
    return {GetChestType(adsReward.ItemDetailType)};
}
std::string Extensions::GetRepresentProvideItem(const StaticData::sd_ShopInfoPackageData& package, int orderNum) {
    std::string strLast;
    for (const auto& [strKey, iCount] : orderNum == 2 ? package.Dic_ProvideItem2 : package.Dic_ProvideItem1) {
        strLast = strKey;
        if (strKey == "Legendary_Chest" || strKey == "Epic_Chest") break;
    }
    return strLast;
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
    const Vec3 vScale = object->place.Scale();
    object->place.SetLocalScale({globalScale.x / vScale.x, globalScale.y / vScale.y, globalScale.z / vScale.z});
}

// ---- panels

int Extensions::SetPanelDepth(UIPanel* panel, std::span<UIPanel* const> panels, int setDepth, Except bExcept) {
    const int iFrom = panel->depth;
    int iHighest = 0;
    for (UIPanel* pPanel : panels) {
        if (bExcept && bExcept(pPanel->Object())) continue;
        pPanel->depth += setDepth - iFrom;
        iHighest = std::max(iHighest, pPanel->depth);
    }
    return iHighest;
}
int Extensions::SetPanelDepth(UIPanel* panel, int setDepth, Except bExcept) {
    return SetPanelDepth(panel, panel->Object().AllDown<UIPanel>(true), setDepth, bExcept);
}
int Extensions::AdjustPanelDepth(UIPanel* panel, int maxDepth, Except bExcept) {
    std::optional<int> iHighest;
    for (const UIPanel* pPanel : All<UIPanel>())
        if (pPanel->Enabled() && pPanel->depth < maxDepth)
            iHighest = std::max(iHighest.value_or(pPanel->depth), pPanel->depth);
    return SetPanelDepth(panel, iHighest ? *iHighest + 1 : 0, bExcept);
}

// ---- clips

void Extensions::AnimationSample(ClipPlayer* anim, std::string_view clipName, float normalizedTime) {
    if (anim) anim->Pose(clipName.empty() ? anim->defaultClip : clipName, normalizedTime);
}
void Extensions::AnimationPlay(ClipPlayer* anim, std::string_view clipName, float normalizedTime) {
    if (!anim) return;
    const std::string strClip(clipName.empty() ? std::string_view(anim->defaultClip) : clipName);
    if (!anim->Play(strClip)) return;
    anim->State(strClip)->SetNormalizedTime(normalizedTime == 1 ? 0.999f : normalizedTime);
}
void Extensions::AnimationSample(ClipPlayer* anim, float normalizedTime) { AnimationSample(anim, {}, normalizedTime); }
void Extensions::AnimationPlay(ClipPlayer* anim, float normalizedTime) { AnimationPlay(anim, {}, normalizedTime); }
Routine<> Extensions::PlayCoroutine(Ref<ClipPlayer> anim, std::string clipName, float duration) {
    if (!anim || !anim->Play(clipName)) co_return;
    if (duration == 0) duration = anim->State(clipName)->Length();
    for (float fPassed = Time().Delta(); fPassed <= duration; fPassed += Time().Delta()) co_await NextFrame();
    if (anim) anim->Stop();
}
