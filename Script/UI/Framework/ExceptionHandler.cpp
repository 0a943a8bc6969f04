#include "Script/UI/Framework/ExceptionHandler.h"

#include <stdexcept>

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Session/ServerInfo.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/PopupManager.h"

DESCRIBE(ExceptionHandler)

namespace {

// The name under which a refused request is logged.
constexpr std::pair<std::string_view, std::string_view> Kinds[] = {
    {"Tcp.Session.Game.QuestSlotComplete", "Exception_QuestComplete"},
    {"Tcp.Session.Game.QuestRewardChestComplete", "Exception_QuestChestComplete"},
    {"Tcp.Session.Game.OutGameAdsProgressComplete", "Exception_OutGameAD"},
    {"Tcp.Session.Game.RewardSlotStart", "Exception_RewardSlotStart"},
    {"Tcp.Session.Game.RewardSlotEnd", "Exception_RewardSlotEnd"},
    {"Tcp.Session.Game.PurchaseDailyShop", "Exception_PurchaseDailyShop"},
    {"Tcp.Session.Game.PlayerLevelUp", "Exception_PlayerLevelUp"},
    {"Tcp.Session.Game.ClientTimeOutUpdate", "Exception_ClientTimeOutUpdate"},
    {"Tcp.Session.Game.PurchaseDailyFreeChest", "Exception_PurchaseDailyFreeChest"},
    {"Tcp.Session.Game.SeasonpassNewRewardGet", "Exception_SeasonpassNewRewardGet"},
    {"Tcp.Session.Game.WeeklyShopGet", "Exception_WeeklyShopGet"},
    {"Tcp.Session.Game.TrophyRewardGet", "Exception_TrophyRewardGet"},
    {"Tcp.Session.Game.PurchaseDailyItem", "Exception_PurchaseDailyItem"},
    {"Tcp.Session.Game.AchievementComplete", "Exception_AchievementComplete"},
};

struct Server_Exception : std::runtime_error {
    Server_Exception(std::string_view strKind, std::string_view strMessage)
        : std::runtime_error(std::string(strKind) + ": " + std::string(strMessage)) {}
};

template<class E> void LogThrown(const E& exception) {  // thrown, so that the log has its stack
    try {
        throw exception;
    } catch (const std::exception& e) {
        LogException(e);
    }
}

// False when the player has been told of a maintenance or an update instead.
Routine<bool> IsServerNormal() {
    if (!ServerInfo::ServerGame()) co_return true;  // a game that plays without a server
    try {
        co_return ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync());
    } catch (const std::exception& e) {  // the failure that led here is still to be shown
        LogError(e.what());
    }
    co_return true;
}

}  // namespace

const ExceptionHandler::State& ExceptionHandler::Now() {
    static const State None;
    const State* pState = Runtime::Current().Find<State>();
    return pState ? *pState : None;
}

// ---- failures that others report

void ExceptionHandler::SetException(std::string_view msg) { LogThrown(std::runtime_error(std::string(msg))); }
void ExceptionHandler::SetTableException(std::string_view msg) {
    Runtime::Current().Service<State>().bTable = true;
    SetException(msg);
}
void ExceptionHandler::SetServerException(const Network::PacketError& packetError) {
    using enum Network::PacketErrorType;
    State& state = Runtime::Current().Service<State>();
    state.bServer = true;
    switch (packetError.error_type) {
    case Refund:
        if (auto pPurchase = state.ports.PurchaseCS ? state.ports.PurchaseCS() : nullptr) {
            state.bRefund = true;
            state.PurchaseCS = pPurchase;
            return LogThrown(Server_Exception("Exception_Refund", packetError.message));
        }
        break;
    case Alert: {
        const bool bDonate = packetError.error_code == Network::PacketErrorCode::ClubRequestDonateFull;
        return LogThrown(Server_Exception(bDonate ? "Exception_ClubDonate" : "Server_Exception",
                                          KFSLocalization::GetErrorMsg(packetError.error_code)));
    }
    case Normal:
        for (auto [strRequest, strKind] : Kinds)
            if (packetError.packet_name == strRequest)
                return LogThrown(Server_Exception(
                    strKind, Format("{0}{1}\n{2}\n{3}", Extensions::Get(eString::Common_Network_ServerError),
                                    packetError.packet_name, packetError.message, packetError.error_type)));
        break;
    default: break;
    }
    LogThrown(packetError.GetException());
}
void ExceptionHandler::ClearException() {
    LogError("ClearException");
    State& state = Runtime::Current().Service<State>();
    GameStop::Instance().bException = state.bServer = state.bRefund = false;
    state.PurchaseCS = nullptr;
}

