#pragma once

// All texts painted on the park and on jerseys, white in one picture on the graphics card.

#include <string>
#include <vector>

#include "engine/render/Device.h"

#include "Script/Look/Park.h"

class PaintedSigns {
public:
    explicit PaintedSigns(int rows);  // each holds about five names or 16 numbers
    void Make(Device& device);
    SignPart Of(Device& device, const std::string& text, eSign sign);  // drawn at first use
    bool NearlyFull() const;                                           // only its last row is left
    void Clear();
    uint32_t texture = 0;

private:
    struct Sign {
        std::string text;
        eSign form;
        SignPart part;
    };
    int m_height;  // of the picture, in pixels
    std::vector<Sign> m_signs;
    int m_x = 0, m_y = 0;  // where the next one goes
};
