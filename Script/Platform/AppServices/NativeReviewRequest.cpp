#include "Script/Platform/AppServices/NativeReviewRequest.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Platform/PlatformSettings.h"
#include "engine/app/Machine.h"
#include "engine/data/Preferences.h"

namespace {
constexpr std::string_view ReviewKey = "Review", Done = "Done";
}

bool NativeReviewRequest::IsDone() { return ThePreferences().Text(ReviewKey, "None") == Done; }

Routine<> NativeReviewRequest::IRequestReview() {
    using enum eString;
    Platform::PlatformScreens& screens = Platform::PlatformScreens::Now();

    const Platform::Question enjoying{Extensions::Get(Common_ReviewChoicePopup_Title),
                                      Extensions::Get(Common_ReviewChoicePopup_Body)};
    if (!co_await screens.AskByCharacter(enjoying))
        co_return co_await screens.TellByCharacter(Extensions::Get(Common_ReviewChoicePopupNo_Title),
                                                   Extensions::Get(Common_ReviewChoicePopupNo_Body));

    const Platform::Question rateNow{Extensions::Get(Common_ReviewChoicePopupYes_Title),
                                     Extensions::Get(Common_ReviewChoicePopupYes_Body), Extensions::Get(Common_BT_Sure),
                                     Extensions::Get(Common_BT_Later)};
    if (!co_await screens.AskByCharacter(rateNow)) co_return;
    ThePreferences().Set(ReviewKey, Done);

    const Platform::PlatformSettings& settings = Platform::PlatformSettings::Current();
    const std::string page = settings.storePage + "?id=" + settings.packageId;
    if (settings.storePage.empty() || !TheMachine().OpenAddress(page)) screens.ShowPage("/store");
}
