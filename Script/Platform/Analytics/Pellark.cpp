/*
 * Holds events until the library is started, then parses their JSON and passes them to the sink as
 * the partner's. Queue ignores the outcome, so an event that fails is not tried again, while
 * TransmitWithResponse bypasses the hold and reports the outcome.
 */
#include "Script/Platform/Analytics/Pellark.h"

#include "Script/Platform/StandIns/AnalyticsSink.h"
#include "Script/Platform/StandIns/Faults.h"

namespace Quillbar {

using Platform::AnalyticsSink;

void PellarkLogger::Write(bool wanted, Level level, const std::string& line) const {
    if (!wanted) return;
    if (useEngineLog) Log(level, "[Pellark] " + line);
    listener(level, line);
}

bool Pellark::ShouldQueue(uint32_t percentage) {
    constexpr int Always = 100;
    // At 30 the event passes when the draw is under 30, at 0 it never does, and at 100 no number
    // is drawn.
    return percentage == Always || static_cast<uint32_t>(Runtime::Current().showDice.Below(Always)) < percentage;
}

void Pellark::Setup(EnvironmentProperties environment) {
    m_environment = std::move(environment);
    Start();
}

void Pellark::Start() {
    m_running = true;
    // The exchange empties m_held first, so another start cannot send the same events twice. They
    // go out oldest first.
    for (const auto& [eventType, json] : std::exchange(m_held, {})) Transmit(eventType, json);
}

void Pellark::Queue(std::string_view eventType, const std::string& json) {
    if (m_running) {
        Transmit(eventType, json);
        return;
    }
    m_held.emplace_back(eventType, json);
    // Over the limit the oldest event gives way to the newest.
    if (m_held.size() > AnalyticsSink::Capacity) m_held.pop_front();
}

void Pellark::TransmitWithResponse(std::string_view eventType, const std::string& json,
                                   TransmitResponseCallback callback) {
    // Transmit runs at once, while the lambda is built; only the callback waits.
    Runtime::Current().Post([callback, error = Transmit(eventType, json)] { callback(error); });
}

Pellark::TransmitResponseError Pellark::Transmit(std::string_view eventType, const std::string& json) const {
    const std::optional<JsonValue> values = ReadJson(json);
    if (!values) {
        Logger.Error(Format("The event {0} could not be created", eventType));
        return TransmitResponseError::FailedToCreateEventBeforeTransmitting;
    }
    if (Platform::Faults::Take(Platform::eStandIn::AnalyticsTransmit)) return TransmitResponseError::FailedToTransmit;
    AnalyticsSink::AddMap(AnalyticsSink::eService::Partner, eventType, *values);
    return TransmitResponseError::None;
}

}  // namespace Quillbar
