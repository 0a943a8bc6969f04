#pragma once
// The one road on which everything is bought or claimed. A screen only describes its offer:
//
//   Purchases::Buy<ShopItemPurchaseAck>({.price = OfferPrice::Of(item), .owner = this, .onEnd = ...},
//                                       {.request = Purchases::Request(request), .apply = ..., .present = ...});
//
// The road checks that the offer still runs, then the account and the balance, plays the advert or pays in the store,
// asks the server, and hands on only an answer that grants the goods now. It goes on when the screen closes. Whatever
// stops it has been told to the player. One purchase runs at a time, so a double tap buys once.
#include "Script/Framework/EventManager.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Shop/OfferPrice.h"

// An offer has opened, ended or been bought: the shop and the lobby's banners build themselves anew.
struct OnOffersChanged : GameEvent {};

// Refused: it stopped before anything was paid or asked for, and the screen may stay as it is. Failed: the store or the
// server did not grant it, or the offer is over.
enum class PurchaseEnd { Bought, Refused, Failed };

struct Offer {
    OfferPrice price = {};
    std::optional<int> promotionIDN = {};  // goes to the server with a payment in the store
    std::optional<DateTime> endsAt = {};
    // Runs before the payment: a question to the player or to the server. False refuses the purchase. It must return a
    // call of a routine, not be one.
    std::function<Routine<bool>()> check = {};
    Callback<> beforeShop = {};                   // too little is held, and the player has chosen to go to the shop
    bool isSoldOnce = false;                      // its purchase raises OnOffersChanged
    Callback<> onBought = {};                     // after `present`
    Ref<Tracked> owner = {};                      // once it is gone, `onEnd` is skipped
    std::function<void(PurchaseEnd)> onEnd = {};  // exactly once, and last
};

// How the goods of an offer arrive. `apply` and `present` run even when the screen is gone, so they hold it by a Ref.
template<class Ack> struct Delivery {
    using Send = std::function<Routine<std::shared_ptr<Ack>>()>;
    Send request = {};                             // none for a price in cash: there Ack chooses the store's report
    std::function<void(const Ack&)> apply = {};    // writes the answer into the models, and reports to analytics
    std::function<void(const Ack&)> present = {};  // starts the presentation, which takes the results apart
    std::function<void(const Ack&)> denied = {};   // in place of both, for an answer to a payment that grants nothing
};

class Purchases {
public:
    template<class Ack> static Answer<PurchaseEnd> Buy(Offer offer, Delivery<Ack> delivery) {
        const auto deliver = [delivery](const Record& record, bool isGranted) {
            const auto& answer = static_cast<const Ack&>(record);
            if (isGranted && delivery.apply) delivery.apply(answer);
            if (isGranted && delivery.present) delivery.present(answer);
            if (!isGranted && delivery.denied) delivery.denied(answer);
        };
        const auto ask = [price = offer.price, promotion = offer.promotionIDN, send = delivery.request] {
            return Ask<Ack>(price, promotion, send);
        };
        return Begin(std::move(offer), ask, deliver);
    }
    template<class R> static typename Delivery<typename R::Ack>::Send Request(R request) {
        return [request] { return ServerInfo::IC2S_Send(request); };
    }

    static bool IsBusy();
    static void OffersChanged() { EventManager::Instance().TriggerEvent(OnOffersChanged()); }
    // For a screen whose offer's time is over: closes it and tells the player. While a purchase runs, the screen stays
    // until its end, and nothing is told if it has delivered the goods.
    static void EndOffer(Callback<> close, std::string_view textKey = "Shop_OfferEnded");

    // Checks for Offer::check. A refusal by the server means that the client's data are stale, and leads to the login.
    static Routine<bool> CheckPackage(int packageIDN);
    // Near the season's end it first shows a notice, which the player must confirm.
    static Routine<bool> CheckSeasonPass(bool marksNotice);

private:
    using Outcome = LumoSDKObject::Outcome<Record>;
    using AskServer = std::function<Routine<Outcome>()>;
    using Deliver = std::function<void(const Record& answer, bool isGranted)>;

    template<class Ack>
    static Routine<Outcome> Ask(OfferPrice price, std::optional<int> promotionIDN, typename Delivery<Ack>::Send send) {
        if (price.IsCash()) {
            const auto paid = co_await LumoSDKObject::Instance()->Purchase<Ack>(price.inAppID, promotionIDN);
            co_return Outcome{paid.code, paid.ack, paid.delivered};
        }
        const std::shared_ptr<Ack> answer = co_await send();
        co_return Outcome{.ack = answer, .delivered = answer != nullptr};
    }
    static Answer<PurchaseEnd> Begin(Offer offer, AskServer ask, Deliver deliver);
    static Routine<> RunToEnd(Offer offer, AskServer ask, Deliver deliver, Answer<PurchaseEnd> result);
    static Routine<PurchaseEnd> Attempt(Offer offer, AskServer ask, Deliver deliver);
};
