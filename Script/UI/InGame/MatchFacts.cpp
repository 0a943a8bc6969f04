#include "Script/UI/InGame/MatchFacts.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/TeamData.h"
#include "engine/render/Theme.h"
#include "engine/ui/Sprite.h"

const Club& MatchFacts::ClubOf(const KXTeam& cTeam) {
    static const Club cNone;
    const Club* pClub = FindClub(cTeam.Info()->TeamUID);
    return pClub ? *pClub : cNone;
}
std::string MatchFacts::TeamName(const KXTeam& cTeam) {
    const Club& cClub = ClubOf(cTeam);
    return cClub.Uniform.empty() ? std::string() : KFSLocalization::GetUniformName(cClub.Uniform);
}
std::string_view MatchFacts::ColourOf(const KXTeam& cTeam) {
    static const std::unordered_map<std::string_view, std::string> Roles = [] {
        std::unordered_map<std::string_view, std::string> roles;
        for (const Club& cClub : Clubs()) roles.emplace(cClub.Colour, "Team." + cClub.Colour);
        return roles;
    }();
    const auto role = Roles.find(ClubOf(cTeam).Colour);
    return role == Roles.end() ? std::string_view("Ink3") : role->second;
}
void MatchFacts::SetPatch(engine::Sprite* pSprite, const KXTeam& cTeam) {
    if (!pSprite) return;
    const Club& cClub = ClubOf(cTeam);
    const float fSize = static_cast<float>(pSprite->Width());
    const auto Layer = [&](std::string_view strShape, float fBorder, std::string_view strColour, float fAlpha,
                           float fWidth) {
        engine::SpriteLayer layer;
        layer.shape = strShape;
        layer.radius = fBorder;
        layer.color = engine::ColorOf(strColour).WithAlpha(fAlpha);
        layer.size = fWidth;
        pSprite->look.push_back(layer);
    };
    pSprite->look.clear();
    Layer("Fill", fSize, ColourOf(cTeam), 1, 0);
    Layer("Stitches", fSize * 0.1f, "Cream", 0.6f, fSize * 0.03f);
    // One everyday thing, where the club's name is a drawing of the look.
    const std::string strThing = cClub.Name.substr(0, cClub.Name.empty() ? 0 : cClub.Name.size() - 1);
    const engine::Atlas* pKit = pSprite->GetAtlas();
    if (pKit && pKit->Has("Patch." + strThing)) Layer(strThing, fSize * 0.23f, "Cream", 1, 0);
    Layer("Frame", fSize, "Ink", 1, fSize * 0.05f);
}
bool MatchFacts::IsUser(const KXTeam& cTeam) { return Single::GameInfo()->IsUserTeam(cTeam.Info()->TeamUID); }

int MatchFacts::FirstInning() {
    return Single::HardValue()->i_MaxInning - static_cast<int>(Single::GameInfo()->m_eMaxInning);
}
int MatchFacts::Inning() { return std::max(Single::GameState()->m_iInningCount - FirstInning() + 1, 1); }
