#pragma once
// Base of the small screens that tell one thing or ask one question: a title, a text, a main button and maybe another.
// A notice closes before its answer is handed on, so the answer may open the next one.
#include "Script/UI/Framework/BaseUI.h"

class MenuButton;
namespace engine {
class Label;
}

class NoticeUI : public BaseUI {
public:
    enum class Choice { Closed, Main, Other };  // Closed: hidden, or asked anew, without an answer

    // Above everything but the shared popup.
    static constexpr int SessionDepthGroup = 1900;

    void OnClick_Main() { End(Choice::Main); }
    void OnClick_Other() { End(Choice::Other); }

    void OnCreate() override;
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<Label> title, text;
    Ref<MenuButton> main, other;
    FIELDS(title, text, main, other)
    METHODS(OnClick_Main, OnClick_Other)

protected:
    Answer<Choice> Ask(Callback<> onMain = {}, Callback<> onOther = {});
    void End(Choice choice);
    void SetTexts(std::string_view titleText, std::string_view message) const;
    // Without a caption the other button is hidden.
    void SetButtons(std::string_view mainCaption, std::string_view otherCaption = {}) const;

private:
    virtual void OnBackKey() {}

    Answer<Choice> m_answer;
    Callback<> m_onMain, m_onOther;
};
