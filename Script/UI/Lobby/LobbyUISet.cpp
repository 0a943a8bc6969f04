/*
 * Fills the lobby's widgets from the models: the doors, the marks, the offers and the popup of
 * modes. Lobby::RefreshWidgets calls most of the setters, and the handlers added in OnEnable call
 * some of them again when a model changes, until OnDisable removes them. Setters that change a
 * side column have it laid out again, so that no gap stays. Offers that run out go through
 * ShowOffer, which takes its tile away by itself, while the event mode has a countdown coroutine
 * that Refresh_EventMode restarts.
 */
#include "Script/UI/Lobby/LobbyUISet.h"

#include "Script/ClientGameData/AD.h"
#include "Script/ClientGameData/Attendance.h"
#include "Script/ClientGameData/BundlePackage.h"
#include "Script/ClientGameData/ClientData_Shop.h"
#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/PiggyBank.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/ShopPromotion.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Ads/IronSourcePlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Records/Account.h"
#include "Script/Records/Events.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/Packages.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/Shop.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Banners/ShopBanner.h"
#include "Script/UI/Controls/ParkGround.h"
#include "Script/UI/Events/LinkedPromtionLobbyButton.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Kit/Ratio.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyGetCardEffect.h"
#include "Script/UI/Lobby/LobbyRules.h"
#include "Script/UI/Lobby/LobbyUserUI.h"
#include "Script/UI/Lobby/Lobby_TrophyGauge.h"
#include "Script/UI/Money/TrophyInfoController.h"
#include "Script/UI/Quests/QuestRules.h"
#include "Script/UI/Ranked/VexorLeagueLobbyButton.h"
#include "Script/UI/Shop/RunningOffers.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Tween.h"

using namespace ClientGameData;
using namespace PacketData;

namespace {

ConnectAck& Account() { return GameDataManager::StoredAnswer(); }

bool IsUnseenPackage(const std::shared_ptr<pd_ShopPackageItemInfo>& package) {
    // The key names the account as well, so that two accounts on one device keep separate marks:
    // account 12 and package 7 give ShopPackage_12_7. A value of 0 counts as not seen.
    const std::string seenKey = Format("ShopPackage_{0}_{1}", ServerInfo::Instance()->AccountIdx, package->package_idn);
    return IsInShop(*package) && ThePreferences().Int(seenKey) == 0;
}

bool HasShopNews() {
    const auto& daily = Account().daily_shop_infos;
    // The daily data and the free chest in it may each be missing, so both are checked before the
    // list is read.
    const bool hasFreeChest = daily && daily->free_chest_data && !daily->free_chest_data->chest_list.empty();
    return hasFreeChest || Model<ClientData_Shop>().IsEnableGetDailyItem() ||
           std::ranges::any_of(Account().package_infos, IsUnseenPackage);
}

// When the first bundle leaves the lobby; none when it doesn't show there.
std::optional<DateTime> BundleEnd() {
    const auto running = RunningBundles();
    // Only the first bundle decides. When it hides its icon the tile stays away, and later bundles
    // aren't tried.
    if (running.empty() || running.front()->isHideLobbyIcon()) return {};
    return running.front()->BundlePackageEndAt;
}

std::optional<DateTime> EndOf(const CustomPackage::Package& package) {
    return package ? std::optional(package->expired_at) : std::nullopt;
}

}  // namespace

LobbyUISet* LobbyUISet::InFront() {
    const Lobby* lobby = Lobby::InFront();
    return lobby ? lobby->m_LobbyUISet.Get() : nullptr;
}

// The lobby's Focus, which follows at once, fills the other widgets.
void LobbyUISet::OnCreate() {
    // Begins with the count from before the latest change; the lobby has the trophies shown later,
    // by ShowTrophies.
    m_TrophyInfoController->ShowCount(Model<SeasonInfo>().BeforeEloPoint);
    go_NoTouch->SetActive(false);
}

