#pragma once
// The game's only way to the platform SDK. It runs the operations of ZPOperation's catalogue and hands the SDK's
// answers to the listeners of the call, and its notices to whoever subscribed.
#include <map>

#include "Script/Platform/Sdk/Constants.h"
#include "Script/Platform/Sdk/ZPOperation.h"

namespace engine {
struct Texture;
}

namespace ZormaPlus::Corex {

// The listeners of one call; either may be absent. Fail hears the answers whose method name contains "Fail".
struct ZPEventHandler {
    using OnListener = std::function<void(const std::string& result)>;
    OnListener Success, Fail;
};

class ZPPlugController {
public:
    static constexpr int TEXTURE_LIMIT = 300;
    static constexpr std::string_view PERMISSION_PREFIX = "android.permission.";
    static constexpr std::string_view MainCallId = "main";  // of events that belong to no call

    static ZPPlugController& Instance() { return Runtime::Current().Service<ZPPlugController>(); }
    // Without this call the controller binds the local stand-in when it is first used.
    void Bind(std::unique_ptr<ZPFacade> facade);

    // Runs the operation of that name that takes such arguments, and returns what the SDK answers at once.
    JsonValue Run(std::string_view operation, ZPArguments arguments = {}, std::optional<ZPEventHandler> handler = {});

    // An operation's answer for a routine to await.
    struct Result {
        bool success = false;
        std::string text;
        JsonValue json;  // none when the text is no JSON
    };
    Answer<Result> Ask(std::string_view operation, ZPArguments arguments = {});

    // Those of the permissions that are not granted.
    std::vector<Constants::Android::Permission>
    HasPermissions(std::span<const Constants::Android::Permission> permissions);

    // For the SDK: "call id|method|parameter", and its split form "call id|method|part number|part count|chunk".
    void OnEvent(std::string_view message);

    using Notice = Event<const std::string&>;
    Notice OnViewClose, OnViewError, OnRetryPurchase, OnUnfinishPurchaseCount, OnRetryUnfinishedPurchaseStart,
        OnRetryUnfinishedPurchaseEnd, OnReceiveNotification, OnPromotion, OnPromotionFail, OnForceClose, OnInspection,
        OnFinishPurchase, OnCredentialStatus;

private:
    ZPFacade& Facade();
    std::string registerCallback(std::optional<ZPEventHandler> handler);
    static void invokeCallback(std::string_view method, const std::string& parameter, const ZPEventHandler& handler);
    void DispatchNotice(std::string_view method, const std::string& parameter);

    std::unique_ptr<ZPFacade> ppFacade;
    std::map<std::string, ZPEventHandler, std::less<>> handlerMap;       // by call id, until the first answer
    std::map<std::string, std::map<int64_t, std::string>> splitMsgsMap;  // by call id and method, then by part
    std::map<ePending, ZPEventHandler> m_pending;

public:
    // Not called by the game itself.
    static bool IsNullInstance() { return !Runtime::Current().Find<ZPPlugController>(); }
    static std::shared_ptr<Texture> ScaleTexture(const Texture& source, int targetWidth, int targetHeight);
    void OnEvent2(std::string_view message);
    void AddPart(std::string_view message);
};

}  // namespace ZormaPlus::Corex
