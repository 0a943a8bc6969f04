#pragma once
// The game's way with failures: every exception that reaches the log stops the game, is shown in one popup, and ends
// the game, or, when it came from the server, leads back to the login.
#include "Script/Game.h"
#include "Script/Framework/GameStop.h"

namespace Network {
struct PacketError;
}

// What else takes part. One that isn't set is passed over.
struct ExceptionPorts {
    std::function<std::shared_ptr<Record>()>
        PurchaseCS;  // what the shop's support must know of the last payment; or none
    std::function<void(std::shared_ptr<Record>, Callback<>)> OpenPopupCS;
};

class ExceptionHandler : public Component {
public:
    // Of the running game; they need no handler.
    static bool IsInit() { return Now().pInstance; }
    static bool IsException() { return GameStop::Now().bException; }  // one is being shown
    static bool IsDestroyed() { return GameStop::Now().bDestroyed; }
    static bool ShouldStop() { return GameStop::ShouldStop(); }
    static bool IsServerException() { return Now().bServer; }
    static bool IsRefundException() { return Now().bRefund; }
    static bool IsTableException() { return Now().bTable; }
    static ExceptionHandler* Instance() { return Now().pInstance; }
    static ExceptionPorts& Ports() { return Runtime::Current().Service<State>().ports; }

    static void SetServerException(const Network::PacketError& packetError);
    static void SetTableException(std::string_view msg);
    static void SetException(std::string_view msg);
    static void ClearException();

    void CaptureDebugLog(const LogLine& line);
    void Callback();  // the player has read it
    void Reset();

    void OnCreate() override;
    void OnFrame() override;
    void OnAppPause(bool bPaused) override;
    void OnQuit() override;
    void OnDestroy() override;
    FIELDS()

private:
    struct State {
        Ref<ExceptionHandler> pInstance;
        bool bServer = false, bRefund = false, bTable = false;
        std::shared_ptr<Record> PurchaseCS;
        ExceptionPorts ports;
    };
    static const State& Now();
    static Routine<> ShowTableException(Ref<ExceptionHandler> pHandler, std::string strText);
    void ShowPopup(std::string_view strTitle, std::string_view strText);

    std::optional<LogLine> invoke_exception;  // waits for the next frame
};
