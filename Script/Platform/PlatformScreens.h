#pragma once
// The popups and screens that the platform services open. The UI layer installs its own form at start-up; a game
// without screens keeps this one, which shows nothing and declines every question.
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Records/PurchaseCS.h"

namespace Platform {

struct Question {
    std::string title, message;
    std::string yes = {}, no = {};  // an empty label keeps the popup's own
};

struct SocialProfile {
    std::string name;
    std::string linkCode;  // a secret: it proves that the link is the player's
};

// Every routine ends when its popup has closed, however that came about.
class PlatformScreens {
public:
    virtual ~PlatformScreens() = default;
    static PlatformScreens& Now();
    static void Set(std::unique_ptr<PlatformScreens> screens);

    // The shared popups.
    virtual void Toast(std::string_view /*text*/) {}
    virtual void CenterToast(std::string_view /*text*/) {}
    virtual Routine<> Notice(std::string /*title*/, std::string /*message*/) { co_return; }
    virtual Routine<bool> Ask(Question /*question*/) { co_return false; }
    virtual void SetActiveInput(bool /*active*/) {}

    // The popups of the login and the options.
    virtual void ShowPage(std::string_view /*address*/) {}
    virtual Routine<bool> AskBetterAds() { co_return false; }
    virtual Routine<> ShowSupport(PurchaseCS /*record*/) { co_return; }
    virtual Routine<bool> AskByCharacter(Question /*question*/) { co_return false; }
    virtual Routine<> TellByCharacter(std::string /*title*/, std::string /*message*/) { co_return; }

    // The lobby and the shop.
    virtual bool IsUniformInventoryInFront() { return false; }
    virtual void RefreshRewardAdButton() {}
    virtual void RefreshShopBanner() {}
    virtual Routine<> ShowGrowthFundUnlock(eGrowthFundType /*fund*/) { co_return; }
    virtual void ShowPiggyBankReward(const KXUtil::Results& /*items*/) {}

    // What a payment has brought, once the models hold it.
    virtual Routine<> IPlay_PurchaseItem(KXUtil::Results /*items*/) { co_return; }
    virtual Routine<> IPlay_PurchaseSeasonPass(bool /*isPlatinum*/, KXUtil::Results /*items*/) { co_return; }
    virtual void Play_PurchaseGoods(const KXUtil::Result& /*goods*/) {}

    // The stand-ins' own sheets. An empty answer means that the player cancelled.
    virtual Routine<bool> ConfirmTestPurchase(std::string /*product*/, std::string /*price*/) { co_return false; }
    virtual Routine<std::optional<SocialProfile>> AskSocialProfile(std::string /*newCode*/) { co_return std::nullopt; }
    virtual Routine<bool> ShowTestAdvert(float /*seconds*/) { co_return false; }  // whether it ran to its end
    virtual Routine<std::optional<bool>> AskConsent() { co_return std::nullopt; }
};

}  // namespace Platform
