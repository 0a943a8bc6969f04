#pragma once
// Base of a screen whose opener awaits how it is closed. However it closes, the wait ends: with `Result{}` unless the
// screen has finished with another.
#include "Script/UI/Framework/BaseUI.h"

template<class Result> class AnsweringUI : public BaseUI {
public:
    void OutFocus(bool isHide) override {
        BaseUI::OutFocus(isHide);
        if (isHide) m_answer.Set(Result{});
    }

protected:
    // Begins a showing. A routine that still awaits the one before ends where it stands, without a result.
    Answer<Result> NewAnswer() {
        m_answer.Fail(std::make_exception_ptr(Stopped{}));
        return m_answer = {};
    }
    const Answer<Result>& PendingAnswer() const { return m_answer; }
    void Finish(Result result) {
        m_answer.Set(std::move(result));
        Hide();
    }

private:
    Answer<Result> m_answer;
};
