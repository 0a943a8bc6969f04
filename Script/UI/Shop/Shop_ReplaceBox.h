#pragma once
// The tall card beside the chests: the chest whose cards may be swapped before they are taken.
#include "Script/UI/Shop/Shop_CardBase.h"

class Shop_ReplaceBox : public Shop_CardBase {
public:
    Ref<Label> label_replacecount;
    FIELDS_AFTER(Shop_CardBase, label_replacecount)

private:
    void Fill() override;
};
