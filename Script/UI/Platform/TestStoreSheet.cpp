#include "Script/UI/Platform/TestStoreSheet.h"

#include "Script/Platform/Bridge/StoreProducts.h"
#include "Script/UI/Framework/ScreenSample.h"

void TestStoreSheet::Set(std::string_view productName, std::string_view priceText) {
    product->SetText(productName);
    price->SetText(priceText);
}

DESCRIBE(TestStoreSheet)
SCREEN(TestStoreSheet, [](TestStoreSheet& sheet) {
    using namespace Platform::StoreProducts;
    const auto [inAppID, price] = TablePrices().At(0);
    sheet.Set(NameOnSheet(inAppID), CurrencyText(price, TestCurrencyForm()));
})
