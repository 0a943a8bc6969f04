#pragma once
// Shows its object until the next touch or key, or the back key. A tap on what opened it only closes it.
#include "engine/ui/Control.h"

class UntilTouched : public engine::Control {
public:
    bool Open();  // false: the present tap has just closed it
    void Close();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    FIELDS_AFTER(engine::Control)

private:
    void OnPress(SceneObject* pressed, bool begins);

    Ref<SceneObject> m_opener;  // the object whose touch opened it, if any
    bool m_closedByOpener = false;
};
