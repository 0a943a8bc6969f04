/*
 * Play cancels a start still waiting and stops the clip before it queues a new one, so repeated
 * calls in one frame start it once.
 */
#include "Script/UI/Widgets/Spare/KXUIAnimationStarter.h"

#include "engine/anim/ClipPlayer.h"

void KXUIAnimationStarter::Play() {
    Stop();
    if (m_pAnimation && Object().ActiveInTree()) Start(PlayInNextFrame());
}

void KXUIAnimationStarter::Stop() {
    StopRoutines();
    if (m_pAnimation) m_pAnimation->Stop();
}

Routine<> KXUIAnimationStarter::PlayInNextFrame() {
    co_await NextFrame();
    if (m_pAnimation) m_pAnimation->Play();
}

DESCRIBE(KXUIAnimationStarter)
