/*
 * Turns named operations into calls on a platform facade and brings the answers back to their
 * listeners. Run looks the operation up, builds the argument list and calls the facade; the
 * handler is kept in handlerMap under a fresh call id, in m_pending under the operation's group,
 * or both. Answers return as text through OnEvent, which serves the handler of a known call id
 * once and hands notices with the main id to DispatchNotice. Split messages enter through
 * OnEvent2, wait in splitMsgsMap until complete, and then take the same path through OnEvent.
 */
#include "Script/Platform/Sdk/ZPPlugController.h"

#include "Script/Platform/Sdk/ZPKeys.h"
#include "Script/Platform/Secrets.h"
#include "Script/Platform/StandIns/LocalFacade.h"
#include "engine/base/Hash.h"
#include "engine/render/Texture.h"

namespace ZormaPlus::Corex {

namespace {

using namespace Constants::Callbacks;

// Notices that go to the pending handler of a group. Each has a twin whose name ends in "Fail".
constexpr std::pair<std::string_view, ePending> RoutedNotices[] = {
    {onLogin, ePending::OnLogin},
    {onLogout, ePending::OnLogout},
    {onLogoutAllOtherDevice, ePending::OnLogoutAllOtherDevice},
    {onPurchase, ePending::OnPurchase},
    {onRestoreCompletedPurchases, ePending::OnRestoreCompletedPurchases},
    {onRestoreCompleted, ePending::OnRestoreCompleted},
    {onPriceLocalization, ePending::OnPriceLocalization},
    {onPriceLocalizationCache, ePending::OnPriceLocalizationCache},
    {onCheckPublisherPolicy, ePending::OnCheckPublisherPolicy},
    {onCheckSubscriptionstatus, ePending::OnCheckSubscriptionStatus},
    {onLink, ePending::OnLink},
    {onUnlink, ePending::OnUnlink},
    {onSwap, ePending::OnSwap},
    {onLeave, ePending::OnLeave},
    {onRequest, ePending::None},
    {onConflict, ePending::None},
};

// Notices that raise an event.
constexpr std::pair<std::string_view, ZPPlugController::Notice ZPPlugController::*> RaisedNotices[] = {
    {onViewClose, &ZPPlugController::OnViewClose},
    {onViewError, &ZPPlugController::OnViewError},
    {onRetryPurchase, &ZPPlugController::OnRetryPurchase},
    {onUnfinishPurchaseCount, &ZPPlugController::OnUnfinishPurchaseCount},
    {onRetryUnfinishedPurchaseStart, &ZPPlugController::OnRetryUnfinishedPurchaseStart},
    {onRetryUnfinishedPurchaseEnd, &ZPPlugController::OnRetryUnfinishedPurchaseEnd},
    {onReceiveNotification, &ZPPlugController::OnReceiveNotification},
    {onPromotion, &ZPPlugController::OnPromotion},
    {onPromotionFail, &ZPPlugController::OnPromotionFail},
    {onForceClose, &ZPPlugController::OnForceClose},
    {onInspection, &ZPPlugController::OnInspection},
    {onFinishPurchase, &ZPPlugController::OnFinishPurchase},
    {onCredentialStatus, &ZPPlugController::OnCredentialStatus},
};

// invokeCallback looks for this word anywhere in a method name; DispatchNotice strips it only from
// the end.
constexpr std::string_view FailWord = "Fail";
constexpr size_t WholeFields = 3, SplitFields = 5;

// Splits at the first bars into at most `count` fields; the last one keeps its own bars.
std::vector<std::string_view> FieldsOf(std::string_view message, size_t count) {
    std::vector<std::string_view> fields;
    // Stops one field short of the count, so with a count of 3 the text "a|b|c|d" gives "a", "b"
    // and "c|d". An empty message still gives one empty field.
    for (size_t bar; fields.size() + 1 < count && (bar = message.find('|')) != message.npos;) {
        fields.push_back(message.substr(0, bar));
        message.remove_prefix(bar + 1);
    }
    fields.push_back(message);
    return fields;
}

// A message for the log. Its last field is masked: a chunk, or the rest of a damaged message, may hold a token.
std::string HeadOf(std::string_view message, size_t count) {
    // A message without a bar is a single field and is therefore masked whole.
    const size_t hidden = FieldsOf(message, count).back().size();
    return std::string(message.substr(0, message.size() - hidden)).append(Platform::Secrets::Mask);
}

ZPPlugController::Result ResultOf(bool success, const std::string& text) {
    try {
        return {success, text, JsonValue::Parse(text)};
    } catch (const DataError&) {
        // Text that does not parse leaves the success flag as the listener set it.
        return {success, text, {}};
    }
}

}  // namespace

// The facade must not be null, as it is called at once. Facade() binds through here too, so
// "initialize" comes before the other calls a facade gets from this class.
void ZPPlugController::Bind(std::unique_ptr<ZPFacade> facade) {
    ppFacade = std::move(facade);
    ppFacade->Call("initialize", {});
}

ZPFacade& ZPPlugController::Facade() {
    if (!ppFacade) Bind(std::make_unique<Platform::LocalFacade>());
    return *ppFacade;
}

JsonValue ZPPlugController::Run(std::string_view name, ZPArguments arguments, std::optional<ZPEventHandler> handler) {
    const ZPOperation& operation = ZPOperation::Find(name, arguments);
    if (!operation.log.empty()) Log(operation.LogLine(arguments));
    // A prepare step that returns false ends the run before a handler is stored or the facade is
    // called.
    if (operation.prepare && !operation.prepare(operation, arguments)) return {};
    if (operation.pending != ePending::None) {
        // The old handler goes even when this call brings none, so that a notice cannot reach the
        // listener of an earlier call.
        m_pending.erase(operation.pending);
        if (handler) m_pending[operation.pending] = *handler;
    }
    if (operation.call.empty()) return {};

    const std::vector<ZPOperation::Parameter> parameters = operation.Parameters();
    // Filled in the order of Passed(), not that of the caller's arguments. Omitted values are
    // dropped from the back only, so one in the middle stays and the later ones keep their
    // positions.
    ZPArguments passed;
    for (const std::string_view entry : operation.Passed()) {
        if (entry == ZPOperation::CallId) {
            passed.emplace_back(registerCallback(handler));
        } else if (entry == ZPOperation::EmptyText) {
            passed.emplace_back("");
        } else {
            // The position of the name among the parameters picks the argument: the second
            // parameter takes arguments[1].
            const auto parameter = std::ranges::find(parameters, entry, &ZPOperation::Parameter::name);
            passed.push_back(arguments.at(static_cast<size_t>(parameter - parameters.begin())));
        }
    }
    while (operation.isOmitted && !passed.empty() && operation.isOmitted(passed.back())) passed.pop_back();
    return Facade().Call(operation.Method(), passed);
}

// Both listeners hold copies of the answer that is returned, and whichever is called sets it. If
// the facade answers before Run returns, the caller receives an answer that is already set.
Answer<ZPPlugController::Result> ZPPlugController::Ask(std::string_view operation, ZPArguments arguments) {
    const Answer<Result> answer;
    Run(operation, std::move(arguments),
        ZPEventHandler{[answer](const std::string& text) { answer.Set(ResultOf(true, text)); },
                       [answer](const std::string& text) { answer.Set(ResultOf(false, text)); }});
    return answer;
}

std::vector<Constants::Android::Permission>
ZPPlugController::HasPermissions(std::span<const Constants::Android::Permission> permissions) {
    // Filled with one facade call for each permission, in the order given.
    std::vector<Constants::Android::Permission> missing;
    for (const Constants::Android::Permission permission : permissions)
        if (!Facade().Call("hasPermission", {std::string(PERMISSION_PREFIX) + NameOf(permission)}).Flag())
            missing.push_back(permission);
    return missing;
}

// Bilinear scaling: each target pixel is traced back to a point in the source and blended from the
// four pixels around it. Width and height are limited separately, so a request for 1000 by 200
// gives 300 by 200.
std::shared_ptr<Texture> ZPPlugController::ScaleTexture(const Texture& source, int targetWidth, int targetHeight) {
    constexpr int Channels = 4;
    auto scaled =
        std::make_shared<Texture>(Clamp(targetWidth, 0, TEXTURE_LIMIT), Clamp(targetHeight, 0, TEXTURE_LIMIT));
    if (source.rgba.empty()) return scaled;
    const auto channelAt = [&source](int x, int y, int channel) {
        // The right and lower neighbours may lie one past the edge; the last column or row then
        // stands in for them.
        const int pixel = std::min(y, source.height - 1) * source.width + std::min(x, source.width - 1);
        return static_cast<float>(source.rgba[static_cast<size_t>(pixel * Channels + channel)]);
    };
    auto out = scaled->rgba.begin();
    // A target without width or height never enters the loop, which keeps the divisions below from
    // dividing by zero.
    for (int i = 0; i < scaled->width * scaled->height; ++i) {
        // From a source 4 wide to a target 8 wide, column 3 maps to 3 * 4 / 8 = 1.5: x is 1 and
        // across is 0.5, halfway between columns 1 and 2.
        const float u = static_cast<float>(i % scaled->width * source.width) / static_cast<float>(scaled->width);
        const float v = static_cast<float>(i / scaled->width * source.height) / static_cast<float>(scaled->height);
        const int x = static_cast<int>(u), y = static_cast<int>(v);
        const float across = u - static_cast<float>(x), down = v - static_cast<float>(y);
        for (int c = 0; c < Channels; ++c) {
            const float upper = std::lerp(channelAt(x, y, c), channelAt(x + 1, y, c), across);
            const float lower = std::lerp(channelAt(x, y + 1, c), channelAt(x + 1, y + 1, c), across);
            *out++ = static_cast<std::byte>(std::lround(std::lerp(upper, lower, down)));
        }
    }
    return scaled;
}

void ZPPlugController::OnEvent(std::string_view message) {
    const std::vector<std::string_view> fields = FieldsOf(message, WholeFields);
    if (fields.size() < WholeFields) {
        LogError("OnEvent1 ZPListener parse error. source:" + HeadOf(message, WholeFields) + ",e:too few fields");
        return;
    }
    const std::string_view callId = fields[0], method = fields[1];
    const std::string parameter(fields[2]);
    // An id is served once; a second answer with the same id is logged as a stray.
    if (const auto registered = handlerMap.find(callId); registered != handlerMap.end()) {
        const ZPEventHandler handler = std::move(registered->second);
        handlerMap.erase(registered);  // first, so that a listener that throws is not kept
        invokeCallback(method, parameter, handler);
        return;
    }
    // Prices and purchases are always answered as notices: only a real stray is worth a warning.
    const bool isNotice = callId == MainCallId;
    Log(isNotice ? Level::Plain : Level::Warning, Format("Unregistered callback handler: {0}", method));
    if (isNotice) DispatchNotice(method, parameter);
}

void ZPPlugController::OnEvent2(std::string_view message) {
    const std::string head = HeadOf(message, SplitFields);
    Log("OnEvent2 Msg : " + head);
    // The last part makes AddPart call OnEvent, so an exception from a listener of the joined
    // message is logged here as well.
    try {
        AddPart(message);
    } catch (const std::exception& e) {
        LogError("OnEveent2 ZPListener parse error. source:" + head + ",e:" + e.what());
    }
}

// Parts may come in any order. Messages with the same call id and method share one set of parts,
// so one must be complete before the next begins.
void ZPPlugController::AddPart(std::string_view message) {
    const std::vector<std::string_view> fields = FieldsOf(message, SplitFields);
    if (fields.size() < SplitFields) throw DataError("too few fields");
    // Parts count from 1. A number that cannot be read becomes 0 and fails the range check.
    const int64_t number = ReadInt(fields[2]).value_or(0), count = ReadInt(fields[3]).value_or(0);
    if (number < 1 || number > count) throw DataError("no such part");

    const std::string key = std::string(fields[0]).append(fields[1]);
    std::map<int64_t, std::string>& parts = splitMsgsMap[key];
    // The first chunk stays when a part is repeated.
    if (!parts.emplace(number - 1, fields[4]).second) throw DataError("the part has arrived before");
    // Numbers are unique and within range, so as many entries as the count means that none is
    // lacking. The map then yields them in order.
    if (std::ssize(parts) != count) return;

    std::string whole = Format("{0}|{1}|", fields[0], fields[1]);
    for (const auto& [index, chunk] : parts) whole += chunk;
    // Erased before the message is delivered, so a listener that throws leaves no old parts to
    // collide with the next message.
    splitMsgsMap.erase(key);
    OnEvent(whole);
}

// Returns the new call id, or an empty text when there is no handler to store.
std::string ZPPlugController::registerCallback(std::optional<ZPEventHandler> handler) {
    if (!handler) return {};
    return handlerMap.emplace(NewGuid().Text(), std::move(*handler)).first->first;
}

void ZPPlugController::invokeCallback(std::string_view method, const std::string& parameter,
                                      const ZPEventHandler& handler) {
    // A copy: the listener may start an operation that replaces its handler.
    const ZPEventHandler::OnListener listener = method.find(FailWord) != method.npos ? handler.Fail : handler.Success;
    if (listener) listener(parameter);
}

// Events are matched by the full name first, so a failure notice with its own event is raised
// before the ending is stripped.
void ZPPlugController::DispatchNotice(std::string_view method, const std::string& parameter) {
    for (const auto& [name, notice] : RaisedNotices)
        if (name == method) return (this->*notice).Raise(parameter);

    // "onPurchaseFail" is cut from 14 characters to 10 and looked up as "onPurchase".
    const std::string_view stem = method.substr(0, method.size() - (method.ends_with(FailWord) ? FailWord.size() : 0));
    for (const auto& [name, group] : RoutedNotices) {
        if (name != stem) continue;
        // The handler stays in m_pending after an answer, so it hears further notices until the
        // next Run of its group. Nothing is stored under ePending::None, so those notices end here
        // silently.
        if (const auto pending = m_pending.find(group); pending != m_pending.end()) {
            invokeCallback(method, parameter, pending->second);
        } else if (group == ePending::OnPurchase && !OnRetryPurchase.Empty()) {
            // The log gets the masked text, the subscribers the full one. A failed purchase comes
            // this way too, because the group was found by the stem.
            LogWarning("call OnRetryPurchase for iOS. param:" + Platform::Secrets::MaskedText(parameter));
            OnRetryPurchase.Raise(parameter);
        }
        return;
    }
    Log(Format("Callback handler method : {0}", method));
}

}  // namespace ZormaPlus::Corex
