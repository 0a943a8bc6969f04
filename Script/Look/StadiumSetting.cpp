#include "Script/Look/StadiumSetting.h"

#include "engine/base/Files.h"
#include "engine/data/Sheet.h"
#include "engine/render/Theme.h"

namespace {

struct Settings {
    std::vector<StadiumSetting> list;
};

Vec3 Place(const std::vector<float>& n) { return n.size() < 3 ? Vec3{} : Vec3{n[0], n[1], n[2]}; }

std::shared_ptr<const Settings> ReadSettings(const Content& content) {
    auto settings = std::make_shared<Settings>();
    for (const Sheet::Row& row : Sheet(content, "Look/Views.tsv")) {
        StadiumSetting s;
        s.name = row.Text("View");
        s.at = row.Place("At");
        s.looksAt = row.Place("LooksAt");
        s.degrees = row.Number("Degrees", 20);
        s.light = row.Place("Light");
        if (const auto n = row.Numbers("Sun"); n.size() > 3) {
            s.sun = Place(n);
            s.disc = n[3];
        }
        if (const auto n = row.Numbers("Balloon"); n.size() > 3) {
            s.balloon = Place(n);
            s.balloonSize = n[3];
        }
        if (const auto n = row.Numbers("Board"); !n.empty()) s.board = n[0];
        // Three numbers for each cloud: x, height, width.
        if (!row.Text("Clouds").empty()) s.clouds.clear();
        for (auto n = row.Text("Clouds") == "none" ? std::vector<float>() : row.Numbers("Clouds"); n.size() > 2;
             n.erase(n.begin(), n.begin() + 3))
            s.clouds.push_back(Place(n));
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
