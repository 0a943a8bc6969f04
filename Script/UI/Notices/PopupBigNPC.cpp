#include "Script/UI/Notices/PopupBigNPC.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Framework/ScreenSample.h"

Routine<PopupBigNPC::eReturnType> PopupBigNPC::IShow_TwoButton(std::string heading, std::string content, std::string ok,
                                                               std::string no) {
    SetTexts(heading, content);
    SetButtons(ok.empty() ? Extensions::Get(eString::Common_BT_Yes) : ok,
               no.empty() ? Extensions::Get(eString::Common_BT_No) : no);
    return Await(Ask());
}

Routine<PopupBigNPC::eReturnType> PopupBigNPC::IShow_OneButton(std::string heading, std::string content,
                                                               std::string ok) {
    SetTexts(heading, content);
    SetButtons(ok.empty() ? Extensions::Get(eString::Common_BT_OK) : ok);
    return Await(Ask());
}

Routine<PopupBigNPC::eReturnType> PopupBigNPC::Await(Answer<Choice> answer) {
    const Choice choice = co_await answer;
    co_return choice == Choice::Main ? eReturnType::YES : choice == Choice::Other ? eReturnType::NO : eReturnType::NONE;
}

DESCRIBE(PopupBigNPC)
SCREEN(PopupBigNPC, [](PopupBigNPC& popup) {
    Run(popup.IShow_TwoButton(Extensions::Get(eString::Common_ReviewChoicePopup_Title),
                              Extensions::Get(eString::Common_ReviewChoicePopup_Body), {}, {}));
})
