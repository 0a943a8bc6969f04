#include "Script/UI/Framework/ScreenSample.h"

namespace {
std::vector<ScreenSample>& Samples() {  // filled before main runs
    static std::vector<ScreenSample> samples;
    return samples;
}
}  // namespace

bool ScreenSample::Register(ScreenSample sample) {
    auto& samples = Samples();
    const auto place =
        std::partition_point(samples.begin(), samples.end(), [&](auto& s) { return s.name < sample.name; });
    samples.insert(place, std::move(sample));
    return true;
}
const std::vector<ScreenSample>& ScreenSample::All() { return Samples(); }
const ScreenSample* ScreenSample::Find(std::string_view name) {
    for (const ScreenSample& sample : All())
        if (SameIgnoringCase(sample.name, name)) return &sample;
    return nullptr;
}
