// The controller of the platform SDK, its parameter sets, and the sign-in over the local stand-in.
#include "Script/Platform/Bridge/StoreProducts.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Platform/Sdk/PropertyBuilder.h"
#include "Script/Platform/Sdk/Spare/ParamBuilder.h"
#include "Script/Platform/Sdk/Spare/ZPParams.h"
#include "Script/Platform/Sdk/ZPPlugController.h"
#include "Script/Platform/Sdk/ZormaPlusSettings.h"
#include "Script/Platform/StandIns/DeviceToken.h"
#include "engine/render/Texture.h"
#include "tests/Script/Platform/PlatformGame.h"

using namespace ZormaPlus::Corex;

namespace {

// Notes the calls, with ID in place of a call id.
struct RecordingFacade : ZPFacade {
    // Call ids differ from run to run, so an argument that parses as a Guid is written as ID and
    // kept in callId. Tests put that id into the events they send back.
    JsonValue Call(std::string_view method, const ZPArguments& arguments) override {
        std::vector<std::string> texts;
        for (const JsonValue& argument : arguments) {
            const bool isId = Guid::Parse(argument.Text()).has_value();
            if (isId) callId = argument.Text();
            texts.push_back(isId ? "ID" : Replace(argument.Json(), "\"", "'"));
        }
        last = Format("{0}({1})", method, Join(texts, ","));
        return {};
    }
    std::string last, callId;
};

struct Controller : testing::Test {
    // The controller owns the facade from here on. The raw pointer stays usable for as long as the
    // controller keeps it bound.
    Controller() { sdk.Bind(std::unique_ptr<ZPFacade>(facade)); }
    // Both listeners write to the same text, so it shows which one was called, with what and in
    // which order.
    ZPEventHandler Listeners() {
        return {[this](const std::string& text) { heard += "success " + text + ";"; },
                [this](const std::string& text) { heard += "fail " + text + ";"; }};
    }

    // Declared first, so the game exists before the controller is fetched and is destroyed after
    // the other members.
    TestGame game;
    ZPPlugController& sdk = ZPPlugController::Instance();
    RecordingFacade* facade = new RecordingFacade;
    std::string heard;
};

}  // namespace

TEST_F(Controller, OperationsPassTheirArgumentsAsTheSdkTakesThem) {
    const std::vector<std::string> list{"CAMERA", "READ_SMS"};
    // Each row gives the call expected at the facade. Argument order can change (group and
    // language swap places), null is dropped while an empty text may be kept, and a list of
    // permissions becomes one text joined by colons. An empty expectation means that the facade is
    // not called.
    const struct {
        const char* operation;
        ZPArguments arguments;
        const char* call;
    } cases[] = {
        {"SetPushGroup", {"g", "ko"}, "setPushGroup(ID,'ko','g')"},
        {"OpenCustomerCenter", {"KR"}, "openCustomerCenter('KR','')"},
        {"OpenTermsAndPolicy", {"", ""}, "openTermsAndPolicy()"},
        {"OpenTermsAndPolicy", {"", "top"}, "openTermsAndPolicy('','top')"},
        {"CheckPublisherPolicy", {""}, "checkPublisherPolicy(ID,'')"},
        {"CheckPublisherPolicy", {nullptr}, "checkPublisherPolicy(ID)"},
        {"Purchase", {"gems", true}, "purchase('gems',true)"},
        {"Purchase", {"gems", "42"}, "purchase('gems','42')"},
        {"Request", {"/a", "{}", "GET", false, ""}, "request('/a','{}','GET',false,'',ID)"},
        {"GrantPermissions", {list}, "grantPermissions(ID,'android.permission.CAMERA:android.permission.READ_SMS')"},
        {"LeaveMember", {7}, ""},
        {"RestoreAllTransaction", {}, ""},
    };
    for (const auto& c : cases) {
        // Without this, an operation that makes no call would be compared with the call of the row
        // before.
        facade->last.clear();
        sdk.Run(c.operation, c.arguments, Listeners());
        EXPECT_EQ(facade->last, c.call);
    }
    // Arguments of the wrong type are refused with an exception and not converted: a number as the
    // product, or a map as event data.
    EXPECT_THROW(sdk.Run("Purchase", {1}), std::invalid_argument);
    EXPECT_THROW(sdk.Run("EventTracking", {"event", JsonValue::Map()}), std::invalid_argument);
}

