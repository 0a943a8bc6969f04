#include "Script/UI/Shop/Purchases.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Platform/Bridge/PurchaseKind.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/UI/Framework/CatchUp.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Options/PopupDeleteAccount.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;

namespace {

struct RunningPurchase {
    static RunningPurchase& Current() { return Runtime::Current().Service<RunningPurchase>(); }
    bool exists = false;
    std::vector<std::pair<Callback<>, std::string_view>> closing;  // of the screens whose offers have ended meanwhile
};

bool IsOver(const Offer& offer) { return offer.endsAt && *offer.endsAt <= ServerTime(); }

bool CanPay(const Offer& offer) {
    const eGoodsType currency = offer.price.currency;
    const auto amount = static_cast<double>(offer.price.amount);
    ServerInfo& session = *ServerInfo::Instance();
    if (offer.price.IsCash()) return !PopupDeleteAccount::Check_DeleteAccoaunt();
    if (currency != eGoodsType::EVENT_TOKEN_COMMON && currency != eGoodsType::EVENT_TOKEN_RARE)
        return session.Check_EnoughMoney(currency, amount, ServerInfo::OnLack::OfferShop, offer.beforeShop);
    const auto token = currency == eGoodsType::EVENT_TOKEN_RARE ? eEventTokenType::Rare : eEventTokenType::Normal;
    return session.Check_EnoughPromotion(token, amount, ServerInfo::OnLack::OfferShop, offer.beforeShop);
}

// Tells of a payment without an answer, or one that was delivered before. The support popup explains a refused one.
void ExplainUndeliveredPayment(Record* answer) {
    if (!answer) {
        PopupManager::Instance()->Open_Popup(PopupType::Type1_OneBtn, Extensions::Get(eString::Common_Notice_Title),
                                             KFSLocalization::Get("Shop_PaymentWaits"));
        return;
    }
    const auto verdict = Platform::PurchaseKind::Of(typeid(*answer))->verdictOf(*answer);
    if (verdict && (verdict->is_duplicated || verdict->result_message == NameOf(ePurchaseError::DUPLICATED)))
        PopupManager::Instance()->Open_Popup_Toast(KFSLocalization::Get("Shop_PaymentDeliveredBefore"));
}

void End(const Offer& offer, PurchaseEnd end, const Answer<PurchaseEnd>& result) {
    if (end == PurchaseEnd::Bought) offer.onBought();
    if (offer.onEnd && !offer.owner.Dead()) offer.onEnd(end);
    if (end == PurchaseEnd::Bought && offer.isSoldOnce) Purchases::OffersChanged();
    result.Set(end);
}

void SendToLogin() {
    PopupManager::Instance()->Open_PopupLocalization(PopupType::Type1_OneBtn, eString::None,
                                                     eString::Common_Shop_Package_Error,
                                                     {nullptr, "MoveToLogin", KXUtil::MoveToLogin});
}

}  // namespace

bool Purchases::IsBusy() { return RunningPurchase::Current().exists; }

void Purchases::EndOffer(Callback<> close, std::string_view textKey) {
    if (IsBusy()) return void(RunningPurchase::Current().closing.emplace_back(std::move(close), textKey));
    close();
    PopupManager::Instance()->Open_Popup_Toast(KFSLocalization::Get(textKey));
}

Answer<PurchaseEnd> Purchases::Begin(Offer offer, AskServer ask, Deliver deliver) {
    const Answer<PurchaseEnd> result;
    if (IsBusy()) {
        End(offer, PurchaseEnd::Refused, result);
    } else {
        Run(RunToEnd(std::move(offer), std::move(ask), std::move(deliver), result));
    }
    return result;
}

Routine<> Purchases::RunToEnd(Offer offer, AskServer ask, Deliver deliver, Answer<PurchaseEnd> result) {
    PurchaseEnd end = PurchaseEnd::Failed;
    RunningPurchase::Current().exists = true;
    try {
        end = co_await Attempt(offer, std::move(ask), std::move(deliver));
    } catch (const std::exception& error) {
        LogException(error);
    } catch (const Stopped&) {  // a popup that it waited for has gone with its scene
    }
    RunningPurchase::Current().exists = ServerInfo::Instance()->StartInApp = false;
    End(offer, end, result);
    for (const auto& [close, textKey] : std::exchange(RunningPurchase::Current().closing, {}))
        end == PurchaseEnd::Bought ? close() : EndOffer(close, textKey);
}

Routine<PurchaseEnd> Purchases::Attempt(Offer offer, AskServer ask, Deliver deliver) {
    if (!IsOver(offer)) {
        if (!CanPay(offer)) co_return PurchaseEnd::Refused;
        if (offer.check && !co_await offer.check()) co_return PurchaseEnd::Refused;
        if (offer.price.currency == eGoodsType::AD && !co_await KXCoroutine_Extension::IShowAD(false))
            co_return PurchaseEnd::Refused;
    }
    if (IsOver(offer)) {  // also after the questions and the advert, which take time
        PopupManager::Instance()->Open_Popup_Toast(KFSLocalization::Get("Shop_OfferEnded"));
        co_return PurchaseEnd::Failed;
    }

    ServerInfo::Instance()->StartInApp = offer.price.IsCash();
    if (offer.price.IsCash() && ServerInfo::ServerGame()) ServerInfo::ServerGame()->UseApplicationPause = true;
    const Outcome outcome = co_await ask();
    if (!ServerInfo::Instance()->m_ConnectAck) co_return PurchaseEnd::Failed;  // the next login brings the goods
    if (outcome.ack) deliver(*outcome.ack, outcome.delivered);
    if (outcome.delivered) co_return PurchaseEnd::Bought;

    const bool wasCancelled = offer.price.IsCash() && outcome.code != Platform::ResponseCode::SUCCESS;
    if (wasCancelled) co_return PurchaseEnd::Failed;  // the store has said why
    if (offer.price.IsCash()) ExplainUndeliveredPayment(outcome.ack.get());
    CatchUp();
    co_return PurchaseEnd::Failed;
}

Routine<bool> Purchases::CheckPackage(int packageIDN) {
    PurchasePackageitemCheck request;
    request.item_idn = packageIDN;
    const auto answer = co_await ServerInfo::IC2S_Send(request);
    if (answer && answer->result != 0) SendToLogin();
    co_return answer && answer->result == 0;
}

Routine<bool> Purchases::CheckSeasonPass(bool marksNotice) {
    constexpr TimeSpan NoticeTime = TimeSpan::Days(4);
    constexpr int NoPassLeft = 2;  // the server's result with the platinum pass, or for another season
    const TimeSpan left = Model<SeasonInfo>().SeasonPassEndAt - ServerTime();
    const auto pass = Model<SeasonInfo>().SeasonPassData;
    if (!pass) co_return false;
    if (left < NoticeTime) {
        const std::string notice =
            Extensions::Format(eString::Seasonpass_Golden_Pass_Popup, KXUtil::GetTimeSpanOne(left));
        if (!co_await PopupManager::Open_PopupCoroutine(
                PopupType::Type2_TwoBtn, Extensions::Get(eString::Common_Notice_Title), notice, marksNotice))
            co_return false;
    }
    PurchaseSeasonpassCheck request;
    request.season_idn = pass->seasonpass_idn;
    const auto answer = co_await ServerInfo::IC2S_Send(request);
    if (!answer) co_return false;
    const bool isStale = pass->is_platinumpass || (pass->is_goldenpass && answer->result >= NoPassLeft);
    if (isStale) SendToLogin();
    co_return !isStale;
}
