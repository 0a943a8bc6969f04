#pragma once
// The property set with which the platform SDK is started. Its members stand in the table of the source:
//   PropertyBuilder(id, key, secret).Set("ShareUdid", true).Set("LogLevel", Constants::LogLevel::ERROR);
#include "Script/Platform/Sdk/ZPMapBuilder.h"

namespace ZormaPlus::Corex {

class PropertyBuilder : public ZPMapBuilder {
public:
    PropertyBuilder();
    PropertyBuilder(int appId, std::string_view appKey, std::string_view appSecret);
    std::string ToJSON() const { return Build().Json(); }
};

}  // namespace ZormaPlus::Corex
