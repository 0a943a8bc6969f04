#include "Script/UI/Quests/AchievementCard.h"

#include "Script/ClientGameData/Achievement.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Account.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rewards.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Kit/Ratio.h"
#include "Script/UI/Quests/AchievementPopup.h"
#include "Script/UI/Quests/AchievementUI.h"
#include "Script/UI/Uniforms/UniformInfoUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Tween.h"

using namespace ClientGameData;
using namespace PacketData;
using namespace Tcp::Session::Game;
using Step = AchievementChain::Step;

namespace {

struct TypeLook {
    std::string_view icon, land;
};
constexpr TypeLook TypeLooks[] = {{"achieve_out", "BoardLand.Day.Clear"},
                                  {"achieve_hitter", "BoardLand.Sunset.Clear"},
                                  {"achieve_pitcher", "BoardLand.Dusk.Clear"},
                                  {"achieve_def", "BoardLand.Night.Clear"}};

bool IsProfileItem(const Step& step) {
    return step.RewardType == pe_ItemType::Icon || step.RewardType == pe_ItemType::Frame;
}

// False for an answer about a step that has been taken already.
bool ApplyClaim(const Step& step, const AchievementCompleteAck& answer) {
    AchievementDataRequestAck& progress = Model<Achievement>().Data;
    if (FindRecord(progress.reward_data, &pd_AchievementRewardedData::achievement_idn, step.AchieveIDN)) return false;
    FindOrAdd(progress.reward_data, &pd_AchievementRewardedData::achievement_idn, step.AchieveIDN);
    for (const auto& count : answer.update_achievement)
        FindOrAdd(progress.count, &pd_AchievementCount::achievement_type, count->achievement_type)->achievement_count =
            count->achievement_count;
    if (IsProfileItem(step)) {
        const auto item = std::make_shared<pd_AppearanceWithType>();
        item->appearance_idn = step.RewardCardInt;
        item->appearance_type = step.RewardType;
        answer.result->add_appearance = {item};
    }
    KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::Default);
    Platform::Analytics::CustomEvent_Result(&answer);
    return true;
}

void OnFinish_GetReward() {
    if (auto* screen = KXUIManager::Instance()->GetUI<AchievementUI>()) screen->Set(Model<Achievement>().Data, true);
    AchievementUI::Set_Noti();
}

void Present(const Step& step, const KXUtil::Result& result, SceneObject* icon) {
    if (IsProfileItem(step) || step.RewardType == pe_ItemType::Uniform)
        return KXUtil::Play_PurchaseApperance(result, icon, {nullptr, "OnFinish_GetReward", OnFinish_GetReward});
    KXUtil::Play_PurchaseGoods(result, icon ? KXUtil::From(icon->place.Position()) : std::nullopt);
    OnFinish_GetReward();
}

}  // namespace

void AchievementCard::Set(AchievementChain chain, AchievementPopup& popup) {
    m_chain = std::move(chain);
    m_AchievementPopup = &popup;
    const Step& step = m_chain.Current();
    label_Title->SetText(KFSLocalization::Get(step.AchieveID));
    for (Label* goal : {label_goal, label_desc}) goal->SetText(KFSLocalization::Get(step.AchieveID + "_description"));
    label_progress->SetText(m_chain.IsComplete() ? Extensions::Get(eString::Common_Count_Max)
                                                 : Format("{0:n0}/{1:n0}", m_chain.counter, step.ConditionCount));
    slider_progress->SetValue(m_chain.IsComplete() ? 1 : Ratio(m_chain.counter, step.ConditionCount));
    sprite_icon->sprite = step.Thumb;
    if (const auto type = static_cast<size_t>(step.AchieveType); type < std::size(TypeLooks)) {
        sprite_aType->sprite = TypeLooks[type].icon;
        sprite_land->sprite = TypeLooks[type].land;
    }

    Set_RewardIcon();
    label_rewardAmount->SetText(Format("{0:n0}", step.RewardCount));
    SetLookIfAny(*rewardTile, m_chain.IsComplete() ? "Taken" : m_chain.IsClaimable() ? "Ready" : "Normal");
    go_UniformInfo->SetActive(step.RewardType == pe_ItemType::Uniform);
    ShowFace();
}

// The stars spring up one after the other.
void AchievementCard::ShowFace() {
    constexpr float ApartSeconds = 0.06f, SpringSeconds = 0.25f;
    KXUtil::InActive_AllGameoObjects(gos_child, 0);
    for (size_t i = 0; i < gos_activestar.size(); ++i) {
        SceneObject& star = *gos_activestar[i];
        star.SetActive(i < m_chain.taken);
        if (i >= m_chain.taken) continue;
        star.place.SetLocalScale({});
        ScaleTo(star, {1, 1, 1}, static_cast<float>(i) * ApartSeconds, SpringSeconds);
    }
}

void AchievementCard::Set_RewardIcon() {
    const Step& step = m_chain.Current();
    for (SceneObject* effect : std::vector(sprite_rewardicon->Object().Children())) Destroy(effect);  // of a frame
    if (step.RewardType == pe_ItemType::Uniform) {
        sprite_rewardicon->sprite = TableOf<UniformTable>().Get_UniformInfo(step.RewardCardInt)->spriteName;
    } else if (step.RewardType == pe_ItemType::Icon) {
        sprite_rewardicon->sprite = TableOf<ProfileTable>().Get_PicFrameSpriteName(step.RewardCardInt);
    } else if (step.RewardType == pe_ItemType::Frame) {
        KXUtil::Set_FrameSprite(TableOf<ProfileTable>().Get_ProfileData(step.RewardCardInt), sprite_rewardicon);
    } else {
        sprite_rewardicon->sprite = step.RewardIcon;
    }
}

void AchievementCard::OnClick_QuestionMark() {
    if (gos_child[0]->ActiveSelf()) return KXUtil::InActive_AllGameoObjects(gos_child, 1);
    ShowFace();
}

void AchievementCard::OnClick_GetReward() {
    m_AchievementPopup->Set(m_chain.Current(), IsCanGetReward(), *sprite_rewardicon,
                            Call<&AchievementCard::OnPopupClosed>(this));
}

void AchievementCard::OnClick_Uniform() {
    const auto& uniform = *TableOf<UniformTable>().Get_UniformInfo(m_chain.Current().RewardCardInt);
    UniformInfoUI& info = *KXUIManager::Instance()->OpenUI<UniformInfoUI>();
    info.Set_Info(uniform, "");
    info.SetPanelDepth(Object().GetUp<BaseUI>()->GetHighestPanelDepth() + 1);  // a main screen would lie below this one
}

void AchievementCard::OnPopupClosed(bool isCollect) {
    if (!isCollect) return;
    const Step& step = m_chain.Current();
    AchievementComplete request;
    request.achievement_idn = step.AchieveIDN;
    const Ref<SceneObject> icon = &sprite_rewardicon->Object();
    ServerInfo::C2S_SendSession(request, {.apply = [&step, icon](const AchievementCompleteAck& answer) {
                                    if (ApplyClaim(step, answer)) Present(step, answer.result, icon);
                                }});
}

DESCRIBE(AchievementCard)
