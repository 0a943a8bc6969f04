#pragma once
// An empty slot of the ranked bench: open for a card, locked by the season pass, or for sale.
#include "Script/UI/Controls/Control_Base.h"

namespace StaticData {
struct sd_VexorLeagueSlotInfo;
}
namespace engine {
class Button;
class Label;
class Sprite;
}  // namespace engine

class Control_VexorEmptyCard : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Contorl_EmptyCard_Vexor",
                                      Path = "UI/Prefab/VexorLeague/Contorl_EmptyCard_Vexor";
    NAMED_ENUM(eKind, Open = 0, SeasonPassLock, Expand)
    // UnSelect: it can't be chosen now. Add: it would take the card that is being placed.
    NAMED_ENUM(eState, None = 0, Select, UnSelect, Add, Unlock)

    void Set(eKind kind, Callback<Control_VexorEmptyCard&> onClick);
    void SetPirce(const StaticData::sd_VexorLeagueSlotInfo& row);
    void Set_State(eState state);
    Routine<> PlayUnlockAnim();
    eKind Kind() const { return mKind; }
    eState State() const { return mState; }

    void OnClick_Slot();

    Ref<Button> Button_Expand;
    Ref<Sprite> Sprite_ExpandGoodsType;
    Ref<Label> Label_ExpandGoodsValue;
    FIELDS_AFTER(Control_Base, Button_Expand, Sprite_ExpandGoodsType, Label_ExpandGoodsValue)
    METHODS(OnClick_Slot)

private:
    eKind mKind = eKind::Open;
    eState mState = eState::None;
    Callback<Control_VexorEmptyCard&> OnClickEmptyCard;
};
