#include "Script/UI/Options/PlayHelp.h"

#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/ui/StateLooks.h"

void PlayHelp::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (isNew) SetPage(0);
}

void PlayHelp::SetPage(int index) {
    for (int i = 0; i < std::ssize(pages); ++i) {
        pages[static_cast<size_t>(i)]->SetActive(i == index);
        SetLookIfAny(*tabs[static_cast<size_t>(i)], i == index ? "On" : "Off");
    }
}

void PlayHelp::OnClick_Account() { LumoSDKObject::LumoHelp(); }

DESCRIBE(PlayHelp)
SCREEN(PlayHelp)
SAMPLE("PlayHelp.style", [] { ScreenSample::Open<PlayHelp>([](PlayHelp& help) { help.SetPage(1); }); })
SAMPLE("PlayHelp.pitching", [] { ScreenSample::Open<PlayHelp>([](PlayHelp& help) { help.SetPage(2); }); })
SAMPLE("PlayHelp.running", [] { ScreenSample::Open<PlayHelp>([](PlayHelp& help) { help.SetPage(3); }); })
SAMPLE("PlayHelp.fielding", [] { ScreenSample::Open<PlayHelp>([](PlayHelp& help) { help.SetPage(4); }); })
