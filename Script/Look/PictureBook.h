#pragma once

// The table that turns a picture's name into its recipe: Look/Pictures.tsv, whose head explains how rows are written.

#include <optional>

#include "Script/Game.h"

// One layer of a recipe, "Box Ink 0 0 100% 20 radius=8": its kind, its subject, a rectangle and options.
class PictureLayer {
public:
    explicit PictureLayer(std::string_view text);

    const std::string& Kind() const { return m_kind; }
    const std::string& Subject() const { return m_subject; }
    Rect Place(Vec2 grid) const;  // all of the grid when the layer gives none

    std::string_view Option(std::string_view key, std::string_view otherwise = {}) const;
    float Number(std::string_view key, float otherwise = 0) const;

private:
    std::string m_kind, m_subject;
    std::vector<std::string> m_place;
    std::vector<std::pair<std::string, std::string>> m_options;
};

struct PictureRecipe {
    Vec2 grid{0, 100};  // the units of its layers; a width of 0 follows the shape of what the picture fills
    bool round = false;
    std::vector<PictureLayer> layers;
};

class PictureBook {
public:
    static const PictureBook& OfContent();
    explicit PictureBook(const Content& content);

    bool Has(std::string_view name) const;
    PictureRecipe RecipeOf(std::string_view name) const;  // a name without a row gets that of "Unknown.NAME"

private:
    struct Row {
        std::string pattern, grid, text;
    };
    const Row* Find(std::string_view name, std::vector<std::string_view>& captures) const;
    std::string Fill(std::string text, const std::vector<std::string_view>& captures) const;
    std::string Answer(std::string_view question, std::string_view word) const;

    std::vector<Row> m_rows;
    std::unordered_map<std::string, std::vector<std::string>> m_lists;
};
