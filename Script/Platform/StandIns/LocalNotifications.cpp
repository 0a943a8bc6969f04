#include "Script/Platform/StandIns/LocalNotifications.h"

#include "Script/Platform/StandIns/Faults.h"
#include "Script/Records/ServerTime.h"

namespace Platform {

void LocalNotifications::Send(GameNotification notification) {
    const int id = notification.id;
    if (notification.channel == m_channel) m_notifications[id] = std::move(notification);
}

void LocalNotifications::CancelAll(eStatus status) {
    std::erase_if(m_notifications, [&](const auto& entry) { return StatusOf(entry.first) == status; });
}

LocalNotifications::eStatus LocalNotifications::StatusOf(int id) const {
    const auto found = m_notifications.find(id);
    if (found == m_notifications.end()) return eStatus::Unknown;
    return found->second.deliveryTime > ServerTime() ? eStatus::Scheduled : eStatus::Delivered;
}

Routine<bool> LocalNotifications::RequestPermission() {
    co_await NextFrame();
    co_return !Faults::Take(eStandIn::NotificationPermission);
}

void LocalNotifications::Open(int id) {
    const auto opened = m_notifications.extract(id);
    if (opened) OnReceived.Raise(opened.mapped());
}

}  // namespace Platform
