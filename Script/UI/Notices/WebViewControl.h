#pragma once
// Shows the page behind an address. The game has no browser: the terms, the help and the like are texts of its own in
// a scrolling panel, and an https address is handed to the system.
#include "Script/UI/Framework/BaseUI.h"

namespace engine {
class Label;
class ScrollView;
class Widget;
}  // namespace engine

class WebViewControl : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Popup/WebViewControl",
                                            .UIType = eUIType::DoModal,
                                            .depthGroup = 1950,  // notices link to pages
                                            .IsCheckBackKey = true};
    // Opens the screen; Set has to follow.
    static WebViewControl* Instance() { return KXUIManager::Instance()->OpenUI<WebViewControl>(); }

    void Set(std::string_view address);

    Ref<Widget> sheet;
    Ref<Label> title, text;
    Ref<ScrollView> view;
    FIELDS(sheet, title, text, view)
};
