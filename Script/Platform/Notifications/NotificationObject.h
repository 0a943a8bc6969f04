#pragma once
// Reminds the player of what becomes ready while he is away. The reminders are scheduled when the app goes to the
// background or quits, and cancelled when it comes back.
#include "Script/Framework/MonoSingleton.h"
#include "Script/Platform/Notifications/AnroidNotificationPlatform.h"

class NotificationObject : public MonoSingleton<NotificationObject> {
public:
    void Set();  // schedules all reminders anew; does nothing before the login
    std::string GetNotificationCallback() const { return "0"; }  // the id of the notification that opened the app

    void OnInitialize() override;
    void OnAppPause(bool paused) override;
    void OnQuit() override;

    ::Platform::AnroidNotificationPlatform Platform;
};

extern template class MonoSingleton<NotificationObject>;
