#pragma once
// Taking one step of a chain of rewards, as linked promotions and custom packages have them. A step is bought in the
// store or claimed for free; both go the road of Purchases.
#include "Script/Framework/KXUtil_Reward.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/UI/Shop/Purchases.h"

struct ChainStep {
    // Of a row with isIAP and IAP_IDN. A step whose product the shop table lacks is free.
    template<class Row> static OfferPrice PriceOf(const Row& step) {
        return PriceOfProduct(step.isIAP ? step.IAP_IDN : 0);
    }

    // `claim` is sent for a free step. It ends in exactly one of onPresented and onFailed.
    template<class Claim> void Take(const Claim& claim) const {
        using Payment = Tcp::Session::Game::PurchaseIAPPackageAck;
        if (price.IsCash()) return Buy<Payment>({}, &Payment::purchased_item);
        Buy<typename Claim::Ack>(Purchases::Request(claim), &Claim::Ack::result);
    }

    OfferPrice price;
    int chainID;  // goes to the server with a payment
    DateTime endsAt;
    KXUtilReward::From from;
    std::function<void(const Record& answer)> onTaken;  // notes the step in its model, before the presentation
    Callback<> onPresented, onFailed = {};

private:
    static OfferPrice PriceOfProduct(int packageIDN);
    Offer ToOffer() const;
    void Receive(const Record& answer, const KXUtilReward::Results& items) const;

    template<class Ack> void Buy(typename Delivery<Ack>::Send request, KXUtilReward::Results Ack::*items) const {
        const auto receive = [step = *this, items](const Ack& answer) { step.Receive(answer, answer.*items); };
        Purchases::Buy<Ack>(ToOffer(), {.request = std::move(request), .apply = receive});
    }
};
