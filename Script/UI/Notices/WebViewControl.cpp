#include "Script/UI/Notices/WebViewControl.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Shop/ChancesOfChests.h"
#include "engine/app/Machine.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"

namespace {

struct Page {
    std::string_view addressEnd, title, text;
    std::string (*list)() = nullptr;  // below the text
};
constexpr Page Pages[] = {
    {"/terms", "Option_Noti_Termofservice", "Page_Terms"},
    {"/privacy", "Option_Noti_PrivacyPolicy", "Page_Privacy"},
    {"/personal", "Option_Noti_PrivacyPolicy", "Page_Privacy"},
    {"/refunds", "Page_Refunds_Title", "Page_Refunds"},
    {"/chances", "Page_Chances_Title", "Page_Chances", ChancesOfChests},
    {"/store", "Common_ReviewChoicePopupNo_Title", "Page_Store"},
    {"", "Option_Noti_Helpsupport", "Page_Help"},
};

}  // namespace

void WebViewControl::Set(std::string_view address) {
    if (address.starts_with("https://") && TheMachine().OpenAddress(std::string(address))) return Hide();
    const Page& page = *std::ranges::find_if(Pages, [&](const Page& p) { return address.ends_with(p.addressEnd); });
    title->SetText(KFSLocalization::Get(page.title));
    text->SetText(KFSLocalization::Get(page.text) + (page.list ? page.list() : ""));
    constexpr int AroundText = 164, Highest = 636;
    sheet->SetHeight(std::min(text->Height() + AroundText, Highest));
    view->InvalidateBounds();
    view->ResetPosition();
}

DESCRIBE(WebViewControl)
SCREEN(WebViewControl, [](WebViewControl& page) { page.Set("/terms"); })
SCREEN_STATE(WebViewControl, privacy, [](WebViewControl& page) { page.Set("/privacy"); })
SCREEN_STATE(WebViewControl, store, [](WebViewControl& page) { page.Set("/store"); })
SCREEN_STATE(WebViewControl, refunds, [](WebViewControl& page) { page.Set("/refunds"); })
SCREEN_STATE(WebViewControl, chances, [](WebViewControl& page) { page.Set("/chances"); })
SCREEN_STATE(WebViewControl, help, [](WebViewControl& page) { page.Set("/help"); })
