#include "Script/UI/Pass/BundlePackageMain.h"

#include "Script/ClientGameData/BundlePackage.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/UI/Pass/BundlePackageBehaviour.h"
#include "Script/UI/Shop/Shop.h"
#include "engine/scene/Template.h"
#include "engine/ui/Widget.h"

using namespace ClientGameData;

namespace {

bool IsOffered(int packageIDN) {
    return Model<BundlePackage>().GetData(packageIDN) && TableOf<BundlePackageTable>().GetBundlePackage(packageIDN);
}

}  // namespace

BundlePackageMain* BundlePackageMain::Open(int packageIDN) {
    BundlePackageMain* screen = IsOffered(packageIDN) ? KXUIManager::Instance()->OpenUI<BundlePackageMain>() : nullptr;
    if (screen) screen->Set(packageIDN);
    return screen;
}

void BundlePackageMain::Set(int packageIDN) {
    bp_idn = packageIDN;
    if (behaviour) {
        behaviour->Object().SetActive(false);
        Destroy(&behaviour->Object());
    }
    const std::string own =
        "UI/Prefab/BundlePackage/BP_" + TableOf<BundlePackageTable>().GetBundlePackage(bp_idn)->BundlePackageID;
    behaviour = KXUtil::Get_GameObjectCloneFromResources<BundlePackageBehaviour>(
        Template::HasContent(own) ? own : "UI/Bundles/Bundle", m_body);
    behaviour->Object().Get<Widget>()->Stretch();
    behaviour->Set(bp_idn, Call<&BundlePackageMain::OnClick_Close>(this));
}

void BundlePackageMain::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    GameDataManager::AddHandle<BundlePackage>(Call<&BundlePackageMain::OnRefresh>(this));
    if (!isNew) After(0, Call<&BundlePackageMain::OnRefresh>(this));  // it may close the screen
}

void BundlePackageMain::OutFocus(bool isHide) {
    GameDataManager::RemoveOwner(this);
    BaseUI::OutFocus(isHide);
}

void BundlePackageMain::OnRefresh() {
    if (!behaviour || !Active()) return;
    if (!IsOffered(bp_idn)) return Hide();
    if (!behaviour->isRunning()) behaviour->Set(bp_idn, Call<&BundlePackageMain::OnClick_Close>(this));
}

void BundlePackageMain::Hide() {
    if (behaviour && behaviour->isRunning()) return;
    KXUIManager::Instance()->SetActiveInput(true);
    BaseUI::Hide();
    Shop::RefreshShop(true);
}

DESCRIBE(BundlePackageMain)
