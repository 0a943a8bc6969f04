#include "Script/Match/Presentation/SoundManagerKXT.h"

#include <set>

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Data/Tables/KXResourceTables.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "engine/audio/Audio.h"
#include "engine/ui/Ui.h"

namespace {

constexpr float ComeIn = 0.3f, GoOut = 1.2f;        // seconds in which one music gives way to the next
constexpr float CutFade = 0.12f;                    // a voice or a crowd that is cut off at once would click
constexpr float Ducked = 0.7f, BreathHeld = 0.45f;  // the main music while a sub music comes in; a crowd in suspense
constexpr double BatAlone = 0.08;                   // seconds after the contact in which nothing else begins
constexpr double OneSound = 0.05;                   // what begins twice within so many seconds is heard as one
constexpr float Farthest = 500;                     // metres

constexpr eSoundType Channels[] = {eSoundType::SoundMainBGM,   eSoundType::SoundSubBGM,     eSoundType::SoundCheer,
                                   eSoundType::SoundSpectator, eSoundType::SoundCommentary, eSoundType::SoundReferee};
constexpr std::string_view NoEffect = "Can't Find SoundEffectData~!!", NoMusic = "Can't Find SoundBGMData~!!",
                           NoCheer = "Can't Find SoundCheerData~!!";

size_t At(eSoundType type) { return static_cast<size_t>(type); }
bool IsMusic(eSoundType type) { return type == eSoundType::SoundMainBGM || type == eSoundType::SoundSubBGM; }
bool IsBatHit(eSoundID id) {
    using enum eSoundID;
    constexpr eSoundID Hits[] = {SoundEffect_Bat_Hit,
                                 SoundEffect_Bat_HomeRun,
                                 SoundEffect_Bat_Bunt,
                                 Soundeffect_skill_teo_hit,
                                 Soundeffect_skill_brandt_hit,
                                 Soundeffect_balthus_bat_broken,
                                 Soundeffect_skill_hesketh_03_hit};
    return std::ranges::count(Hits, id) > 0;
}
bool IsMurmur(eSoundID id) { return id == eSoundID::SoundBGM_spectator_base_BGM || id == eSoundID::SoundBGM_Hit; }
bool IsNoise(eSoundID id) {  // of ball, leather and feet. The bat's is as loud and high as the ball is fast
    using enum eSoundID;
    constexpr eSoundID Others[] = {SoundEffect_Sound_deadball, SoundEffect_Sound_ani_ball_bound,
                                   SoundEffect_Ani_Ball_Fence, Soundeffect_normal_pitch, Soundeffect_Perrin_Mitt_Catch};
    return (id <= SoundEffect_Ball_Bound && !IsBatHit(id)) || std::ranges::count(Others, id) > 0;
}
bool IsDeviceOpen() {  // without one only music goes on: its state is read back
    const Audio* audio = Runtime::Current().Find<Audio>();
    return audio && audio->Heard();
}

// No noise and no voice sounds twice the same; what has a tune keeps its pitch.
float AnyPitch() {
    constexpr float Most = 0.04f;
    ShowDice dice;
    return KXUtil::RandomRange(1 - Most, 1 + Most);
}
struct Shade {
    float volume = 1, pitch = 1;
};
Shade ShadeOf(eSoundID id) {
    constexpr float Softest = 0.8f;
    if (!IsNoise(id)) return {};
    ShowDice dice;
    return {KXUtil::RandomRange(Softest, 1.0f), AnyPitch()};
}

// What is heard often has more takes than one: Snd_ball, Snd_ball_2 and so on.
std::vector<std::string> FurtherTakesOf(const std::string& sound) {
    std::vector<std::string> takes;
    KXResourceTable& paths = TableOf<KXResourceTable>();
    for (size_t i = 2;; ++i) {
        std::string take = Format("{0}_{1}", sound, i);
        if (paths.GetResoucesPath(take).empty()) break;
        takes.push_back(std::move(take));
    }
    return takes;
}

}  // namespace

SoundManagerKXT::SoundManagerKXT() : m_listCue(static_cast<size_t>(eSoundID::Max)) {}
SoundManagerKXT::~SoundManagerKXT() = default;

// ---- set-up

