#pragma once
// Counts the number on its object's label up or down to a new value.
#include "engine/ui/Control.h"

class CountUp : public engine::Control {
public:
    std::string format = "{0:n0}";
    FIELDS_AFTER(engine::Control, format)

    void Set(int64_t value);      // at once
    void CountTo(int64_t value);  // from the number shown
    void Finish() { Set(m_to); }
    bool Counting() const { return m_part < 1; }

    void OnFrame() override;
    void OnDisable() override;

private:
    int64_t Shown() const;
    void Write() const;

    int64_t m_from = 0, m_to = 0;
    float m_part = 1;
};
