#include "Script/UI/Shop/PopupPiggyBank_Get.h"

#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Records/Account.h"
#include "Script/Records/Rewards.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "engine/ui/Label.h"

void PopupPiggyBank_Get::Set(KXUtil::Results rewards) {
    mListReward = std::move(rewards);
    const bool hasGoods = !mListReward.empty() && !mListReward[0]->add_goods.empty();
    Label_GetValue->SetText(KXUtil::GetThousandCommaText(hasGoods ? mListReward[0]->add_goods[0]->goods_value : 0));
}

void PopupPiggyBank_Get::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_skill_Odalys_coin_shaking, &Object());
}

void PopupPiggyBank_Get::Hide() {
    BaseUI::Hide();
    if (!mListReward.empty()) KXUtil::Play_PurchaseItem(std::exchange(mListReward, {}), {});
}

DESCRIBE(PopupPiggyBank_Get)