void SoundManagerKXT::OnInitialize() {
    KXUtil::Log("{0} # OnInitialize", Object().name);
    SetDontDestroy();
}
void SoundManagerKXT::OnFinalize() { KXUtil::Log("{0} # OnFinalize", Object().name); }

void SoundManagerKXT::Initialize() {
    if (m_bSoundManagerInitialized) return;
    m_bSoundManagerInitialized = true;
    m_listVolume.fill(1);
    KXHardKXT::InitOptionSoundPrefs();
    CheckAllVolume();
}

void SoundManagerKXT::ShiftListener(SceneObject* target) {
    if (!Listener) {
        Listener = Create("Listener");
        Listener->Add<::engine::Listener>();
    }
    Listener->SetParent(target ? target : &Object(), false);
    Listener->place.SetLocalPosition({});
    Listener->place.SetLocalRotation({});
    Listener->place.SetLocalScale({1, 1, 1});
}

// ---- clips

SoundManagerKXT::Cue& SoundManagerKXT::CueOf(eSoundID id) {
    Cue& cue = m_listCue[static_cast<size_t>(id)];
    if (cue.bRead) return cue;
    cue.bRead = true;
    const SoundData* data = TableOf<SoundTable>().GetSoundData(id);
    if (!data) return cue;
    cue.bKnown = true;
    cue.fDelay = data->DelayTime;
    cue.bLoop = data->Loop;
    if (data->ResourcePath.empty()) return cue;
    cue.pClip = Single::ResourceData()->GetSound(data->ResourcePath);
    for (const std::string& take : FurtherTakesOf(data->ResourcePath))
        cue.listTake.push_back(Single::ResourceData()->GetSound(take));
    return cue;
}
const SoundManagerKXT::Cue* SoundManagerKXT::Find(eSoundID id, std::string_view missing) {
    const Cue& cue = CueOf(id);
    if (cue.bKnown) return &cue;
    if (!missing.empty()) LogOnce(Level::Error, std::string(missing) + " " + NameOf(id));
    return nullptr;
}
void SoundManagerKXT::PrepareAll() {
    if (!IsDeviceOpen()) return;
    KXResourceTable& paths = TableOf<KXResourceTable>();
    std::set<std::string> wanted;
    for (const auto& [id, data] : TableOf<SoundTable>().GetAllData()) {
        if (data.ResourcePath.empty()) continue;
        wanted.insert(paths.GetResoucesPath(data.ResourcePath));
        for (const std::string& take : FurtherTakesOf(data.ResourcePath)) wanted.insert(paths.GetResoucesPath(take));
    }
    Runtime::Current().OnWorker([wanted, content = Runtime::Current().SharedContent()] {
        for (const std::string& path : wanted) Sound::Prepare(path, *content);
    });
}
float SoundManagerKXT::GetLength(eSoundID id) {
    const Cue* cue = Find(id, NoEffect);
    return cue ? Length(cue->pClip.get()) : 0;
}

// ---- channels

SoundManagerKXT::Line* SoundManagerKXT::LineOf(eSoundType type, ePlaySequence sequence) {
    if (sequence == ePlaySequence::None || sequence == ePlaySequence::Max) return nullptr;
    return &ChannelOf(type).listLine[static_cast<size_t>(sequence) - 1];
}

AudioSource* SoundManagerKXT::SourceOf(eSoundType type, ePlaySequence sequence) {
    Line* line = LineOf(type, sequence);
    if (!line) return nullptr;
    if (line->pSource) return line->pSource.Get();
    if (!m_goAudioSourceList) {
        m_goAudioSourceList = Create("AudioSouceList");
        m_goAudioSourceList->SetParent(&Object(), false);
    }
    constexpr std::string_view Names[] = {"", "First", "Second", "Third", "Fourth"};
    SceneObject* object = Create(std::string(Names[static_cast<size_t>(sequence)]));
    object->SetParent(m_goAudioSourceList, false);
    line->pSource = object->Add<AudioSource>();
    line->pSource->spread = 180;
    return line->pSource;
}

void SoundManagerKXT::PlayAfterDelay(const Request& request) {
    const float wait = Wait(request.eID, CueOf(request.eID));
    if (wait <= 0) return Play(request);
    After(wait, Callback<>(this, "Play", [this, request] { Play(request); }));
}

