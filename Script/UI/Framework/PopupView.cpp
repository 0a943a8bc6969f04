#include "Script/UI/Framework/PopupView.h"

#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Kit/Toast.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Touches.h"

namespace {
std::string_view UmpireOf(const PopupManager::Shown& shown) {
    using enum PopupType;
    // Without a title it is no error, but tells how a friendly match has ended.
    const bool isError = shown.eType == Type5_ErrorMsg && !shown.strTitle.empty();
    if (isError || shown.eType == Type6_PvPNetworkDisconnected) return "Umpire.Warns";
    return shown.bCancel ? "Umpire.Asks" : shown.bWarning ? "Umpire.Warns" : "Umpire.Done";
}
}  // namespace

void PopupView::Show(const PopupManager::Shown& shown) {
    const bool isToast = shown.eType == PopupType::Type4_Toast;
    toast->Object().SetActive(isToast);
    sheet->Object().SetActive(!isToast);
    curtain->SetActive(!isToast);
    if (isToast) return toast->Set(shown.strMsg, shown.vColor);

    const bool warns = shown.bWarning || shown.eType == PopupType::Type7_FriendlyPvPAbstaining;
    m_mainIsOK = shown.bOK && !(shown.bCancel && warns);
    umpire->sprite = UmpireOf(shown);
    title->SetText(shown.strTitle);
    text->SetText(shown.strMsg);
    main->Object().SetActive(shown.bOK || shown.bCancel);
    main->SetCaption(m_mainIsOK ? shown.strOK : shown.strCancel);
    main->Object().Get<TouchBox>()->careful = m_mainIsOK && shown.bCancel;
    other->Object().SetActive(shown.bOK && shown.bCancel);
    other->SetCaption(m_mainIsOK ? shown.strCancel : shown.strOK);
    other->SetStyle(m_mainIsOK ? ButtonStyle::Second : ButtonStyle::Danger);
    FitSheet(!shown.strTitle.empty(), shown.bOK || shown.bCancel);
}

// The sheet grows with its text for as long as the umpire stays on the screen; a longer text shrinks.
void PopupView::FitSheet(bool hasTitle, bool hasButtons) {
    constexpr float TextPadding = 32, LeastText = 100, MostHeight = 520, SinkPerHeight = 0.21f, MostSink = 84;
    const float aboveText = hasTitle ? 108 : 32, belowText = hasButtons ? 128 : 24;
    title->Object().SetActive(hasTitle);
    seam->SetActive(hasTitle);
    text->stretch.top = aboveText;
    text->stretch.bottom = belowText;
    sheet->SetHeight(ToInt(MostHeight));
    text->Stretch();
    const float height =
        std::min(aboveText + std::max(text->TextSize().y + TextPadding, LeastText) + belowText, MostHeight);
    sheet->SetHeight(ToInt(height));
    sheet->Place().SetLocalPosition({0, -std::min(std::round(height * SinkPerHeight), MostSink), 0});
}

void PopupView::Answer(bool ok) const {
    auto& popup = *Object().Get<PopupManager>();
    ok ? popup.OnClick_OK() : popup.OnClick_Cancel();
}

DESCRIBE(PopupView)
