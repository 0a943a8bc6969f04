// The samples of the season pass's and the bundles' screens.
#include "Script/App/SampleAccount.h"
#include "Script/ClientGameData/BundlePackage.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Pass/BundlePackageMain.h"
#include "Script/UI/Pass/PopupNewSeason_new.h"
#include "Script/UI/Pass/SeasonPass_BuyAction.h"
#include "Script/UI/Pass/SecondSeasonPass_UI.h"
#include "server/Call.h"

using ClientGameData::Model;

namespace {

void AmongBonusSteps() {
    ChangeSampleAccount({}, [](Server::Call& call) {
        call.account.pass.is_platinumpass = true;
        call.account.pass.score_point = 220;
        call.account.pass.plus_rewarded_count = 2;
    });
}

void SetFirstBundle(BundlePackageMain& screen) { screen.Set(Model<BundlePackage>().bp_data().at(0)->bp_idn); }

}  // namespace

SCREEN(SecondSeasonPass_UI, EndSamplePass)
SCREEN_STATE(SecondSeasonPass_UI, bonus, AmongBonusSteps)
SCREEN(SeasonPass_BuyAction, [](SeasonPass_BuyAction& show) { show.Set(false); })
SCREEN(PopupNewSeason_new, EndSamplePass, [](PopupNewSeason_new& popup) { popup.Show(); })
SCREEN(
    BundlePackageMain, [] { ChangeSampleAccount(DateTime::Of(2027, 3, 10, 12)); }, SetFirstBundle)
