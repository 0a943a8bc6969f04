#include "Script/UI/Widgets/UIKFSLocalize.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void UIKFSLocalize::OnEnable() {
    const auto* label = Object().Get<Label>();
    if (!label || !m_written || label->Text() == *m_written || Object().GetUp<InputField>()) OnLocalize();
}
void UIKFSLocalize::OnLocalize() {
    if (const auto* pLabel = Object().Get<Label>();
        pLabel && key.empty() && !pLabel->Blank() && (onlyScript || KFSLocalization::GetInfo(pLabel->Text())))
        key = pLabel->Text();
    if (!key.empty()) SetValue(KFSLocalization::Get(key, onlyScript, ignoreHindCorrect, eLanguage::None));
}
void UIKFSLocalize::SetValue(std::string_view strText) {
    if (auto* pLabel = Object().Get<Label>()) {
        auto* pInput = Object().GetUp<InputField>();
        if (pInput && pInput->label == pLabel) {
            pInput->defaultText = strText;
            pInput->Set(pInput->Value(), false);
        } else {
            pLabel->SetText(strText);
            m_written = strText;
        }
    } else if (auto* pSprite = Object().Get<Sprite>()) {
        auto* pButton = Object().GetUp<Button>();
        if (pButton && pButton->target == &Object()) pButton->normal.sprite = strText;
        pSprite->sprite = strText;
        pSprite->FitPicture();
    }
}

DESCRIBE(UIKFSLocalize)
