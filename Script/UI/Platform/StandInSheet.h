#pragma once
// Base of the sheets that the local stand-ins show where a phone would show a dialog of its own. Like such a dialog, a
// sheet lies above the wait overlay and takes touches even while the game's input is blocked.
#include "Script/UI/Framework/BaseUI.h"

class StandInSheet : public BaseUI {
public:
    static constexpr UIInfoAttribute InfoOf(std::string_view path) {
        return {.Path = path, .UIType = eUIType::DoModal, .depthGroup = 1550, .IsCheckBackKey = true};
    }

    // Ends when the sheet has closed. None when it was closed without an answer, or is not there.
    static Routine<std::optional<bool>> WaitForAnswer(Ref<StandInSheet> sheet);

    void OnClick_Yes() { Close(true); }
    void OnClick_No() { Close(false); }

    FIELDS()
    METHODS(OnClick_Yes, OnClick_No)

private:
    void Close(bool answer);

    Answer<bool> m_answer;
};
