#include "Script/Framework/KXEvent.h"

#include "Script/Framework/Single.h"

KXEventKXT* Single::Event() { return KXEventKXT::Instance(); }

template class MonoSingleton<KXEventKXT>;
