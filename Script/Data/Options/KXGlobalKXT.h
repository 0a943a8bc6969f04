#pragma once
// What belongs to no single screen or match: how the player wants the match to be seen, and his options.
#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"

namespace engine {
class Sprite;
}

struct KXFPS {
    bool m_bShowLogMessagePanel = false;  // the developers' log shows
};

class KXGlobalKXT {
public:
    bool CheatMode() const;  // off while the game is logged in to a server that forbids developer options
    void CheatMode(bool on) { m_bCheatMode = on; }
    // A rate from 1 to below the full one slows the window's frames; the match keeps its ticks.
    static constexpr int FullFrameRate = 60;
    void SetFrameRate(int framesPerSecond) { m_frameRate = framesPerSecond; }
    int GetFrameRate() const { return m_frameRate; }

    eHitterViewType m_eHitterType = eHitterViewType::Down;
    ePitcherViewType m_ePitcherType = ePitcherViewType::FromPitcher;
    int m_iDynamicTextCount = 0;  // texts that KXDynamicText has still to draw
    bool m_bIsSoundMute = false;
    bool m_bCheatMode = false;
    KXFPS m_pFPS;

private:
    int m_frameRate = FullFrameRate;

public:
    // Not called by the game itself.
    static void SetEmblemSprite(Sprite* sprite, std::string_view name);  // grey when the name contains "_dis"
    // In the guarded store, written at once.
    static void SaveOption(std::string_view key, int value);
    static void SaveOption(std::string_view key, float value);
    static void SaveOption(std::string_view key, std::string_view value);
};

// The login platform, which keeps the player's consent to notifications: by day and by night in Korea, as one flag
// elsewhere. Its adapter fills these functions; until then they are empty.
struct NoticePlatform {
    std::function<std::string()> Nation;
    std::function<bool()> IsAdvertiseTerm, IsAdvertiseNightTerm, IsLocalPush;
    std::function<void(bool, bool)> SetAdvertisePolicy;
    std::function<void(bool)> SetLocalPush;
};

// The player's options, kept in the preference store.
class GameData {
public:
    static GameData& Instance() { return Runtime::Current().Service<GameData>(); }
    void Init();  // from the store; on when it holds nothing
    void Clear();
    void InitAdvertisePolicy();
    void SetAdvertisePolicy(bool boxAlert, bool nightAlert);
    bool IsKorea() const { return m_Platform.Nation && m_Platform.Nation() == "KR"; }
    void SetRegion();  // language and unit of speed, unless chosen before; then the texts

    bool m_BGM() const { return BGM; }
    bool m_SFX() const { return SFX; }
    bool m_Vibrate() const { return Vibrate; }
    bool m_MultiCamera() const { return MultiCamera; }
    bool m_MPH() const { return MPH; }  // speeds in miles an hour
    bool m_BoxAlert() const { return BoxAlert; }
    bool m_NightAlert() const { return NightAlert; }
    void m_BGM(bool on) { Store(BGM, on, "Option_BGM"); }
    void m_SFX(bool on) { Store(SFX, on, "Option_SFX"); }
    void m_Vibrate(bool on) { Store(Vibrate, on, "Option_Vibrate"); }
    void m_MultiCamera(bool on) { Store(MultiCamera, on, "Option_MultiCamera"); }
    void m_MPH(bool on) { Store(MPH, on, "Option_MPH"); }

    NoticePlatform m_Platform;

private:
    static void Store(bool& option, bool on, std::string_view key);
    bool BGM = true, SFX = true, Vibrate = true, MultiCamera = true, MPH = false, BoxAlert = false, NightAlert = false;
};
