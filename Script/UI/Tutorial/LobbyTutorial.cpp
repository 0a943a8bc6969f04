#include "Script/UI/Tutorial/LobbyTutorial.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Tutorial/TutorialMatch.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Account.h"
#include "Script/UI/Cards/CardMenu.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_SelectPlayerCard.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Framework/WaitingNetwork.h"
#include "Script/UI/Kit/Spotlight.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Rewards/LobbyRewardBoxes.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace {

using enum eTutorialStep;

constexpr int NewCard = LobbyTutorial::Cards_01_select_PlayerCardID_collect;
constexpr int OldCard = LobbyTutorial::Cards_01_select_PlayerCardID_lineup;
constexpr float RewardsOpenSeconds = 1.5f;  // from the emptied slot to the reward sequence, at the most

// ---- the screens that it works. Each is none while it isn't in front.

template<class T> T* InFront() {
    return KXUIManager::Instance()->IsActive<T>() ? KXUIManager::Instance()->GetUI<T>() : nullptr;
}

LobbyRewardBox* Chest() {
    const Lobby* lobby = Lobby::InFront();
    return lobby ? lobby->m_LobbyRewardBoxes->list_LobbyRewardBox.front().Get() : nullptr;
}

bool ChestIs(eSlotState state) { return Chest() && Chest()->State() == state; }
bool MenuIs(CardMenu::eState state) { return InFront<CardMenu>() && InFront<CardMenu>()->State() == state; }
bool ShowsRewards() { return InFront<Reward_Boxes_Temp>() != nullptr; }

// ---- what it points at

const SceneObject* ObjectOf(const Component* part) { return part ? &part->Object() : nullptr; }
const SceneObject* AtChest() { return ObjectOf(Chest()); }
const SceneObject* AtCardsDoor() { return LobbyUISet::InFront() ? LobbyUISet::InFront()->cardsDoor.Get() : nullptr; }
const SceneObject* AtPlayButton() { return LobbyUISet::InFront() ? LobbyUISet::InFront()->playButton.Get() : nullptr; }
const SceneObject* AtLeaveKey() { return InFront<CardMenu>() ? ObjectOf(InFront<CardMenu>()->m_leave) : nullptr; }

template<int Card> const SceneObject* AtCard() {
    return InFront<CardMenu>() ? ObjectOf(InFront<CardMenu>()->FindCard(Card)) : nullptr;
}

const SceneObject* AtReplaceButton() {
    const Control_SelectPlayerCard* menu = InFront<CardMenu>() ? InFront<CardMenu>()->SelectionMenu() : nullptr;
    return menu ? menu->m_replace.Get() : nullptr;
}

// ---- what a touch does

void TapChest() {
    if (Chest()) Chest()->OnClick_Box();
}

template<class Screen, auto Action, auto... Arguments> void Do() {
    if (Screen* screen = InFront<Screen>()) (screen->*Action)(Arguments...);
}

struct Stop {
    eTutorialStep step;
    std::string_view text = {};                // none: the screen below is not dimmed
    const SceneObject* (*target)() = nullptr;  // none: a touch anywhere counts
    void (*touch)() = nullptr;
    bool (*isOver)(float seconds) = nullptr;  // none: it ends with the touch
    std::string_view event = {};              // reported when the stop is entered
    void (*enter)() = nullptr;
};

constexpr bool AtOnce(float) { return true; }

// clang-format off
constexpr Stop Stops[] = {
    {a01_TalkAbout_BoxOpen, "Tutorial_NPC_01"},
    {a01_TalkAbout_BoxOpen, "Tutorial_NPC_02"},
    {a02_oT_boxstart, "Tutorial_NPC_03", AtChest, TapChest, [](float) { return !ChestIs(eSlotState::Startable); }},
    {.step = a03_Waiting_BoxOpen, .isOver = AtOnce, .event = "oT_boxstart"},
    {a04_oT_boxopen, "Tutorial_NPC_04", AtChest, nullptr, [](float) { return !ChestIs(eSlotState::Unlocking); }},
    {a04_oT_boxopen, "Tutorial_NPC_05", AtChest, TapChest,
     [](float) { return ShowsRewards() || ChestIs(eSlotState::Empty); }},
    {.step = a05_Fire_BoxOpen, .isOver = [](float seconds) { return ShowsRewards() || seconds > RewardsOpenSeconds; },
     .event = "oT_boxopen"},
    {.step = a06_oT_reward, .touch = Do<Reward_Boxes_Temp, &Reward_Boxes_Temp::OnClick_Tab>,
     .isOver = [](float) { return !ShowsRewards(); }},
    {.step = a09_TalkAbout_NewPlayer, .isOver = AtOnce, .event = "oT_reward"},
    {a10_TalkAbout_PlayerChange, "Tutorial_NPC_06"},
    {a11_oT_cardmenu, "Tutorial_NPC_07", AtCardsDoor, Do<Lobby, &Lobby::OnClick_Player>},
    {.step = a12_TalkAbout_PlayerCardPos, .text = "Tutorial_NPC_08", .event = "oT_cardmenu",
     .enter = Do<CardMenu, &CardMenu::ScrollToCard, NewCard>},
    {a13_CardSelect, "Tutorial_Lobby_Select", AtCard<NewCard>,
     Do<CardMenu, &CardMenu::Set_TutorialSelectCard, NewCard, false>},
    {a14_oT_cardchange, "Tutorial_Lobby_Replace", AtReplaceButton, Do<CardMenu, &CardMenu::OnClick_Repleace>},
    {.step = a15_CardSelectintoLineup, .text = "Tutorial_Lobby_Place", .target = AtCard<OldCard>,
     .touch = Do<CardMenu, &CardMenu::Set_TutorialSelectCard, OldCard, true>, .event = "oT_cardchange"},
    {.step = a16_oT_end, .isOver = [](float) { return MenuIs(CardMenu::eState::None) || !InFront<CardMenu>(); },
     .event = "af_tutorial_Lineup"},
    {a17_TalkAbout_PlayButton, "Tutorial_Lobby_Leave", AtLeaveKey, Do<CardMenu, &CardMenu::OnClick_Back>,
     [](float) { return !InFront<CardMenu>(); }},
    {a18_Play_01_start, "Tutorial_NPC_09", AtPlayButton},
    {.step = a19_Play_01_start2, .isOver = AtOnce, .event = "af_tutorial_completion",
     .enter = Do<Lobby, &Lobby::OnClick_PvP>},
};
// clang-format on

