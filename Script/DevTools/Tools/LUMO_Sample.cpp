#include "Script/DevTools/Console/DevTool.h"
#include "Script/Platform/Bridge/StoreProducts.h"
#include "Script/Platform/Sdk/PropertyBuilder.h"
#include "Script/Platform/Sdk/ZPOperation.h"
#include "Script/Platform/Sdk/ZPPlugController.h"
#include "Script/Platform/Sdk/ZormaPlusSettings.h"
#include "Script/Platform/Secrets.h"

using namespace ZormaPlus::Corex;

// Drives the platform SDK by hand: a button for each of its operations, after the inputs for its arguments. Inputs of
// the same name are one input. Answers and notices go to the log, with their tokens masked.
class LUMO_Sample : public DevTool {
public:
    bool IS_DSA = false, SHARED_UDID = true, USEAnalytics = true, useRetry = true;  // for Init
    std::string LogPanelButton, LogText;                                            // of the last answer
    std::vector<std::string> transaction_list;                                      // bought here and not finished
    FIELDS_AFTER(DevTool, IS_DSA, SHARED_UDID, USEAnalytics, useRetry)
    MORE_FIELDS(LogPanelButton, LogText, transaction_list)
    METHODS(Init, HasPermissions)

    void OnCreate() override;
    DevEntries Entries() override;

    void Init();
    void HasPermissions();

private:
    void Run(const ZPOperation& operation);
    void OnSuccess(const ZPOperation& operation, const std::string& text);
    void OnFail(const ZPOperation& operation, const std::string& text);
    void NotePurchase(const ZPOperation& operation, const JsonValue& purchase);
    void OnRetryPurchase(const std::string& text);
    void LogPanelOpen(std::string_view heading, std::string_view text, bool isSuccess);
    DevEntry InputEntry(const ZPOperation::Parameter& parameter);

    std::map<std::string, std::string, std::less<>> m_inputs;  // by the parameter's name
};

namespace {

constexpr std::pair<std::string_view, std::string_view> SampleInputs[] = {
    {"jsonString", "{}"},
    {"nation_cd", "KR"},
    {"nationCd", "KR"},
    {"forceLang", "KO"},
    {"provider", "GOOGLE"},
    {"delayDay", "0"},
    {"ratioType", "0"},
    {"measure", "50"},
    {"beforeMonth", "1"},
    {"alarmId", "1"},
    {"intervalTime", "5000"},
    {"jsonMessage", R"({"type":"game","title":"title","content":"content","payload":"payload"})"},
    {"category", "login"},
    {"action", "click"},
    {"type", "downloadtime"},
    {"jsonParam", R"({"edge_host":"test","time":"9.378"})"},
    {"app_version", "123"},
    {"status", "2"},
    {"file_count", "2"},
    {"file_size", "400"},
    {"userId", "1234"},
    {"eventName", "init"},
    {"userProperties", R"({"Key1":"Value1","Key2":"Value2"})"},
    {"eventParam", R"({"Key1":"Value1","Key2":"Value2"})"},
    {"path", "/geoip/country/code"},
    {"method", "GET"},
    {"permissions", "POST_NOTIFICATIONS"},
};

constexpr std::pair<std::string_view, ZPPlugController::Notice ZPPlugController::*> Notices[] = {
    {"OnViewClose", &ZPPlugController::OnViewClose},
    {"OnViewError", &ZPPlugController::OnViewError},
    {"OnCheckInspection", &ZPPlugController::OnInspection},
    {"OnRetryUnfinishedPurchaseStart", &ZPPlugController::OnRetryUnfinishedPurchaseStart},
    {"OnRetryUnfinishedPurchaseEnd", &ZPPlugController::OnRetryUnfinishedPurchaseEnd},
    {"OnFinishPurchase Result", &ZPPlugController::OnFinishPurchase},
    {"OnReceiveNotification success", &ZPPlugController::OnReceiveNotification},
    {"OnCredentialStatus success", &ZPPlugController::OnCredentialStatus},
};

ZPPlugController& Sdk() { return ZPPlugController::Instance(); }

// A list is typed with commas, a map as JSON. Throws when the text is no value of that type.
JsonValue ArgumentOf(const ZPOperation::Parameter& parameter, const std::string& text) {
    if (parameter.type == "flag") return text == "true";
    if (parameter.type == "map") return JsonValue::Parse(text);
    if (parameter.type == "list") {
        JsonValue list = JsonValue::List();
        for (const std::string_view item : Split(text, ','))
            if (!Trim(item).empty()) list.Add(Trim(item));
        return list;
    }
    if (parameter.type != "int" && parameter.type != "long") return text;
    const std::optional<int64_t> number = ReadInt(text);
    if (!number) throw std::invalid_argument(Format("{0} is no number", parameter.name));
    return std::in_range<int32_t>(*number) ? JsonValue(static_cast<int32_t>(*number)) : JsonValue(*number);
}

JsonValue ValueIn(std::string_view result) {  // a notice may have a few characters before its JSON
    const size_t start = result.find('{');
    return start == result.npos ? JsonValue() : ReadJson(result.substr(start)).value_or(JsonValue())["value"];
}

void Finish(const JsonValue& purchase) {
    Sdk().Run("FinishPurchase", {purchase["transaction_id"].Text(), purchase["pay_id"].Text()});
}

}  // namespace

