#pragma once
// Stands in for the platform SDK: a guest sign-in with the device token, the test store, and the terms and push flags
// as preferences. It opens no connection. A method that it does not serve is answered with a failure.
#include "Script/Platform/Sdk/ZPFacade.h"
#include "Script/Platform/StandIns/TestStore.h"

namespace Platform {

class LocalFacade : public ZormaPlus::Corex::ZPFacade, public Tracked {
public:
    using Arguments = ZormaPlus::Corex::ZPArguments;
    JsonValue Call(std::string_view method, const Arguments& arguments) override;

private:
    void SignIn(const Arguments& arguments);
    void QuotePrices(const Arguments& arguments);
    void Purchase(const Arguments& arguments) { Run(Sell(arguments)); }
    Routine<> Sell(Arguments arguments);
    void FinishPurchase(const Arguments& arguments);
    void RetryUnfinishedPurchase(const Arguments& arguments);
    void CheckPublisherPolicy(const Arguments& arguments);
    TestStore::Buyer Buyer() const;

    std::string m_memberId;  // empty before the sign-in
};

}  // namespace Platform
