#pragma once
// Tells why the server refused or took back a store purchase, and keeps the record that customer support needs.
#include "Script/Records/PurchaseCS.h"
#include "Script/UI/Notices/NoticeUI.h"

class PopupCS : public NoticeUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/PopupCS", .UIType = eUIType::DoModal, .depthGroup = SessionDepthGroup};

    Answer<Choice> Set(const PurchaseCS& purchase, Callback<> onConfirm);
    Routine<> ISet(PurchaseCS purchaseCS) { co_await Set(purchaseCS, {}); }

    void OnClick_Help();

    FIELDS_AFTER(NoticeUI)
    METHODS_AFTER(NoticeUI, OnClick_Help)
};
