#include "Script/UI/Pass/Spare/PopupNewSeason.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Label.h"

using namespace ClientGameData;

Routine<> PopupNewSeason::Show_Coroutine() {
    const int passIDN = Require(Model<SeasonInfo>().SeasonPassData).seasonpass_idn;
    m_LabelDescription->SetText(
        Extensions::Format(eString::Popup_NewSeason_Body, KFSLocalization::GetSeasonpassName(passIDN)));
    ThePreferences().Delete(SeasonInfo::NewSeasonKey);
    return WaitClose();
}

DESCRIBE(PopupNewSeason)
SCREEN(PopupNewSeason, [](PopupNewSeason& popup) { popup.Start(popup.Show_Coroutine()); })
