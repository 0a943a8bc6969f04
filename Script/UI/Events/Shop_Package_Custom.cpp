#include "Script/UI/Events/Shop_Package_Custom.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Events/CustomPackageUI.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Shop/OfferContents.h"
#include "Script/UI/Shop/OfferPrice.h"
#include "Script/UI/Widgets/TimerUI.h"

using namespace ClientGameData;

void Shop_Package_Custom::Set(Package package, int order) {
    SetName(order < 1 ? Order : order);
    data = std::move(package);
    Show();
}

void Shop_Package_Custom::Show() {
    std::string value;  // of the last step that has one
    std::vector<OfferItem> nextSteps;
    for (const int32_t step : data->Table->ListRewardInfo) {
        const auto& reward = *TableOf<CustomPackageTable>().GetReward(step);
        if (!reward.Value.empty()) value = reward.Value + " " + Extensions::Get(eString::Shop_Info_Value);
        if (Contains(data->ListRewardedIndex, step) || nextSteps.size() == PackageFace::StepsShown) continue;
        nextSteps.push_back(OfferItem::AllOf(reward).at(0));
    }
    const bool isUnlock = data->Table->isUnlock();
    PackageFace& face = Face();
    face.SetPoster(Format("Poster.Player.{0}", data->target_idn));
    face.SetTitle(Extensions::Get(isUnlock ? eString::Package_CM_Legends_Title : eString::Package_CM_Special_Title));
    face.SetLines(
        EventFacts::NameOfPlayer(data->target_idn),
        Extensions::Get(isUnlock ? eString::Package_CM_Shop_Legends_Desc : eString::Package_CM_Shop_Special_Desc));
    face.SetValue(value);
    face.contents->Set(nextSteps);
    OfferPrice::ShowWord(*face.buy, Extensions::Get(eString::Common_BT_More));
    face.ends->Play(data->expired_at, Call<&Shop_Package_Custom::UpdatePackage>(this));
}

void Shop_Package_Custom::UpdatePackage() {
    const CustomPackage& packages = Model<CustomPackage>();
    data = data->Table->isUnlock() ? packages.GetFirstUnlock() : packages.GetFirstLevel();
    data ? Show() : OnTimeOver();
}

void Shop_Package_Custom::OnClick_Buy() { CustomPackageUI_Base::Open(data->Table->isUnlock(), data->custom_seq); }