TEST_F(Controller, EventsReachTheirListenersOnce) {
    game.errorsWanted = true;
    // An event reads "id|name|text", and just the first two bars divide it, so the text "a|b"
    // arrives whole. A partial event reads "id|name|part|count|text"; parts may come out of order,
    // and a repeated one is logged and ignored, so a, x, b gives "ab". The id "main" finds the
    // listener by the event's name. The leading + is this test's own mark for OnEvent2.
    const struct {
        std::vector<std::string> events;
        const char *heard, *logged;
    } cases[] = {
        {{"{0}|onLogin|a|b", "{0}|onLogin|again"}, "success a|b;", "Unregistered callback handler: onLogin"},
        {{"{0}|onLoginFail|x"}, "fail x;", ""},
        {{"main|onLoginFail|x", "main|onLogin|y"}, "fail x;success y;", ""},
        {{"main|onGetMember|x"}, "", "Callback handler method : onGetMember"},
        {{"no bars"}, "", "OnEvent1 ZPListener parse error. source:"},
        {{"+{0}|m|2|2|world", "+{0}|m|1|2|hello "}, "success hello world;", ""},
        {{"+{0}|m|1|2|a", "+{0}|m|1|2|x", "+{0}|m|2|2|b"}, "success ab;", "OnEveent2 ZPListener parse error"},
        {{"+{0}|m|3|2|a", "+{0}|m|0|2|b"}, "", "no such part"},
    };
    for (const auto& c : cases) {
        heard.clear();
        game.log.clear();
        // Every row makes a new call, so its listeners and its call id are fresh.
        sdk.Run("LoginByGlobalGuest", {}, Listeners());
        for (const std::string& event : c.events) {
            const std::string message = Format(event, facade->callId);
            // Drops the mark before passing the partial event on.
            message[0] == '+' ? sdk.OnEvent2(message.substr(1)) : sdk.OnEvent(message);
        }
        EXPECT_EQ(heard, c.heard) << c.events[0];
        EXPECT_TRUE(game.Logged(c.logged)) << c.logged;
    }
    EXPECT_FALSE(game.Logged("world"));

    heard.clear();
    // A purchase event that arrives while no purchase is running goes to OnRetryPurchase. Once one
    // has been started, the event goes to that purchase's own listener, hence "stray" and then
    // "own".
    sdk.OnRetryPurchase.Add({nullptr, "test", Listeners().Success});
    sdk.OnEvent("main|onPurchase|stray");
    sdk.Run("Purchase", {"gems"}, Listeners());
    sdk.OnEvent("main|onPurchaseFail|own");
    EXPECT_EQ(heard, "success stray;fail own;");
}

TEST(LocalFacade, AnUnservedMethodFailsOnALaterFrame) {
    PlatformGame game;
    // Neither method is served by the local facade. The answer still arrives, as a failure with a
    // message, so a caller is not left waiting.
    for (const auto& answer : {ZPPlugController::Instance().Ask("GetPushGroup"),
                               ZPPlugController::Instance().Ask("PurchaseSub", {"a", "b", "", "up", 1})}) {
        const auto result = game.Finish(answer);
        EXPECT_FALSE(result.success);
        EXPECT_EQ(result.json["result_msg"].Text(), "LOGIC_FAIL");
    }
    // Asked without a step in between: even a served method has no answer in the frame of its
    // call.
    EXPECT_FALSE(ZPPlugController::Instance().Ask("LoginByGlobalGuest").Done());
}

