#pragma once
// Base of the popups over a match. One rule holds for all: the match is paused exactly while the popup is shown and is
// not closing. The options leave a match against another player running. Only one of them is open at a time.
#include "Script/UI/InGame/IngameUI.h"

enum class ePauseReason;

class PausingPopup : public IngameUI {
public:
    bool OpenPopup();  // false: it or another one is open already
    void ClosePopup();
    bool IsUp() const { return m_isUp; }

    void OnDisable() override { SetUp(false); }

protected:
    virtual ePauseReason Reason() const = 0;
    virtual void OnClosed() {}
    bool StopsMatch() const;

private:
    void SetUp(bool isUp);
    bool m_isUp = false;
};
