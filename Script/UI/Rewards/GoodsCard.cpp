#include "Script/UI/Rewards/GoodsCard.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/Account.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void GoodsCard::Set(const PacketData::pd_Goods& goods, float durationCount) {
    StopRoutines();
    sprite_goodsimg->sprite = KXUtil::Get_GoodsSpriteName(goods.goods_idn);
    const std::string ownKey = Format("Rewards_Goods_{0}", goods.goods_idn);  // GetGoods names only gold and gems
    label_goodsname->SetText(Upper(KFSLocalization::GetInfo(ownKey) ? KFSLocalization::Get(ownKey)
                                                                    : KFSLocalization::GetGoods(goods.goods_idn)));
    SetColor(goods.goods_idn);
    isCounting = durationCount > 0;
    m_duration = durationCount;
    startCounting = std::exchange(m_value, goods.goods_value);
    m_type = goods.goods_idn;
    ShowAmount(Format("{0:n0}", isCounting ? startCounting : m_value));
}

void GoodsCard::SetWidth(int width) {
    const float scale = static_cast<float>(width) / FullWidth;
    face->place.SetLocalScale({scale, scale, 1});
    Object().Get<Widget>()->SetSize(width, ToInt(static_cast<float>(face->Get<Widget>()->Height()) * scale));
}

void GoodsCard::ReturnPool() {
    SetWidth(FullWidth);
    Control_Base::ReturnPool();
}

void GoodsCard::OnFrame() {
    if (!std::exchange(isCounting, false)) return;
    KXCoroutine_Extension::Counting(this, Call<&GoodsCard::ShowAmount>(this), startCounting, m_value, m_duration);
}

// Hiding ends a count-up; the card must not keep a number from its middle.
void GoodsCard::OnDisable() {
    if (label_goodscount) ShowAmount(Format("{0:n0}", m_value));
}

void GoodsCard::SetColor(eGoodsType type) const {
    StateLooks& looks = *face->Get<StateLooks>();
    looks.Set(looks.Has(NameOf(type)) ? NameOf(type) : "Other");
}

void GoodsCard::ShowAmount(const std::string& text) const { label_goodscount->SetText(text); }

DESCRIBE(GoodsCard)
