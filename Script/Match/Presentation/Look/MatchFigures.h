#pragma once

// The players and umpires of the running match as figures. Where they stand is noted in every tick; what is shown lies
// between the last two.

#include "Script/Framework/MatchEnums.h"
#include "Script/Look/StadiumView.h"

class KXActor;
class KXTeam;

class MatchFigures {
public:
    void Note(int cuts);       // after a tick of the match; how often the camera has cut
    void Move(float seconds);  // to this frame
    void AddTo(std::vector<StadiumPicture::Figure>& figures) const;

    static int32_t IdOf(const KXActor* actor);  // of his figure; 0 for nobody
    static int32_t IdOf(int64_t playerSeq);
    static int32_t IdOf(eJudge umpire);
    // The face of a winner or a loser, whatever his own is.
    static void Rejoice(StadiumPicture::Figure& figure);
    static void Despair(StadiumPicture::Figure& figure);

    // The match's own bodies stand on a flat field.
    static float GroundAt(Vec3 at);

private:
    struct Stand {
        Vec3 at;
        float turn = 0;
        std::string_view clip;
        double part = 0;  // of the clip, over its loops
    };
    struct Person {
        int32_t id = 0;
        bool seen = false, fresh = true;
        Stand before, now;
        double stride = 0;  // of his steps, by the way that he has made
        Vec3 last;
        Vec3 behind;         // how far he is shown from where the match has just put him
        Vec3 aside;          // out of somebody's way
        float strolled = 0;  // metres that a batter who is out has walked off
        float pace = 0;
        StadiumPicture::Figure figure;
    };
    Person& PersonOf(int32_t id);
    void NoteTeam(const KXTeam& team);
    void NotePerson(int32_t id, const Stand& now, const FigureLook& look);
    void Improvise(Person& person) const;
    bool WalksOff(const Person& person) const;
    static Vec3 WayOf(const Person& person);  // his way in this tick, while he slides or runs the bases
    void KeepApart(float seconds);
    void MovePerson(Person& person, float part, float seconds) const;

    std::vector<Person> m_people;
    eGameStep m_step = eGameStep::None;
    float m_sinceStep = 0;           // seconds
    int m_cuts = 0, m_sinceCut = 0;  // ticks

public:
    // Not called by the game itself.
    const StadiumPicture::Figure* Find(int32_t id) const;
};
