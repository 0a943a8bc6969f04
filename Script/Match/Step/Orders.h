#pragma once
// Short names of the orders, for the sources of the steps alone.
#include "Script/Match/Control/Commands.h"

using P = eCtrlToPitcher;
using H = eCtrlToHitter;
using C = eCtrlToCatcher;
using R = eCtrlToRunner;
using D = eCtrlToDefender;
using J = eCtrlToJudge;