void LobbyUISet::OnEnable() {
    go_ModePopup->SetActive(false);
    Anim_Directing_UniformEmoji->SetActive(false);
    // The handlers added here last until OnDisable, whereas the lobby's own follow Focus and
    // OutFocus.
    GameDataManager::AddHandle<ShopPromotion>(Call<&LobbyUISet::OnChangeShopPromotionData>(this));
    GameDataManager::AddHandle<PiggyBank>(Call<&LobbyUISet::Set_PiggyBank>(this));
    GameDataManager::AddHandle<AD>(Call<&LobbyUISet::Set_RewardAD>(this));
    Model<Attendance>().AddHandler_ReceiveReward(
        {this, "Set_Attendance", [this](Attendance::Track) { Set_Attendance(); }});
    Model<EventMode>().AddHandler_FinishEventMode(Call<&LobbyUISet::OnFinishEventMode>(this));
    Model<PiggyBank>().AddHandler_OnTimeout(Call<&LobbyUISet::Set_PiggyBank>(this));
    // The gauge is the owner of this handler, which is why OnDisable removes a second owner.
    Model<SeasonInfo>().AddHandler_CalcurateSeason(
        Call<&Lobby_TrophyGauge::Set_WorldClassCalcurate>(trophyGauge.Get()));
    Model<CustomPackage>().AddHandler_TimeOver(Call<&LobbyUISet::TimeOver_CustomPackage>(this));
    // Handlers report only later changes, so the present state has to be read once here.
    OnChangeShopPromotionData();
    Refresh_EventMode();
    Directing_Appearance(ServerInfo::Instance()->NewItem());
}

void LobbyUISet::OnDisable() {
    GameDataManager::RemoveOwner(this);
    // The gauge may already be gone by now, so it is checked first.
    if (trophyGauge) GameDataManager::RemoveOwner(trophyGauge);
}

void LobbyUISet::Refresh_ProfileWithLobbyNick() {
    m_PlayerNickName->Set_Me();
    m_LobbyUserUI->Set();
}

// ---- the doors

void LobbyUISet::LayOutButtons() {
    layoutGroup_left_ButtonSet->Reposition();
    layoutGroup_right_ButtonSet->Reposition();
}

void LobbyUISet::Set_QuestUI() {
    const pd_QuestData& quests = QuestRules::Held();
    sprite_questBox->sprite = KXUtil::Get_BoxSpriteName(quests.reward_chest_type);
    // With 30 medals out of 40 needed this is 0.75. From 1 upward the door looks ready even if no
    // quest is complete.
    const float medals = Ratio(Model<Goods>().GetGoodsValue(eGoodsType::QUEST), quests.need_medal);
    slider_quest->SetValue(medals);

    int complete = 0, news = 0;
    for (const auto& slot : quests.slots) {
        complete += QuestRules::IsComplete(*slot);
        // A complete quest stays news even when it has been seen. One complete slot, one unseen
        // and one seen but unfinished give complete 1 and news 2.
        news += QuestRules::IsComplete(*slot) || !QuestRules::IsSeen(*slot);
    }
    questLooks->Set(complete > 0 || medals >= 1 ? "Ready" : "Normal");
    label_newQuest->SetText(std::to_string(news));
    // The label's parent is switched and not the label alone, so that no empty badge stays behind
    // at zero.
    label_newQuest->Object().Parent()->SetActive(news > 0);
}

bool LobbyUISet::HasCardNews() {
    ServerInfo& session = *ServerInfo::Instance();
    return Model<PlayersBaseInfo>().IsNewCard() || session.IsEnableReward_GrowthFundLevel() ||
           session.NewItem().IsAlramUniform() || session.NewItem().IsAlramEmoji();
}

void LobbyUISet::Set_AlarmUI() {
    // Some of the marks depend on the answer to the login. Until it is there they are left as they
    // are.
    if (!ServerInfo::Instance()->m_ConnectAck) return;
    alarm_lineup->SetActive(HasCardNews());
    alarm_mode->SetActive(Model<EventMode>().AlramNewEvnetMode());
    // Copies the mark that has just been set, so that the two agree. ActiveSelf is asked because a
    // hidden parent must not change the result.
    go_AlramEventMode->SetActive(alarm_mode->ActiveSelf());
    alarm_shop->SetActive(HasShopNews());
}

void LobbyUISet::Set_RewardAD() {
    const auto* videos = Platform::PlatformManager::Find<Platform::IronSourcePlatform>();
    const auto& ladder = Model<AD>().Data;
    // Without the advert platform, or while it isn't enabled, there is no button at all. Once the
    // rewards have been received it stays but is disabled.
    button_AD->Object().SetActive(videos && videos->IsEnable());
    const bool isDone = ladder && ladder->progress_state == eOutGameAdsStatusType::Ads_Received;
    button_AD->SetState(isDone ? ButtonState::Disabled : ButtonState::Normal);
    LayOutButtons();
}

