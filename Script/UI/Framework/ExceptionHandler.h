#pragma once
// The game's failure policy: every exception that reaches the log stops the game and is shown in one popup. Confirming
// it ends the game or, when the server has refused a request, leads back to the login.
#include "Script/Framework/GameStop.h"
#include "Script/Game.h"
#include "Script/Records/PurchaseCS.h"

namespace Network {
struct PacketError;
}

class ExceptionHandler : public Component {
public:
    static void Install();  // for the rest of the run; a second handler does nothing
    static ExceptionHandler* Instance();

    static bool IsInit() { return Instance(); }
    static bool IsException() { return GameStop::Now().bException; }  // one is being shown
    static bool IsDestroyed() { return GameStop::Now().bDestroyed; }
    static bool ShouldStop() { return GameStop::ShouldStop(); }
    // Of the exception that is shown or waits for the next frame.
    static bool IsServerException() { return Is(Kind::Server) || IsRefundException(); }
    static bool IsRefundException() { return Is(Kind::Refund); }

    // Each logs an exception, which the handler then captures.
    static void SetServerException(const Network::PacketError& packetError);
    static void SetTableException(std::string_view msg);
    static void ClearException();  // lets the game go on; an exception that has not been shown yet stays

    void CaptureDebugLog(const LogLine& line);
    void Callback();  // the player has confirmed the popup
    void Reset();

    void OnCreate() override;
    void OnFrame() override;
    void OnAppPause(bool paused) override;
    void OnQuit() override;
    void OnDestroy() override;
    FIELDS()

private:
    enum class Kind { Other, Server, Refund, Table };
    struct ExceptionEntry {
        Kind kind = Kind::Other;
        ::PurchaseCS PurchaseCS = {};  // of a refund
        std::string logString = {};    // shown to the player; empty in a report: the log's line
        std::string stackTrace = {};
    };

    static bool Is(Kind kind);
    template<class E> static void Report(ExceptionEntry entry, const E& exception);
    Routine<> ShowTableException(std::string text);
    void ShowPopup(std::string_view title, std::string_view text);

    ExceptionEntry m_reporting;  // what is known of the exception that is being logged right now
    std::optional<ExceptionEntry> invoke_exception;
    const double m_startedAt = Clock::Real();  // the handler is made at the game's start

public:
    // Not called by the game itself.
    static bool IsTableException() { return Is(Kind::Table); }
    static void SetException(std::string_view msg);
};
