#include "engine/audio/Scores.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <stdexcept>

#include "engine/base/Text.h"

namespace engine {

namespace {

constexpr double RollStroke = 0.11, TrillStroke = 0.075, GraceNote = 0.07, Strum = 0.006;  // seconds
constexpr double Plain = 0.86, Short = 0.45, Tied = 1.02;  // the part of its length for which a note sounds
constexpr double Near = 0.01;                              // beats: lengths such as .33 don't quite add up

struct Drum {
    char letter;
    int kit, key;
    bool rolls = false;
};
constexpr int Orchestra = 48, Snares = 56, Cymbals = 58;
constexpr Drum Drums[] = {{'b', Orchestra, 36}, {'w', Orchestra, 76}, {'v', Orchestra, 77},
                          {'t', Orchestra, 81}, {'s', Snares, 50},    {'x', Snares, 53},
                          {'c', Cymbals, 72},   {'q', Cymbals, 79},   {'r', Snares, 48, true}};

struct Strength {
    std::string_view name;
    double value;
};
constexpr Strength Strengths[] = {{"ppp", 38}, {"pp", 48}, {"p", 60},   {"mp", 71},
                                  {"mf", 82},  {"f", 96},  {"ff", 110}, {"fff", 122}};
constexpr double UsualStrength = 71;

struct ChordKind {
    std::string_view name;
    int third, fifth, fourth;  // semitones above the root; fourth: its fourth tone, 0 for none
};
constexpr ChordKind ChordKinds[] = {{"", 4, 7, 0},  {"m", 3, 7, 0},  {"7", 4, 7, 10}, {"m7", 3, 7, 10}, {"o", 3, 6, 9},
                                    {"6", 4, 7, 9}, {"m6", 3, 7, 9}, {"h", 3, 6, 10}, {"+", 4, 8, 0}};

template<class Rows> auto* RowNamed(const Rows& rows, std::string_view name) {
    const auto found = std::ranges::find(rows, name, [](const auto& row) { return row.name; });
    return found == std::end(rows) ? nullptr : &*found;
}

[[noreturn]] void Fail(int line, std::string_view what) {
    throw std::runtime_error(Format("Scores, line {0}: {1}", line, what));
}

double NumberOf(std::string_view text, int line) {
    const auto value = ReadFloat(text);
    if (!value) Fail(line, Format("\"{0}\" is no number", text));
    return *value;
}

// Takes the tone that a text begins with off it: 0 for c, 11 for b.
int TakeTone(std::string_view& text, int line) {
    constexpr std::string_view Letters = "c d ef g a b";  // a letter's place is its tone
    const size_t letter = text.empty() ? text.npos : Letters.find(static_cast<char>(text[0] | 0x20));
    if (letter == text.npos) Fail(line, Format("\"{0}\" is no note", text));
    int tone = static_cast<int>(letter);
    for (text.remove_prefix(1); text.starts_with('#') || text.starts_with('b'); text.remove_prefix(1))
        tone += text[0] == '#' ? 1 : -1;
    return tone;
}
int KeyOf(std::string_view text, int line) {  // c4 is 60
    const int tone = TakeTone(text, line);
    return tone + 12 * (static_cast<int>(NumberOf(text, line)) + 1);
}

// Cuts a sign and what follows it off a word, and answers what follows.
std::optional<std::string> CutAt(std::string& word, char sign) {
    const size_t at = word.find(sign);
    if (at == word.npos) return std::nullopt;
    std::string rest = word.substr(at + 1);
    word.resize(at);
    return rest;
}

struct Bar {
    std::string_view text;
    int line;
};
using Strain = std::map<std::string_view, std::vector<Bar>>;  // each player's bars, and the chords

struct Draft {
    std::vector<Scores::Player> players;
    double speed = 120, beats = 4, silence = 0;  // beats a minute and a bar; seconds before the first
    std::map<std::string_view, Strain> strains;
    std::vector<std::string_view> order;
    int line = 0;
};

// Reads the lines of all pieces.
class LineReader {
public:
    explicit LineReader(std::string_view text) {
        for (std::string_view row : Split(text, '\n')) {
            ++m_line;
            m_row = row;
            m_words = SplitWords(row);
            if (!m_words.empty() && !row.starts_with('#')) ReadLine();
        }
    }
    std::map<std::string_view, Draft> drafts;

private:
    void ReadLine() {
        static constexpr std::pair<std::string_view, double Draft::*> Numbers[] = {
            {"speed", &Draft::speed}, {"bar", &Draft::beats}, {"silence", &Draft::silence}};
        const std::string_view kind = m_words[0];
        if (kind == "player") return ReadPlayer();
        if (kind == "piece") return ReadPiece();
        if (!m_draft) Fail(m_line, "this belongs to a piece");
        if (kind == "strain") return ReadStrain();
        if (kind == "play") return m_draft->order.assign(m_words.begin() + 1, m_words.end());
        for (const auto& [name, field] : Numbers)
            if (name == kind) {
                m_draft->*field = NumberAt(1);
                return;
            }
        ReadPart();
    }