// ---- the handler

void ExceptionHandler::OnCreate() {
    if (IsInit()) return;  // the first one keeps the work
    Runtime::Current().Service<State>().pInstance = this;
    TheWorld().Keep(Object());
    ListenLog(Call<&ExceptionHandler::CaptureDebugLog>(this));
}
void ExceptionHandler::CaptureDebugLog(const LogLine& line) {
    if (!IsException() && line.level >= Level::Exception) invoke_exception = line;
}
void ExceptionHandler::OnFrame() {
    if (!invoke_exception || IsException()) return;
    State& state = Runtime::Current().Service<State>();
    GameStop::Instance().bException = true;
    const std::string strText = invoke_exception->text;
    LogError("EXCEPTION : " + strText);
    if (state.bServer) {
        if (state.bRefund && state.PurchaseCS && state.ports.OpenPopupCS) {
            state.ports.OpenPopupCS(state.PurchaseCS, Call<&ExceptionHandler::Callback>(this));
        } else {
            ShowPopup(Extensions::Get(eString::Common_Network_Alert_Title), strText);
        }
    } else if (state.bTable) {
        Run(ShowTableException(this, strText));
    } else {
        ServerInfo::DisconnectAll(strText);
        ShowPopup("Exception", strText);
    }
}
Routine<> ExceptionHandler::ShowTableException(Ref<ExceptionHandler> pHandler, std::string strText) {
    if (!co_await IsServerNormal()) co_return;
    if (pHandler) pHandler->ShowPopup(Extensions::Get(eString::Common_Network_Alert_Title), strText);
}
void ExceptionHandler::ShowPopup(std::string_view strTitle, std::string_view strText) {
    // The game stands still until it is answered, so nothing may keep it back.
    PopupManager::Instance()->Open_ForcePopup(PopupType::Type5_ErrorMsg, strTitle, strText,
                                              Call<&ExceptionHandler::Callback>(this));
}
void ExceptionHandler::Callback() {
    if (!IsServerException() && !IsRefundException()) return KXUtil::Quit();
    Reset();
    KXUtil::MoveToLogin();
}
void ExceptionHandler::Reset() {
    State& state = Runtime::Current().Service<State>();
    GameStop::Instance().bException = state.bServer = state.bRefund = state.bTable = false;
    invoke_exception.reset();
}
void ExceptionHandler::OnAppPause(bool bPaused) {
    KXUtil::LogWarning("[ExceptionHandler] OnApplicationPause : {0}, dt:{1}, rt:{2}, ut:{3}", bPaused, DateTime::Now(),
                       Clock::Real(), Time().FrameNow());
}
void ExceptionHandler::OnQuit() { KXUtil::LogWarning("OnApplicationQuit"); }
void ExceptionHandler::OnDestroy() {
    if (Now().pInstance.Raw() != this) return;
    GameStop::Instance().bDestroyed = true;
    KXUtil::LogWarning("[ExceptionHandler] OnDestroy");
}

// ---- the ways out of a session

void KXUtil::Quit() { Runtime::Current().Quit(); }
void KXUtil::MoveToLogin() {
    ClientGameData::GameDataManager::GetData<ClientGameData::ClubGroup>()->ClearClubGroup();
    ServerInfo::Instance()->Disconnect_Tcp();
    KXSceneManagerKXT& scenes = *Single::Scene();
    scenes.IsCurrentScene(eSceneType::Login) ? scenes.Reload() : scenes.GoTo(eSceneType::Login);
    ExceptionHandler::ClearException();
}
