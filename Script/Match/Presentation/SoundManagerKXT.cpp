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

size_t At(eSoundType eType) { return static_cast<size_t>(eType); }
bool IsMusic(eSoundType eType) { return eType == eSoundType::SoundMainBGM || eType == eSoundType::SoundSubBGM; }
bool IsBatHit(eSoundID eID) {
    using enum eSoundID;
    constexpr eSoundID Hits[] = {SoundEffect_Bat_Hit,
                                 SoundEffect_Bat_HomeRun,
                                 SoundEffect_Bat_Bunt,
                                 Soundeffect_skill_teo_hit,
                                 Soundeffect_skill_brandt_hit,
                                 Soundeffect_balthus_bat_broken,
                                 Soundeffect_skill_hesketh_03_hit};
    return std::ranges::count(Hits, eID) > 0;
}
bool IsMurmur(eSoundID eID) { return eID == eSoundID::SoundBGM_spectator_base_BGM || eID == eSoundID::SoundBGM_Hit; }
bool IsNoise(eSoundID eID) {  // of ball, leather and feet. The bat's is as loud and high as the ball is fast
    using enum eSoundID;
    constexpr eSoundID Others[] = {SoundEffect_Sound_deadball, SoundEffect_Sound_ani_ball_bound,
                                   SoundEffect_Ani_Ball_Fence, Soundeffect_normal_pitch, Soundeffect_Perrin_Mitt_Catch};
    return (eID <= SoundEffect_Ball_Bound && !IsBatHit(eID)) || std::ranges::count(Others, eID) > 0;
}
bool IsDeviceOpen() {  // without one only music goes on: its state is read back
    const Audio* pAudio = Runtime::Current().Find<Audio>();
    return pAudio && pAudio->Heard();
}

// No noise and no voice sounds twice the same; what has a tune keeps its pitch.
float AnyPitch() {
    constexpr float Most = 0.04f;
    ShowDice dice;
    return KXUtil::RandomRange(1 - Most, 1 + Most);
}
struct Shade {
    float fVolume = 1, fPitch = 1;
};
Shade ShadeOf(eSoundID eID) {
    constexpr float Softest = 0.8f;
    if (!IsNoise(eID)) return {};
    ShowDice dice;
    return {KXUtil::RandomRange(Softest, 1.0f), AnyPitch()};
}

