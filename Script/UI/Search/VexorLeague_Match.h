#pragma once
// The search for a ranked match. It counts down, shows tips meanwhile, and offers another try when nobody was found.
#include "Script/UI/Search/SearchScreen.h"

enum class eString : int32_t;
namespace engine {
class StateLooks;
}

class VexorLeague_Match : public SearchScreen {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/VexorLeague/VexorLeague_Match_new",
                                            .UIType = eUIType::Modeless};

    static eString SearchComment(float secondsLeft);

    void Show();  // starts the search
    void OnClick_MatchFailed_Exit() { Hide(); }
    void OnClick_ReMatch();
    void OnClick_Tooltip() { UpdateToolTip(); }

    Ref<StateLooks> looks;  // Searching, Failed
    Ref<Label> label_tooltip, label_searchCommnet;
    FIELDS_AFTER(SearchScreen, looks, label_tooltip, label_searchCommnet)
    METHODS(OnClick_MatchFailed_Exit, OnClick_ReMatch, OnClick_Tooltip)

private:
    static constexpr int pingThreshold = 1000;  // milliseconds; no ranked match over a slower relay

    int PingTimeout() const override { return pingThreshold; }
    bool CheckRelays() override;
    void ShowClock() override;  // also gives up once the time is over
    void OnCanceled() override;
    void OnMatchCancel() override;
    void OnBackKey() override;
    void UpdateToolTip();

    int m_ExpirationSecond = 0;
    std::optional<int> currentTooltip;
    float m_nextGiveUp = 0;  // seconds of the search
};
