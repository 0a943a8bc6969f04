#include "Script/UI/Quests/GiftBoxUI_Popup.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/ui/Label.h"

namespace {

std::pair<eString, eString> TitleAndText(GiftBoxUI_Popup::Outcome kind) {
    using enum GiftBoxUI_Popup::Outcome;
    switch (kind) {
    case Accepted: return {eString::Gift_Congratulations, eString::Gift_ReveiveGift};
    case UsedByMe: return {eString::Gift_Sorry, eString::Gift_Overlap};
    case UsedByAnother: return {eString::Gift_Sorry, eString::Gift_AlredyCode};
    default: return {eString::Gift_InvalidCode, eString::Gift_CheckCode};
    }
}

}  // namespace

void GiftBoxUI_Popup::Set(Outcome kind, Callback<> action) {
    Object().SetActive(true);
    BackKeyManager::Instance()->Add_BackKeyAction(Call<&GiftBoxUI_Popup::OnClick_Back>(this));
    m_Action = std::move(action);
    const auto [title, text] = TitleAndText(kind);
    label_title->SetText(Extensions::Get(title));
    label_msg->SetText(Extensions::Get(text));
}

void GiftBoxUI_Popup::OnClick_Back() {
    Object().SetActive(false);
    BackKeyManager::Instance()->Del_BackKeyAction(Call<&GiftBoxUI_Popup::OnClick_Back>(this));
    std::exchange(m_Action, {})();
}

DESCRIBE(GiftBoxUI_Popup)
