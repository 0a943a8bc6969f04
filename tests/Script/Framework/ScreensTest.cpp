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
    std::string strText;
};
std::string Read() { return std::exchange(Runtime::Current().Service<Diary>().strText, {}); }

struct Noted : BaseUI {
    virtual const char* Name() const = 0;
    void Note(std::string_view strWhat) const {
        Runtime::Current().Service<Diary>().strText += std::string(Name()) + std::string(strWhat) + " ";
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
    KXUIManager* pUI = KXUIManager::Instance();
    Lobby* pLobby = pUI->OpenUI<Lobby>();
    EXPECT_EQ(Read(), "Lobby+ Lobby:new ");
    EXPECT_EQ(pUI->OpenUI<Lobby>(), pLobby);
    EXPECT_EQ(Read(), "");
    Cards* pCards = pUI->OpenUI<Cards>();
    EXPECT_EQ(Read(), "Cards+ Lobby:cover Cards:new ");
    EXPECT_EQ(pUI->GetUI<Lobby>(), nullptr);
    EXPECT_FALSE(pLobby->Object().ActiveSelf());
    pUI->OpenUI<Shop>();
    Read();
    EXPECT_EQ(pUI->OpenUI<Cards>(), pCards);  // covered: it comes to the front and leaves its old place
    EXPECT_EQ(Read(), "Shop:cover Cards:new ");
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(Read(), "Cards:hide Shop:back ");
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(Read(), "Shop:hide Lobby:back ");
    EXPECT_EQ(pUI->CurrentBaseUI(), pLobby);
    game.errorsWanted = true;
    EXPECT_EQ(pUI->OpenUI<Unbound>(), nullptr);
    EXPECT_EQ(pUI->OpenUI<Lost>(), nullptr);
    EXPECT_EQ(pUI->OpenUI("NoSuchScreen"), nullptr);
    EXPECT_EQ(pUI->CurrentBaseUI(), pLobby);
}

TEST(Screens, TheBackKeyWaitsForAllThatHoldItAndClosesNoCoveredOne) {
    TestGame game;
    KXUIManager* pUI = KXUIManager::Instance();
    pUI->OpenUI<Cards>();
    Prize* pPrize = pUI->OpenUI<Prize>();
    pUI->OpenUI<Confetti>()->Hide();
    Read();
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(Read(), "") << "the prize still holds it";
    Title* pTitle = pUI->OpenUI<Title>();
    Read();
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(Read(), "") << "only the cards, which are covered, would take it";
    pTitle->Hide();
    pPrize->Hide();
    Read();
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(Read(), "Cards:hide ");
}

TEST(Screens, OthersLieAboveAndAreCleared) {
    TestGame game;
    KXUIManager* pUI = KXUIManager::Instance();
    pUI->OpenUI<Lobby>();
    pUI->OpenUI<Kept>();
    Chat* pChat = pUI->OpenUI<Chat>(Vec3{1, 2, 3});
    EXPECT_EQ(pChat->GetHighestPanelDepth(), 1000);
    EXPECT_EQ(pUI->GetModelessUI(), std::vector<BaseUI*>{pChat});
    const RoutineHandle wait = pChat->Start(pChat->WaitClose());
    Read();
    pUI->ClearModeless();
    EXPECT_EQ(Read(), "Chat:hide ");
    EXPECT_FALSE(wait.Running());
    EXPECT_EQ(pUI->OpenUI<Chat>(), pChat);
    Read();
    pUI->AllClearUI(false);
    EXPECT_EQ(Read(), "Chat:hide Lobby:hide Chat- Lobby- ");
    EXPECT_TRUE(pUI->IsActive<Kept>());
}

TEST(Popups, OneWaitsForItsAnswer) {
    using enum PopupType;
    TestGame game;
    PopupManager* pPopup = PopupManager::Instance();
    EXPECT_FALSE(pPopup->Object().ActiveSelf());
    struct Case {
        PopupType eShowing, eAsked;
        bool bForce, bShown;
    };
    for (const Case& c : std::initializer_list<Case>{{Type2_TwoBtn, Type1_OneBtn, false, false},
                                                     {Type2_TwoBtn, Type4_Toast, false, false},
                                                     {Type2_TwoBtn, Type1_OneBtn, true, true},
                                                     {Type2_TwoBtn, Type5_ErrorMsg, false, true},
                                                     {Type5_ErrorMsg, Type5_ErrorMsg, false, false},
                                                     {Type4_Toast, Type1_OneBtn, false, true}}) {
        const Answer<bool> pFirst = pPopup->Open_PopupAsync(c.eShowing, "title", "first");
        EXPECT_EQ(c.bForce ? pPopup->Open_ForcePopup(c.eAsked, "", "second")
                           : pPopup->Open_Popup(c.eAsked, "", "second"),
                  c.bShown);
        EXPECT_EQ(pPopup->m_pShown->strMsg, c.bShown ? "second" : "first");
        EXPECT_EQ(pFirst.Done(), c.bShown);
        pPopup->OnClick_OK();
        EXPECT_EQ(*pFirst.Value(), !c.bShown);
        EXPECT_FALSE(pPopup->Object().ActiveSelf());
    }

    int iCancelled = 0;
    pPopup->Open_Popup(Type2_TwoBtn, "", "", {},
                       {nullptr, "cancel", [&] {
                            ++iCancelled;
                            pPopup->Open_Popup_Toast("gone");  // it is closed before the answer runs
                        }});
    BackKeyManager::Instance()->OnBackKey();
    EXPECT_EQ(iCancelled, 1);
    EXPECT_TRUE(pPopup->IsOpenPopupType(Type4_Toast));
    game.Steps(100);
    EXPECT_FALSE(pPopup->m_pShown);
}

TEST(Popups, TheNetworkCoverHoldsUntilTheAnswer) {
    TestGame game;
    bool bInFlight = true;
    WaitingNetwork::SetNetworking([&] { return bInFlight; });
    WaitingNetwork::Active(true);
    WaitingNetwork::Active(false);
    game.Steps(5);
    EXPECT_TRUE(WaitingNetwork::IsBlock());
    bInFlight = false;
    game.Steps(2);
    EXPECT_FALSE(WaitingNetwork::IsBlock());
}

TEST(Failures, StopTheGameUntilTheyAreRead) {
    TestGame game;
    game.exceptionsWanted = true;
    ExceptionHandler::Install();
    std::string strReason;
    ServerInfo::Instance()->OnDisconnectAll.Add({nullptr, "test", [&](std::string_view text) { strReason = text; }});
    PopupManager* pPopup = PopupManager::Instance();

    ExceptionHandler::SetServerException([] {
        Network::PacketError error;
        error.packet_name = "Tcp.Session.Game.PlayerLevelUp";
        error.message = "too few cards";
        return error;
    }());
    EXPECT_FALSE(ExceptionHandler::ShouldStop());
    game.Step();
    EXPECT_TRUE(ExceptionHandler::ShouldStop());
    const std::string strText = pPopup->m_pShown->strMsg;
    EXPECT_TRUE(strText.ends_with("\nTcp.Session.Game.PlayerLevelUp\ntoo few cards\nNormal")) << strText;
    ExceptionHandler::SetException("another one");
    game.Step();
    EXPECT_FALSE(pPopup->Open_ForcePopup(PopupType::Type1_OneBtn, "", "The event has ended"));
    EXPECT_EQ(pPopup->m_pShown->strMsg, strText);
    pPopup->OnClick_OK();
    EXPECT_FALSE(ExceptionHandler::ShouldStop());
    EXPECT_TRUE(Single::Scene()->IsCurrentScene(eSceneType::Login));
    EXPECT_NE(strReason, "") << "the relay's old session would break off the next login";

    ExceptionHandler::SetException("a broken rule");
    game.Step();
    EXPECT_EQ(strReason, "a broken rule");
    const auto isReport = [](const auto& entry) { return entry.name == "exception"; };
    EXPECT_EQ(std::ranges::count_if(Platform::AnalyticsSink::Instance().Entries(), isReport), 2);
    pPopup->OnClick_OK();
    EXPECT_TRUE(game.runtime.QuitAsked());
}
