#include "Script/UI/Ranked/VexorLeague_Open.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "engine/ui/Label.h"

using Ranked::League;

void VexorLeague_Open::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Start(CountDown());
}

Routine<> VexorLeague_Open::CountDown() {
    while (!League().IsOnSeason()) {
        m_MessageLabel->SetText(Extensions::Format(eString::Vexor_League_Beta_Desc, League().GetMinLeagueString(),
                                                   League().CalculateSeasonTimeToString()));
        co_await RealSeconds(1);
    }
    Hide();
}

DESCRIBE(VexorLeague_Open)