    double NumberAt(size_t word) const { return NumberOf(word < m_words.size() ? m_words[word] : "", m_line); }

    void ReadPlayer() {
        constexpr size_t UsualBar = 9;
        if (m_words.size() < UsualBar) Fail(m_line, "a player has a name, seven numbers and his usual bar");
        Scores::Player player;
        player.name = m_words[1];
        player.bank = static_cast<int>(NumberAt(2));
        player.program = static_cast<int>(NumberAt(3));
        player.lowest = KeyOf(m_words[4], m_line);
        player.side = NumberAt(5);
        player.loud = NumberAt(6);
        player.room = NumberAt(7);
        player.early = NumberAt(8) / 1000;
        if (m_words.size() > UsualBar)
            player.usual = m_row.substr(static_cast<size_t>(m_words[UsualBar].data() - m_row.data()));
        std::vector<Scores::Player>& players = m_draft ? m_draft->players : m_band;
        const auto same = std::ranges::find(players, player.name, &Scores::Player::name);
        if (same == players.end()) {
            players.push_back(player);
        } else {
            *same = player;
        }
    }

    void ReadPiece() {
        if (m_words.size() != 2 || drafts.count(m_words[1])) Fail(m_line, "a piece has a name of its own");
        m_draft = &drafts[m_words[1]];
        m_draft->line = m_line;
        m_draft->players = m_band;
        m_strain = nullptr;
    }

    void ReadStrain() {
        const bool takesOver = m_words.size() == 4 && m_words[2] == "as";
        if (m_words.size() != 2 && !takesOver) Fail(m_line, "strain NAME, or NAME as OTHER");
        m_strain = &m_draft->strains[m_words[1]];
        if (takesOver) {
            const auto other = m_draft->strains.find(m_words[3]);
            if (other == m_draft->strains.end()) Fail(m_line, Format("there is no strain {0}", m_words[3]));
            *m_strain = other->second;
        }
        m_ownParts.clear();
    }

    void ReadPart() {
        const std::string_view who = m_words[0];
        const bool known = who == "chords" || RowNamed(m_draft->players, who);
        if (!known || !m_strain) Fail(m_line, Format("there is no player {0}", who));
        std::vector<Bar>& part = (*m_strain)[who];
        if (std::ranges::count(m_ownParts, who) == 0) part.clear();
        m_ownParts.push_back(who);
        for (std::string_view bar : Split(m_row.substr(m_row.find(who) + who.size()), '|')) {
            bar = Trim(bar);
            if (bar.empty()) continue;
            if (bar == "%" && part.empty()) Fail(m_line, "no bar stands before this one");
            part.push_back({bar == "%" ? part.back().text : bar, m_line});
        }
    }

    std::vector<Scores::Player> m_band;  // of all pieces
    Draft* m_draft = nullptr;
    Strain* m_strain = nullptr;
    std::vector<std::string_view> m_ownParts;  // written in this strain itself, not taken over
    std::string_view m_row;
    std::vector<std::string_view> m_words;
    int m_line = 0;
};

// Turns the bars of one piece into notes. It counts in beats until all have been read.
class BarReader {
public:
    explicit BarReader(const Draft& draft) : m_draft(draft), m_beat(60 / draft.speed) {
        m_piece.players = draft.players;
        if (draft.order.empty()) Fail(draft.line, "the piece has no line \"play\"");
        for (std::string_view name : draft.order) ReadStrain(name);
    }

    Scores::Piece Take() {
        for (Scores::Note& note : m_piece.notes) {
            note.strength = std::clamp(note.strength + StrengthAt(note), 20.0, 127.0);
            note.at = note.at * m_beat + m_draft.silence;
            note.length *= m_beat;
        }
        m_piece.seconds = m_at * m_beat + m_draft.silence;
        return std::move(m_piece);
    }

private:
    struct Mark {  // how loud a player is from here on, or how he begins to grow or fade
        size_t player;
        double at, strength;
        bool changes;
    };
    struct Chord {
        double from;
        int root;
        ChordKind kind;
    };
    struct Written {  // a note as it stands in its bar
        std::string text;
        int line;
        Scores::Note note;
        double hold;  // the part of its length for which it sounds
    };