TEST(SdkParameters, AreWrittenInTheirOrderAndForm) {
    const auto json = [](const ZPMapBuilder& builder) { return Replace(builder.Build().Json(), "\"", "'"); };
    // The output order is the builder's, not that of the Set calls. False is written in three ways
    // depending on the key ('False', 'N', or '0' style counterparts such as '1' for true), numbers
    // become text, and the empty Email and the ItemTitle do not appear.
    EXPECT_EQ(json(ParamBuilder("t")
                       .Set("Score", -5)
                       .Set("ZPFriendOnly", false)
                       .Set("AppFriendOnly", true)
                       .Set("Allow", false)
                       .Set("Email", "")
                       .Set("ItemTitle", "x")),
              "{'access_token':'t','device_cd':'IPHONE','locale':'KR','allow':'False','app_friend_only':'1',"
              "'zp_friend_only':'N','score':'-5'}");
    // Names turn into snake case. An empty text is kept here, unlike the Email above, while a
    // false isEditor is left out.
    EXPECT_EQ(json(ZPParams().Set("useYn", true).Set("provider", "").Set("isEditor", false)),
              "{'provider':'','use_yn':'True'}");
    // Properties that were not set are written with their defaults, 0 or null, and a platform code
    // of NONE is left out altogether.
    EXPECT_EQ(
        json(PropertyBuilder().Set("ShareUdid", false).Set("ExternalPlatformCode", Constants::PlatformCode::NONE)),
        "{'app_id':0,'app_key':null,'app_secret':null,'share_udid':false,'target_server':0,'log_level':0,"
        "'android_target_market':0,'android_screen_orientation':0,'android_csboard_orientation':0}");
    // These two exclude each other: giving both throws instead of letting one replace the other.
    EXPECT_THROW(ZPParams().Set("code", "a").Set("appleAuthCode", "b").Build(), std::invalid_argument);
}

TEST(SdkTextures, AreScaledWithinTheLimit) {
    Texture source(2, 1);
    // With four bytes to a pixel, byte 4 is the red of the second pixel. Its 200 becomes 100 at
    // the same place in the result, so enlarging blends neighbouring pixels rather than repeating
    // them.
    source.rgba[4] = std::byte{200};
    const auto scaled = ZPPlugController::ScaleTexture(source, 4, 800);
    EXPECT_EQ(scaled->height, 300);
    EXPECT_EQ(scaled->rgba[4], std::byte{100});
}

TEST(SignIn, TheTokenIsKeptDiffersByHostAndStaysOutOfTheLog) {
    const TemporaryFolder folder;
    // Each call is a new start of the game on the same device folder, so an equal token must come
    // from what was stored there.
    const auto tokenAt = [&](std::string address) {
        PlatformGame game({.folder = folder.path});
        // A recognisable value, so that its absence from the log can be checked below.
        ZormaPlusSettings::Instance().ZormaAppSecret = "app-secret-value";
        game.Bridge().InitLumoSDK();
        ServerInfo::Instance()->ServerURL = address;
        game.Finish(game.SignIn());
        EXPECT_TRUE(GameLogin::IsGuest() && PlayerPrefsInfo::HasKey("GUEST"));
        EXPECT_EQ(game.Bridge().LumoSDKMemberID.size(), 16u);
        EXPECT_FALSE(game.Logged(game.Bridge().AccessToken) || game.Logged("app-secret-value"));
        return game.Bridge().AccessToken;
    };
    const std::string token = tokenAt("127.0.0.1:4000");
    EXPECT_EQ(token.size(), 64u);
    // The host decides, not the port: changing 4000 to 5000 keeps the token, while another host
    // name gives a different one.
    EXPECT_EQ(tokenAt("127.0.0.1:5000"), token);
    EXPECT_NE(tokenAt("example.org:4000"), token);
    using std::filesystem::perms;
    // The token file can be read and written by its owner alone.
    EXPECT_EQ(std::filesystem::status(folder.path / DeviceToken::FileName).permissions(),
              perms::owner_read | perms::owner_write);

    // A file that cannot be understood yields no token at all; it is not quietly replaced by a new
    // one.
    WriteFile(folder.path / DeviceToken::FileName, "damaged");
    PlatformGame game({.folder = folder.path});
    EXPECT_FALSE(DeviceToken::For("127.0.0.1"));
}

