#pragma once
// Lets the events of a clip run the handlers that a template lists: SetEvent_1 the first, and so on.
#include "engine/ui/Control.h"
#include "engine/ui/HandlerList.h"

class KXUIAnimationEventController : public Control {
public:
    HandlerList m_eventAnimationEvent;
    FIELDS_AFTER(Control, m_eventAnimationEvent)
    METHODS(SetEvent_1, SetEvent_2, SetEvent_3, SetEvent_4, SetEvent_5, SetEvent_6, SetEvent_7, SetEvent_8, SetEvent_9,
            SetEvent_10, SetDeactiveEffect)

    void SetEvent_1() { RunHandler(1); }
    void SetEvent_2() { RunHandler(2); }
    void SetEvent_3() { RunHandler(3); }
    void SetEvent_4() { RunHandler(4); }
    void SetEvent_5() { RunHandler(5); }
    void SetEvent_6() { RunHandler(6); }
    void SetEvent_7() { RunHandler(7); }
    void SetEvent_8() { RunHandler(8); }
    void SetEvent_9() { RunHandler(9); }
    void SetEvent_10() { RunHandler(10); }
    void SetDeactiveEffect() { Object().SetActive(false); }

private:
    void RunHandler(size_t number) const;
};