void LobbyUISet::Set_GiftBox() {
    // Any notice other than None shows the box, but only Gift shows it full.
    go_GiftBox->SetActive(Account().is_gift_notify != GiftNotiType::None);
    go_FullGiftBox->SetActive(Account().is_gift_notify == GiftNotiType::Gift);
    LayOutButtons();
}

void LobbyUISet::Set_Attendance() {
    const auto& record = Model<Attendance>().pd_Attendance;
    // The record may be missing, so it is checked before it is dereferenced.
    go_Attendance->SetActive(GameConfig::AttendanceAcitve() && record && LobbyRules::HasAttendanceDoor(*record));
    LayOutButtons();
}

void LobbyUISet::SetClubButton() {
    const pd_UserInfo& user = Model<UserInfo>().Data();
    const bool isLocked = user.UserLevel < GameConfig::ClubUserMinLevel();
    // The level counts first: below the minimum the door is locked even for someone who belongs to
    // a club.
    const bool isMember = !isLocked && user.ClubActive && Model<ClubGroup>().IsJoin();
    anim_Unlock->SetActive(!isLocked && !user.ClubActive);

    const ClubLeague& league = Model<ClubLeague>();
    clubLooks->Set(isLocked   ? "Locked"
                   : isMember ? LobbyRules::ClubDoorLook({.state = league.State,
                                                          .hasReward = league.IsReward(),
                                                          .isEntered = league.IsJoinLeague(),
                                                          .mayPlay = league.MayPlay()})
                              : "Default");
    const Club& club = Model<Club>();
    const bool mayAskForCards = club.m_ResetCardRequestTime <= ServerInfo::ServerTime();
    // A member has news when players ask to join or when he may ask for cards again, which
    // includes the very moment of the reset. For others an invitation is news.
    const bool hasNews =
        isMember ? !club.List_JoinRequestUser.empty() || mayAskForCards : !club.List_ClubInivted.empty();
    // Needs the club to be active, whereas anim_Unlock needs it not to be, so the two never show
    // together.
    alram_Club->SetActive(!isLocked && user.ClubActive && hasNews);
    ShowClubLeagueOpening();
}

void LobbyUISet::ShowClubLeagueOpening() {
    const ClubLeague& league = Model<ClubLeague>();
    // The model gives a span but the tile needs a point in time: at 12:00 with two hours left the
    // tile runs until 14:00. In any state but Close it gets no end and disappears.
    const DateTime opening = ServerInfo::ServerTime() + league.RemainTime_NextState();
    ShowOffer(*go_TimeClubLeagueOpen, league.State == eClubLeagueState::Close ? std::optional(opening) : std::nullopt);
}

// ---- the marks

void LobbyUISet::Set_TroophyBoost() {
    const int boostedWins = Model<SeasonInfo>().TrophyBoostCount;
    go_TrophyBoost->SetActive(boostedWins > 0);
    label_TrophyBoost->SetText(Format("X{0}", boostedWins));
}

void LobbyUISet::Set_NewLevelBoosting() { go_NewLevelBoost->SetActive(Model<PlayersBoost>().IsNewLevelBoost()); }
void LobbyUISet::Set_SeasonPass() { newSeasonPass->SetActive(true); }
void LobbyUISet::OnChangeShopPromotionData() { go_shopPromotion->SetActive(Model<ShopPromotion>().ExistPromotion()); }

// ---- the offers

// Shows the tile with the time that is left, and takes it away when that has run out.
void LobbyUISet::ShowOffer(TimerUI& offer, std::optional<DateTime> until) {
    // An end that equals the present moment has already run out.
    const bool runs = until && *until > ServerInfo::ServerTime();
    offer.Object().SetActive(runs);
    // At the end the timer calls this function again without a time, which takes the hiding branch
    // without asking the clock again. The callback holds the tile by reference, so the tile must
    // live as long as its timer.
    if (runs) offer.Play(*until, {this, "OfferEnded", [this, &offer] { ShowOffer(offer, {}); }});
    LayOutButtons();
}

