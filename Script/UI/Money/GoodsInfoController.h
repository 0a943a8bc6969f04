#pragma once
// One display of the currency bar: gold, gems, shards, or one of an event's two tokens.
#include "Script/Records/Enums.h"
#include "Script/UI/Money/CountingDisplay.h"

class GoodsInfoController : public CountingDisplay {
public:
    eGoodsType m_GoodsType = eGoodsType::None;                 // None for a token display
    eEventTokenType m_EventTokenType = eEventTokenType::None;  // None for a goods display
    Ref<SceneObject> Go_Plus;  // the sign of the shop shortcut; token displays have none
    FIELDS_AFTER(CountingDisplay, m_GoodsType, m_EventTokenType, Go_Plus)

    void Refresh_Immediate() override;        // cuts a count-up short and shows the model's amount
    void Refresh_DisplayData(int64_t value);  // shows an amount that is not the model's
    void PlayGoodsAnim(int64_t cur, int64_t next, Callback<> onFinish);
    void Set_Collider(bool enabled);  // the shop shortcut

    int64_t DisplayGoods() const { return m_DisplayGoods; }  // as it settled last; a count-up does not change it
    int64_t TargetGoods() const { return IsPlaying() ? mAnimNextGoods : m_DisplayGoods; }
    SO_MoveEffect Get_SOMoneyEffect(int64_t delta) const;  // the flock for a gain

    void OnEnable() override;

private:
    bool IsToken() const { return m_EventTokenType != eEventTokenType::None; }

    int64_t m_DisplayGoods = 0, mAnimNextGoods = 0;
};
