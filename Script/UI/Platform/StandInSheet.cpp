#include "Script/UI/Platform/StandInSheet.h"

Routine<std::optional<bool>> StandInSheet::WaitForAnswer(Ref<StandInSheet> sheet) {
    if (!sheet) co_return std::nullopt;
    const Answer<bool> answer = sheet->m_answer = {};
    const bool wasInputActive = KXUIManager::Instance()->IsActiveInput();
    KXUIManager::Instance()->SetActiveInput(true);
    while (sheet && sheet->IsOpen()) co_await NextFrame();
    if (!wasInputActive) KXUIManager::Instance()->SetActiveInput(false);
    co_return answer.Done() ? std::optional(*answer.Value()) : std::nullopt;
}

void StandInSheet::Close(bool answer) {
    m_answer.Set(answer);
    Hide();
}

DESCRIBE(StandInSheet)
