#pragma once
// Base of the displays to which gained icons fly: it keeps the flocks that it has started.
#include "Script/UI/Money/SO_MoveEffect.h"
#include "engine/ui/Screen.h"

class MoneyController;

class MoneyPlayerInfoControl : public ScreenPart {
public:
    std::vector<SO_MoveEffect> arr_SO_MoveEffect;  // by the tier of the gain
    FIELDS_AFTER(ScreenPart, arr_SO_MoveEffect)

    virtual void Refresh_Immediate() {}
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

public:
    // Not called by the game itself.
    virtual void Stop_MoneyAnim() {}
};
