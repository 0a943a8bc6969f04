#include "Script/Look/StadiumSetting.h"

#include "engine/base/Files.h"
#include "engine/render/Theme.h"

namespace {

struct Settings {
    std::vector<StadiumSetting> list;
};

std::vector<float> Numbers(std::string_view cell) {
    std::vector<float> list;
    for (std::string_view word : Split(cell, ' '))
        if (!word.empty()) list.push_back(static_cast<float>(ReadFloat(word).value_or(0)));
    return list;
}
Vec3 Place(const std::vector<float>& n) { return n.size() < 3 ? Vec3{} : Vec3{n[0], n[1], n[2]}; }

std::shared_ptr<const Settings> ReadSettings(const Content& content) {
    auto settings = std::make_shared<Settings>();
    const auto bytes = content.Read("Look/Views.tsv");
    for (std::string_view line : Split(bytes ? AsText(*bytes) : std::string_view(), '\n')) {
        auto cells = Split(Trim(line), '\t');
        if (cells.size() < 4 || line.starts_with('#') || cells[0] == "View") continue;
        cells.resize(9);
        StadiumSetting s;
        s.name = cells[0];
        s.at = Place(Numbers(cells[1]));
        s.looksAt = Place(Numbers(cells[2]));
        s.degrees = static_cast<float>(ReadFloat(cells[3]).value_or(20));
        s.light = Place(Numbers(cells[4]));
        if (const auto n = Numbers(cells[5]); n.size() > 3) {
            s.sun = Place(n);
            s.disc = n[3];
        }
        if (const auto n = Numbers(cells[6]); n.size() > 3) {
            s.balloon = Place(n);
            s.balloonSize = n[3];
        }
        if (const auto n = Numbers(cells[7]); !n.empty()) s.board = n[0];
        if (!cells[8].empty()) s.clouds.clear();
        for (auto n = Numbers(cells[8]); n.size() > 2; n.erase(n.begin(), n.begin() + 3)) s.clouds.push_back(Place(n));
        settings->list.push_back(std::move(s));
    }
    return settings;
}

}  // namespace

const StadiumSetting& SettingNamed(std::string_view name) {
    static const StadiumSetting plain;
    const Content& content = Runtime::Current().GetContent();
    const auto settings = content.Share<Settings>("Look/Views", [&] { return ReadSettings(content); });
    for (const StadiumSetting& setting : settings->list)  // lives as long as the content
        if (setting.name == name) return setting;
    return plain;
}

StadiumPicture::Eye EyeOf(std::string_view view) {
    const StadiumSetting& setting = SettingNamed(view);
    StadiumPicture::Eye eye;
    eye.at = setting.at;
    eye.rotation = Quat::Look(setting.looksAt - setting.at);
    eye.fov = setting.degrees;
    return eye;
}

HourLight::HourLight(eDayTime time) {
    const std::string hour = NameOf(time);
    const std::pair<Vec3*, const char*> colours[] = {{&light, "Light"},   {&shade, "Shade"},     {&sky, "Sky"},
                                                     {&bounce, "Bounce"}, {&rim, "Rim"},         {&haze, "Haze"},
                                                     {&zenith, "Zenith"}, {&horizon, "Horizon"}, {&glow, "Glow"},
                                                     {&disc, "Disc"},     {&shadow, "Shadow"}};
    for (const auto& [colour, role] : colours) *colour = AsVec(ColorOf(hour + "." + role));
    aside = SizeOf(hour + ".LightAside");
    above = SizeOf(hour + ".LightAbove");
    radius = SizeOf("SunDisc." + hour);
}

Vec3 HourLight::Towards(Quat eye) const {
    const Vec3 back = (eye * -Axis::Forward).Flat().Normalized();
    constexpr Vec3 thirdBase{-1, 0, 1};
    const Vec3 one = Quat::Around(Axis::Up, aside) * back, other = Quat::Around(Axis::Up, -aside) * back;
    const Vec3 flat = Dot(one, thirdBase) > Dot(other, thirdBase) ? one : other;
    return flat * Cos(above * DegToRad) + Axis::Up * Sin(above * DegToRad);
}

Vec3 HourLight::OnGround(Vec3 towards) const {
    const float lit = Clamp01((towards.y - 0.02f) / 0.18f);
    return Mix(shade, light, lit * lit * (3 - 2 * lit)) * sky;
}
