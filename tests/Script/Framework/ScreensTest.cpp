// Screens that open over each other, popups that wait for answers, the back key, and what follows a failure.
#include "Script/Framework/Single.h"
#include "Script/Framework/UIPanel.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"
#include "Script/Records/Message.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/ExceptionHandler.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/WaitingNetwork.h"
#include "tests/Test.h"

namespace {

constexpr std::string_view Plain = "UI/Menu/Box";

struct Diary {
    std::string text;
};
std::string Read() { return std::exchange(Runtime::Current().Service<Diary>().text, {}); }

struct Noted : BaseUI {
    virtual const char* Name() const = 0;
    void Note(std::string_view what) const {
        Runtime::Current().Service<Diary>().text += std::string(Name()) + std::string(what) + " ";
    }
    void OnCreate() override {
        Object().Add<UIPanel>();
        BaseUI::OnCreate();
        Note("+");
    }
    void Focus(bool isNew) override {
        BaseUI::Focus(isNew);
        Note(isNew ? ":new" : ":back");
    }
    void OutFocus(bool isHide) override {
        BaseUI::OutFocus(isHide);
        Note(isHide ? ":hide" : ":cover");
    }
    void OnDestroy() override { Note("-"); }
};
struct Lobby : Noted {
    static constexpr UIInfoAttribute UIInfo{.Path = Plain, .IsCheckBackKey = true};
    const char* Name() const override { return "Lobby"; }
};
struct Cards : Noted {
    static constexpr UIInfoAttribute UIInfo{.Path = Plain, .IsCheckBackKey = true};
    const char* Name() const override { return "Cards"; }
};
struct Shop : Noted {
    static constexpr UIInfoAttribute UIInfo{.Path = Plain, .IsCheckBackKey = true};
    const char* Name() const override { return "Shop"; }
};
struct Chat : Noted {
    static constexpr UIInfoAttribute UIInfo{.Path = Plain, .UIType = eUIType::Modeless};
    const char* Name() const override { return "Chat"; }
};
struct Kept : Noted {
    static constexpr UIInfoAttribute UIInfo{.Path = Plain, .UIType = eUIType::DoModal, .IsDontDestroy = true};
    const char* Name() const override { return "Kept"; }
};
struct Prize : Noted {
    static constexpr UIInfoAttribute UIInfo{.Path = Plain, .HoldsBackKey = true};
    const char* Name() const override { return "Prize"; }
};
struct Confetti : Noted {
    static constexpr UIInfoAttribute UIInfo{.Path = Plain, .UIType = eUIType::Modeless, .HoldsBackKey = true};
    const char* Name() const override { return "Confetti"; }
};
struct Title : Noted {
    static constexpr UIInfoAttribute UIInfo{.Path = Plain};
    const char* Name() const override { return "Title"; }
};
struct Unbound : BaseUI {};
struct Lost : BaseUI {
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Nowhere"};
};

}  // namespace

TEST(Screens, MainOnesWaitBelowAndComeBack) {
    TestGame game;
    KXUIManager* ui = KXUIManager::Instance();
    Lobby* lobby = ui->OpenUI<Lobby>();
    EXPECT_EQ(Read(), "Lobby+ Lobby:new ");
    EXPECT_EQ(ui->OpenUI<Lobby>(), lobby);
    EXPECT_EQ(Read(), "");
    Cards* cards = ui->OpenUI<Cards>();
    EXPECT_EQ(Read(), "Cards+ Lobby:cover Cards:new ");
    EXPECT_EQ(ui->GetUI<Lobby>(), nullptr);
    EXPECT_FALSE(lobby->Object().ActiveSelf());
    ui->OpenUI<Shop>();
    Read();
    EXPECT_EQ(ui->OpenUI<Cards>(), cards);  // covered: it comes to the front and leaves its old place
    EXPECT_EQ(Read(), "Shop:cover Cards:new ");
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(Read(), "Cards:hide Shop:back ");
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(Read(), "Shop:hide Lobby:back ");
    EXPECT_EQ(ui->CurrentBaseUI(), lobby);
    game.errorsWanted = true;
    EXPECT_EQ(ui->OpenUI<Unbound>(), nullptr);
    EXPECT_EQ(ui->OpenUI<Lost>(), nullptr);
    EXPECT_EQ(ui->OpenUI("NoSuchScreen"), nullptr);
    EXPECT_EQ(ui->CurrentBaseUI(), lobby);
}

TEST(Screens, TheBackKeyWaitsForAllThatHoldItAndClosesNoCoveredOne) {
    TestGame game;
    KXUIManager* ui = KXUIManager::Instance();
    ui->OpenUI<Cards>();
    Prize* prize = ui->OpenUI<Prize>();
    ui->OpenUI<Confetti>()->Hide();
    Read();
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(Read(), "") << "the prize still holds it";
    Title* title = ui->OpenUI<Title>();
    Read();
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(Read(), "") << "only the cards, which are covered, would take it";
    title->Hide();
    prize->Hide();
    Read();
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(Read(), "Cards:hide ");
}