// The next source of the channel begins; the one before it gives way.
void SoundManagerKXT::Play(const Request& request) {
    Cue& cue = CueOf(request.eID);
    if (!cue.pClip) return;
    Channel& channel = ChannelOf(request.eType);
    if (channel.eStandBy == ePlaySequence::None) channel.eStandBy = ePlaySequence::First;
    Line* before = Playing(request.eType);
    const bool isMain = request.eType == SoundMainBGM;
    if (isMain && !request.isRestart && before && before->pSource && before->pSource->clip == cue.pClip &&
        before->pSource->Playing()) {
        CurruentBGM = request.eID;
        return;
    }
    AudioSource* source = SourceOf(request.eType, channel.eStandBy);
    Line& line = *LineOf(request.eType, channel.eStandBy);
    source->Stop();
    const size_t take = cue.iTake++ % (cue.listTake.size() + 1);
    source->clip = take == 0 ? cue.pClip : cue.listTake[take - 1];
    source->loop = cue.bLoop && request.eType != SoundSpectator;
    source->pitch = request.fPitch;
    line.eID = request.eID;
    line.fVolume = request.fVolume;
    line.fFade = request.bIsFade ? 0 : 1;
    line.fFadeSpeed = 0;
    if (request.bIsFade) Fade(line, ComeIn, true);
    if (before && before != &line) Fade(*before, request.bIsFade ? GoOut : CutFade, false);
    channel.ePlaying = channel.eStandBy;
    channel.eStandBy = channel.eStandBy == ePlaySequence::Fourth
                           ? ePlaySequence::First
                           : static_cast<ePlaySequence>(static_cast<int>(channel.eStandBy) + 1);
    channel.fElapsed = 0;
    channel.bInFade = IsMusic(request.eType);
    Mix(request.eType, 0);
    ShowDice dice;
    source->Play(IsMurmur(request.eID) ? KXUtil::RandomRange(0.0f, cue.pClip->length) : 0);
    if (!isMain) return;
    PrevBGM = std::exchange(CurruentBGM, request.eID);
}

void SoundManagerKXT::Fade(Line& line, float seconds, bool fadesIn) { line.fFadeSpeed = (fadesIn ? 1 : -1) / seconds; }

void SoundManagerKXT::Stop(eSoundType type) {
    for (Line& line : ChannelOf(type).listLine)
        if (line.pSource) line.pSource->Stop();
}

void SoundManagerKXT::Mix(eSoundType type, float seconds) {
    Channel& channel = ChannelOf(type);
    const bool hushed = (IsMusic(type) || type == SoundSpectator) && Time().FrameNow() < m_dHushedUntil;
    const float volume = hushed ? 0 : Heard(type) * channel.fRate;
    for (Line& line : channel.listLine) {
        if (!line.pSource) continue;
        line.fFade = Clamp(line.fFade + line.fFadeSpeed * seconds, 0.0f, 1.0f);
        line.pSource->volume = volume * line.fVolume * line.fFade;
        if (line.fFadeSpeed < 0 && line.fFade <= 0) {
            line.fFadeSpeed = 0;
            line.pSource->Stop();
        }
    }
}

void SoundManagerKXT::OnFrame() {
    SpeakNextRemark();
    const float seconds = Time().UnscaledDelta();
    for (eSoundType type : {SoundMainBGM, SoundSubBGM}) {
        Channel& channel = ChannelOf(type);
        channel.fElapsed += seconds;
        if (channel.fElapsed >= GoOut) channel.bInFade = false;
    }
    Channel &main = ChannelOf(SoundMainBGM), &sub = ChannelOf(SoundSubBGM);
    const float rate = sub.bInFade ? Ducked : m_bBreathHeld ? BreathHeld : 1;
    main.fRate = Clamp(rate, main.fRate - seconds, main.fRate + seconds);  // from silent to full in a second
    for (eSoundType type : Channels) Mix(type, seconds);
}

void SoundManagerKXT::OnAppPause(bool paused) { TheAudio().Pause(paused); }

// ---- music

