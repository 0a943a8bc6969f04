#include "tests/Script/Peer/RelayMatch.h"
