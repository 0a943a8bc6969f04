#include "Script/UI/Quests/AchievementPopup.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace {

struct RewardWords {
    std::string name, description = {};
};

RewardWords WordsFor(const StaticData::sd_Achievement& step) {
    switch (step.RewardType) {
    case pe_ItemType::Uniform: return {Extensions::Get(eString::Package_Uniform_UnifromBody)};
    case pe_ItemType::Frame:
        return {Extensions::Get(eString::Profile_Info_Title_Frame), Extensions::Get(eString::Common_Frame_description)};
    case pe_ItemType::Icon:
        return {Extensions::Get(eString::Profile_Info_Title_Icon),
                Extensions::Get(eString::Common_Picture_description)};
    default:
        const bool hasName = step.RewardID == eGoodsType::GEM || step.RewardID == eGoodsType::GOLD;
        return {hasName ? KFSLocalization::GetGoods(step.RewardID) : std::string(NameOf(step.RewardID))};
    }
}

}  // namespace

void AchievementPopup::Set(const StaticData::sd_Achievement& step, bool canGet, const Sprite& icon,
                           Callback<bool> onHide) {
    OnHide = std::move(onHide);
    BackKeyManager::Instance()->Add_BackKeyAction(Call<&AchievementPopup::OnClick_Close>(this));
    Object().SetActive(true);
    const RewardWords words = WordsFor(step);
    sprite_reward->sprite = icon.sprite;
    sprite_achieveicon->sprite = step.Thumb;
    label_name->SetText(KFSLocalization::Get(step.AchieveID));
    label_goal->SetText(KFSLocalization::Get(step.AchieveID + "_description"));
    label_rewardname->SetText(Format("{0:n0} {1}", step.RewardCount, words.name));
    label_desc->SetText(words.description);
    go_completeEffect->SetActive(canGet);
    KXUtil::InActive_AllGameoObjects(gos_button, canGet ? 1 : 0);
}

void AchievementPopup::Close(bool isCollect) {
    if (!Object().ActiveSelf()) return;
    BackKeyManager::Instance()->Del_BackKeyAction(Call<&AchievementPopup::OnClick_Close>(this));
    Object().SetActive(false);
    std::exchange(OnHide, {})(isCollect);
}

DESCRIBE(AchievementPopup)
