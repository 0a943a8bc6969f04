#include "Script/UI/Events/EventPromotion_Package.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Widgets/TimerUI.h"

void EventPromotion_Package::Set(const Row& row) {
    Shop_Package::Set(row);
    Face().SetPoster("Poster.Tokens." + EventFacts::Promotion().Info->AtlasName);
    Face().SetLines(Extensions::Get(eString::Package_Shop_EventPro2_Desc2));
    Face().ends->Object().SetActive(false);
    EventFacts::UsePromotionAtlas(Object());
}
