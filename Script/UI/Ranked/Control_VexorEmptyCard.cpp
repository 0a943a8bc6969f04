#include "Script/UI/Ranked/Control_VexorEmptyCard.h"

#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "engine/render/Theme.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void Control_VexorEmptyCard::Set(eKind kind, Callback<Control_VexorEmptyCard&> onClick) {
    mKind = kind;
    OnClickEmptyCard = std::move(onClick);
    Set_State(eState::None);
}

void Control_VexorEmptyCard::SetPirce(const StaticData::sd_VexorLeagueSlotInfo& row) {
    Sprite_ExpandGoodsType->sprite = KXUtil::Get_GoodsSpriteBaseName(row.GoodsType);
    Label_ExpandGoodsValue->SetText(KXUtil::GetThousandCommaText(int64_t{row.GoodsValue}));
}

// The template has a look for each state of an open slot, and one for each other kind.
void Control_VexorEmptyCard::Set_State(eState state) {
    mState = state;
    const bool showsState = mKind == eKind::Open || state == eState::Unlock;
    Object().Get<StateLooks>()->Set(showsState ? NameOf(state) : NameOf(mKind));
    Button_Expand->SetEnabled(state == eState::None);
}

Routine<> Control_VexorEmptyCard::PlayUnlockAnim() {
    Set_State(eState::Unlock);
    co_await RealSeconds(TimeOf("Bench.Unlock"));
    Set_State(eState::None);
}

void Control_VexorEmptyCard::OnClick_Slot() {
    if (mKind == eKind::Open && mState == eState::UnSelect) return;
    if (mKind == eKind::Open && mState == eState::None) Set_State(eState::Select);
    const auto onClick = OnClickEmptyCard;  // it may fill this slot anew
    onClick(*this);
}

DESCRIBE(Control_VexorEmptyCard)
