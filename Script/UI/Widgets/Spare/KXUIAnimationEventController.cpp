/*
 * Handler numbers count from 1, so SetEvent_1 runs methods[0]; a number beyond the list does
 * nothing.
 */
#include "Script/UI/Widgets/Spare/KXUIAnimationEventController.h"

void KXUIAnimationEventController::RunHandler(size_t number) const {
    if (number > m_eventAnimationEvent.methods.size()) return;
    const BoundMethod handler = m_eventAnimationEvent.methods[number - 1];  // it may change the list
    handler.Call();
}

DESCRIBE(KXUIAnimationEventController)
