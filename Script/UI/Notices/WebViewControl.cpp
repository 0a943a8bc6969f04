#include "Script/UI/Notices/WebViewControl.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/app/Machine.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"

namespace {

struct Page {
    std::string_view addressEnd;
    eString title;
    std::string_view text;
};
constexpr Page Pages[] = {
    {"/terms", eString::Option_Noti_Termofservice, "Page_Terms"},
    {"/privacy", eString::Option_Noti_PrivacyPolicy, "Page_Privacy"},
    {"/personal", eString::Option_Noti_PrivacyPolicy, "Page_Privacy"},
    {"/store", eString::Common_ReviewChoicePopupNo_Title, "Page_Store"},
    {"", eString::Option_Noti_Helpsupport, "Page_Help"},
};

}  // namespace

void WebViewControl::Set(std::string_view address) {
    if (address.starts_with("https://") && TheMachine().OpenAddress(std::string(address))) return Hide();
    const Page& page = *std::ranges::find_if(Pages, [&](const Page& p) { return address.ends_with(p.addressEnd); });
    title->SetText(Extensions::Get(page.title));
    text->SetText(KFSLocalization::Get(page.text));
    view->InvalidateBounds();
    view->ResetPosition();
}

DESCRIBE(WebViewControl)
SCREEN(WebViewControl, [](WebViewControl& page) { page.Set("/terms"); })
SCREEN_STATE(WebViewControl, privacy, [](WebViewControl& page) { page.Set("/privacy"); })
SCREEN_STATE(WebViewControl, store, [](WebViewControl& page) { page.Set("/store"); })
SCREEN_STATE(WebViewControl, help, [](WebViewControl& page) { page.Set("/help"); })
