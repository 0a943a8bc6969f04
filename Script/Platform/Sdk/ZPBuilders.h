#pragma once
// The three key/value sets of the platform SDK. Their members stand in the tables of the source:
//   PropertyBuilder(id, key, secret).Set("ShareUdid", true).Set("LogLevel", Constants::LogLevel::ERROR);
#include "Script/Platform/Sdk/ZPMapBuilder.h"

namespace ZormaPlus::Corex {

// Request parameters, all written as texts. The device and the locale are always among them.
class ParamBuilder : public ZPMapBuilder {
public:
    ParamBuilder();
    explicit ParamBuilder(std::string_view accessToken);
    ParamBuilder(std::string_view appId, std::string_view appKey, std::string_view appSecret);
};

// The longer list of request parameters, of which none is set at first.
class ZPParams : public ZPMapBuilder {
public:
    ZPParams();
    JsonValue ToDictionary() const { return Build(); }
};

// The property set with which the SDK is started.
class PropertyBuilder : public ZPMapBuilder {
public:
    PropertyBuilder();
    PropertyBuilder(int appId, std::string_view appKey, std::string_view appSecret);
    std::string ToJSON() const { return Build().Json(); }
};

}  // namespace ZormaPlus::Corex
