#include "Script/UI/Events/EventModeUI.h"

#include "Script/ClientGameData/AccountQueries.h"
#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/EventTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Cards/CardMenu.h"
#include "Script/UI/Events/ChestTooltip.h"
#include "Script/UI/Events/EventModeRules.h"
#include "Script/UI/Events/EventMode_Match.h"
#include "Script/UI/Events/EventMode_Reward.h"
#include "Script/UI/Framework/PopupCenterToast.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/MatchEnd/AfterMatch.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Notices/PopupNPC.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"

AFTER_MATCH(FullCount, EventModeUI)

using namespace ClientGameData;
using namespace Tcp::Session::Game;
using EventModeRules::MainButton;

namespace {

constexpr eLineupType EventLineup = eLineupType::EventMode_FullCount;
constexpr std::string_view LoseClip = "Lose", ReturnClip = "Return";  // of a life's icon

void TellEventEnded(Callback<> onConfirmed) {
    PopupManager::Instance()->Open_ForcePopupLocalization(PopupType::Type1_OneBtn,
                                                          eString::Event_BoxBoost_Desc_DiscountEnd,
                                                          eString::Mode_Lobby_Kick_Desc, std::move(onConfirmed));
}

void TellEntryClosed() {
    KXUIManager::Instance()->OpenUI<PopupCenterToast>()->Set(Extensions::Get(eString::Mode_Full_Bottom_BT_Close_Desc));
}

}  // namespace

// ---- coming and going

void EventModeUI::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_lobby_01);
    m_event = Model<EventMode>().CurEventMode();
    if (!m_event || m_event->started_at > ServerTime()) {  // after a reconnection the schedule holds the next event
        OnClick_Back();
        return TellEventEnded({});
    }
    m_lastEntry = Model<EventMode>().GetEndAt_EnterBattle();
    Model<EventMode>().AddHandler_FinishEventMode(Call<&EventModeUI::OnFinishEvent>(this));
    Model<EventMode>().SetEventModeData(m_event->event_idn, Call<&EventModeUI::Init>(this));
}

void EventModeUI::OutFocus(bool isHide) {
    GameDataManager::RemoveOwner(this);
    Go_Info->SetActive(false);
    BaseUI::OutFocus(isHide);
}

void EventModeUI::Hide() {
    BaseUI::Hide();
    Lobby::OpenIfNoneIsLeft();
}

void EventModeUI::OnFinishEvent(const std::vector<int>& events) {
    if (Contains(events, m_event->event_idn)) TellEventEnded(Call<&EventModeUI::OnClick_Back>(this));
}

// The currency bar appears in the description's place while it counts a gain.
void EventModeUI::OnLate() { Go_ModeDesc->SetActive(!KXUIManager::Instance()->IsActive<MoneyUI>()); }

// ---- the track

void EventModeUI::Init() {
    m_progress = Model<EventMode>().CurEventModeData();
    if (!Active() || !m_progress) return;
    mList_RewardUI.clear();
    m_shelf->Fill<EventMode_Reward>(m_event->rewards.size(), [this](EventMode_Reward& step, size_t i) {
        step.Set(*m_event, i, Call<&EventModeUI::OnRewardInfo>(this));
        mList_RewardUI.emplace_back(&step);
    });
    Refresh_Progress();
    const size_t reached = EventModeRules::StepsReached(*m_event, m_progress->success_count);
    if (!mList_RewardUI.empty()) m_shelf->ScrollTo(mList_RewardUI[std::max<size_t>(reached, 1) - 1]->Object());
    Model<EventMode>().AddHandler_GetReward(Call<&EventModeUI::OnGetReward>(this));
    GameDataManager::AddHandle<EventMode>(Call<&EventModeUI::Refresh_Progress>(this));
    Model<EventMode>().UpdateAlram();
}

void EventModeUI::Refresh_Progress() {
    Label_WinCount->SetText(std::to_string(m_progress->success_count));
    ShowLives();
    m_winAnimation.Stop();
    if (const int added = Model<EventMode>().UpdatePrevWinCount(); added > 0) {
        m_winAnimation = Start(CoUpdate_Win(added));
    } else {
        Update_RewardProgress(m_progress->success_count);
    }
    RefreshBanPlayer();
    Update_RemainTime();
}

void EventModeUI::Update_RewardProgress(int sucessCount) {
    const size_t target = EventModeRules::StepsReached(*m_event, sucessCount);
    for (size_t i = 0; i < mList_RewardUI.size(); ++i)
        mList_RewardUI[i]->Show(sucessCount, m_progress->reward_state, i == target);
    ShowRail(EventModeRules::RailLength(*m_event, sucessCount));
}

void EventModeUI::ShowRail(float length) {
    for (size_t i = 0; i < mList_RewardUI.size(); ++i) mList_RewardUI[i]->SetRail(length - static_cast<float>(i));
}

Routine<> EventModeUI::CoUpdate_Win(int addedWinCount) {
    constexpr float Seconds = 1;
    const int wins = m_progress->success_count, before = wins - addedWinCount;
    const float from = EventModeRules::RailLength(*m_event, before), to = EventModeRules::RailLength(*m_event, wins);
    Update_RewardProgress(before);
    Single::Sound()->PlaySoundEffect_OneShot(eSoundID::Soundeffect_eventmode_gauge, &Object());
    for (float part = 0; part < 1; part += Time().Delta() / Seconds) {
        ShowRail(std::lerp(from, to, part));
        co_await NextFrame();
    }
    Update_RewardProgress(wins);
}

void EventModeUI::OnRewardInfo(eChestType chestType, Vec3 position) {
    mChestContent->ShowAt(ChestTooltip::ChestOf(chestType), position);
}

