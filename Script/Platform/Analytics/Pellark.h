#pragma once
// The core of the partner's analytics library. There is no service to receive its events: its queue ends in the local
// sink, and remote settings come from the console.
#include <deque>

#include "Script/Game.h"
#include "engine/data/Json.h"

namespace Quillbar {

struct PellarkLogger {
    void Info(const std::string& line) const { Write(LogInfo, Level::Plain, line); }
    void Warning(const std::string& line) const { Write(LogWarnings, Level::Warning, line); }
    void Error(const std::string& line) const { Write(LogErrors, Level::Error, line); }

    bool LogErrors = false, LogWarnings = false, LogInfo = false;
    bool useEngineLog = true;
    Callback<Level, const std::string&> listener;

private:
    void Write(bool wanted, Level level, const std::string& line) const;
};

// A remote setting.
struct UserProperty {
    std::string Name, Value;
    bool Active = true;
};

class Pellark {
public:
    struct EnvironmentProperties {
        std::string ApiKey, HmacKey;
    };
    enum class TransmitResponseError {
        None,
        FailedToParseResponseFromServer,
        FailedToTransmit,
        FailedToCreateEventBeforeTransmitting
    };
    using TransmitResponseCallback = Callback<TransmitResponseError>;

    static Pellark& Instance() { return Runtime::Current().Service<Pellark>(); }

    void Setup(EnvironmentProperties environment);  // and starts
    void Start();
    void Stop() { m_running = false; }  // events are held until the next start

    void Queue(std::string_view eventType, const std::string& json);
    // Passes the queue; the callback is told on a later frame.
    void TransmitWithResponse(std::string_view eventType, const std::string& json, TransmitResponseCallback callback);

    PellarkLogger Logger;
    std::string UserId, SessionId;
    Event<const UserProperty&> OnUserProperty;  // the library's "user_property" event

private:
    TransmitResponseError Transmit(std::string_view eventType, const std::string& json) const;

    EnvironmentProperties m_environment;
    std::deque<std::pair<std::string, std::string>> m_held;
    bool m_running = false;

public:
    // Not called by the game itself.
    static bool ShouldQueue(uint32_t percentage);
};

}  // namespace Quillbar
