#include "Script/UI/Framework/ExceptionHandler.h"

#include <stdexcept>

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"
#include "Script/Session/AppInfo.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Notices/PopupCS.h"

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
    Server_Exception(std::string_view kind, std::string_view message)
        : std::runtime_error(std::string(kind) + ": " + std::string(message)) {}
};

struct Registered {
    Ref<ExceptionHandler> handler;
};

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

void ExceptionHandler::Install() { Create("ExceptionHandler")->Add<ExceptionHandler>(); }

ExceptionHandler* ExceptionHandler::Instance() {
    const Registered* registered = Runtime::Current().Find<Registered>();
    return registered ? registered->handler.Get() : nullptr;
}

bool ExceptionHandler::Is(Kind kind) {
    return Instance() && Instance()->invoke_exception && Instance()->invoke_exception->kind == kind;
}

// ---- failures that others report

template<class E> void ExceptionHandler::Report(ExceptionEntry entry, const E& exception) {
    if (Instance()) Instance()->m_reporting = std::move(entry);
    try {
        throw exception;  // so that the log has its stack
    } catch (const std::exception& e) {
        LogException(e);
    }
    if (Instance()) Instance()->m_reporting = {};
}

void ExceptionHandler::SetException(std::string_view msg) { Report({}, std::runtime_error(std::string(msg))); }

void ExceptionHandler::SetTableException(std::string_view msg) {
    Report({Kind::Table}, std::runtime_error(std::string(msg)));
}

void ExceptionHandler::SetServerException(const Network::PacketError& packetError) {
    using enum Network::PacketErrorType;
    switch (packetError.error_type) {
    case Refund: {
        const auto& payment = LumoSDKObject::Instance()->LastPayInfo;
        if (!payment) break;
        Log("-------------");
        return Report({Kind::Refund, payment->SupportRecord(ePurchaseError::REFUND_ITEM_ERROR)},
                      Server_Exception("Exception_Refund", packetError.message));
    }
    case Alert: {
        const bool isDonation = packetError.error_code == Network::PacketErrorCode::ClubRequestDonateFull;
        const std::string message = KFSLocalization::GetErrorMsg(packetError.error_code);
        return Report({Kind::Server, {}, message},
                      Server_Exception(isDonation ? "Exception_ClubDonate" : "Server_Exception", message));
    }
    case Normal:
        Log(packetError.packet_name + " == Tcp.Session.Game.OutGameAdsProgressComplete");
        for (auto [request, kind] : Kinds) {
            if (packetError.packet_name != request) continue;
            const std::string message = Format("{0}{1}\n{2}\n{3}", Extensions::Get(eString::Common_Network_ServerError),
                                               packetError.packet_name, packetError.message, packetError.error_type);
            return Report({Kind::Server, {}, message}, Server_Exception(kind, message));
        }
        break;
    default: break;
    }
    Report({Kind::Server}, packetError.GetException());
}

void ExceptionHandler::ClearException() {
    LogWarning("ClearException");
    if (IsException() && Instance()) Instance()->Reset();
}

// ---- the handler

void ExceptionHandler::OnCreate() {
    if (IsInit()) return;
    Runtime::Current().Service<Registered>().handler = this;
    TheWorld().Keep(Object());
    ListenLog(Call<&ExceptionHandler::CaptureDebugLog>(this));
    Platform::Analytics::SetUserProperty("Identifier", std::string(AppInfo::Identifier));
}

void ExceptionHandler::CaptureDebugLog(const LogLine& line) {
    if (IsException() || line.level < Level::Exception) return;
    invoke_exception = m_reporting;
    if (m_reporting.logString.empty()) invoke_exception->logString = line.text;
    invoke_exception->stackTrace = line.stack;
}

void ExceptionHandler::OnFrame() {
    if (!invoke_exception || IsException()) return;
    GameStop::Instance().bException = true;
    KXUIManager::Instance()->SetActiveInput(true);  // whoever turned it off may never turn it on again
    const ExceptionEntry entry = *invoke_exception;
    LogError("EXCEPTION : " + entry.logString);
    Platform::AnalyticsSink::Add(Platform::AnalyticsSink::eService::CrashReports, "exception",
                                 {{"text", entry.logString}, {"stack", entry.stackTrace}});
    switch (entry.kind) {
    case Kind::Refund:
        Log("------------------");
        KXUIManager::Instance()->OpenUI<PopupCS>()->Set(entry.PurchaseCS, Call<&ExceptionHandler::Callback>(this));
        break;
    case Kind::Server: ShowPopup(Extensions::Get(eString::Common_Network_Alert_Title), entry.logString); break;
    case Kind::Table: Start(ShowTableException(entry.logString)); break;
    case Kind::Other:
        ServerInfo::DisconnectAll(entry.logString);
        ShowPopup("Exception", entry.logString);
        break;
    }
}

Routine<> ExceptionHandler::ShowTableException(std::string text) {
    if (co_await IsServerNormal()) ShowPopup(Extensions::Get(eString::Common_Network_Alert_Title), text);
}

// Forced, since the game stands still until the popup is answered.
void ExceptionHandler::ShowPopup(std::string_view title, std::string_view text) {
    PopupManager::Instance()->Open_ForcePopup(PopupType::Type5_ErrorMsg, title, text,
                                              Call<&ExceptionHandler::Callback>(this));
}

void ExceptionHandler::Callback() {
    if (!IsServerException()) return KXUtil::Quit();
    Reset();
    KXUtil::MoveToLogin();
}

void ExceptionHandler::Reset() {
    GameStop::Instance().bException = false;
    invoke_exception.reset();
}

void ExceptionHandler::OnAppPause(bool paused) {
    KXUtil::LogWarning("[ExceptionHandler] OnApplicationPause : {0}, dt:{1}, rt:{2}, ut:{3}, fut:{4}", paused,
                       DateTime::Now(), Clock::Real() - m_startedAt, Time().FrameNow(),
                       static_cast<float>(Time().Tick()) * Clock::TickLength);
}

void ExceptionHandler::OnQuit() { KXUtil::LogWarning("OnApplicationQuit"); }

void ExceptionHandler::OnDestroy() {
    const Registered* registered = Runtime::Current().Find<Registered>();
    if (!registered || registered->handler.Raw() != this) return;
    GameStop::Instance().bDestroyed = true;
    KXUtil::LogWarning("[ExceptionHandler] OnDestroy");
}

DESCRIBE(ExceptionHandler)