// ---- lives, banned players and time

void EventModeUI::ShowLives() {
    const int justLost = Model<EventMode>().IsPlayLoseAni() ? m_progress->failed_count - 1 : -1;
    for (int i = 0; i < std::ssize(List_LoseCount); ++i) {
        KeyMotion& life = *List_LoseCount[static_cast<size_t>(i)];
        life.Object().SetActive(i < m_event->life_count);
        life.Play(i < m_progress->failed_count ? LoseClip : ReturnClip);
        if (i != justLost) life.Finish();
    }
}

void EventModeUI::RefreshBanPlayer() {
    const EventModeTable& table = TableOf<EventModeTable>();
    const std::vector<std::string> names = table.GetBannedPlayerList(EventLineup);
    const auto lineup = Model<LineUpInfo>().GetLineup(EventLineup);
    mIsBanPlayer = lineup && IsBanPlayer(EventLineup, *lineup);
    KXUtil::Log("RefreshBanPlayer {0}", mIsBanPlayer);
    Go_BannedList->SetActive(!names.empty());
    Label_BannedList->SetText(Join(names, ", "));
    Go_NoticeBannedPlayer->SetActive(mIsBanPlayer);
    Go_GuideBannedPlayer->SetActive(false);
    Go_BanInfo->SetActive(false);
}

// Counts down to the last entry, and then to the event's end.
void EventModeUI::Update_RemainTime() {
    ShowMainButton();
    const DateTime next = ServerTime() < m_lastEntry ? m_lastEntry : m_event->ended_at;
    if (ServerTime() < next) {
        m_ends->Play(next, Call<&EventModeUI::Update_RemainTime>(this));
    } else {
        m_ends->Label_Time->SetText(Extensions::Get(eString::Event_BoxBoost_Desc_DiscountEnd));
    }
}

void EventModeUI::ShowMainButton() {
    const MainButton shown = EventModeRules::MainButtonFor({.losses = m_progress->failed_count,
                                                            .lives = m_event->life_count,
                                                            .hasBannedPlayer = mIsBanPlayer,
                                                            .isClosed = m_lastEntry <= ServerTime()});
    Button_Play->Object().SetActive(shown == MainButton::Play);
    Button_Retry->Object().SetActive(shown == MainButton::Retry);
    Button_Disable->SetActive(shown == MainButton::Disabled);
    OfferPrice{eGoodsType::GEM, ResetPrice()}.ShowOn(*Button_Retry);
}

// ---- the buttons

void EventModeUI::OnClick_Play() {
    if (!m_entering.Running()) m_entering = Run(EnterSearch(this));
}

Routine<> EventModeUI::EnterSearch(Ref<EventModeUI> screen) {
    if (co_await PopupNPC::CheckMaintenance() == PopupNPC::eReturnType::Cancel) co_return;
    if (screen && screen->IsOpen()) KXUIManager::Instance()->OpenUI<EventMode_Match>()->Show();
}

void EventModeUI::OnClick_Disable() { mIsBanPlayer ? Go_GuideBannedPlayer->SetActive(true) : TellEntryClosed(); }

void EventModeUI::OnClick_CardMenu() {
    KXUIManager::Instance()->OpenUI<CardMenu>()->Set(CardMenu::eKind::EventMode_FullCount);
}

// ---- new lives for gems

int64_t EventModeUI::ResetPrice() const {
    return EventResetPrice(GameConfig::EventModeFailedResetDefault(), GameConfig::EventModeFailedResetLoop(),
                           m_progress->reset_count);
}

void EventModeUI::OnClick_ResetCount() {
    if (m_lastEntry <= ServerTime()) return TellEntryClosed();
    if (m_progress->failed_count < m_event->life_count) return;  // paid already; the icons are still running back
    if (!ServerInfo::Instance()->Check_EnoughMoney(eGoodsType::GEM, static_cast<double>(ResetPrice()),
                                                   ServerInfo::OnLack::OfferShop))
        return;
    KXUIManager::Instance()->OpenUI<PopupBuySomething>()->Open_Popup_Buy_OnlyMessage(
        eGoodsType::GEM, ResetPrice(), Extensions::Get(eString::Mode_Full_Lose_Popup_Title),
        Extensions::Get(eString::Mode_Full_Lose_Popup_Desc), Call<&EventModeUI::ResetLoseCount>(this));
}

void EventModeUI::ResetLoseCount() {
    EventModeFailedCountReset request;
    request.event_idn = m_event->event_idn;
    const auto apply = [progress = m_progress](const EventModeFailedCountResetAck& answer) {
        Model<Goods>().SetGoodsData(answer.result_goods, true);
        progress->failed_count = 0;
        ++progress->reset_count;
    };
    Purchases::Buy<EventModeFailedCountResetAck>({.price = {eGoodsType::GEM, ResetPrice()},
                                                  .endsAt = m_lastEntry,
                                                  .onBought = Call<&EventModeUI::OnLivesRestored>(this)},
                                                 {Purchases::Request(request), apply});
}

void EventModeUI::OnLivesRestored() {
    if (Active()) Start(CoUpdate_ResetLoseCount());
}

Routine<> EventModeUI::CoUpdate_ResetLoseCount() {
    const auto isMoving = [](const Ref<KeyMotion>& life) { return life->Active() && life->Playing(); };
    for (const auto& life : List_LoseCount) life->Play(ReturnClip);
    while (std::ranges::any_of(List_LoseCount, isMoving)) co_await NextFrame();
    Refresh_Progress();
}

DESCRIBE(EventModeUI)
