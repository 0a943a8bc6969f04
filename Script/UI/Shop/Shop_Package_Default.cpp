#include "Script/UI/Shop/Shop_Package_Default.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/OfferContents.h"
#include "Script/UI/Shop/OfferPrice.h"

void Shop_Package_Default::Set(const Look& look, DateTime expireTime, Callback<> onBuy) {
    OnBuy = std::move(onBuy);
    Face().SetPoster(look.poster);
    Face().SetTitle(Extensions::Get(look.title));
    Face().SetLines(Extensions::Get(look.text));
    Face().contents->Set(look.contents);
    OfferPrice::ShowWord(*Face().buy, Extensions::Get(look.button));
    CountDownTo(expireTime);
}