void SoundManagerKXT::PlaySoundMainBGM(eSoundID id, bool fades, float volume, bool isRestart) {
    if (!GameData::Instance().m_BGM() || id == eSoundID::None || (id == CurruentBGM && !isRestart) ||
        IsInhibitSound(id))
        return;
    if (Find(id, {})) PlayAfterDelay({SoundMainBGM, id, fades, volume, 1, isRestart});
}
void SoundManagerKXT::PlaySoundMainBGM(eSoundID id, Clip clip) {
    if (!GameData::Instance().m_BGM() || id == CurruentBGM) return;
    Cue& cue = CueOf(id);
    cue.pClip = std::move(clip);
    cue.bKnown = cue.bRead = true;
    PlayAfterDelay({SoundMainBGM, id, true, 1, 1, false});
}
void SoundManagerKXT::PlaySoundPrevMainBGM() { PlaySoundMainBGM(PrevBGM); }
void SoundManagerKXT::StopMainBGM() {
    CurruentBGM = eSoundID::None;
    Stop(SoundMainBGM);
}
AudioSource* SoundManagerKXT::GetMainBGM() const {
    const Channel& channel = ChannelOf(SoundMainBGM);
    return channel.ePlaying == ePlaySequence::None
               ? nullptr
               : channel.listLine[static_cast<size_t>(channel.ePlaying) - 1].pSource.Get();
}
void SoundManagerKXT::PauseMainBGM(bool isReset) {
    AudioSource* source = GameData::Instance().m_BGM() ? GetMainBGM() : nullptr;
    if (!source) return;
    if (isReset) {
        source->Stop();
    } else {
        source->Pause();
    }
}
void SoundManagerKXT::UnPauseMainBGM() {
    if (AudioSource* source = GameData::Instance().m_BGM() ? GetMainBGM() : nullptr) source->Play();
}

void SoundManagerKXT::PlaySoundSubBGM(eSoundID id, bool fades, float volume, float pitch,
                                      std::vector<eSoundID> heldBack) {
    if (!GameData::Instance().m_BGM() || id == eSoundID::None || !IsPlayableSound(SoundSubBGM) || !Find(id, NoMusic))
        return;
    if (!heldBack.empty()) {
        StopMainBGM();
        StopSubBGM();
    }
    List_BlockSound.Set(id, std::move(heldBack));
    PlayAfterDelay({SoundSubBGM, id, fades, volume, pitch, false});
}
void SoundManagerKXT::StopSubBGM() {
    Stop(SoundSubBGM);
    List_BlockSound.Clear();
}
const SoundManagerKXT::Line* SoundManagerKXT::SubLine(eSoundID id) const {
    for (const Line& line : ChannelOf(SoundSubBGM).listLine)
        if (line.eID == id && line.pSource && line.pSource->Playing()) return &line;
    return nullptr;
}
bool SoundManagerKXT::IsPlayingSubBGM(eSoundID id) const { return SubLine(id); }
float SoundManagerKXT::GetVolumeSubBGM(eSoundID id) const {
    const Line* line = SubLine(id);
    return line ? Heard(SoundSubBGM) * line->fVolume : 0;
}
void SoundManagerKXT::SetPitchPlayingSubBGM(eSoundID id, float pitch) {
    if (const Line* line = SubLine(id)) line->pSource->pitch = pitch;
}
void SoundManagerKXT::SetVolumePlayingSubBGM(eSoundID id, float volume) {
    if (const Line* line = SubLine(id)) const_cast<Line*>(line)->fVolume = volume;
}
bool SoundManagerKXT::IsInhibitSound(eSoundID id) const {
    for (const auto& [music, held] : List_BlockSound)
        if (std::find(held.begin(), held.end(), id) != held.end() && GetVolumeSubBGM(music) > 0) return true;
    return false;
}

// ---- people

