#pragma once
// Connects the game to the partner's analytics: turns the event keys that it knows into the partner's records, and
// applies the service's two remote settings. It drops all events until the login has named the user.
#include "Script/Platform/Analytics/QUPellarkEvent.h"
#include "Script/Platform/BasePlatform.h"
#include "Script/Platform/Capabilities.h"

namespace Platform {

class QUPellarkPlatform : public BasePlatform, public IAnalytics {
public:
    void SetUser(const std::string& id) override;
    void SendEvent(std::string_view key) override { CustomEvent(key, {}); }
    void CustomEvent(std::string_view key, const EventArguments& arg) override;
    using IAnalytics::SendAdRevenue;
    void SendAdRevenue(const AdImpression& impressionData) override;
    void OnApplicationPause(bool pauseStatus) override;
    void OnApplicationQuit() override;

    std::string GetSessionID() const { return Quillbar::Pellark::Instance().SessionId; }

private:
    void SetUpLibrary();
    void OnUserProperty(const Quillbar::UserProperty& property);
    bool FollowMatch(std::string_view key, const EventArguments& arg);  // false for a key that concerns no match
    static void QueueRecord(std::string_view key, const EventArguments& arg);

    std::unique_ptr<QUPellarkEvent> m_pellark;  // none until the first SetUser
    bool match = false;                         // between "MatchStart" and the match's report
};

}  // namespace Platform
