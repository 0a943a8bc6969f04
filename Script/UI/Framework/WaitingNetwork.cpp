#include "Script/UI/Framework/WaitingNetwork.h"

#include "Script/UI/Framework/ExceptionHandler.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/render/Theme.h"
#include "engine/scene/Loop.h"

namespace {
struct NetworkWait {
    std::function<bool()> isNetworking;
    bool isHeld = false;
};
WaitingNetwork* OpenOverlay() {
    return KXUIManager::IsNull() ? nullptr : KXUIManager::Instance()->GetUI<WaitingNetwork>();
}
}  // namespace

void WaitingNetwork::SetNetworking(std::function<bool()> isNetworking) {
    Runtime::Current().Service<NetworkWait>().isNetworking = std::move(isNetworking);
}
void WaitingNetwork::Active(bool active) {
    if (Runtime::Current().Quitting() || ExceptionHandler::ShouldStop()) return;
    Runtime::Current().Service<NetworkWait>().isHeld = active;
    CheckActive();
}
void WaitingNetwork::CheckActive() {
    const NetworkWait* wait = Runtime::Current().Find<NetworkWait>();
    if (!wait || ExceptionHandler::ShouldStop()) return;
    if (wait->isHeld || (wait->isNetworking && wait->isNetworking())) {
        KXUIManager::Instance()->OpenUI<WaitingNetwork>();
    } else if (WaitingNetwork* overlay = OpenOverlay()) {
        overlay->Hide();
    }
}
bool WaitingNetwork::IsBlock() { return OpenOverlay() != nullptr; }

void WaitingNetwork::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    m_waited = 0;
    mark->SetActive(false);
}
void WaitingNetwork::OnFrame() {
    m_waited += Time().UnscaledDelta();
    mark->SetActive(m_waited >= TimeOf("NetworkMark"));
    CheckActive();
}

DESCRIBE(WaitingNetwork)
SAMPLE("WaitingNetwork", [] {
    WaitingNetwork::Active(true);
    TheLoop().Steps(20);
})
