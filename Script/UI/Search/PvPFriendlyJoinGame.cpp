#include "Script/UI/Search/PvPFriendlyJoinGame.h"

#include <charconv>

#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/Clipboard.h"
#include "engine/ui/InputField.h"

void PvPFriendlyJoinGame::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (TheClipboard().Text().empty()) m_input->Select();
    m_input->Set("");
    OnCheckRoomNum();
}

void PvPFriendlyJoinGame::OnCheckRoomNum() {
    const std::string& text = m_input->Value();
    int32_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    m_button->SetEnabled(error == std::errc() && end == text.data() + text.size());
}

void PvPFriendlyJoinGame::OnClick_Paste() {
    m_input->Set("");
    m_input->Paste();
}

void PvPFriendlyJoinGame::OnClick_Join() {
    if (m_button->Enabled() && !m_joining.Running()) m_joining = Start(Join());
}

// The number is sent as text, with its leading zeros.
Routine<> PvPFriendlyJoinGame::Join() { co_await ServerInfo::Instance()->Req_JoinRoom(m_input->Value()); }

DESCRIBE(PvPFriendlyJoinGame)
SCREEN(PvPFriendlyJoinGame)
