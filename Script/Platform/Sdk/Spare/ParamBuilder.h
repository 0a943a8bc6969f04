#pragma once
// Request parameters of the platform SDK, all written as texts. The device and the locale are always among them. Its
// members stand in the table of the source.
#include "Script/Platform/Sdk/ZPMapBuilder.h"

namespace ZormaPlus::Corex {

class ParamBuilder : public ZPMapBuilder {
public:
    ParamBuilder();
    explicit ParamBuilder(std::string_view accessToken);
    ParamBuilder(std::string_view appId, std::string_view appKey, std::string_view appSecret);
};

}  // namespace ZormaPlus::Corex
