#pragma once
// The account's level and experience, beside the currency bar of the card menu. Gained experience flies in as icons;
// when the bar fills, the level rises and its popup opens.
#include "Script/UI/Money/HeaderBar.h"
#include "Script/UI/Money/SO_MoveEffect.h"

class MoneyController;
namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

class PlayerLvInfoUI : public HeaderBar {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Player/PlayerLvInfoUI", .UIType = eUIType::Modeless};

    // Counts from the account's level and experience, so call it before storing the new ones. On another screen than
    // its own the bar closes afterwards.
    void Play_Anim(bool skipWhenPlaying, int32_t nextLevel, int32_t nextExp, Vec3 from);
    void Refresh_Immediate();
    void Refresh();  // not while a gain flies in, since that ends with what the account holds
    void Show_GrowthAlram();
    void OnChangeMainUI() override;
    void OnClick_GrowthFund();

    void Focus(bool isNew) override;

    std::string hostScreen;  // the class of the main screen that it belongs to
    Ref<Label> label_lv, label_exp, label_expmax;
    Ref<ProgressBar> slider_exp;
    Ref<SceneObject> m_GoGrowth;                   // the growth fund's button
    std::vector<SO_MoveEffect> arr_SO_MoveEffect;  // for gains below 10, below 100, below 1,000, and larger ones
    FIELDS_AFTER(HeaderBar, hostScreen, label_lv, label_exp, label_expmax, slider_exp, m_GoGrowth, arr_SO_MoveEffect)
    METHODS(OnClick_GrowthFund)

protected:
    virtual bool FinishesSkipped() const { return false; }  // a gain with skipWhenPlaying doesn't fly in

private:
    void ShowLevel(int32_t level);
    void ShowExp(float exp);
    void ExpTextUp(float add);
    void ExpTextUpEnd(MoneyController& /*ended*/) { FinishGain(); }
    void FinishGain();
    void LvTextUp();

    Ref<MoneyController> m_flock;
    int32_t curlv = 0, nextlv = 0, nextexp = 0;
    int32_t maxexp = 0;     // what the shown level takes to fill; 0 at the highest level
    float totaladdexp = 0;  // the experience shown
    int32_t SoundEffect = 0;
    bool effectPlay = false;
};
