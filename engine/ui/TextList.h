#pragma once
// A widget that shows a growing log.
#include <deque>

#include "engine/ui/Label.h"

namespace engine {

// On a label: shows the newest lines that fit into it.
class TextList : public Control {
public:
    FIELDS_AFTER(Control)
    void Add(std::string_view line);
    void Clear();

private:
    void Show();
    std::deque<std::string> m_lines;
};

}  // namespace engine
