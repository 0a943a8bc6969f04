#include "Script/UI/InGame/MatchFacts.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Data/Tables/Records/Presentation.h"
#include "Script/Match/Presentation/Look/TeamLook.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/Sprite.h"

std::string MatchFacts::TeamName(const KXTeam& cTeam) { return Harmless(LookOfTeam(cTeam).name); }
std::string MatchFacts::ColourOf(const KXTeam& cTeam) { return "Team." + LookOfTeam(cTeam).colour; }
void MatchFacts::SetPatch(engine::Sprite* pSprite, const KXTeam& cTeam) {
    if (!pSprite) return;
    const TeamLook look = LookOfTeam(cTeam);
    pSprite->look.clear();
    pSprite->sprite = Format("TeamPatch.{0}.{1}", look.colour, look.uniform ? look.uniform->Uniform : "None");
}
bool MatchFacts::IsUser(const KXTeam& cTeam) { return Single::GameInfo()->IsUserTeam(cTeam.Info()->TeamUID); }

int MatchFacts::FirstInning() {
    return Single::HardValue()->i_MaxInning - static_cast<int>(Single::GameInfo()->m_eMaxInning);
}
int MatchFacts::Inning() { return std::max(Single::GameState()->m_iInningCount - FirstInning() + 1, 1); }
