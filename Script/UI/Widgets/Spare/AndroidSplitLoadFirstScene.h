#pragma once
// The first scene of a build whose content comes in an expansion file: waits for that file, then loads the next scene.
#include "engine/ui/Control.h"

namespace engine {
class Label;
}  // namespace engine

class AndroidSplitLoadFirstScene : public Control {
public:
    std::string nextScene = "Splash";
    std::string dataPath;  // where the content lies; at first the game's content folder
    Ref<Label> label;      // for the error
    FIELDS_AFTER(Control, nextScene, label)

    void OnStart() override;
    void OnFrame() override;

private:
    Routine<> ErrorMassage();

    bool obbisok = false;  // the next scene has been asked for
};
