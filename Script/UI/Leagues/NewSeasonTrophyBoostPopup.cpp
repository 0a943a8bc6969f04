#include "Script/UI/Leagues/NewSeasonTrophyBoostPopup.h"

#include "Script/UI/Framework/ScreenSample.h"
#include "engine/ui/Label.h"

void NewSeasonTrophyBoostPopup::Set(int boostCount, Callback<> onHide) {
    Label_TrophyBoostCount->SetText(Format("X{0}", boostCount));
    OnHide = std::move(onHide);
}

void NewSeasonTrophyBoostPopup::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Time_Focus = Time().FrameNow();
}

void NewSeasonTrophyBoostPopup::Hide() {
    if (Time().FrameNow() - Time_Focus < Time_BlockTouch) return;
    BaseUI::Hide();
    std::exchange(OnHide, {})();
}

DESCRIBE(NewSeasonTrophyBoostPopup)
SCREEN(NewSeasonTrophyBoostPopup, [](NewSeasonTrophyBoostPopup& popup) { popup.Set(7, {}); })
