#pragma once
// The developer switches that the debug console edits and the rest of the game reads. The fields return to their
// defaults at every start; the functions read and write the preference store.
#include "Script/Game.h"

// How the lobby offers rewarded adverts.
NAMED_ENUM(eRewardAdState, None = 0, Disable, Enable_ShowReward, Enable_HideReward)

// The choices of the console's entries; DebugOptions gives them their short names.
NAMED_ENUM(eDebugCamera, Original = 0, Type1, Type2)
NAMED_ENUM(eDebugFlag, None = 0, True, False)
NAMED_ENUM(eDebugInGameAD, Default = 0, Adverty, Anzu)
NAMED_ENUM(eDebugFacebookExpire, None = 0, ExprieTime, Exception)

class DebugOptions {
public:
    using PitcherCameraType = eDebugCamera;
    using HitterCameraType = eDebugCamera;
    using eFlag = eDebugFlag;
    using InGameAD = eDebugInGameAD;
    using eKindFacebookExpire = eDebugFacebookExpire;

    static DebugOptions& Current() { return Runtime::Current().Service<DebugOptions>(); }

    void OnPropertyChanged(std::string_view name) const { PropertyChanged.Raise(name); }
    template<class T> void OnValueChanged(std::string_view name, const T& value) const {
        Log(Format("[Debug] {0} value changed to {1}", name, value));
        OnPropertyChanged(name);
    }

    // ---- switches that survive a restart
    static bool IsFinishPurcahse();  // off: store payments are never finished
    static void IsFinishPurcahse(bool on);
    static bool Check_TermPrivacy();  // the developer login may sign in by itself
    static void Check_TermPrivacy(bool on);
    static bool Time_CustomPackage();  // custom packages expire within minutes
    static void Time_CustomPackage(bool on);
    static int LoginFailCount();  // connection attempts to fail on purpose
    static void LoginFailCount(int count);

    Event<std::string_view> PropertyChanged;  // carries the name of the entry

    bool isDeveloperStart = false;  // by the command line: the console opens whatever the server says

    // ---- match
    bool CheckEnable = false;  // it rains
    bool activeAsLive = false;
    int iAddTrophyBoost = 0;   // not 0: replaces the trophy boost on the result screen
    float iAddTrophyTime = 0;  // not 0: seconds that the boost takes to count up

    // ---- connection
    int CurLoginFailCount = 0;         // failures still to simulate, taken once from LoginFailCount
    bool IsSetLoginFailCount = false;  // it has been taken

    // ---- purchases
    int linked_promotion_idn = 1;
    std::string _Time_PromotionPurchase = "03/21/2024 08:22:30";
    int _PromtionIdn = 3;  // the bundle with this product
    std::string _PromtionInAppID = "bundle_rainyday_1";
    bool testPurcahse = false;  // purchases skip the store
    std::string Pay_id;         // not empty: replaces the pay id of every purchase report

    // ---- adverts
    eRewardAdState mTestState = eRewardAdState::None;  // not None: overrides the adapter's own state
    bool mIsTimeOutDay = false;                        // advert reports claim that the day's ladder has expired
    bool mIsRetryFail = false;
    bool isCheckCamera = true;  // billboard adapters skip a camera that is already current
    InGameAD _InGameADType = InGameAD::Default;

    // ---- screens
    bool IsAllUseUniform = false, IsAllUseEmoji = false;
    bool IsIgnore_ClubLeague_MinMember = false, IsIgnore_VexorLeague_RankingCount = false;
    bool isShowAllRank = false;  // the world ranking lists every entry that is held
    float fDelayResetSeasonPopup = 0;
    float fMomentumAmount = 0, fDampenStrength = 0, fStopDampenStrength = 0;  // of scroll views
    float prismRotationValue = 0.1f, prismMinMax = 60;
    int mNotch_Offset = 0;  // added to the screen's notch inset
};
