#pragma once
// Base of the adapters that wrap the outside services. PlatformManager owns them.
#include "Script/Game.h"

namespace Platform {

class BasePlatform : public Tracked {
public:
    virtual void Init() { m_Init = true; }  // an adapter whose service starts slowly sets m_Init later
    virtual void Release() {}

    bool CheckInit() const { return m_Init; }
    // Its start failed or took too long: it counts as ready, and the fan-outs pass it over.
    bool IsOff() const { return m_off; }

    std::string PlatformName;

protected:
    bool m_Init = false;

private:
    friend class PlatformManager;
    bool m_off = false;
};

}  // namespace Platform
