#include "Script/Look/CardLook.h"

#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Tables/KXBodyTypeTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/UniformInfoTable.h"
#include "engine/data/Sheet.h"

namespace {

using Faces = std::unordered_map<std::string, ToyFace>;

std::shared_ptr<const Faces> ReadFaces(const Content& content) {
    auto faces = std::make_shared<Faces>();
    for (const Sheet::Row& row : Sheet(content, "Faces.tsv")) {
        ToyFace& face = (*faces)[std::string(row.Text("PlayerName"))];
        FigureLook& look = face.look;
        look.skin = row.Int("Skin", 1);
        look.hairColour = row.Text("HairColour");
        look.hair = row.Choice("Hair", look.hair);
        look.beard = row.Choice("Beard", look.beard);
        look.glasses = row.Choice("Glasses", look.glasses);
        look.mouth = row.Choice("Mouth", look.mouth);
        look.stern = row.Flag("Stern");
        face.photoPose = row.Text("Pose");
    }
    return faces;
}

FigureBuild BuildOfType(int bodyType) {
    const KXBodyTypeData* row = TableOf<KXBodyTypeTable>().Item(bodyType);
    if (!row) LogOnce(Level::Error, "존재하지 않는 BodyTypeIndex를 참조 합니다.");
    return row ? BuildOf(row->BoneList) : FigureBuild();
}

using ThemeKits = std::unordered_map<std::string, ThemeKit>;

std::shared_ptr<const ThemeKits> ReadThemeKits(const Content& content) {
    auto kits = std::make_shared<ThemeKits>();
    for (const Sheet::Row& row : Sheet(content, "Look/Uniforms.tsv"))
        (*kits)[std::string(row.Text("Uniform"))] = {std::string(row.Text("Second")),
                                                     row.Choice("Pattern", eKitPattern::None),
                                                     "Thing." + std::string(row.Text("Emblem"))};
    return kits;
}

std::string LetterOf(const UniformInfoData& uniform) {
    for (const Club& club : Clubs())
        if (club.Uniform == uniform.Uniform) return club.Letter;
    return uniform.Uniform.substr(0, 1);
}

void Dress(FigureLook& look, const UniformInfoData* uniform, eHomeGround homeGround) {
    look.home = homeGround == eHomeGround::Home;
    look.team = uniform ? TeamColourOf(*uniform) : FigureLook().team;
    look.mark = uniform ? LetterOf(*uniform) : std::string();
    if (const ThemeKit* kit = uniform ? FindThemeKit(uniform->Uniform) : nullptr) look.theme = *kit;
}

}  // namespace

FigureLook LookOf(const StaticData::sd_PlayerCard& card, const UniformInfoData* uniform, eHomeGround homeGround) {
    FigureLook look = FaceOf(card).look;
    if (card.GlassesType != eGlassesType::None)
        look.glasses = card.GlassesType == eGlassesType::Sports ? eFigureGlasses::Goggles : eFigureGlasses::Round;
    look.build = BuildOfType(card.BodyType);
    look.number = card.BackNumber;
    look.trousers = card.FashionType == eFashionType::Pants;
    look.leftHanded = card.ThrowingHand == eDirection::Left;
    Dress(look, uniform, homeGround);
    return look;
}

FigureLook LookOf(const std::string& who, const UniformInfoData* uniform, eHomeGround homeGround) {
    if (const auto* card = FindCard(who)) return LookOf(*card, uniform, homeGround);
    const ToyFace* face = FindFace(who);
    FigureLook look = face ? face->look : FigureLook();
    Dress(look, uniform, homeGround);
    return look;
}

std::string TeamColourOf(const UniformInfoData& uniform) { return Replace(uniform.Material, "Kit_", ""); }

const ThemeKit* FindThemeKit(const std::string& uniform) {
    const Content& content = Runtime::Current().GetContent();
    const auto kits = content.Share<ThemeKits>("Look/Uniforms", [&] { return ReadThemeKits(content); });
    const auto kit = kits->find(uniform);
    return kit == kits->end() ? nullptr : &kit->second;  // lives with the content
}

const UniformInfoData* FindUniform(std::string_view name) {
    auto& table = TableOf<UniformInfoTable>();
    if (const UniformInfoData* exact = table.GetData(name)) return exact;
    for (const auto& [key, uniform] : *table.m_Data)
        if (SameIgnoringCase(key, name)) return &uniform;
    return nullptr;
}

const StaticData::sd_PlayerCard* FindCard(std::string_view nameOrId) {
    const std::optional<int64_t> id = ReadInt(nameOrId);
    for (const auto& [uid, card] : *TableOf<PlayerCardTable>().m_Data)
        if (id == uid || card.PhotoName == nameOrId || SameIgnoringCase(card.PlayerName, nameOrId)) return &card;
    return nullptr;
}

const ToyFace* FindFace(const std::string& name) {
    const Content& content = Runtime::Current().GetContent();
    const auto faces = content.Share<Faces>("Faces", [&] { return ReadFaces(content); });  // lives with the content
    const auto face = faces->find(name);
    return face == faces->end() ? nullptr : &face->second;
}

// The card's id picks the stand-in, so that a player keeps his face and no random number is drawn.
const ToyFace& FaceOf(const StaticData::sd_PlayerCard& card) {
    if (const ToyFace* own = FindFace(card.PlayerName)) return *own;
    static constexpr const char *Men[] = {"Holt", "Bento", "Pelo"}, *Women[] = {"Wrenna", "Verilla"};
    const auto id = static_cast<size_t>(card.CardUID);
    const bool isWoman = NameOf(static_cast<eBodyType>(card.BodyType)).ends_with("_W");
    static const ToyFace plain{{}, "Plain"};
    const ToyFace* borrowed = FindFace(isWoman ? Women[id % std::size(Women)] : Men[id % std::size(Men)]);
    return borrowed ? *borrowed : plain;
}

// The table scales each bone of a skeleton, and a bone inherits the scales of those above it.
FigureBuild BuildOf(std::span<const Vec3> scale) {
    enum Bone { Spine = 0, Spine1 = 1, Neck = 2, Head = 3, UpperArm = 4, Thigh = 8, Shoulder = 16 };
    if (scale.size() <= Shoulder) return {};
    const float trunk = scale[Spine].x * scale[Spine1].x;
    return {.trunk = trunk,
            .arms = trunk * scale[Shoulder].x * scale[UpperArm].x,
            .legs = scale[Thigh].x,
            .head = trunk * scale[Neck].x * scale[Head].x};
}