    void ReadStrain(std::string_view name) {
        const auto strain = m_draft.strains.find(name);
        if (strain == m_draft.strains.end()) Fail(m_draft.line, Format("there is no strain {0}", name));
        const Strain& parts = strain->second;
        const size_t bars = parts.empty() ? 0 : parts.begin()->second.size();
        for (const auto& [who, part] : parts)
            if (part.size() != bars)
                Fail(part.empty() ? m_draft.line : part.back().line,
                     Format("{0} has {1} bars in strain {2}, others have {3}", who, part.size(), name, bars));
        const auto chords = parts.find("chords");
        for (size_t bar = 0; bar < bars; ++bar, m_at += m_draft.beats) {
            m_chords.clear();
            if (chords != parts.end()) ReadChords(chords->second[bar]);
            for (size_t i = 0; i < m_piece.players.size(); ++i)
                if (const auto part = parts.find(m_piece.players[i].name); part != parts.end())
                    ReadBar(i, part->second[bar]);
        }
    }

    void CheckLength(double beats, const Bar& bar) const {
        if (std::abs(beats - m_draft.beats) > Near)
            Fail(bar.line, Format("{0} beats in a bar of {1}: {2}", beats, m_draft.beats, bar.text));
    }

    void ReadChords(const Bar& bar) {
        const std::vector<std::string_view> words = SplitWords(bar.text);
        double at = 0;
        for (std::string_view written : words) {
            std::string word(written);
            const auto beats = CutAt(word, '*');
            std::string_view kindName = word;
            const int root = TakeTone(kindName, bar.line);
            const ChordKind* kind = RowNamed(ChordKinds, kindName);
            if (!kind) Fail(bar.line, Format("\"{0}\" is no chord", word));
            m_chords.push_back({at, root, *kind});
            at += beats ? NumberOf(*beats, bar.line) : m_draft.beats / static_cast<double>(words.size());
        }
        CheckLength(at, bar);
    }

    const Chord& ChordOf(const Written& written) const {
        const Chord* found = nullptr;
        for (const Chord& chord : m_chords)
            if (chord.from <= written.note.at + Near) found = &chord;
        if (!found) Fail(written.line, "no chord is written here");
        return *found;
    }

    void ReadBar(size_t player, const Bar& bar) {
        const std::string_view usual = m_piece.players[player].usual;
        std::vector<std::string_view> words;
        for (std::string_view word : SplitWords(bar.text)) {
            const std::vector<std::string_view> more = word == "." ? SplitWords(usual) : std::vector{word};
            words.insert(words.end(), more.begin(), more.end());
        }
        const bool rests = words.back() == "-" && (words.size() == 1 || (words.size() == 2 && StrengthIn(words[0])));
        double at = 0;
        for (std::string_view word : words) {
            if (const Strength* strength = StrengthIn(word)) {
                m_marks.push_back({player, m_at + at, strength->value, word.ends_with('<')});
            } else {
                at += ReadNote(player, at, word, bar.line, rests ? m_draft.beats : 1);
            }
        }
        CheckLength(at, bar);
    }

    static const Strength* StrengthIn(std::string_view word) {  // "p", or "p<"
        return RowNamed(Strengths, word.substr(0, word.size() - word.ends_with('<')));
    }

    // Answers its beats.
    double ReadNote(size_t player, double at, std::string_view word, int line, double usualBeats) {
        constexpr double Stressed = 14;
        Written written{std::string(word),
                        line,
                        {.player = player,
                         .at = at,
                         .length = usualBeats,
                         .key = 0,
                         .until = 0,
                         .kit = 0,
                         .strength = StressAt(at)},
                        Plain};
        std::string& text = written.text;
        for (size_t sign; (sign = text.find_first_of("'^_")) != text.npos; text.erase(sign, 1)) {
            if (text[sign] == '^') {
                written.note.strength += Stressed;
            } else {
                written.hold = text[sign] == '_' ? Tied : Short;
            }
        }
        if (const auto beats = CutAt(text, '*')) written.note.length = NumberOf(*beats, line);
        if (text != "-") Play(written);
        return written.note.length;
    }

    double StressAt(double at) const {  // what a note's place in the bar adds to its strength
        if (at < Near) return 5;
        if (std::abs(at - std::round(at)) > 2 * Near) return -4;
        return m_draft.beats == 4 && std::abs(at - 2) < Near ? 2 : 0;
    }

