// Registers the sample sheets of the pictures that are painted by name.
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/UniformInfoTable.h"
#include "Script/DevTools/SampleSheet.h"
#include "Script/Look/CardLook.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/ui/Sprite.h"

namespace {

constexpr Vec2 SheetSize{1280, 720};

void OpenContacts(std::string_view names, Vec2 cell) {
    constexpr float Gap = 6;
    SceneObject& sheet = OpenSheet("ArtParts/Contacts");
    Vec2 corner;
    for (const std::string_view name : Split(names, ' ')) {
        Sprite& picture = *OpenSheet("ArtParts/Contact", &sheet).Get<Sprite>();
        picture.sprite = name;
        picture.SetRect({corner.x + Gap / 2 - SheetSize.x / 2, SheetSize.y / 2 - corner.y - cell.y + Gap / 2,
                         cell.x - Gap, cell.y - Gap});
        corner.x += cell.x;
        if (corner.x + cell.x > SheetSize.x) corner = {0, corner.y + cell.y};
    }
}

void OpenPatches() {
    std::string names =
        "pic_balloon pic_pigeon pic_snail pic_moon club_bicycle club_bell_jar club_friend club_rosette club_drum "
        "club_weather_cock club_cannon club_winged_shoe club_compass club_spider_web club_banana_peel club_trunk "
        "club_easel club_garland club_balloon club_pigeon club_snail club_moon";
    for (const sd_ClubLogoData& logo : *TableOf<ClubLogoTable>().m_Data) names += " " + logo.ResourceName;
    OpenContacts(names, {98, 102});
}

void OpenUniforms() {
    std::string names;
    for (const auto& [name, uniform] : *TableOf<UniformInfoTable>().m_Data)
        if (FindThemeKit(uniform.Uniform)) names += (names.empty() ? "Uniform." : " Uniform.") + uniform.Uniform;
    OpenContacts(names, {98, 120});
}

constexpr std::string_view Icons =
    "Emoji_Laugh Emoji_Cry Emoji_Happy Emoji_Cross Emoji_Kettle_Whistle Emoji_Lantern_Love Emoji_Umbrella_Yawn "
    "Emoji_Thimble_Cheer Emoji_Anchor_Steady Emoji_Key_Nope Emoji_Pigeon_Haha Emoji_Sausage_Flex Emoji_Balloon_Wow "
    "Emoji_Teapot_Heart Emoji_Umpire_Nodding icon_mental_1 icon_mental_3 icon_mental_5 icon_gold icon_cash icon_quest "
    "icon_shard icon_ball icon_item_50 promo_item_01 promo_pack_03 icon_linked_01 icon_item_33 icon_item_00 "
    "icon_item_01 icon_item_02 icon_item_03 icon_item_04 icon_item_05 icon_item_06 icon_item_07 icon_item_club_03 "
    "Box_open_03 Box_top_04 Box_down_04 skill_contact skill_power skill_special achieve_double_plays achieve_2b "
    "achieve_seasonpass_complete badge_world_gold Emblem.10 Emblem.16 Emblem.18 uniform_keys U_202612 Bus.Blue "
    "frame_ivy Tamarin_B Umpire.Asks Umpire.Warns Umpire.Done Rival Podium.Cups";
constexpr std::string_view Posters =
    "Package_League Poster.Player.Larkspur Poster.Uniform.Keys BG_202612 quest_homerun quest_open_chest Board.Waiting "
    "Login_Default RingRoad Team.Lanterns Rival.Team Toy.Shrug Ground.Lawn Ground.Day Ground.Evening "
    "Ground.Night.Left";
constexpr std::string_view Offers =
    "Poster.Tokens.Atlas_KettleRace Poster.Offer.icon_item_04+icon_item_14+icon_item_25 "
    "Poster.Offer.icon_item_14+Fewer.icon_item_14+Fewer.icon_item_14 "
    "Poster.Offer.icon_item_25+Fewer.icon_item_25+Fewer.icon_item_25 Poster.Uniform.Phoenix Poster.Night.Cup.Gold "
    "Poster.Offer.Player.Larkspur+icon_item_21+icon_item_12 "
    "Poster.Offer.icon_item_34+Fewer.icon_item_34+Fewer.icon_item_34 "
    "Poster.Offer.icon_item_03+Fewer.icon_item_03+Fewer.icon_item_03";

}  // namespace

SAMPLE("Art", [] { OpenSheet("Art"); })
SAMPLE("Art.patches", OpenPatches)
SAMPLE("Art.uniforms", OpenUniforms)
SAMPLE("Art.icons", [] { OpenContacts(Icons, {128, 120}); })
SAMPLE("Art.posters", [] { OpenContacts(Posters, {320, 180}); })
SAMPLE("Art.offers", [] { OpenContacts(Offers, {426, 238}); })
