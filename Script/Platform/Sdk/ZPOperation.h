#pragma once
// One operation of the controller: what it takes, what it logs and which method of the SDK it calls.
#include <span>

#include "Script/Platform/Sdk/ZPFacade.h"

namespace ZormaPlus::Corex {

// The groups of operations whose latest handler also hears the SDK's notices.
enum class ePending {
    None,
    OnLogin,
    OnLogout,
    OnLogoutAllOtherDevice,
    OnPurchase,
    OnRestoreCompletedPurchases,
    OnRestoreCompleted,
    OnPriceLocalization,
    OnPriceLocalizationCache,
    OnCheckPublisherPolicy,
    OnCheckSubscriptionStatus,
    OnLink,
    OnUnlink,
    OnSwap,
    OnLeave
};

struct ZPOperation {
    struct Parameter {
        std::string_view type, name;  // text, json (a text that the log lays out), flag, int, long, list or map
    };
    static constexpr std::string_view CallId = "callId";  // in `call`: the handler is registered and its id passed
    static constexpr std::string_view EmptyText = "''";

    static std::span<const ZPOperation> All();
    // The form of the operation that takes such arguments. Throws std::invalid_argument when there is none.
    static const ZPOperation& Find(std::string_view name, const ZPArguments& arguments);

    std::string_view Name() const;
    std::vector<Parameter> Parameters() const;
    std::string_view Method() const;  // of the SDK; empty when nothing is sent on this platform
    std::vector<std::string_view> Passed() const;
    std::string LogLine(const ZPArguments& arguments) const;  // secrets masked

    std::string_view signature;  // "Purchase(storeInAppId, flag isFirstPay)"; a parameter without a type is a text
    std::string_view call;       // "purchase(storeInAppId, isFirstPay)"
    std::string_view log;        // {0} is the first argument; a list is written as its length
    ePending pending = ePending::None;
    // Runs after the log line and may change the arguments. False stops the operation; so does an exception.
    bool (*prepare)(const ZPOperation& operation, ZPArguments& arguments) = nullptr;
    // Trailing arguments for which this holds are left out of the call.
    bool (*isOmitted)(const JsonValue& argument) = nullptr;
};

}  // namespace ZormaPlus::Corex