TEST(Screens, OthersLieAboveAndAreCleared) {
    TestGame game;
    KXUIManager* ui = KXUIManager::Instance();
    ui->OpenUI<Lobby>();
    ui->OpenUI<Kept>();
    Chat* chat = ui->OpenUI<Chat>(Vec3{1, 2, 3});
    EXPECT_EQ(chat->GetHighestPanelDepth(), 1000);
    EXPECT_EQ(ui->GetModelessUI(), std::vector<BaseUI*>{chat});
    const RoutineHandle wait = chat->Start(chat->WaitClose());
    Read();
    ui->ClearModeless();
    EXPECT_EQ(Read(), "Chat:hide ");
    EXPECT_FALSE(wait.Running());
    EXPECT_EQ(ui->OpenUI<Chat>(), chat);
    Read();
    ui->AllClearUI(false);
    EXPECT_EQ(Read(), "Chat:hide Lobby:hide Chat- Lobby- ");
    EXPECT_TRUE(ui->IsActive<Kept>());
}

TEST(Popups, OneWaitsForItsAnswer) {
    using enum PopupType;
    TestGame game;
    PopupManager* popups = PopupManager::Instance();
    EXPECT_FALSE(popups->Object().ActiveSelf());
    struct Case {
        PopupType showing, asked;
        bool isForced, isShown;
    };
    for (const Case& c : std::initializer_list<Case>{{Type2_TwoBtn, Type1_OneBtn, false, false},
                                                     {Type2_TwoBtn, Type4_Toast, false, false},
                                                     {Type2_TwoBtn, Type1_OneBtn, true, true},
                                                     {Type2_TwoBtn, Type5_ErrorMsg, false, true},
                                                     {Type5_ErrorMsg, Type5_ErrorMsg, false, false},
                                                     {Type4_Toast, Type1_OneBtn, false, true}}) {
        const Answer<bool> first = popups->Open_PopupAsync(c.showing, "title", "first");
        EXPECT_EQ(c.isForced ? popups->Open_ForcePopup(c.asked, "", "second")
                             : popups->Open_Popup(c.asked, "", "second"),
                  c.isShown);
        EXPECT_EQ(popups->m_pShown->strMsg, c.isShown ? "second" : "first");
        EXPECT_EQ(first.Done(), c.isShown);
        popups->OnClick_OK();
        EXPECT_EQ(*first.Value(), !c.isShown);
        EXPECT_FALSE(popups->Object().ActiveSelf());
    }

    int cancelled = 0;
    popups->Open_Popup(Type2_TwoBtn, "", "", {},
                       {nullptr, "cancel", [&] {
                            ++cancelled;
                            popups->Open_Popup_Toast("gone");  // it is closed before the answer runs
                        }});
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(cancelled, 1);
    EXPECT_TRUE(popups->IsOpenPopupType(Type4_Toast));
    game.Steps(100);
    EXPECT_FALSE(popups->m_pShown);
}

TEST(Popups, TheNetworkCoverHoldsUntilTheAnswer) {
    TestGame game;
    bool inFlight = true;
    WaitingNetwork::SetNetworking([&] { return inFlight; });
    WaitingNetwork::Active(true);
    WaitingNetwork::Active(false);
    game.Steps(5);
    EXPECT_TRUE(WaitingNetwork::IsBlock());
    inFlight = false;
    game.Steps(2);
    EXPECT_FALSE(WaitingNetwork::IsBlock());
}

TEST(Failures, StopTheGameUntilTheyAreRead) {
    TestGame game;
    game.exceptionsWanted = true;
    ExceptionHandler::Install();
    std::string reason;
    ServerInfo::Instance()->OnDisconnectAll.Add({nullptr, "test", [&](std::string_view text) { reason = text; }});
    PopupManager* popups = PopupManager::Instance();

    ExceptionHandler::SetServerException([] {
        Network::PacketError error;
        error.packet_name = "Tcp.Session.Game.PlayerLevelUp";
        error.message = "too few cards";
        return error;
    }());
    EXPECT_FALSE(ExceptionHandler::ShouldStop());
    game.Step();
    EXPECT_TRUE(ExceptionHandler::ShouldStop());
    const std::string shown = popups->m_pShown->strMsg;
    EXPECT_TRUE(shown.ends_with("\nTcp.Session.Game.PlayerLevelUp\ntoo few cards\nNormal")) << shown;
    ExceptionHandler::SetException("another one");
    game.Step();
    EXPECT_FALSE(popups->Open_ForcePopup(PopupType::Type1_OneBtn, "", "The event has ended"));
    EXPECT_EQ(popups->m_pShown->strMsg, shown);
    popups->OnClick_OK();
    EXPECT_FALSE(ExceptionHandler::ShouldStop());
    EXPECT_TRUE(Single::Scene()->IsCurrentScene(eSceneType::Login));
    EXPECT_NE(reason, "") << "the relay's old session would break off the next login";

    ExceptionHandler::SetException("a broken rule");
    game.Step();
    EXPECT_EQ(reason, "a broken rule");
    const auto isReport = [](const auto& entry) { return entry.name == "exception"; };
    EXPECT_EQ(std::ranges::count_if(Platform::AnalyticsSink::Instance().Entries(), isReport), 2);
    popups->OnClick_OK();
    EXPECT_TRUE(game.runtime.QuitAsked());
}