TEST(SignIn, OnlyTimeOutsAreTriedAgainAndNotForEver) {
    // Code 100 may fail four times and the sign-in still succeeds on a later try. Codes 200 and
    // 300 end with the game asking to quit.
    const struct {
        Fault fault;
        bool signsIn;
    } cases[] = {{{.code = 100, .times = 4}, true}, {{.code = 200, .times = 99}, false}, {{.code = 300}, false}};
    for (const auto& c : cases) {
        PlatformGame game;
        Faults::Inject(eStandIn::SignIn, c.fault);
        // Not passed to Finish, because a sign-in that gives up does not end its routine: Finish
        // would step to its limit and throw. The wait below therefore also accepts the wish to
        // quit.
        const RoutineHandle signIn = engine::Run(game.SignIn());
        game.StepUntil([&] { return !signIn.Running() || Runtime::Current().QuitAsked(); });
        EXPECT_EQ(!signIn.Running(), c.signsIn);
        EXPECT_EQ(game.screens->TakeShown().ends_with(Format("[Lumo ErrorCode : {0}]", c.fault.code)), !c.signsIn);
    }
}

TEST(Prices, AreAlwaysWrittenAsTestPricesAndASilentStoreTimesOut) {
    PlatformGame game;
    LumoSDKObject& bridge = game.Bridge();
    const std::vector<std::string> products = bridge.GetProductList();
    // The store does not answer, so the request gives up after its timeout and returns false. The
    // price text is there regardless, and the next request succeeds because the fault is used up.
    Faults::Inject(eStandIn::Prices, {.silent = true});
    EXPECT_FALSE(game.Finish(bridge.Get_PriceLocalizationAsync(products, 5)));
    EXPECT_EQ(bridge.GetPriceText("gems_2"), "4.99\u00a0TEST");

    EXPECT_TRUE(game.Finish(bridge.Get_PriceLocalizationAsync(products, 5)));
    // An unknown product is no error: its price is 0 and its text is "Unknown".
    EXPECT_EQ(game.Finish(bridge.Get_PriceInfo("no_such_product")).price, 0);
    EXPECT_EQ(bridge.GetPriceText("no_such_product"), "Unknown");
    // XTS is the ISO 4217 code reserved for testing.
    EXPECT_EQ(game.Finish(bridge.Get_PriceInfo("piggy_1")).currency, "XTS");  // the other prices have stayed
    // The second argument multiplies the price: 2 times 4.99 is 9.98.
    EXPECT_EQ(bridge.GetPriceText("gems_2", 2), "9.98\u00a0TEST");
}

TEST(Prices, EachIsWrittenInItsOwnCurrency) {
    PlatformGame game;
    game.Bridge().SetLocalPriceInfo();
    Faults::Inject(eStandIn::Prices, {.silent = true});
    engine::Run(game.Bridge().Get_PriceLocalizationAsync({"gems_1"}, 5));
    // Prices arrive in millionths of the currency unit: 1200000000 divided by 1000000 is 1200,
    // written without decimals for the won.
    ZPPlugController::Instance().OnEvent(
        R"(main|onPriceLocalization|{"value":{"price_currency_code":"KRW","price":{"gems_1":"1200000000"}}})");
    EXPECT_TRUE(game.Bridge().GetPriceText("gems_1").ends_with("₩1,200")) << game.Bridge().GetPriceText("gems_1");
    // The answer named one product, so the other keeps its test price.
    EXPECT_EQ(game.Bridge().GetPriceText("gems_2"), "4.99\u00a0TEST");
}
