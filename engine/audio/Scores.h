#pragma once
// Reads the band's scores; the top of Content/Scores.txt explains their form.
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Scores {
public:
    struct Player {
        std::string name, usual;                         // usual: what a bar "." stands for
        int bank = 0, program = 0, lowest = 48;          // in the sound font; the lowest key of his chords
        double side = 0, loud = 1, room = 0, early = 0;  // early: seconds, for an instrument that speaks late
        bool Drums() const { return bank == 128; }
    };
    struct Note {
        size_t player;
        double at, length;  // seconds
        int key, until;     // until: where a slide ends
        int kit;            // of a drummer: the program that has this drum
        double strength;    // 1 to 127
    };
    struct Piece {
        std::vector<Player> players;
        std::vector<Note> notes;
        double seconds = 0;  // until its last bar ends
    };

    explicit Scores(std::string_view text);  // a mistake throws, with its line
    const Piece* Find(std::string_view name) const;

private:
    std::map<std::string, Piece, std::less<>> m_pieces;
};

}  // namespace engine
