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
    if (const auto* label = Object().Get<Label>();
        label && key.empty() && !label->Blank() && (onlyScript || KFSLocalization::GetInfo(label->Text())))
        key = label->Text();
    if (!key.empty()) SetValue(KFSLocalization::Get(key, onlyScript, ignoreHindCorrect, eLanguage::None));
}
void UIKFSLocalize::SetValue(std::string_view text) {
    if (auto* label = Object().Get<Label>()) {
        auto* input = Object().GetUp<InputField>();
        if (input && input->label == label) {
            input->defaultText = text;
            input->Set(input->Value(), false);
        } else {
            label->SetText(text);
            m_written = text;
        }
    } else if (auto* sprite = Object().Get<Sprite>()) {
        auto* button = Object().GetUp<Button>();
        if (button && button->target == &Object()) button->normal.sprite = text;
        sprite->sprite = text;
        sprite->FitPicture();
    }
}

DESCRIBE(UIKFSLocalize)
