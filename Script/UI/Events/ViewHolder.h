#pragma once
// Base of the screens that only hold a view, whose template a design table names.
#include "Script/UI/Framework/BaseUI.h"

class ViewHolder : public BaseUI {
protected:
    // Replaces the view that it holds. None, with an error in the log, when the template is missing.
    template<class View> View* LoadView(std::string_view path) {
        SceneObject* view = Load(path);
        return view ? view->Get<View>() : nullptr;
    }

private:
    SceneObject* Load(std::string_view path);

    Ref<SceneObject> m_view;
};
