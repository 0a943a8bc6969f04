#include "Script/UI/Notices/NoticeUI.h"

#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/Label.h"

void NoticeUI::OnCreate() {
    BaseUI::OnCreate();
    if (main->onClick.Empty()) main->onClick.Set(Call<&NoticeUI::OnClick_Main>(this));
    if (other->onClick.Empty()) other->onClick.Set(Call<&NoticeUI::OnClick_Other>(this));
}

void NoticeUI::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    // The back key must not close the screen below a notice.
    if (!Info().IsCheckBackKey) BackKeyManager::Instance()->Add_BackKeyAction(Call<&NoticeUI::OnBackKey>(this));
}

void NoticeUI::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    if (!BackKeyManager::IsNull()) BackKeyManager::Instance()->Del_BackKeyAction(Call<&NoticeUI::OnBackKey>(this));
    m_answer.Set(Choice::Closed);
    m_onMain = {};
    m_onOther = {};
}

Answer<NoticeUI::Choice> NoticeUI::Ask(Callback<> onMain, Callback<> onOther) {
    std::exchange(m_answer, {}).Set(Choice::Closed);
    m_onMain = std::move(onMain);
    m_onOther = std::move(onOther);
    return m_answer;
}

void NoticeUI::End(Choice choice) {
    const Callback<> action = choice == Choice::Main ? m_onMain : m_onOther;
    m_answer.Set(choice);
    Hide();
    action();
}

void NoticeUI::SetTexts(std::string_view titleText, std::string_view message) const {
    title->SetText(titleText);
    text->SetText(message);
}

void NoticeUI::SetButtons(std::string_view mainCaption, std::string_view otherCaption) const {
    main->SetCaption(mainCaption);
    other->SetCaption(otherCaption);
    other->Object().SetActive(!otherCaption.empty());
}

DESCRIBE(NoticeUI)
