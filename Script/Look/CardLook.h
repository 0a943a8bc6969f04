#pragma once

// From the design tables to a toy player: face and body come from his card, colours and letter from a uniform.

#include "Script/Look/FigureLook.h"

struct UniformInfoData;
namespace StaticData {
struct sd_PlayerCard;
}

// Without a uniform he wears plain blue. Every home ground but Home gives the visitors' set.
FigureLook LookOf(const StaticData::sd_PlayerCard& card, const UniformInfoData* uniform, eHomeGround homeGround);
// The same for a card as FindCard names it, or for a toy that has only a row in Faces.tsv.
FigureLook LookOf(const std::string& who, const UniformInfoData* uniform, eHomeGround homeGround);
FigureBuild BuildOf(std::span<const Vec3> scale);  // from the bone scales of a body type

const UniformInfoData* FindUniform(std::string_view name);             // in any case of letters; or none
const StaticData::sd_PlayerCard* FindCard(std::string_view nameOrId);  // by PhotoName, PlayerName or CardUID; or none
const ThemeKit* FindThemeKit(const std::string& uniform);              // by its exact name; none: a club's
std::string TeamColourOf(const UniformInfoData& uniform);              // "Blue" for the roles "Team.Blue..."

// A row of Faces.tsv.
struct ToyFace {
    FigureLook look;
    std::string photoPose;  // names the "Bust" of his card in Look/Pictures.tsv
};
const ToyFace* FindFace(const std::string& name);              // or none
const ToyFace& FaceOf(const StaticData::sd_PlayerCard& card);  // a card without a row borrows one of five
