#include "Script/Match/Presentation/Effects/EffectLook.h"

#include "engine/base/Files.h"
#include "engine/render/Theme.h"

namespace {

struct Looks {
    std::vector<EffectLook> list;
};

constexpr size_t Columns = 15;

float Number(std::string_view cell) { return static_cast<float>(ReadFloat(cell).value_or(0)); }

EffectLayer ReadLayer(const std::vector<std::string_view>& cells) {
    EffectLayer layer;
    layer.shape = ValueOf<eEffectShape>(cells[1]).value_or(eEffectShape::Puff);
    layer.from = Number(cells[2]);
    layer.over = Number(cells[3]);
    layer.lasts = std::max(Number(cells[4]), 0.01f);
    layer.many = ToInt(Number(cells[5]));
    const auto sizes = Split(cells[6], '>');
    layer.size = Number(sizes.front());
    layer.lastSize = Number(sizes.back());
    layer.speed = Number(cells[7]);
    layer.spread = Number(cells[8]);
    layer.falls = Number(cells[9]);
    layer.drag = Number(cells[10]);
    layer.around = Number(cells[11]);
    layer.standsOnGround = cells[12] != "-";
    layer.height = layer.standsOnGround ? Number(cells[12]) : 0;
    for (std::string_view role : Split(cells[13], ' ')) {
        layer.roles.emplace_back(role);
        layer.colours.push_back(ColorOf(role));
    }
    layer.cover = Number(cells[14]);
    return layer;
}

std::shared_ptr<const Looks> ReadLooks(const Content& content) {
    auto looks = std::make_shared<Looks>();
    const auto bytes = content.Read("Effects.tsv");
    for (std::string_view line : Split(bytes ? AsText(*bytes) : std::string_view(), '\n')) {
        const auto cells = Split(Trim(line), '\t');
        if (line.starts_with('#') || cells.size() < Columns || cells[0] == "Effect") continue;
        if (looks->list.empty() || looks->list.back().name != cells[0])
            looks->list.push_back({std::string(cells[0]), {}, 0});
        EffectLook& look = looks->list.back();
        look.layers.push_back(ReadLayer(cells));
        const EffectLayer& layer = look.layers.back();
        look.length = std::max(look.length, layer.from + layer.over + layer.lasts);
    }
    return looks;
}

}  // namespace

const EffectLook* EffectLook::Find(std::string_view name, std::string_view resource) {
    const Content& content = Runtime::Current().GetContent();
    const auto looks = content.Share<Looks>("Effects", [&] { return ReadLooks(content); });
    for (std::string_view wanted : {name, resource})
        for (const EffectLook& look : looks->list)  // lives as long as the content
            if (look.name == wanted) return &look;
    LogOnce(Level::Error, "Effects.tsv has no \"" + std::string(resource.empty() ? name : resource) + "\"");
    return nullptr;
}
