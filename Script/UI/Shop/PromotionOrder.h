#pragma once
// Takes one item of a promotion that the server tracks by id: a step of a linked promotion or a custom package, or a
// product or the present of a bundle. It is bought in the store or claimed for free; both go the road of Purchases.
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Shop/Purchases.h"

struct PromotionOrder {
    // Of a row with isIAP and IAP_IDN. A step whose product the shop table lacks is free.
    template<class Row> static OfferPrice PriceOf(const Row& step) {
        return PriceOfProduct(step.isIAP ? step.IAP_IDN : 0);
    }

    static OfferPrice PriceOfProduct(int packageIDN);  // an external package; free when the shop table lacks it

    // Each ends in exactly one of onPresented and onFailed.
    void Pay() const;
    template<class Claim> void Take(const Claim& claim) const {  // pays, or sends `claim` when the price is free
        if (price.IsCash()) return Pay();
        Buy<typename Claim::Ack>(Purchases::Request(claim), &Claim::Ack::result);
    }

    OfferPrice price = {};
    int promotionIDN;  // goes to the server with a payment
    DateTime endsAt;
    KXUtil::From from;
    std::function<void(const Record& answer)> onTaken;  // notes the item in its model, before the presentation
    Callback<> onPresented, onFailed = {};

private:
    Offer ToOffer() const;
    void Receive(const Record& answer, const KXUtil::Results& items) const;

    template<class Ack> void Buy(typename Delivery<Ack>::Send request, KXUtil::Results Ack::*items) const {
        const auto receive = [order = *this, items](const Ack& answer) { order.Receive(answer, answer.*items); };
        Purchases::Buy<Ack>(ToOffer(), {.request = std::move(request), .apply = receive});
    }
};