void SoundManagerKXT::PlayOneShot(const Request& request, std::string_view missing) {
    if (!IsDeviceOpen() || !GameData::Instance().m_SFX() || request.eID == eSoundID::None ||
        !IsPlayableSound(request.eType))
        return;
    if (request.eType != SoundSpectator && IsInhibitSound(request.eID)) return;
    if (Find(request.eID, missing)) PlayAfterDelay(request);
}
void SoundManagerKXT::PlayOneShotSoundReferee(eSoundID id, bool fades, float volume) {
    SilenceCommentator(id);
    PlayOneShot({SoundReferee, id, fades, volume, AnyPitch()}, "Can't Find SoundRefereeData~!!");
}
void SoundManagerKXT::PlayOneShotSoundCheer(eSoundID id, bool fades, float volume) {
    PlayOneShot({SoundCheer, id, fades, volume}, NoCheer);
}
void SoundManagerKXT::PlayOneShotSoundSpectator(eSoundID id, bool fades, float volume) {
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode) return;
    PlayOneShot({SoundSpectator, id, fades, volume, AnyPitch()}, "Can't Find SoundSpectatorData~!!");
}
void SoundManagerKXT::HoldBreath(bool held) {
    using enum eSoundID;
    m_bBreathHeld = held;
    // The ovation for a home run outlasts a trot that is skipped.
    if (Line* ovation = held ? Playing(SoundReferee) : nullptr;
        ovation && (ovation->eID == SoundBGM_HomeRun_Second || ovation->eID == SoundBGM_HomeRun_Second_Corvo))
        Fade(*ovation, GoOut, false);
}

// ---- commentary

void SoundManagerKXT::PlayOneShotSoundCommentary(eSoundID id, bool fades, float volume, bool interrupts) {
    constexpr double Patience = 0.9;  // seconds
    if (id == eSoundID::None) return;
    m_remarks.clear();
    if (Line* speaking = Playing(SoundCommentary); speaking && interrupts) Fade(*speaking, CutFade, false);
    QueueRemark({SoundCommentary, id, fades, volume}, Patience);
}
void SoundManagerKXT::PlayQueuedSoundCommentary(const std::vector<eSoundID>& ids, bool fades, float volume) {
    constexpr double Patience = 15;  // seconds
    for (eSoundID id : ids)
        if (id != eSoundID::None) QueueRemark({SoundCommentary, id, fades, volume}, Patience);
}
void SoundManagerKXT::QueueRemark(const Request& request, double patience) {
    if (!IsDeviceOpen() || !GameData::Instance().m_SFX() || !IsPlayableSound(SoundCommentary)) return;
    const Cue* cue = Find(request.eID, "Can't Find SoundCommentaryData~!!");
    if (!cue) return;
    const double from = Time().FrameNow() + static_cast<double>(Wait(request.eID, *cue));
    m_remarks.push_back({request, std::max(from, m_dCalledUntil), patience});
}
void SoundManagerKXT::SilenceCommentator(eSoundID call) {
    constexpr double Pause = 1;  // seconds after a call
    if (call < eSoundID::SoundReferee_Voice_Ball || call > eSoundID::SoundReferee_Voice_Playball) return;
    m_dCalledUntil = Time().FrameNow() + static_cast<double>(GetLength(call)) + Pause;
    for (Remark& remark : m_remarks) remark.from = std::max(remark.from, m_dCalledUntil);
    if (Line* speaking = Playing(SoundCommentary)) Fade(*speaking, CutFade, false);
}
void SoundManagerKXT::SpeakNextRemark() {
    if (m_remarks.empty()) return;
    const double now = Time().FrameNow();
    const Remark next = m_remarks.front();
    const bool tooLate = now > next.from + next.patience;
    if (now < next.from || (IsPlayCommentary() && !tooLate)) return;
    m_remarks.erase(m_remarks.begin());
    if (!tooLate) Play(next.request);
}
bool SoundManagerKXT::StopCommentary() {
    m_remarks.clear();
    Stop(SoundCommentary);
    return false;
}
bool SoundManagerKXT::IsPlayCommentary() const {
    const auto& list = ChannelOf(SoundCommentary).listLine;
    return std::any_of(list.begin(), list.end(),
                       [](const Line& line) { return line.pSource && line.pSource->Playing(); });
}

// ---- effects