    void Play(Written& written) {
        if (m_piece.players[written.note.player].Drums()) return PlayDrums(written);
        if (written.text == "X") return PlayChord(written);
        if (const auto other = CutAt(written.text, ':')) {
            constexpr double Softer = 8;
            return Repeat(written, TrillStroke, Softer, KeyOf(written.text, written.line), KeyOf(*other, written.line));
        }
        if (const auto until = CutAt(written.text, '>'))
            return Hold(written, KeyOf(written.text, written.line), KeyOf(*until, written.line));
        if (const auto main = CutAt(written.text, '/')) {
            PlayGraceNote(written);
            written.text = *main;
        }
        for (std::string_view tone : Split(written.text, '+')) {
            const int key = tone.size() == 1 ? ChordTone(written, tone) : KeyOf(tone, written.line);
            Hold(written, key, key);
        }
    }

    int ChordTone(const Written& written, std::string_view degree) const {  // from the player's lowest key up
        if (degree != "1" && degree != "3" && degree != "5") Fail(written.line, Format("\"{0}\" is no note", degree));
        const Chord& chord = ChordOf(written);
        const int lowest = m_piece.players[written.note.player].lowest, step = degree == "3"   ? chord.kind.third
                                                                               : degree == "5" ? chord.kind.fifth
                                                                                               : 0;
        return lowest + ((chord.root + step - lowest) % 12 + 12) % 12;
    }

    void PlayChord(Written& written) {  // strummed from the player's lowest key up
        const auto& [from, root, kind] = ChordOf(written);
        const int lowest = m_piece.players[written.note.player].lowest;
        for (int key = lowest; key < lowest + 12; ++key) {
            const int step = (key - root % 12 + 12) % 12;
            if (step != 0 && step != kind.third && step != kind.fifth && step != kind.fourth) continue;
            Hold(written, key, key);
            written.note.at += Strum / m_beat;
        }
    }

    void PlayDrums(Written& written) {
        for (char letter : written.text) {
            const auto drum = std::ranges::find(Drums, letter, &Drum::letter);
            if (drum == std::end(Drums)) Fail(written.line, Format("there is no drum {0}", letter));
            written.note.kit = drum->kit;
            if (drum->rolls) {
                constexpr double Softer = 6;
                Repeat(written, RollStroke, Softer, drum->key, drum->key);
            } else {
                Hold(written, drum->key, drum->key);
            }
        }
    }

    void PlayGraceNote(const Written& written) {
        Scores::Note note = written.note;
        note.length = GraceNote / m_beat;
        note.at -= note.length;
        note.strength -= 10;
        note.key = note.until = KeyOf(written.text, written.line);
        Add(note);
    }

    // Two keys in turn, all strokes after the first a little softer.
    void Repeat(const Written& written, double stroke, double softer, int first, int second) {
        const int count = std::max(2, static_cast<int>(std::lround(written.note.length * m_beat / stroke)));
        for (int i = 0; i < count; ++i) {
            Scores::Note note = written.note;
            note.at += written.note.length * i / count;
            note.length /= count;
            note.key = note.until = i % 2 ? second : first;
            if (i) note.strength -= softer;
            Add(note);
        }
    }

    void Hold(const Written& written, int key, int until) {
        Scores::Note note = written.note;
        note.length *= written.hold;
        note.key = key;
        note.until = until;
        Add(note);
    }

    void Add(Scores::Note note) {
        note.at = std::max(m_at + note.at, 0.0);
        m_piece.notes.push_back(note);
    }

    double StrengthAt(const Scores::Note& note) const {
        constexpr double Early = 0.3;  // beats: a grace note before a mark is played like the note after it
        const Mark *now = nullptr, *next = nullptr;
        for (const Mark& mark : m_marks) {
            if (mark.player != note.player) continue;
            if (mark.at <= note.at + Early) now = &mark;
            else if (!next) next = &mark;
        }
        if (!now) return UsualStrength;
        if (!now->changes || !next) return now->strength;
        const double way = std::clamp((note.at - now->at) / (next->at - now->at), 0.0, 1.0);
        return std::lerp(now->strength, next->strength, way);
    }

    const Draft& m_draft;
    const double m_beat;  // seconds
    Scores::Piece m_piece;
    std::vector<Chord> m_chords;  // of the bar
    std::vector<Mark> m_marks;
    double m_at = 0;
};

}  // namespace

Scores::Scores(std::string_view text) {
    const LineReader lines(text);
    for (const auto& [name, draft] : lines.drafts) m_pieces.emplace(name, BarReader(draft).Take());
}

const Scores::Piece* Scores::Find(std::string_view name) const {
    const auto found = m_pieces.find(name);
    return found == m_pieces.end() ? nullptr : &found->second;
}

}  // namespace engine