// The steps after which the account has changed; the others are worked out again at the next start.
bool IsSent(eTutorialStep step) {
    constexpr eTutorialStep Sent[] = {a02_oT_boxstart, a04_oT_boxopen, a05_Fire_BoxOpen, a16_oT_end,
                                      a19_Play_01_start2};
    return std::ranges::count(Sent, step) > 0;
}

}  // namespace

void LobbyTutorial::Set_TutorialStep(eTutorialStep step) {
    const auto first = std::ranges::find_if(Stops, [step](const Stop& stop) { return stop.step >= step; });
    Enter(static_cast<size_t>(first - std::begin(Stops)));
}

eTutorialStep LobbyTutorial::Step() const { return Stops[m_stop].step; }

void LobbyTutorial::Enter(size_t index) {
    if (index >= std::size(Stops)) return Hide();
    const bool isNewStep = index == 0 || Stops[index - 1].step != Stops[index].step;
    const Stop& stop = Stops[m_stop = index];
    m_seconds = 0;
    if (isNewStep) KXUtil::Log("Co_NextStepProcess :: {0}", stop.step);
    if (isNewStep && IsSent(stop.step)) SendTutorialProgress(stop.step);
    ClientGameData::GameDataManager::StoredAnswer().user_info->TutorialProgress = static_cast<int>(stop.step);
    if (!stop.event.empty()) Platform::Analytics::SendEvent(stop.event);
    if (stop.enter) stop.enter();
    if (stop.isOver && stop.isOver(0)) return Enter(index + 1);
    text->SetText(stop.text.empty() ? "" : KFSLocalization::Get(stop.text));
    Present();
}

void LobbyTutorial::OnFrame() {
    m_seconds += Time().UnscaledDelta();
    const Stop& stop = Stops[m_stop];
    if (stop.isOver && stop.isOver(m_seconds)) return Enter(m_stop + 1);
    Present();
}

// The umpire stands in the half of the screen that the hole leaves free.
void LobbyTutorial::Present() {
    const Stop& stop = Stops[m_stop];
    const SceneObject* target = stop.target ? stop.target() : nullptr;
    m_goBlockTouch->Object().SetActive(!stop.text.empty());
    m_goBlockTouch->PointAt(target);
    page->SetActive(!target);
    talk->SetActive(!stop.text.empty());
    goOn->SetActive(!stop.text.empty() && !stop.target);

    constexpr float Aside = 330;  // units from the middle
    const auto hole = m_goBlockTouch->Hole();
    const float x = !hole ? 0 : hole->x + hole->width / 2 > 0 ? -Aside : Aside;
    talk->place.SetLocalPosition({x, talk->place.LocalPosition().y, 0});
}

void LobbyTutorial::OnClick_ScreenTouch() {
    const Stop& stop = Stops[m_stop];
    if (stop.touch) stop.touch();
    if (!stop.isOver) Enter(m_stop + 1);
}

void LobbyTutorial::OnClick_Skip() {
    constexpr float DoubleClick = 0.5f;  // seconds: its second half was meant for what stood there before
    if (m_seconds < DoubleClick) return;
    PopupManager::Instance()->Open_PopupLocalization(PopupType::Type2_TwoBtn, eString::Ingame_TutorialSkip_Title,
                                                     eString::Ingame_TutorialSkip, ::Call<&LobbyTutorial::Skip>(this));
}

void LobbyTutorial::Skip() {
    if (!IsOpen()) return;
    WaitingNetwork::Active(false);
    Platform::Analytics::SendEvent("iT_skip");
    SendTutorialProgress(a99_iT_skip);
    Hide();
}

DESCRIBE(LobbyTutorial)
SCREEN(
    LobbyTutorial, [] { KXUIManager::Instance()->OpenUI<Lobby>(); },
    [](LobbyTutorial& tutorial) { tutorial.Set_TutorialStep(a01_TalkAbout_BoxOpen); })
SCREEN_STATE(
    LobbyTutorial, door, [] { KXUIManager::Instance()->OpenUI<Lobby>(); },
    [](LobbyTutorial& tutorial) { tutorial.Set_TutorialStep(a11_oT_cardmenu); })
