#pragma once
// The login of the local social network: a name, and a link code that is either new or typed in from another device.
#include "Script/Platform/PlatformScreens.h"
#include "Script/UI/Platform/StandInSheet.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

class SocialLinkSheet : public StandInSheet {
public:
    static constexpr UIInfoAttribute UIInfo = InfoOf("UI/Prefab/Platform/SocialLinkSheet");

    void Set(std::string newCode);
    Platform::SocialProfile Profile() const;  // with the typed code, or the new one when none is typed

    void OnClick_Link();  // stays open, and says why, while the typed code is not one
    void OnChange_Code() { ShowRefusal(false); }

    Ref<InputField> nameField, codeField;
    Ref<Label> code;
    Ref<SceneObject> refusal;
    FIELDS_AFTER(StandInSheet, nameField, codeField, code, refusal)
    METHODS_AFTER(StandInSheet, OnClick_Link, OnChange_Code)

private:
    void ShowRefusal(bool refused);

    std::string m_newCode;
};
