#pragma once

// The toys of the menus that are no players: trunks, cups, heaps, trees, buses. They are rows of Look/Props.tsv.
// Their space is the viewer's: x to his right, y up, z towards him.

#include "Script/Look/SolidRow.h"

struct PropOrder {
    std::string name;
    std::string paint;  // the role of Theme.tsv that "$" stands for in the rows' colours
    ToyFacts facts;
};

void AddProp(Mesher& mesher, const PropOrder& order, const Matrix& place = {});
