#pragma once
// The card info screen as the ranked squad's editor opens it: with the mode's own popups and level bar.
#include "Script/UI/Cards/PlayerCardInfo.h"

class VexorPlayerCardInfo : public PlayerCardInfo {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/VexorLeague/Vexor_Player_Info", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    FIELDS_AFTER(PlayerCardInfo)

private:
    void OfferShop(eGoodsType lacking) override;
    void Check_UseShard(Callback<bool> onAnswer) override;
    PlayerLvInfoUI* OpenLevelBar() const override;
};
