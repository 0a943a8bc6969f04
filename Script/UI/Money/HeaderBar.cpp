#include "Script/UI/Money/HeaderBar.h"

// Both handlers end with the bar.
void HeaderBar::OnCreate() {
    BaseUI::OnCreate();
    KXUIManager& screens = *KXUIManager::Instance();
    screens.OnChangeMainUI.Add({this, "OnChangeMainUI", [this](std::type_index) { OnChangeMainUI(); }});
    screens.OnEnableModeless.Add({this, "RiseAboveHost", [this](std::type_index, bool) { RiseAboveHost(); }});
}

void HeaderBar::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    RiseAboveHost();
}

std::string HeaderBar::MainScreenName() {
    const BaseUI* main = KXUIManager::Instance()->CurrentBaseUI();
    return main ? FullName(typeid(*main)) : "";
}

bool HeaderBar::IsLocked() {
    const BaseUI* main = KXUIManager::Instance()->CurrentBaseUI();
    return main && main->m_LockMoneyUI;
}

bool HeaderBar::IsInHeader() {
    const BaseUI* main = KXUIManager::Instance()->CurrentBaseUI();
    if (!main || main->Object().GetDown<BarRoom>(true)) return true;
    return std::ranges::any_of(KXUIManager::Instance()->GetModelessUI(), [](const BaseUI* screen) {
        const auto* room = screen->Object().GetDown<BarRoom>();
        return room && room->isHeader;
    });
}

void HeaderBar::RiseAboveHost() {
    constexpr int LowestModelessDepth = 1000;
    int depth = LowestModelessDepth - 1;
    for (const BaseUI* screen : KXUIManager::Instance()->GetModelessUI())
        if (screen->Object().GetDown<BarRoom>()) depth = std::max(depth, screen->GetHighestPanelDepth() + 1);
    SetPanelDepth(depth);
}

DESCRIBE(BarRoom)
DESCRIBE(HeaderBar)
