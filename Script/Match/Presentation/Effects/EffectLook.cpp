#include "Script/Match/Presentation/Effects/EffectLook.h"

#include "engine/base/Files.h"
#include "engine/data/Sheet.h"
#include "engine/render/Theme.h"

namespace {

struct Looks {
    std::vector<EffectLook> list;
};

EffectLayer ReadLayer(const Sheet::Row& row) {
    EffectLayer layer;
    layer.shape = row.Choice("Kind", eEffectShape::Puff);
    layer.from = row.Number("From");
    layer.over = row.Number("Over");
    layer.lasts = std::max(row.Number("Lasts"), 0.01f);
    layer.many = row.Int("Many");
    if (const auto sizes = row.Numbers("Size", '>'); !sizes.empty()) {
        layer.size = sizes.front();
        layer.lastSize = sizes.back();
    }
    layer.speed = row.Number("Speed");
    layer.spread = row.Number("Spread");
    layer.falls = row.Number("Falls");
    layer.drag = row.Number("Drag");
    layer.around = row.Number("Around");
    layer.standsOnGround = row.Text("Height") != "-";
    layer.height = layer.standsOnGround ? row.Number("Height") : 0;
    for (std::string_view role : Split(row.Text("Colours"), ' ')) {
        layer.roles.emplace_back(role);
        layer.colours.push_back(ColorOf(role));
    }
    layer.cover = row.Number("Cover");
    return layer;
}

std::shared_ptr<const Looks> ReadLooks(const Content& content) {
    auto looks = std::make_shared<Looks>();
    for (const Sheet::Row& row : Sheet(content, "Effects.tsv")) {
        if (looks->list.empty() || looks->list.back().name != row.Text("Effect"))
            looks->list.push_back({std::string(row.Text("Effect")), {}, 0});
        EffectLook& look = looks->list.back();
        look.layers.push_back(ReadLayer(row));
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