void LUMO_Sample::OnCreate() {
    for (const auto& [name, text] : SampleInputs) m_inputs.emplace(name, text);
    if (const auto prices = Platform::StoreProducts::TablePrices(); !prices.Empty())
        m_inputs["storeInAppId"] = m_inputs["productID"] = prices.At(0).first;
    for (const auto& notice : Notices)
        (Sdk().*notice.second).Add({this, "OnNotice", [this, notice](const std::string& text) {
                                        LogPanelOpen(notice.first, text, true);
                                    }});
    Sdk().OnRetryPurchase.Add(Call<&LUMO_Sample::OnRetryPurchase>(this));
}

DevEntries LUMO_Sample::Entries() {
    DevEntries entries = DevTool::Entries();
    for (const ZPOperation& operation : ZPOperation::All()) {
        const std::vector<ZPOperation::Parameter> parameters = operation.Parameters();
        for (const ZPOperation::Parameter& parameter : parameters) entries.push_back(InputEntry(parameter));
        entries.push_back(DevEntry::Command(Format("{0} ({1})", operation.Name(), parameters.size()),
                                            [tool = Ref<LUMO_Sample>(this), &operation] {
                                                if (tool) tool->Run(operation);
                                            }));
    }
    return entries;
}

DevEntry LUMO_Sample::InputEntry(const ZPOperation::Parameter& parameter) {
    const Ref<LUMO_Sample> tool = this;
    const std::string name(parameter.name);
    const bool isFlag = parameter.type == "flag";
    if (isFlag) m_inputs.emplace(name, "false");
    DevEntry entry{"    " + name, isFlag ? ValueTypeOf<bool>() : ValueTypeOf<std::string>()};
    entry.read = [tool, name] {
        const std::string text = tool ? tool->m_inputs[name] : "";
        return !text.empty() && Platform::Secrets::IsSecret(name) ? std::string(Platform::Secrets::Mask) : text;
    };
    entry.write = [tool, name](std::string_view text) {
        if (!tool) return false;
        tool->m_inputs[name] = text;
        return true;
    };
    return entry;
}

void LUMO_Sample::Init() {
    const ZormaPlusSettings& settings = ZormaPlusSettings::Instance();
    PropertyBuilder properties(settings.ZormaAppId, settings.ZormaAppKey, settings.ZormaAppSecret);
    properties.Set("TargetServer", settings.TargetServer)
        .Set("LogLevel", settings.LogLevel)
        .Set("ShareUdid", SHARED_UDID)
        .Set("UseAnalytics", USEAnalytics)
        .Set("UseRetryUnfinishedPurchaseOnLogin", useRetry)
        .Set("IS_DSA", IS_DSA)
        .Set("UseFacebookADTracking", true)
        .Set("AndroidScreenOrientation", settings.AndroidScreenOrientation)
        .Set("FirebaseAuthUse", settings.FirebaseAuthUse)
        .Set("AndroidMarket", settings.AndroidMarket)
        .Set("IOSUseNewPurchase", true);
    Sdk().Run("Initialize", {properties.ToJSON()});
    Sdk().Run("CheckAuthCredential");
    const JsonValue map = JsonValue::Parse(R"({"Key1":"Value1","Key2":"Value2"})");
    Log("ToJson : " + map.Json());
    try {
        Sdk().Run("EventTracking", {"init", map});
        Sdk().Run("SetUserIdAndProperties", {"1234", map});
    } catch (const std::exception& failure) {  // the analytics have not been started
        LogPanelOpen("Init fail", failure.what(), false);
    }
}

