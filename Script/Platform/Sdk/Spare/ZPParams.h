#pragma once
// The longer list of the platform SDK's request parameters, of which none is set at first. Its members stand in the
// table of the source.
#include "Script/Platform/Sdk/ZPMapBuilder.h"

namespace ZormaPlus::Corex {

class ZPParams : public ZPMapBuilder {
public:
    ZPParams();
    JsonValue ToDictionary() const { return Build(); }
};

}  // namespace ZormaPlus::Corex