// What is heard often has more takes than one: Snd_ball, Snd_ball_2 and so on.
std::vector<std::string> FurtherTakesOf(const std::string& strSound) {
    std::vector<std::string> listTake;
    KXResourceTable& paths = TableOf<KXResourceTable>();
    for (size_t i = 2;; ++i) {
        std::string strTake = Format("{0}_{1}", strSound, i);
        if (paths.GetResoucesPath(strTake).empty()) break;
        listTake.push_back(std::move(strTake));
    }
    return listTake;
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

void SoundManagerKXT::ShiftListener(SceneObject* pTarget) {
    if (!Listener) {
        Listener = Create("Listener");
        Listener->Add<::engine::Listener>();
    }
    Listener->SetParent(pTarget ? pTarget : &Object(), false);
    Listener->place.SetLocalPosition({});
    Listener->place.SetLocalRotation({});
    Listener->place.SetLocalScale({1, 1, 1});
}

// ---- clips

SoundManagerKXT::Cue& SoundManagerKXT::CueOf(eSoundID eID) {
    Cue& cue = m_listCue[static_cast<size_t>(eID)];
    if (cue.bRead) return cue;
    cue.bRead = true;
    const SoundData* pData = TableOf<SoundTable>().GetSoundData(eID);
    if (!pData) return cue;
    cue.bKnown = true;
    cue.fDelay = pData->DelayTime;
    cue.bLoop = pData->Loop;
    if (pData->ResourcePath.empty()) return cue;
    cue.pClip = Single::ResourceData()->GetSound(pData->ResourcePath);
    for (const std::string& strTake : FurtherTakesOf(pData->ResourcePath))
        cue.listTake.push_back(Single::ResourceData()->GetSound(strTake));
    return cue;
}
const SoundManagerKXT::Cue* SoundManagerKXT::Find(eSoundID eID, std::string_view strMissing) {
    const Cue& cue = CueOf(eID);
    if (cue.bKnown) return &cue;
    if (!strMissing.empty()) LogOnce(Level::Error, std::string(strMissing) + " " + NameOf(eID));
    return nullptr;
}
void SoundManagerKXT::PrepareAll() {
    if (!IsDeviceOpen()) return;
    KXResourceTable& paths = TableOf<KXResourceTable>();
    std::set<std::string> listPath;
    for (const auto& [eID, data] : TableOf<SoundTable>().GetAllData()) {
        if (data.ResourcePath.empty()) continue;
        listPath.insert(paths.GetResoucesPath(data.ResourcePath));
        for (const std::string& strTake : FurtherTakesOf(data.ResourcePath))
            listPath.insert(paths.GetResoucesPath(strTake));
    }
    Runtime::Current().OnWorker([listPath, pContent = Runtime::Current().SharedContent()] {
        for (const std::string& strPath : listPath) Sound::Prepare(strPath, *pContent);
    });
}
float SoundManagerKXT::GetLength(eSoundID eID) {
    const Cue* pCue = Find(eID, NoEffect);
    return pCue ? Length(pCue->pClip.get()) : 0;
}

// ---- channels

SoundManagerKXT::Line* SoundManagerKXT::LineOf(eSoundType eType, ePlaySequence eSequence) {
    if (eSequence == ePlaySequence::None || eSequence == ePlaySequence::Max) return nullptr;
    return &ChannelOf(eType).listLine[static_cast<size_t>(eSequence) - 1];
}

AudioSource* SoundManagerKXT::SourceOf(eSoundType eType, ePlaySequence eSequence) {
    Line* pLine = LineOf(eType, eSequence);
    if (!pLine || pLine->pSource) return pLine ? pLine->pSource.Get() : nullptr;
    if (!m_goAudioSourceList) {
        m_goAudioSourceList = Create("AudioSouceList");
        m_goAudioSourceList->SetParent(&Object(), false);
    }
    constexpr std::string_view Names[] = {"", "First", "Second", "Third", "Fourth"};
    SceneObject* pObject = Create(std::string(Names[static_cast<size_t>(eSequence)]));
    pObject->SetParent(m_goAudioSourceList, false);
    pLine->pSource = pObject->Add<AudioSource>();
    pLine->pSource->spread = 180;
    return pLine->pSource;
}

void SoundManagerKXT::PlayAfterDelay(const Request& request) {
    const float fWait = Wait(request.eID, CueOf(request.eID));
    if (fWait <= 0) return Play(request);
    After(fWait, Callback<>(this, "Play", [this, request] { Play(request); }));
}

// The next source of the channel begins; the one before it gives way.
void SoundManagerKXT::Play(const Request& request) {
    Cue& cue = CueOf(request.eID);
    if (!cue.pClip) return;
    Channel& cChannel = ChannelOf(request.eType);
    if (cChannel.eStandBy == ePlaySequence::None) cChannel.eStandBy = ePlaySequence::First;
    Line* pBefore = Playing(request.eType);
    const bool bMain = request.eType == SoundMainBGM;
    if (bMain && !request.isRestart && pBefore && pBefore->pSource && pBefore->pSource->clip == cue.pClip &&
        pBefore->pSource->Playing()) {
        CurruentBGM = request.eID;
        return;
    }
    AudioSource* pSource = SourceOf(request.eType, cChannel.eStandBy);
    Line& line = *LineOf(request.eType, cChannel.eStandBy);
    pSource->Stop();
    const size_t iTake = cue.iTake++ % (cue.listTake.size() + 1);
    pSource->clip = iTake == 0 ? cue.pClip : cue.listTake[iTake - 1];
    pSource->loop = cue.bLoop && request.eType != SoundSpectator;
    pSource->pitch = request.fPitch;
    line.eID = request.eID;
    line.fVolume = request.fVolume;
    line.fFade = request.bIsFade ? 0 : 1;
    line.fFadeSpeed = 0;
    if (request.bIsFade) Fade(line, ComeIn, true);
    if (pBefore && pBefore != &line) Fade(*pBefore, request.bIsFade ? GoOut : CutFade, false);
    cChannel.ePlaying = cChannel.eStandBy;
    cChannel.eStandBy = cChannel.eStandBy == ePlaySequence::Fourth
                            ? ePlaySequence::First
                            : static_cast<ePlaySequence>(static_cast<int>(cChannel.eStandBy) + 1);
    cChannel.fElapsed = 0;
    cChannel.bInFade = IsMusic(request.eType);
    Mix(request.eType, 0);
    ShowDice dice;
    pSource->Play(IsMurmur(request.eID) ? KXUtil::RandomRange(0.0f, cue.pClip->length) : 0);
    if (!bMain) return;
    PrevBGM = std::exchange(CurruentBGM, request.eID);
}

void SoundManagerKXT::Fade(Line& line, float fSeconds, bool bIn) { line.fFadeSpeed = (bIn ? 1 : -1) / fSeconds; }

void SoundManagerKXT::Stop(eSoundType eType) {
    for (Line& line : ChannelOf(eType).listLine)
        if (line.pSource) line.pSource->Stop();
}

void SoundManagerKXT::Mix(eSoundType eType, float fSeconds) {
    Channel& cChannel = ChannelOf(eType);
    const bool hushed = (IsMusic(eType) || eType == SoundSpectator) && Time().FrameNow() < m_dHushedUntil;
    const float fVolume = hushed ? 0 : Heard(eType) * cChannel.fRate;
    for (Line& line : cChannel.listLine) {
        if (!line.pSource) continue;
        line.fFade = Clamp(line.fFade + line.fFadeSpeed * fSeconds, 0.0f, 1.0f);
        line.pSource->volume = fVolume * line.fVolume * line.fFade;
        if (line.fFadeSpeed < 0 && line.fFade <= 0) {
            line.fFadeSpeed = 0;
            line.pSource->Stop();
        }
    }
}

void SoundManagerKXT::OnFrame() {
    SpeakNextRemark();
    const float fSeconds = Time().UnscaledDelta();
    for (eSoundType eType : {SoundMainBGM, SoundSubBGM}) {
        Channel& cChannel = ChannelOf(eType);
        cChannel.fElapsed += fSeconds;
        if (cChannel.fElapsed >= GoOut) cChannel.bInFade = false;
    }
    Channel &cMain = ChannelOf(SoundMainBGM), &cSub = ChannelOf(SoundSubBGM);
    const float fRate = cSub.bInFade ? Ducked : m_bBreathHeld ? BreathHeld : 1;
    cMain.fRate = Clamp(fRate, cMain.fRate - fSeconds, cMain.fRate + fSeconds);
    for (eSoundType eType : Channels) Mix(eType, fSeconds);
}

void SoundManagerKXT::OnAppPause(bool bPaused) { TheAudio().Pause(bPaused); }

// ---- music

void SoundManagerKXT::PlaySoundMainBGM(eSoundID eID, bool bIsFade, float fVolume, bool isRestart) {
    if (!GameData::Instance().m_BGM() || eID == eSoundID::None || (eID == CurruentBGM && !isRestart) ||
        IsInhibitSound(eID))
        return;
    if (Find(eID, {})) PlayAfterDelay({SoundMainBGM, eID, bIsFade, fVolume, 1, isRestart});
}
void SoundManagerKXT::PlaySoundMainBGM(eSoundID eID, Clip pClip) {
    if (!GameData::Instance().m_BGM() || eID == CurruentBGM) return;
    Cue& cue = CueOf(eID);
    cue.pClip = std::move(pClip);
    cue.bKnown = cue.bRead = true;
    PlayAfterDelay({SoundMainBGM, eID, true, 1, 1, false});
}
void SoundManagerKXT::PlaySoundPrevMainBGM() { PlaySoundMainBGM(PrevBGM); }
void SoundManagerKXT::StopMainBGM() {
    CurruentBGM = eSoundID::None;
    Stop(SoundMainBGM);
}
AudioSource* SoundManagerKXT::GetMainBGM() const {
    const Channel& cChannel = ChannelOf(SoundMainBGM);
    return cChannel.ePlaying == ePlaySequence::None
               ? nullptr
               : cChannel.listLine[static_cast<size_t>(cChannel.ePlaying) - 1].pSource.Get();
}
void SoundManagerKXT::PauseMainBGM(bool isReset) {
    AudioSource* pSource = GameData::Instance().m_BGM() ? GetMainBGM() : nullptr;
    if (!pSource) return;
    if (isReset) {
        pSource->Stop();
    } else {
        pSource->Pause();
    }
}
void SoundManagerKXT::UnPauseMainBGM() {
    if (AudioSource* pSource = GameData::Instance().m_BGM() ? GetMainBGM() : nullptr) pSource->Play();
}

void SoundManagerKXT::PlaySoundSubBGM(eSoundID eID, bool bIsFade, float fVolume, float fPitch,
                                      std::vector<eSoundID> eSoundIDs) {
    if (!GameData::Instance().m_BGM() || eID == eSoundID::None || !IsPlayableSound(SoundSubBGM) || !Find(eID, NoMusic))
        return;
    if (!eSoundIDs.empty()) {
        StopMainBGM();
        StopSubBGM();
    }
    List_BlockSound.Set(eID, std::move(eSoundIDs));
    PlayAfterDelay({SoundSubBGM, eID, bIsFade, fVolume, fPitch, false});
}
void SoundManagerKXT::StopSubBGM() {
    Stop(SoundSubBGM);
    List_BlockSound.Clear();
}
const SoundManagerKXT::Line* SoundManagerKXT::SubLine(eSoundID eID) const {
    for (const Line& line : ChannelOf(SoundSubBGM).listLine)
        if (line.eID == eID && line.pSource && line.pSource->Playing()) return &line;
    return nullptr;
}
bool SoundManagerKXT::IsPlayingSubBGM(eSoundID eID) const { return SubLine(eID); }
float SoundManagerKXT::GetVolumeSubBGM(eSoundID eID) const {
    const Line* pLine = SubLine(eID);
    return pLine ? Heard(SoundSubBGM) * pLine->fVolume : 0;
}
void SoundManagerKXT::SetPitchPlayingSubBGM(eSoundID eID, float pitch) {
    if (const Line* pLine = SubLine(eID)) pLine->pSource->pitch = pitch;
}
void SoundManagerKXT::SetVolumePlayingSubBGM(eSoundID eID, float volume) {
    if (const Line* pLine = SubLine(eID)) const_cast<Line*>(pLine)->fVolume = volume;
}
bool SoundManagerKXT::IsInhibitSound(eSoundID eID) const {
    for (const auto& [eMusic, listHeld] : List_BlockSound)
        if (std::find(listHeld.begin(), listHeld.end(), eID) != listHeld.end() && GetVolumeSubBGM(eMusic) > 0)
            return true;
    return false;
}

// ---- people

void SoundManagerKXT::PlayOneShot(const Request& request, std::string_view strMissing) {
    if (!IsDeviceOpen() || !GameData::Instance().m_SFX() || request.eID == eSoundID::None ||
        !IsPlayableSound(request.eType))
        return;
    if (request.eType != SoundSpectator && IsInhibitSound(request.eID)) return;
    if (Find(request.eID, strMissing)) PlayAfterDelay(request);
}
void SoundManagerKXT::PlayOneShotSoundReferee(eSoundID eID, bool bIsFade, float fVolume) {
    SilenceCommentator(eID);
    PlayOneShot({SoundReferee, eID, bIsFade, fVolume, AnyPitch()}, "Can't Find SoundRefereeData~!!");
}
void SoundManagerKXT::PlayOneShotSoundCheer(eSoundID eID, bool bIsFade, float fVolume) {
    PlayOneShot({SoundCheer, eID, bIsFade, fVolume}, NoCheer);
}
void SoundManagerKXT::PlayOneShotSoundSpectator(eSoundID eID, bool bIsFade, float fVolume) {
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode) return;
    PlayOneShot({SoundSpectator, eID, bIsFade, fVolume, AnyPitch()}, "Can't Find SoundSpectatorData~!!");
}
void SoundManagerKXT::HoldBreath(bool bHeld) {
    using enum eSoundID;
    m_bBreathHeld = bHeld;
    // The ovation for a home run outlasts a trot that is skipped.
    if (Line* pOvation = bHeld ? Playing(SoundReferee) : nullptr;
        pOvation && (pOvation->eID == SoundBGM_HomeRun_Second || pOvation->eID == SoundBGM_HomeRun_Second_Corvo))
        Fade(*pOvation, GoOut, false);
}

