#pragma once
// Stands in for the device's notification facility: a list of what is scheduled, for tests and the console. Nothing is
// ever displayed.
#include <map>

#include "Script/Game.h"

namespace Platform {

struct GameNotification {
    int id = 0;
    std::string title, body;
    DateTime deliveryTime;
    std::string channel, group, smallIcon = {}, largeIcon = {};
    bool isGroupSummary = false;
};

class LocalNotifications {
public:
    enum class eStatus { Unknown, Scheduled, Delivered };

    static LocalNotifications& Instance() { return Runtime::Current().Service<LocalNotifications>(); }

    void RegisterChannel(std::string_view id) { m_channel = id; }
    void Send(GameNotification notification);  // replaces one of the same id; dropped on an unknown channel
    void CancelAll(eStatus status);
    eStatus StatusOf(int id) const;  // one whose time has come counts as delivered
    const std::map<int, GameNotification>& All() const { return m_notifications; }
    static Routine<bool> RequestPermission();

    void Open(int id);  // for tests and the console: acts as the player's tap on it
    Event<const GameNotification&> OnReceived;

private:
    std::string m_channel;
    std::map<int, GameNotification> m_notifications;
};

}  // namespace Platform