bool SoundManagerKXT::IsEffectAllowed(eSoundID id) const {
    return id != eSoundID::None && GameData::Instance().m_SFX() && IsPlayableSound(SoundEffect);
}
bool SoundManagerKXT::Begins(Cue& cue, eSoundID id) {
    const double now = Time().FrameNow();
    if (now - cue.dStarted < OneSound && cue.dStarted >= 0) return false;
    cue.dStarted = now;
    if (IsBatHit(id)) m_dBatHit = now;
    return true;
}
float SoundManagerKXT::Wait(eSoundID id, const Cue& cue) const {
    const double since = Time().FrameNow() - m_dBatHit;
    const bool isBatAlone = m_dBatHit >= 0 && since < BatAlone && !IsBatHit(id);
    return std::max(cue.fDelay, isBatAlone ? static_cast<float>(BatAlone - since) : 0);
}
void SoundManagerKXT::StartInTime(eSoundID id, const Cue& cue, std::function<void()> start) {
    const float wait = Wait(id, cue);
    if (wait <= 0) return start();
    After(wait, Callback<>(this, "Start", std::move(start)));
}

AudioSource* SoundManagerKXT::IdleSource(SceneObject& target) const {
    for (AudioSource* source : target.GetAll<AudioSource>())
        if (!source->Playing()) return source;
    auto* source = target.Add<AudioSource>();
    if (!source) return nullptr;
    source->spatial = 1;
    source->spread = 120;
    source->maxDistance = Farthest;
    return source;
}

float SoundManagerKXT::PlayOnTarget(eSoundID id, Cue& cue, SceneObject* target, float volume) {
    if (!cue.pClip) return 0;
    if (IsDeviceOpen() && Begins(cue, id)) {
        auto start = [this, clip = cue.pClip, at = Ref<SceneObject>(target), volume, shade = ShadeOf(id)] {
            if (AudioSource* source = at ? IdleSource(*at) : nullptr) {
                source->loop = false;
                source->volume = 1;
                source->OneShot(clip, volume * shade.volume, shade.pitch);
            }
        };
        StartInTime(id, cue, std::move(start));
    }
    return cue.pClip->length + cue.fDelay;
}

float SoundManagerKXT::PlayOneShotSoundEffect(eSoundID id, SceneObject* target, float volume) {
    if (!IsEffectAllowed(id)) return 0;
    if (!target) {
        LogError("[SoundEffect] Target is null..");
        return 0;
    }
    if (!Find(id, NoEffect)) return 0;
    Cue& cue = CueOf(id);
    if (!cue.pClip) {
        LogOnce(Level::Error, "Can't Find Sound Resoucre ~!! " + NameOf(id));
        return 0;
    }
    const float loudness = Heard(SoundEffect) * volume;
    const float length = PlayOnTarget(id, cue, target, loudness);
    SendEventToPlay(eEffectSoundPlayType::OneShotOfObject, id, target, loudness, {});
    return length;
}
float SoundManagerKXT::PlayOneShotSoundEffect(eSoundID id, Clip clip, SceneObject* target, float volume) {
    if (!IsEffectAllowed(id)) return 0;
    Cue& cue = CueOf(id);
    cue.pClip = std::move(clip);
    cue.bKnown = cue.bRead = true;
    return PlayOneShotSoundEffect(id, target, volume);
}
void SoundManagerKXT::PlayOneShotSoundEffect(eSoundID id, Vec3 point, float volume, float pitch) {
    if (!IsEffectAllowed(id) || !Find(id, NoEffect)) return;
    Cue& cue = CueOf(id);
    const float loudness = Heard(SoundEffect) * volume;
    if (cue.pClip && IsDeviceOpen() && Begins(cue, id)) {
        auto start = [clip = cue.pClip, point, loudness, pitch, shade = ShadeOf(id)] {
            PlayAt(clip, point, loudness * shade.volume, pitch * shade.pitch);
        };
        StartInTime(id, cue, std::move(start));
    }
    SendEventToPlay(eEffectSoundPlayType::OneShotOfPos, id, nullptr, loudness, point);
}

float SoundManagerKXT::PlaySoundEffect_OneShot(eSoundID id, SceneObject* target) {
    if (!IsEffectAllowed(id) || !target) return 0;
    const Cue* cue = Find(id, NoEffect);
    if (cue && IsDeviceOpen()) PlayAt(cue->pClip, target->place.Position(), Heard(SoundEffect));
    return cue ? Length(cue->pClip.get()) : 0;
}
void SoundManagerKXT::SendEventToPlay(eEffectSoundPlayType type, eSoundID id, SceneObject* target, float volume,
                                      Vec3 point) {
    if (EventToPlay.IsAddEvent()) EventToPlay.CallBack(PlaySoundEventInfo{type, id, target, volume, point});
}

