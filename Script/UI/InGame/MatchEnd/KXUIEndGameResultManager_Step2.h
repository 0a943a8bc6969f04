#pragma once
// Tells its listener that the player wants to go on.
#include "Script/Framework/KXEvent.h"
#include "engine/ui/Control.h"

class KXUIEndGameResultManager_Step2 : public engine::Control {
public:
    void AddEvent(KXEvent<>::Handler handler) { m_Event.Add(std::move(handler)); }
    void DelEvent(const KXEvent<>::Handler& handler) { m_Event.Del(handler); }
    void OnUIEventNext();
    void OnDisable() override { m_Event.Clear(); }

    KXEvent<> m_Event;
    FIELDS_AFTER(engine::Control)
    METHODS(OnUIEventNext)
};