void LobbyUISet::Set_PiggyBank() {
    const PiggyBank& bank = Model<PiggyBank>();
    ShowOffer(*button_PiggyBank, bank.m_Data ? std::optional(bank.m_Data->expired_time) : std::nullopt);
    // ShowOffer has already hidden the tile by now, so its contents can stay as they are.
    if (!bank.m_Data) return;
    go_PiggyBankMax->SetActive(bank.IsMax());
    slider_PiggyBank->Object().SetActive(!bank.IsMax());
    // A bank with 50 of 200 points fills a quarter of the bar. When it is full the mark above
    // stands in the bar's place.
    slider_PiggyBank->SetValue(Ratio(bank.m_Data->current_charge_point, bank.m_Data->total_charge_point));
}

void LobbyUISet::Set_BundlePackage() { ShowOffer(*go_BundlePackage, BundleEnd()); }

void LobbyUISet::Set_CustomPackage() {
    KXUtil::Log("Set_CustomPackage");
    // A package that isn't there gives no end, and its tile is taken away; the two kinds don't
    // affect each other.
    ShowOffer(*go_CustomPackageUnlock, EndOf(Model<CustomPackage>().GetFirstUnlock()));
    ShowOffer(*go_CustomPackageLevel, EndOf(Model<CustomPackage>().GetFirstLevel()));
}

void LobbyUISet::TimeOver_CustomPackage(int64_t customSeq) {
    // Draws the tiles anew only for a package that the model still holds.
    if (Model<CustomPackage>().Get(customSeq)) Set_CustomPackage();
}

// ---- the other modes

void LobbyUISet::OnClick_ModePopup() {
    // Keeps a second tap from restarting the animation and adding the back-key action twice. It
    // also covers the closing animation, during which the popup is still active.
    if (go_ModePopup->ActiveSelf()) return;
    // The marks and the event button are brought up to date before the popup appears, so that no
    // old state is seen.
    Set_AlarmUI();
    Refresh_EventMode();
    go_ModePopup->SetActive(true);
    anim_Mode->Reset();
    anim_Mode->PlayForward();
    BackKeyManager::Instance()->Add_BackKeyAction(Call<&LobbyUISet::HideModePopup>(this));
}

void LobbyUISet::HideModePopup() {
    BackKeyManager::Instance()->Del_BackKeyAction(Call<&LobbyUISet::HideModePopup>(this));
    // The popup isn't switched off here, or its closing animation couldn't be seen;
    // OnModePopupMoved does that. Callers needn't know whether it is open, since a hidden one
    // plays nothing.
    if (go_ModePopup->ActiveInTree()) anim_Mode->PlayBackward();
}

// Serves both directions: after playing forward the popup stays on, after playing backward it is
// switched off.
void LobbyUISet::OnModePopupMoved() { go_ModePopup->SetActive(anim_Mode->bForward); }

void LobbyUISet::Refresh_EventMode() {
    // Must come first, or each refresh would leave another countdown writing to the same label.
    Coroutine_EventModeTimer.Stop();
    const bool isOpen = LobbyRules::IsEventModeOpen(Model<EventMode>().CurEventMode().get(),
                                                    Model<UserInfo>().Data().UserLevel, ServerInfo::ServerTime());
    button_ModeEvent->SetActive(isOpen);
    go_EventModeTime->SetActive(isOpen);
    // The event button may have come or gone, so the grid is arranged anew.
    grid_ModePopup->Reposition();
    if (isOpen) Coroutine_EventModeTimer = Start(CountDownEventMode());
}

void LobbyUISet::OnFinishEventMode(const std::vector<int>& /*events*/) {
    Refresh_EventMode();
    Set_AlarmUI();
}

// The event takes no more entries for a while before its end.
Routine<> LobbyUISet::CountDownEventMode() {
    constexpr float StepSeconds = 0.3f;
    // The event is fetched again at each step, so the loop also ends when the model no longer has
    // one.
    while (const auto event = Model<EventMode>().CurEventMode()) {
        const DateTime now = ServerInfo::ServerTime(), lastEntry = Model<EventMode>().GetEndAt_EnterBattle();
        if (now >= event->ended_at) break;
        // If entry closes at 11:50 and the event ends at 12:00, the label counts down to 11:50,
        // then shows the closing text until the loop ends at 12:00.
        label_EventModeTime->SetText(now < lastEntry ? KXUtil::GetTimeSpanTwo(lastEntry - now)
                                                     : Extensions::Get(eString::Common_Info_End));
        co_await Seconds(StepSeconds);
    }
    // Takes away only the clock; the button is left to Refresh_EventMode, which OnFinishEventMode
    // calls.
    go_EventModeTime->SetActive(false);
}

DESCRIBE(LobbyUISet)