// ---- all channels

void SoundManagerKXT::Hush(float seconds) { m_dHushedUntil = Time().FrameNow() + static_cast<double>(seconds); }
void SoundManagerKXT::AllStop() {
    m_remarks.clear();
    CancelCalls();
    for (eSoundType type : Channels) Stop(type);
    if (CurruentBGM != eSoundID::None) PrevBGM = std::exchange(CurruentBGM, eSoundID::None);
}

// ---- volumes

float SoundManagerKXT::Heard(eSoundType type) const { return m_listMute[At(type)] ? 0 : m_listVolume[At(type)]; }

float SoundManagerKXT::GetVolume(eSoundType type) {
    if (!m_bSoundManagerInitialized || type == None || type == Max) return 0;
    const std::string key = NameOf(type);
    if (!EncryptedPlayerPrefs::HasKey(key)) SetVolume(type, 1);
    m_listVolume[At(type)] = EncryptedPlayerPrefs::GetFloat(key, 1);
    if (type == SoundCheer) SetWidgetToolsSoundVolume();
    return m_listVolume[At(type)];
}
void SoundManagerKXT::SetVolume(eSoundType type, float volume) {
    if (!m_bSoundManagerInitialized || type == None || type == Max) return;
    m_listVolume[At(type)] = Clamp(volume, 0.0f, 1.0f);
    EncryptedPlayerPrefs::SetFloat(NameOf(type), m_listVolume[At(type)]);
    Mix(type, 0);
}
void SoundManagerKXT::CheckAllVolume() {
    for (size_t i = 1; i < Types; ++i) GetVolume(static_cast<eSoundType>(i));
}

void SoundManagerKXT::SetWidgetToolsSoundVolume() {
    if (Ui* ui = Runtime::Current().Find<Ui>()) ui->soundVolume = Heard(SoundCheer);
}
void SoundManagerKXT::CheckSoundMute() { SetSoundMute(Single::Global()->m_bIsSoundMute); }
void SoundManagerKXT::SetSoundMute(bool muted) {
    m_listMute.fill(muted);
    for (eSoundType type : Channels) Mix(type, 0);
}
void SoundManagerKXT::SetSoundRefereeMute(bool muted) {
    m_listMute[At(SoundReferee)] = muted;
    Mix(SoundReferee, 0);
}
bool SoundManagerKXT::IsPlayableSound(eSoundType type) const { return Heard(type) > 0; }

// ---- what a step of the match calls for

void SoundManagerKXT::CheckSoundDecision(eSoundType type, eGameStep step, SceneObject* target) {
    const eSoundID id = m_cSoundDecisionController.GetSoundID(type, step);
    if (id == eSoundID::None) return;
    switch (type) {
    case SoundEffect: PlayOneShotSoundEffect(id, target); break;
    case SoundMainBGM: PlaySoundMainBGM(id); break;
    case SoundSubBGM: PlaySoundSubBGM(id); break;
    case SoundReferee: PlayOneShotSoundReferee(id); break;
    case SoundCheer: PlayOneShotSoundCheer(id); break;
    case SoundSpectator: PlayOneShotSoundSpectator(id); break;
    case SoundCommentary: PlayOneShotSoundCommentary(id); break;
    default: break;
    }
}
void SoundManagerKXT::CheckSoundListDecision(eSoundType type, eGameStep step) {
    PlayQueuedSoundCommentary(m_cSoundDecisionController.GetSoundIDList(type, step));
}

// ---- not called by the game itself