void LUMO_Sample::HasPermissions() {
    constexpr Constants::Android::Permission Asked[] = {Constants::Android::Permission::POST_NOTIFICATIONS};
    std::string names;
    for (const Constants::Android::Permission permission : Sdk().HasPermissions(Asked)) names += NameOf(permission);
    LogPanelOpen("HasPermissions success", names, true);
}

void LUMO_Sample::Run(const ZPOperation& operation) {
    const Ref<LUMO_Sample> tool = this;
    const auto logTime = [&operation, sent = Clock::Real()] {
        constexpr int Second = 1000;  // milliseconds
        Log(Format("{0} api time = {1}", operation.Name(), ToInt((Clock::Real() - sent) * Second)));
    };
    const ZPEventHandler handler{[tool, &operation, logTime](const std::string& text) {
                                     logTime();
                                     if (tool) tool->OnSuccess(operation, text);
                                 },
                                 [tool, &operation](const std::string& text) {
                                     if (tool) tool->OnFail(operation, text);
                                 }};
    try {
        ZPArguments arguments;
        for (const ZPOperation::Parameter& parameter : operation.Parameters())
            arguments.push_back(ArgumentOf(parameter, m_inputs[std::string(parameter.name)]));
        if (const JsonValue answer = Sdk().Run(operation.Name(), arguments, handler)) {
            logTime();
            LogPanelOpen(operation.Name(), answer.Json(), true);
        }
        if (operation.Name() == "FinishPurchase") std::erase(transaction_list, m_inputs["purchaseId"]);
    } catch (const std::exception& failure) {
        LogPanelOpen(Format("{0} fail", operation.Name()), failure.what(), false);
    }
}

// An answer fills the inputs of the operation that follows it.
void LUMO_Sample::OnSuccess(const ZPOperation& operation, const std::string& text) {
    LogPanelOpen(Format("{0} success", operation.Name()), text, true);
    if (operation.Name() == "Purchase") NotePurchase(operation, ValueIn(text));
    if (operation.Name() == "FirebaseMemberForSwap") m_inputs["conflictMemberId"] = m_inputs["providerSNSSrl"] = "";
    if (operation.Name() != "ConflictCheck") return;
    m_inputs["provider"] = ValueIn(text)["provider"].Text();
    m_inputs["providerUserSrl"] = ValueIn(text)["provider_user_srl"].Text();
}

void LUMO_Sample::OnFail(const ZPOperation& operation, const std::string& text) {
    const JsonValue conflicts = ValueIn(text)["conflict_list"];
    std::string_view note;
    if (operation.Name() == "LinkSNSWithFirebaseAuth" && conflicts.Count() == 1) {
        m_inputs["conflictMemberId"] = conflicts[0]["member_id"].Text();
        m_inputs["provider"] = conflicts[0]["provider_sns"].Text();
        m_inputs["providerSNSSrl"] = conflicts[0]["provider_sns_srl"].Text();
    } else if (operation.Name() == "LinkSNSWithFirebaseAuth") {
        note = "\n Exit Swap is only use conflict_list count 1";
    }
    LogPanelOpen(Format("{0} fail", operation.Name()), text, false);
    LogText += note;
}

// A purchase with a payload is finished at once; any other waits for the button FinishPurchase.
void LUMO_Sample::NotePurchase(const ZPOperation& operation, const JsonValue& purchase) {
    m_inputs["purchaseId"] = purchase["transaction_id"].Text();
    m_inputs["payId"] = purchase["pay_id"].Text();
    if (operation.signature.find("userPayload") != operation.signature.npos) return Finish(purchase);
    transaction_list.push_back(m_inputs["purchaseId"]);
}

void LUMO_Sample::OnRetryPurchase(const std::string& text) {
    const JsonValue value = ValueIn(text);
    for (const JsonValue& purchase : value.IsMap() ? std::span(&value, 1) : value.Items()) {
        Log("OnRetryPurchaseDelegate Finish " + purchase["pay_id"].Text());
        Finish(purchase);
    }
}

void LUMO_Sample::LogPanelOpen(std::string_view heading, std::string_view text, bool isSuccess) {
    LogPanelButton = isSuccess ? "success" : "error";
    LogText = Format("{0}\n{1}", heading, Platform::Secrets::MaskedText(text));
    Log(Replace(LogText, "\n", " "));
}

DEV_TOOL(LUMO_Sample, Test)
