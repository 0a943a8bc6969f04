#include "Script/UI/Platform/SocialLinkSheet.h"

#include "Script/Platform/StandIns/LocalSocialNetwork.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/FieldLook.h"

using Platform::LocalSocialNetwork;

void SocialLinkSheet::Set(std::string newCode) {
    m_newCode = std::move(newCode);
    code->SetText(LocalSocialNetwork::LinkCodeText(m_newCode));
    nameField->Set("");
    codeField->Set("");
    ShowRefusal(false);
}

Platform::SocialProfile SocialLinkSheet::Profile() const {
    const std::string typed(Trim(codeField->Value()));
    return {std::string(Trim(nameField->Value())), typed.empty() ? m_newCode : typed};
}

void SocialLinkSheet::OnClick_Link() {
    LocalSocialNetwork::ReadLinkCode(Profile().linkCode) ? OnClick_Yes() : ShowRefusal(true);
}

void SocialLinkSheet::ShowRefusal(bool refused) {
    codeField->Object().Get<FieldLook>()->refused = refused;
    refusal->SetActive(refused);
}

namespace {
void SetSample(SocialLinkSheet& sheet) { sheet.Set("3fa49c107be2d5586e01a7c4b93d20f8"); }
}  // namespace

DESCRIBE(SocialLinkSheet)
SCREEN(SocialLinkSheet, SetSample)
SCREEN_STATE(SocialLinkSheet, refused, SetSample, [](SocialLinkSheet& sheet) {
    sheet.nameField->Set("Mina");
    sheet.codeField->Set("3FA4-9C10-7BE2");
    sheet.OnClick_Link();
})
