// Gives the platform services their popups and sheets.
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Session/SessionPorts.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/PopupCenterToast.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Leagues/LeagueInfoMain.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Notices/PopupBigNPC.h"
#include "Script/UI/Notices/PopupCS.h"
#include "Script/UI/Notices/PopupGetBetterAds.h"
#include "Script/UI/Notices/WebViewControl.h"
#include "Script/UI/Platform/ConsentSheet.h"
#include "Script/UI/Platform/SocialLinkSheet.h"
#include "Script/UI/Platform/TestAdvertSheet.h"
#include "Script/UI/Platform/TestStoreSheet.h"
#include "Script/UI/Shop/GrowthFundUI.h"
#include "Script/UI/Shop/PopupPiggyBank_Get.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Uniforms/UniformInvenUI.h"

namespace {

using namespace Platform;

template<class T> Ref<T> Open() { return KXUIManager::Instance()->OpenUI<T>(); }

// Waits for its turn at the shared popup, then for the answer; whether that was the first button.
Routine<bool> ShowSharedPopup(PopupType type, Question question) {
    const Answer<bool> confirmed;
    const Callback<> onConfirm(nullptr, "Confirm", [confirmed] { confirmed.Set(true); });
    while (!PopupManager::Instance()->Open_Popup_2(type, question.title, question.message, question.yes, question.no,
                                                   onConfirm))
        co_await NextFrame();
    while (!confirmed.Done() && PopupManager::Instance()->IsOpenPopupType(type)) co_await NextFrame();
    co_return confirmed.Done();
}

class GameScreens : public PlatformScreens {
public:
    void Toast(std::string_view text) override { PopupManager::Instance()->Open_Popup_Toast(text); }
    void CenterToast(std::string_view text) override {
        if (const auto toast = Open<PopupCenterToast>()) toast->Set(text);
    }
    Routine<> Notice(std::string title, std::string message) override {
        const Question notice{title, message};
        co_await ShowSharedPopup(PopupType::Type1_OneBtn, notice);
    }
    Routine<bool> Ask(Question question) override {
        return ShowSharedPopup(PopupType::Type2_TwoBtn, std::move(question));
    }
    void SetActiveInput(bool active) override { KXUIManager::Instance()->SetActiveInput(active); }

    bool IsUniformInventoryInFront() override { return KXUIManager::Instance()->IsActive<UniformInvenUI>(); }

    void ShowPage(std::string_view address) override { WebViewControl::Instance()->Set(address); }
    Routine<bool> AskBetterAds() override {
        co_return co_await Open<PopupGetBetterAds>()->Set({}, {}) == NoticeUI::Choice::Main;
    }
    Routine<> ShowSupport(PurchaseCS record) override { return Open<PopupCS>()->ISet(std::move(record)); }
    Routine<bool> AskByCharacter(Question question) override {
        co_return co_await Open<PopupBigNPC>()->IShow_TwoButton(question.title, question.message, question.yes,
                                                                question.no) == PopupBigNPC::eReturnType::YES;
    }
    Routine<> TellByCharacter(std::string title, std::string message) override {
        co_await Open<PopupBigNPC>()->IShow_OneButton(title, message, {});
    }

    void RefreshRewardAdButton() override {
        if (LobbyUISet* lobby = LobbyUISet::InFront()) lobby->Set_RewardAD();
    }

    void RefreshShopBanner() override { Purchases::OffersChanged(); }
    Routine<> ShowGrowthFundUnlock(eGrowthFundType fund) override {
        if (fund == eGrowthFundType::Levelup) co_await Open<GrowthFundUI>()->ShowUntil_UnLock();
        else co_await Open<LeagueInfoMain>()->ShowUntil_UnLock();
    }
    void ShowPiggyBankReward(const KXUtil::Results& items) override { Open<PopupPiggyBank_Get>()->Set(items); }

    Routine<> IPlay_PurchaseItem(KXUtil::Results items) override {
        return KXUtil::IPlay_PurchaseItem(std::move(items), {}, eTicker::OnlyShow, {});
    }
    Routine<> IPlay_PurchaseSeasonPass(bool isPlatinum, KXUtil::Results items) override {
        return KXUtil::IPlay_PurchaseSeasonPass(isPlatinum, std::move(items));
    }
    void Play_PurchaseGoods(const KXUtil::Result& goods) override { KXUtil::Play_PurchaseGoods(goods); }

    Routine<bool> ConfirmTestPurchase(std::string product, std::string price) override {
        const auto sheet = Open<TestStoreSheet>();
        if (sheet) sheet->Set(product, price);
        co_return co_await StandInSheet::WaitForAnswer(sheet) == true;
    }
    Routine<std::optional<SocialProfile>> AskSocialProfile(std::string newCode) override {
        const auto sheet = Open<SocialLinkSheet>();
        if (sheet) sheet->Set(newCode);
        const bool linked = co_await StandInSheet::WaitForAnswer(sheet) == true;
        co_return (linked && sheet) ? std::optional(sheet->Profile()) : std::nullopt;
    }
    Routine<bool> ShowTestAdvert(float seconds) override {
        const auto sheet = Open<TestAdvertSheet>();
        if (sheet) sheet->Play(seconds);
        co_return co_await StandInSheet::WaitForAnswer(sheet) == true;
    }
    Routine<std::optional<bool>> AskConsent() override { return StandInSheet::WaitForAnswer(Open<ConsentSheet>()); }
};

void ConnectPlatformScreens(ServerInfo& /*session*/) { PlatformScreens::Set(std::make_unique<GameScreens>()); }

}  // namespace

SESSION_SETUP(ConnectPlatformScreens)
