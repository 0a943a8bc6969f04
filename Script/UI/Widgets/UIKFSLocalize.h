#pragma once
// Puts the text of its key on a label, in the language that is chosen; on a sprite the text names the picture.
#include "engine/ui/Control.h"

class UIKFSLocalize : public engine::Control {
public:
    std::string key;  // empty: what the label says at first
    bool onlyScript = false, ignoreHindCorrect = false;
    FIELDS_AFTER(engine::Control, key, onlyScript, ignoreHindCorrect)

    void SetValue(std::string_view strText);
    void OnLocalize();
    void Translation() { OnLocalize(); }  // after a change of the key

    void OnEnable() override { OnLocalize(); }
};