bool SoundManagerKXT::IsPlayingMainBGM() const {
    const AudioSource* source = GameData::Instance().m_BGM() ? GetMainBGM() : nullptr;
    return source && source->Playing();
}
void SoundManagerKXT::PlayOneShotSoundCheer(eSoundID id, SceneObject* target, float volume) {
    if (id == eSoundID::None || !IsPlayableSound(SoundCheer)) return;
    if (!target) return LogError("[SoundCheer] Target is null..");
    if (Find(id, NoCheer)) PlayOnTarget(id, CueOf(id), target, Heard(SoundCheer) * volume);
}
void SoundManagerKXT::PlayOneShotSoundCheer(eCLUB club, int inning) {
    if (KXHardKXT::IsStartToCheerSound())
        PlayOneShotSoundCheer(SoundDecisionController::GetSoundCheerID_EnterHitter(club, inning));
}
void SoundManagerKXT::PlayLoopSoundCheer(eSoundID id, SceneObject* target, float volume) {
    if (id == eSoundID::None || !IsPlayableSound(SoundCheer)) return;
    if (!target) return LogError("[SoundCheer] Target is null..");
    const Cue* cue = Find(id, NoCheer);
    if (!cue || !cue->pClip) return;
    AudioSource* source = target->Get<AudioSource>();
    if (!source) source = target->Add<AudioSource>();
    source->clip = cue->pClip;
    source->loop = cue->bLoop;
    source->volume = Heard(SoundCheer) * volume;
    source->Play();
}
void SoundManagerKXT::StopLoopSoundCheer(SceneObject* target) {
    AudioSource* source = target ? target->Get<AudioSource>() : nullptr;
    if (!source) return;
    source->loop = false;
    source->Stop();
}
void SoundManagerKXT::PlayLoopSoundEffect(eSoundID id, SceneObject* target, float volume) {
    if (!IsEffectAllowed(id)) return;
    if (!target) return LogError("[SoundEffect] Target is null..");
    const Cue* cue = Find(id, NoEffect);
    if (!cue) return;
    const float loudness = Heard(SoundEffect) * volume;
    StartInTime(id, *cue, [this, id, at = Ref<SceneObject>(target), loudness] {
        if (at) PlaySoundEffect_Loop(id, at.Get(), loudness);
    });
    SendEventToPlay(eEffectSoundPlayType::Loop, id, target, loudness, {});
}
AudioSource* SoundManagerKXT::PlaySoundEffect_Loop(eSoundID id, SceneObject* target, float volume) {
    if (!IsEffectAllowed(id)) return nullptr;
    if (!target) {
        LogError("[SoundEffect] Target is null..");
        return nullptr;
    }
    const Cue* cue = Find(id, NoEffect);
    AudioSource* source = cue && cue->pClip ? IdleSource(*target) : nullptr;
    if (!source) return nullptr;
    source->clip = cue->pClip;
    source->loop = true;
    source->volume = volume;
    source->Play();
    return source;
}
void SoundManagerKXT::StopLoopSoundEffect(SceneObject* target) {
    if (!target) return;
    const auto sources = target->GetAll<AudioSource>();
    if (sources.empty()) return KXUtil::LogWarning("AudioSource is Null");
    for (AudioSource* source : sources)
        if (source->loop && source->Playing()) {
            source->loop = false;
            source->Stop();
        }
    if (EventToStop.IsAddEvent()) EventToStop.CallBack(StopSoundEventInfo{eEffectSoundStopType::LoopStop, target});
}
void SoundManagerKXT::AllStop(ePlaySequence sequence) {
    for (eSoundType type : Channels) {
        Line* line = LineOf(type, sequence);
        if (!line || !line->pSource) continue;
        line->pSource->Stop();
        if (type == SoundMainBGM && CurruentBGM != eSoundID::None) PrevBGM = std::exchange(CurruentBGM, eSoundID::None);
    }
}
void SoundManagerKXT::AllPause() {
    for (eSoundType type : Channels) {
        Line* line = Playing(type);
        if (line && line->pSource) line->pSource->Pause();
    }
}
void SoundManagerKXT::AllPause(ePlaySequence sequence) {
    for (eSoundType type : Channels) {
        Line* line = LineOf(type, sequence);
        if (line && line->pSource) line->pSource->Pause();
    }
}
void SoundManagerKXT::SetAllVolume(float volume) {
    for (size_t i = 1; i < Types; ++i) SetVolume(static_cast<eSoundType>(i), volume);
}

template class MonoSingleton<SoundManagerKXT>;
