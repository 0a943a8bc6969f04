#include "Script/UI/Shop/Shop_ReplaceBox.h"

#include "Script/Records/GameConfig.h"
#include "engine/ui/Label.h"

void Shop_ReplaceBox::Fill() {
    ShowChest(*GetData<ShopItem>());
    label_replacecount->SetText(Format("x{0}", GameConfig::ChanceRewardBoxMaxRefreshCount()));
}

DESCRIBE(Shop_ReplaceBox)
