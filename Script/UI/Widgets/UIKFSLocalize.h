#pragma once
// Puts the text of its key on a label, in the language that is chosen; on a sprite the text names the picture.
#include "engine/ui/Control.h"

class UIKFSLocalize : public engine::Control {
public:
    std::string key;                 // empty: the label's text, if that is a key
    bool onlyScript = false;         // the key names a built-in text, which needs no table
    bool ignoreHindCorrect = false;  // has no effect
    FIELDS_AFTER(engine::Control, key, onlyScript, ignoreHindCorrect)

    void SetValue(std::string_view text);
    void OnLocalize();

    void OnEnable() override;  // leaves alone a text that code has written since

private:
    std::optional<std::string> m_written;

public:
    // Not called by the game itself.
    void Translation() { OnLocalize(); }  // after a change of the key
};