// ---- commentary

void SoundManagerKXT::PlayOneShotSoundCommentary(eSoundID eID, bool bIsFade, float fVolume, bool bIsPlay) {
    constexpr double Patience = 0.9;  // seconds
    if (eID == eSoundID::None) return;
    m_remarks.clear();
    if (Line* pSpeaking = Playing(SoundCommentary); pSpeaking && bIsPlay) Fade(*pSpeaking, CutFade, false);
    QueueRemark({SoundCommentary, eID, bIsFade, fVolume}, Patience);
}
void SoundManagerKXT::PlayQueuedSoundCommentary(const std::vector<eSoundID>& listID, bool bIsFade, float fVolume) {
    constexpr double Patience = 15;  // seconds
    for (eSoundID eID : listID)
        if (eID != eSoundID::None) QueueRemark({SoundCommentary, eID, bIsFade, fVolume}, Patience);
}
void SoundManagerKXT::QueueRemark(const Request& request, double patience) {
    if (!IsDeviceOpen() || !GameData::Instance().m_SFX() || !IsPlayableSound(SoundCommentary)) return;
    const Cue* pCue = Find(request.eID, "Can't Find SoundCommentaryData~!!");
    if (!pCue) return;
    const double from = Time().FrameNow() + static_cast<double>(Wait(request.eID, *pCue));
    m_remarks.push_back({request, std::max(from, m_dCalledUntil), patience});
}
void SoundManagerKXT::SilenceCommentator(eSoundID eCall) {
    constexpr double Pause = 1;  // seconds after a call
    if (eCall < eSoundID::SoundReferee_Voice_Ball || eCall > eSoundID::SoundReferee_Voice_Playball) return;
    m_dCalledUntil = Time().FrameNow() + static_cast<double>(GetLength(eCall)) + Pause;
    for (Remark& remark : m_remarks) remark.from = std::max(remark.from, m_dCalledUntil);
    if (Line* pSpeaking = Playing(SoundCommentary)) Fade(*pSpeaking, CutFade, false);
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

bool SoundManagerKXT::IsEffectAllowed(eSoundID eID) const {
    return eID != eSoundID::None && GameData::Instance().m_SFX() && IsPlayableSound(SoundEffect);
}
bool SoundManagerKXT::Begins(Cue& cue, eSoundID eID) {
    const double dNow = Time().FrameNow();
    if (dNow - cue.dStarted < OneSound && cue.dStarted >= 0) return false;
    cue.dStarted = dNow;
    if (IsBatHit(eID)) m_dBatHit = dNow;
    return true;
}
float SoundManagerKXT::Wait(eSoundID eID, const Cue& cue) const {
    const double dSince = Time().FrameNow() - m_dBatHit;
    const bool bBatFirst = m_dBatHit >= 0 && dSince < BatAlone && !IsBatHit(eID);
    return std::max(cue.fDelay, bBatFirst ? static_cast<float>(BatAlone - dSince) : 0);
}
void SoundManagerKXT::StartInTime(eSoundID eID, const Cue& cue, std::function<void()> Start) {
    const float fWait = Wait(eID, cue);
    if (fWait <= 0) return Start();
    After(fWait, Callback<>(this, "Start", std::move(Start)));
}

AudioSource* SoundManagerKXT::IdleSource(SceneObject& cTarget) const {
    for (AudioSource* pSource : cTarget.GetAll<AudioSource>())
        if (!pSource->Playing()) return pSource;
    auto* pSource = cTarget.Add<AudioSource>();
    if (!pSource) return nullptr;
    pSource->spatial = 1;
    pSource->spread = 120;
    pSource->maxDistance = Farthest;
    return pSource;
}

float SoundManagerKXT::PlayOnTarget(eSoundID eID, Cue& cue, SceneObject* pTarget, float fVolume) {
    if (!cue.pClip) return 0;
    if (IsDeviceOpen() && Begins(cue, eID)) {
        auto Start = [this, pClip = cue.pClip, pAt = Ref<SceneObject>(pTarget), fVolume, shade = ShadeOf(eID)] {
            if (AudioSource* pSource = pAt ? IdleSource(*pAt) : nullptr) {
                pSource->loop = false;
                pSource->volume = 1;
                pSource->OneShot(pClip, fVolume * shade.fVolume, shade.fPitch);
            }
        };
        StartInTime(eID, cue, std::move(Start));
    }
    return cue.pClip->length + cue.fDelay;
}

float SoundManagerKXT::PlayOneShotSoundEffect(eSoundID eID, SceneObject* pTarget, float fVolume) {
    if (!IsEffectAllowed(eID)) return 0;
    if (!pTarget) {
        LogError("[SoundEffect] Target is null..");
        return 0;
    }
    if (!Find(eID, NoEffect)) return 0;
    Cue& cue = CueOf(eID);
    if (!cue.pClip) {
        LogOnce(Level::Error, "Can't Find Sound Resoucre ~!! " + NameOf(eID));
        return 0;
    }
    const float fHeard = Heard(SoundEffect) * fVolume;
    const float fLength = PlayOnTarget(eID, cue, pTarget, fHeard);
    SendEventToPlay(eEffectSoundPlayType::OneShotOfObject, eID, pTarget, fHeard, {});
    return fLength;
}
float SoundManagerKXT::PlayOneShotSoundEffect(eSoundID eID, Clip pClip, SceneObject* pTarget, float fVolume) {
    if (!IsEffectAllowed(eID)) return 0;
    Cue& cue = CueOf(eID);
    cue.pClip = std::move(pClip);
    cue.bKnown = cue.bRead = true;
    return PlayOneShotSoundEffect(eID, pTarget, fVolume);
}
void SoundManagerKXT::PlayOneShotSoundEffect(eSoundID eID, Vec3 vPoint, float fVolume, float fPitch) {
    if (!IsEffectAllowed(eID) || !Find(eID, NoEffect)) return;
    Cue& cue = CueOf(eID);
    const float fHeard = Heard(SoundEffect) * fVolume;
    if (cue.pClip && IsDeviceOpen() && Begins(cue, eID)) {
        auto Start = [pClip = cue.pClip, vPoint, fHeard, fPitch, shade = ShadeOf(eID)] {
            PlayAt(pClip, vPoint, fHeard * shade.fVolume, fPitch * shade.fPitch);
        };
        StartInTime(eID, cue, std::move(Start));
    }
    SendEventToPlay(eEffectSoundPlayType::OneShotOfPos, eID, nullptr, fHeard, vPoint);
}

float SoundManagerKXT::PlaySoundEffect_OneShot(eSoundID eID, SceneObject* pTarget) {
    if (!IsEffectAllowed(eID) || !pTarget) return 0;
    const Cue* pCue = Find(eID, NoEffect);
    if (pCue && IsDeviceOpen()) PlayAt(pCue->pClip, pTarget->place.Position(), Heard(SoundEffect));
    return pCue ? Length(pCue->pClip.get()) : 0;
}
void SoundManagerKXT::SendEventToPlay(eEffectSoundPlayType eType, eSoundID eID, SceneObject* pTarget, float fVolume,
                                      Vec3 vPoint) {
    if (EventToPlay.IsAddEvent()) EventToPlay.CallBack(PlaySoundEventInfo{eType, eID, pTarget, fVolume, vPoint});
}

// ---- all channels

void SoundManagerKXT::Hush(float seconds) { m_dHushedUntil = Time().FrameNow() + static_cast<double>(seconds); }
void SoundManagerKXT::AllStop() {
    m_remarks.clear();
    CancelCalls();
    for (eSoundType eType : Channels) Stop(eType);
    if (CurruentBGM != eSoundID::None) PrevBGM = std::exchange(CurruentBGM, eSoundID::None);
}

// ---- volumes

float SoundManagerKXT::Heard(eSoundType eType) const { return m_listMute[At(eType)] ? 0 : m_listVolume[At(eType)]; }

float SoundManagerKXT::GetVolume(eSoundType eType) {
    if (!m_bSoundManagerInitialized || eType == None || eType == Max) return 0;
    const std::string strKey = NameOf(eType);
    if (!EncryptedPlayerPrefs::HasKey(strKey)) SetVolume(eType, 1);
    m_listVolume[At(eType)] = EncryptedPlayerPrefs::GetFloat(strKey, 1);
    if (eType == SoundCheer) SetWidgetToolsSoundVolume();
    return m_listVolume[At(eType)];
}
void SoundManagerKXT::SetVolume(eSoundType eType, float fVolume) {
    if (!m_bSoundManagerInitialized || eType == None || eType == Max) return;
    m_listVolume[At(eType)] = Clamp(fVolume, 0.0f, 1.0f);
    EncryptedPlayerPrefs::SetFloat(NameOf(eType), m_listVolume[At(eType)]);
    Mix(eType, 0);
}
void SoundManagerKXT::CheckAllVolume() {
    for (size_t i = 1; i < Types; ++i) GetVolume(static_cast<eSoundType>(i));
}

void SoundManagerKXT::SetWidgetToolsSoundVolume() {
    if (Ui* pUi = Runtime::Current().Find<Ui>()) pUi->soundVolume = Heard(SoundCheer);
}
void SoundManagerKXT::CheckSoundMute() { SetSoundMute(Single::Global()->m_bIsSoundMute); }
void SoundManagerKXT::SetSoundMute(bool bIsMute) {
    m_listMute.fill(bIsMute);
    for (eSoundType eType : Channels) Mix(eType, 0);
}
void SoundManagerKXT::SetSoundRefereeMute(bool bIsMute) {
    m_listMute[At(SoundReferee)] = bIsMute;
    Mix(SoundReferee, 0);
}
bool SoundManagerKXT::IsPlayableSound(eSoundType eType) const { return Heard(eType) > 0; }

// ---- what a step of the match calls for

void SoundManagerKXT::CheckSoundDecision(eSoundType eType, eGameStep eStep, SceneObject* pTarget) {
    const eSoundID eID = m_cSoundDecisionController.GetSoundID(eType, eStep);
    if (eID == eSoundID::None) return;
    switch (eType) {
    case SoundEffect: PlayOneShotSoundEffect(eID, pTarget); break;
    case SoundMainBGM: PlaySoundMainBGM(eID); break;
    case SoundSubBGM: PlaySoundSubBGM(eID); break;
    case SoundReferee: PlayOneShotSoundReferee(eID); break;
    case SoundCheer: PlayOneShotSoundCheer(eID); break;
    case SoundSpectator: PlayOneShotSoundSpectator(eID); break;
    case SoundCommentary: PlayOneShotSoundCommentary(eID); break;
    default: break;
    }
}
void SoundManagerKXT::CheckSoundListDecision(eSoundType eType, eGameStep eStep) {
    PlayQueuedSoundCommentary(m_cSoundDecisionController.GetSoundIDList(eType, eStep));
}

// ---- not called by the game itself

bool SoundManagerKXT::IsPlayingMainBGM() const {
    const AudioSource* pSource = GameData::Instance().m_BGM() ? GetMainBGM() : nullptr;
    return pSource && pSource->Playing();
}
void SoundManagerKXT::PlayOneShotSoundCheer(eSoundID eID, SceneObject* pTarget, float fVolume) {
    if (eID == eSoundID::None || !IsPlayableSound(SoundCheer)) return;
    if (!pTarget) return LogError("[SoundCheer] Target is null..");
    if (Find(eID, NoCheer)) PlayOnTarget(eID, CueOf(eID), pTarget, Heard(SoundCheer) * fVolume);
}
void SoundManagerKXT::PlayOneShotSoundCheer(eCLUB eClub, int iInning) {
    if (KXHardKXT::IsStartToCheerSound())
        PlayOneShotSoundCheer(SoundDecisionController::GetSoundCheerID_EnterHitter(eClub, iInning));
}
void SoundManagerKXT::PlayLoopSoundCheer(eSoundID eID, SceneObject* pTarget, float fVolume) {
    if (eID == eSoundID::None || !IsPlayableSound(SoundCheer)) return;
    if (!pTarget) return LogError("[SoundCheer] Target is null..");
    const Cue* pCue = Find(eID, NoCheer);
    if (!pCue || !pCue->pClip) return;
    AudioSource* pSource = pTarget->Get<AudioSource>();
    if (!pSource) pSource = pTarget->Add<AudioSource>();
    pSource->clip = pCue->pClip;
    pSource->loop = pCue->bLoop;
    pSource->volume = Heard(SoundCheer) * fVolume;
    pSource->Play();
}
void SoundManagerKXT::StopLoopSoundCheer(SceneObject* pTarget) {
    AudioSource* pSource = pTarget ? pTarget->Get<AudioSource>() : nullptr;
    if (!pSource) return;
    pSource->loop = false;
    pSource->Stop();
}
void SoundManagerKXT::PlayLoopSoundEffect(eSoundID eID, SceneObject* pTarget, float fVolume) {
    if (!IsEffectAllowed(eID)) return;
    if (!pTarget) return LogError("[SoundEffect] Target is null..");
    const Cue* pCue = Find(eID, NoEffect);
    if (!pCue) return;
    const float fHeard = Heard(SoundEffect) * fVolume;
    StartInTime(eID, *pCue, [this, eID, pAt = Ref<SceneObject>(pTarget), fHeard] {
        if (pAt) PlaySoundEffect_Loop(eID, pAt.Get(), fHeard);
    });
    SendEventToPlay(eEffectSoundPlayType::Loop, eID, pTarget, fHeard, {});
}
AudioSource* SoundManagerKXT::PlaySoundEffect_Loop(eSoundID eID, SceneObject* pTarget, float fVolume) {
    if (!IsEffectAllowed(eID)) return nullptr;
    if (!pTarget) {
        LogError("[SoundEffect] Target is null..");
        return nullptr;
    }
    const Cue* pCue = Find(eID, NoEffect);
    AudioSource* pSource = pCue && pCue->pClip ? IdleSource(*pTarget) : nullptr;
    if (!pSource) return nullptr;
    pSource->clip = pCue->pClip;
    pSource->loop = true;
    pSource->volume = fVolume;
    pSource->Play();
    return pSource;
}
void SoundManagerKXT::StopLoopSoundEffect(SceneObject* pTarget) {
    if (!pTarget) return;
    const auto listSource = pTarget->GetAll<AudioSource>();
    if (listSource.empty()) return KXUtil::LogWarning("AudioSource is Null");
    for (AudioSource* pSource : listSource)
        if (pSource->loop && pSource->Playing()) {
            pSource->loop = false;
            pSource->Stop();
        }
    if (EventToStop.IsAddEvent()) EventToStop.CallBack(StopSoundEventInfo{eEffectSoundStopType::LoopStop, pTarget});
}
void SoundManagerKXT::AllStop(ePlaySequence eSequence) {
    for (eSoundType eType : Channels) {
        Line* pLine = LineOf(eType, eSequence);
        if (!pLine || !pLine->pSource) continue;
        pLine->pSource->Stop();
        if (eType == SoundMainBGM && CurruentBGM != eSoundID::None)
            PrevBGM = std::exchange(CurruentBGM, eSoundID::None);
    }
}
void SoundManagerKXT::AllPause() {
    for (eSoundType eType : Channels) {
        Line* pLine = Playing(eType);
        if (pLine && pLine->pSource) pLine->pSource->Pause();
    }
}
void SoundManagerKXT::AllPause(ePlaySequence eSequence) {
    for (eSoundType eType : Channels) {
        Line* pLine = LineOf(eType, eSequence);
        if (pLine && pLine->pSource) pLine->pSource->Pause();
    }
}
void SoundManagerKXT::SetAllVolume(float fVolume) {
    for (size_t i = 1; i < Types; ++i) SetVolume(static_cast<eSoundType>(i), fVolume);
}

template class MonoSingleton<SoundManagerKXT>;
