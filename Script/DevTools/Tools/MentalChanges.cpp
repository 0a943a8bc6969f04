#include "Script/DevTools/Console/DevTool.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/InGame/Hud/MentalChange.h"

// Shows the strip that announces a change of mood.
class MentalChanges : public DevTool {
public:
    std::string player = "Koro";
    eMentalState before = eMentalState::Normal, now = eMentalState::Good;
    FIELDS_AFTER(DevTool, player, before, now)
    METHODS(Announce)

    void Announce() { KXUIManager::Instance()->OpenUI<MentalChange>()->Set_MentalChange(player, before, now); }
};

DEV_TOOL(MentalChanges, Match)
