#pragma once
// Base of the currency and trophy displays, to which gained icons fly.
#include "Script/Game.h"
#include "engine/ui/Control.h"

class MoneyController;

class MoneyPlayerInfoControl : public Control {
public:
    std::vector<std::string> arr_SO_MoveEffect;  // the settings of the flight, by tier: paths of assets
    FIELDS_AFTER(Control, arr_SO_MoveEffect)

    virtual void Refresh_Immediate() {}
    virtual void Stop_MoneyAnim() {}
    virtual MoneyController* Make_MoneyController();  // none when no screen of flying icons can be opened

    void Set_MoneyEffectStartPos(Vec3 position) { m_StartvPos = position; }
    Vec3 Get_MoneyEffectStartPos() const { return m_StartvPos; }

    void OnDestroy() override;

protected:
    MoneyController* Keep(MoneyController* opened);  // lists it as the latest and answers it

    std::vector<Ref<MoneyController>> mListCratedController;
    Ref<MoneyController> mRecentlyMoneyController;
    uint8_t SoundEffect = 0;  // counts the landings, so that not each of them sounds

private:
    Vec3 m_StartvPos;
};
