#include "Script/Look/PictureBook.h"

#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Tables/Records/Presentation.h"
#include "Script/Look/CardLook.h"
#include "engine/data/Sheet.h"

namespace {

constexpr int MostAliases = 8;  // in a row; more is a circle

// The questions in braces that the design tables answer. An empty answer leaves the question to a list of the book.
constexpr struct {
    std::string_view name;
    std::string (*answer)(std::string_view word);
} TableQuestions[] = {
    {"team",
     [](std::string_view word) {
         const UniformInfoData* uniform = FindUniform(word);
         return uniform ? TeamColourOf(*uniform) : std::string();
     }},
    {"thing",
     [](std::string_view word) {
         const UniformInfoData* uniform = FindUniform(word);
         const ThemeKit* kit = uniform ? FindThemeKit(uniform->Uniform) : nullptr;
         return kit ? Replace(kit->emblem, "Thing.", "") : std::string();
     }},
    {"grade",
     [](std::string_view word) {
         const auto* card = FindCard(word);
         return card ? NameOf(card->CardGrade) : std::string();
     }},
    {"pose",
     [](std::string_view word) {
         const auto* card = FindCard(word);
         return card ? FaceOf(*card).photoPose : std::string();
     }},
};

// Each "*" takes one letter or more, as few as it can.
bool Matches(std::string_view pattern, std::string_view name, std::vector<std::string_view>& captures) {
    const size_t star = pattern.find('*');
    if (star == pattern.npos) return pattern == name;
    if (!name.starts_with(pattern.substr(0, star))) return false;
    for (size_t end = star + 1; end <= name.size(); ++end) {
        captures.push_back(name.substr(star, end - star));
        if (Matches(pattern.substr(star + 1), name.substr(end), captures)) return true;
        captures.pop_back();
    }
    return false;
}

// Numbers keep their order, so that months follow each other through a list. Case does not count.
uint64_t HashOf(std::string_view word) {
    if (const auto number = ReadInt(word)) return static_cast<uint64_t>(*number);
    uint32_t hash = 2166136261u;  // FNV-1a
    for (const char letter : Lower(word)) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619u;
    return hash;
}

float NumberOf(std::string_view text) { return static_cast<float>(ReadFloat(text).value_or(0)); }

// "12", "60%" or "60%-12".
float LengthOf(std::string_view text, float whole) {
    const size_t percent = text.find('%');
    if (percent == text.npos) return NumberOf(text);
    return NumberOf(text.substr(0, percent)) * whole / 100 + NumberOf(text.substr(percent + 1));
}

}  // namespace

// ---- PictureLayer

PictureLayer::PictureLayer(std::string_view text) {
    for (const std::string_view word : SplitWords(text)) {
        if (const size_t equals = word.find('='); equals != word.npos)
            m_options.emplace_back(word.substr(0, equals), word.substr(equals + 1));
        else if (m_kind.empty()) m_kind = word;
        else if (m_subject.empty()) m_subject = word;
        else m_place.emplace_back(word);
    }
}

Rect PictureLayer::Place(Vec2 grid) const {
    if (m_place.size() < 4) return {0, 0, grid.x, grid.y};
    return {LengthOf(m_place[0], grid.x), LengthOf(m_place[1], grid.y), LengthOf(m_place[2], grid.x),
            LengthOf(m_place[3], grid.y)};
}

std::string_view PictureLayer::Option(std::string_view key, std::string_view otherwise) const {
    for (const auto& [name, value] : m_options)
        if (name == key) return value;
    return otherwise;
}

float PictureLayer::Number(std::string_view key, float otherwise) const {
    const std::string_view text = Option(key);
    return text.empty() ? otherwise : NumberOf(text);
}

// ---- PictureBook

const PictureBook& PictureBook::OfContent() {
    const Content& content = Runtime::Current().GetContent();
    return *content.Share<PictureBook>("Look/Pictures", [&] { return std::make_shared<PictureBook>(content); });
}

PictureBook::PictureBook(const Content& content) {
    for (const Sheet::Row& line : Sheet(content, "Look/Pictures.tsv")) {
        const std::string_view names = line.Text("Name"), grid = line.Text("Grid"), text = line.Text("Recipe");
        if (grid == "list") {
            for (const std::string_view word : SplitWords(text)) m_lists[std::string(names)].emplace_back(word);
        } else if (!m_rows.empty() && m_rows.back().pattern == names) {
            m_rows.back().text += "; " + std::string(text);
        } else {
            m_rows.push_back({std::string(names), std::string(grid), std::string(text)});
        }
    }
}

bool PictureBook::Has(std::string_view name) const {
    std::vector<std::string_view> captures;
    return Find(name, captures) != nullptr;
}

PictureRecipe PictureBook::RecipeOf(std::string_view wanted) const {
    std::string name(wanted);
    for (int step = 0; step < MostAliases; ++step) {
        std::vector<std::string_view> captures;
        const Row* row = Find(name, captures);
        if (!row && step > 0) break;
        const std::string text = row ? Fill(row->text, captures) : "Unknown." + name;
        if (!row || row->grid.empty()) {
            name = text;
            continue;
        }
        std::vector<std::string_view> grid = SplitWords(row->grid);
        grid.resize(3);
        PictureRecipe recipe{{NumberOf(grid[0]), NumberOf(grid[1])}, grid[2] == "round", {}};
        for (const std::string_view layer : Split(text, ';'))
            if (!Trim(layer).empty()) recipe.layers.emplace_back(layer);
        return recipe;
    }
    LogOnce(Level::Error, Format("Pictures.tsv: \"{0}\" leads to \"{1}\", which has no recipe", wanted, name));
    return {};
}

const PictureBook::Row* PictureBook::Find(std::string_view name, std::vector<std::string_view>& captures) const {
    for (const Row& row : m_rows)
        if (Matches(row.pattern, name, captures)) return &row;
    return nullptr;
}

// Braces are filled from the inside out. They are found in the recipe alone: a name can't bring its own.
std::string PictureBook::Fill(std::string text, const std::vector<std::string_view>& captures) const {
    for (size_t open; (open = text.rfind('{')) != text.npos;) {
        const size_t close = text.find('}', open);
        std::vector<std::string_view> words = SplitWords(std::string_view(text).substr(open + 1, close - open - 1));
        words.resize(2);
        const auto index = static_cast<size_t>(ReadInt(words[0]).value_or(0)) - 1;
        std::string filled = index < captures.size() ? std::string(captures[index]) : Answer(words[0], words[1]);
        std::erase_if(filled, [](char letter) { return std::string_view("{};= ").find(letter) != std::string::npos; });
        text.replace(open, close == text.npos ? close : close - open + 1, filled);
    }
    return text;
}

std::string PictureBook::Answer(std::string_view question, std::string_view word) const {
    for (const auto& table : TableQuestions)
        if (table.name == question)
            if (std::string answer = table.answer(word); !answer.empty()) return answer;
    const auto list = m_lists.find(std::string(question));
    if (list == m_lists.end()) {
        LogOnce(Level::Error, Format("Pictures.tsv has no list \"{0}\"", question));
        return {};
    }
    const auto answerOf = [](std::string_view entry) { return std::string(Split(entry, '=').back()); };
    for (const std::string& entry : list->second)
        if (SameIgnoringCase(Split(entry, '=').front(), word)) return answerOf(entry);
    return answerOf(list->second[HashOf(word) % list->second.size()]);
}
