// Small scripts that each try out one facility of the engine or the game.
#include "Script/Data/FileMgr/KXFileKXT.h"
#include "Script/DevTools/Console/DevTool.h"
#include "Script/DevTools/Tools/MarkerSphere.h"
#include "Script/DevTools/Tools/ToolStage.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Look/FigureView.h"
#include "Script/Look/Poses.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "engine/base/Hash.h"
#include "engine/data/Json.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ProgressBar.h"

// Plays every pose of a figure once and counts, for each, the frames in which the hand stood still.
class AniTest : public DevTool {
public:
    std::vector<std::string> ErrorAni;  // "pose: frames"
    int index = 0;
    bool bEnd = false;
    FIELDS_AFTER(DevTool)
    MORE_FIELDS(index, bEnd, ErrorAni)
    METHODS(CheckStart)

    void OnCreate() override {
        const SceneObject& stage = ToolStage::Show("Figure");
        m_figure = stage.GetDown<FigureView>();
        m_figure->look.emplace();
        m_name = stage.GetDown<Label>();
        CheckStart();
    }

    void CheckStart() {
        index = 0;
        bEnd = false;
        ErrorAni.clear();
        StopRoutines();
        Start(PlayAll());
    }

private:
    Routine<> PlayAll() {
        constexpr int FramesOfPose = 30;
        const auto poses = ValuesOf<ePoseKind>();
        for (const ePoseKind pose : poses) {
            std::optional<Vec3> handBefore;
            int stillFrames = 0;
            for (int frame = 0; frame <= FramesOfPose; ++frame) {
                if (!m_figure) co_return;
                m_name->SetText(Format("{0}      ( {1} / {2} )", pose, index + 1, poses.size()));
                m_figure->pose = {pose, static_cast<float>(frame) / FramesOfPose};
                const Vec3 hand = Solve(TargetsOf(pose, m_figure->pose.phase)).ball;
                stillFrames += std::exchange(handBefore, hand) == hand;
                co_await NextFrame();
            }
            if (stillFrames > 0) Log(ErrorAni.emplace_back(Format("{0}: {1}", pose, stillFrames)));
            ++index;
        }
        index = 0;
        bEnd = true;
    }

    Ref<FigureView> m_figure;
    Ref<Label> m_name;
};

// Starts two routines with an argument and stops them after a second.
class Example : public DevTool {
public:
    FIELDS_AFTER(DevTool)
    void OnStart() override { Start(RunForASecond()); }

private:
    Routine<> RunForASecond() {
        RoutineHandle first = Start(DoSomething(2)), second = Start(DoSomething(4));
        co_await Seconds(1);
        first.Stop();
        second.Stop();
    }

    Routine<> DoSomething(float someParameter) {
        for (;; co_await NextFrame()) Log(Format("DoSomething Loop{0}", someParameter));
    }
};

// The same, with a routine that starts itself again every second.
class TEST_Corutin : public Example {
public:
    FIELDS_AFTER(Example)
    METHODS(StartCorutinTestFunc)
    void StartCorutinTestFunc() { Start(CorutinTestFunc()); }

private:
    Routine<> CorutinTestFunc() {
        co_await Seconds(1);
        KXUtil::Log("1sec!! CallFunc!!");
        StartCorutinTestFunc();
    }
};

// Encrypts a text with AES-256 in CBC mode and decrypts it again. The key protects nothing.
class RnD_Decrypt : public DevTool {
public:
    std::string text = "암호화 테스트", key = "0123456789abcdef0123456789abcdef", iv = "0123456789abcdef";
    std::string encrypted, decrypted;
    FIELDS_AFTER(DevTool, text, key, iv)
    MORE_FIELDS(encrypted, decrypted)

    void OnCreate() override { OnEdited({}); }
    void OnEdited(std::string_view) override {
        if (key.size() != KeyBytes || iv.size() != BlockBytes) return LogWarning("The key needs 32 bytes, the IV 16.");
        encrypted = Encrypt256(text);
        KXUtil::Log("암호화 : {0}", encrypted);
        decrypted = Decrypt256(encrypted);
        KXUtil::Log("복호화 : {0}", decrypted);
    }

private:
    static constexpr size_t KeyBytes = 32, BlockBytes = 16;

    // The engine encrypts block by block and adds a block of padding, so each block is chained here.
    std::string Encrypt256(std::string plain) const {
        const size_t padding = BlockBytes - plain.size() % BlockBytes;
        plain.append(padding, static_cast<char>(padding));
        Bytes cipher, before = AsBytes(iv);
        for (size_t at = 0; at < plain.size(); at += BlockBytes) {
            for (size_t i = 0; i < BlockBytes; ++i) before[i] ^= static_cast<std::byte>(plain[at + i]);
            before = AesEncrypt(before, AsBytes(key)).value();
            before.resize(BlockBytes);
            cipher.insert(cipher.end(), before.begin(), before.end());
        }
        return Base64(cipher);
    }

    std::string Decrypt256(std::string_view base64) const {
        Bytes cipher = FromBase64(base64).value();
        // The engine takes a block of padding off the end, which is what an empty text is encrypted to.
        const Bytes padding = AesEncrypt({}, AsBytes(key)).value();
        cipher.insert(cipher.end(), padding.begin(), padding.end());
        Bytes plain = AesDecrypt(cipher, AsBytes(key)).value();
        for (size_t i = 0; i < plain.size(); ++i)
            plain[i] ^= i < BlockBytes ? static_cast<std::byte>(iv[i]) : cipher[i - BlockBytes];
        plain.resize(plain.size() - static_cast<size_t>(plain.back()));
        return std::string(AsText(plain));
    }
};

struct JsonTestTable : Record {
    int32_t iInteger = 0;
    bool bBoolean = false;
    FIELDS(iInteger, bBoolean)
};
struct JsonTestData : Record {
    std::string strEncoding;
    std::vector<std::string> listArray;
    JsonTestTable Table;
    FIELDS(strEncoding, listArray, Table)
};

// Writes a record as JSON and logs what it reads back.
class RnD_JsonTest : public DevTool {
public:
    JsonTestData read;
    FIELDS_AFTER(DevTool)
    MORE_FIELDS(read)

    void OnCreate() override {
        constexpr std::string_view File = "JsonTest.json";
        KXUtil::Log("[JSON] Writing and reading {0}", File);
        JsonTestData data;
        data.strEncoding = "UTF-8";
        data.listArray = {"ArrayValue1", "ArrayValue2"};
        data.Table.iInteger = 3;
        data.Table.bBoolean = true;
        KXFileKXT::Instance()->Write(ToJson(data), File, true);

        const std::optional<Bytes> file = ReadFile(KXFileKXT::PathForDocumentsFile(File));
        if (!file) return LogWarning("[JSON] The file can't be read");
        read = FromJson<JsonTestData>(AsText(*file)).value_or(JsonTestData());
        KXUtil::Log("[JSON] Encoding : {0}", read.strEncoding);
        KXUtil::Log("[JSON] Array[{0}]", Join(read.listArray, ", "));
        KXUtil::Log("[JSON] Table[Integer] : {0}", read.Table.iInteger);
        KXUtil::Log("[JSON] Table[Bool] : {0}", read.Table.bBoolean);
    }
};

// Narrows and widens a panel's clip region five times; its left edge stays.
class TestPanelMoveController : public DevTool {
public:
    NAMED_ENUM(eMode, None = 0, Reduce, Expend)
    float m_fDamping = 5;  // units a frame
    eMode m_ePanelTweenMode = eMode::Reduce;
    float m_fSourceClipRegionZ = 0, m_fDestClipRegionZ = 0;
    int m_iCount = 0;
    FIELDS_AFTER(DevTool, m_fDamping)
    MORE_FIELDS(m_ePanelTweenMode, m_fSourceClipRegionZ, m_fDestClipRegionZ, m_iCount)

    void OnCreate() override {
        constexpr float Narrowing = 100;
        m_panelScrollView = ToolStage::Show("ClipPanel").Get<Panel>();
        m_fSourceClipRegionZ = m_panelScrollView->FinalClipRegion().z;
        m_fDestClipRegionZ = m_fSourceClipRegionZ - Narrowing;
    }

    void OnFrame() override {
        constexpr int Cycles = 5;
        if (m_iCount >= Cycles || !m_panelScrollView) return;
        const Vec4 region = m_panelScrollView->FinalClipRegion();
        const bool reduces = m_ePanelTweenMode == eMode::Reduce;
        if (reduces ? m_fDestClipRegionZ < region.z : region.z < m_fSourceClipRegionZ) {
            const float change = reduces ? -m_fDamping : m_fDamping;
            return m_panelScrollView->SetClipRegion({region.x + change / 2, region.y, region.z + change, region.w});
        }
        m_ePanelTweenMode = reduces ? eMode::Expend : eMode::Reduce;
        if (!reduces) ++m_iCount;
    }

private:
    Ref<Panel> m_panelScrollView;
};

// The dot product of the directions from one sphere to two others.
class TEST_Dot : public DevTool {
public:
    float fDot = 0;
    Ref<SceneObject> pPoint1, pCenter, pPoint2;
    FIELDS_AFTER(DevTool, pPoint1, pCenter, pPoint2)
    MORE_FIELDS(fDot)
    METHODS(Destroy)

    void OnCreate() override {
        pPoint1 = MarkerSphere::Create("TEST_Dot_Point1");
        pCenter = MarkerSphere::Create("TEST_Dot_Center");
        pPoint2 = MarkerSphere::Create("TEST_Dot_Point2");
    }

    void OnFrame() override {
        if (!pCenter) return;
        const Vec3 centre = pCenter->place.Position();
        fDot =
            Dot((pPoint1->place.Position() - centre).Normalized(), (pPoint2->place.Position() - centre).Normalized());
    }

    void Destroy() {
        for (SceneObject* sphere : {pPoint1, pCenter, pPoint2}) MarkerSphere::Remove(sphere);
    }
};

// Plays all sounds of a kind, which loads their clips.
class TEST_SoundLoad : public DevTool {
public:
    FIELDS_AFTER(DevTool)
    METHODS(LoadToEffect, LoadToBGM, LoadToReferee, LoadToSpectator, LoadToCommentary)

    void OnCreate() override { Single::Sound()->Initialize(); }

    void LoadToEffect() {
        for (const eSoundID id : Range(eSoundID::SoundEffect_BallEnd, eSoundID::SoundEffect_Strength_direction2))
            Single::Sound()->PlayOneShotSoundEffect(id, Place().LocalPosition());
    }
    void LoadToBGM() {
        for (const eSoundID id : Range(eSoundID::SoundBGM_effcet_BGM_intro, eSoundID::SoundBGM_Result_Connection))
            Single::Sound()->PlaySoundMainBGM(id);
    }
    void LoadToReferee() {
        for (const eSoundID id : Range(eSoundID::SoundReferee_Voice_Ball, eSoundID::SoundReferee_Voice_Playball))
            Single::Sound()->PlayOneShotSoundReferee(id);
    }
    void LoadToSpectator() {
        for (const eSoundID id :
             Range(eSoundID::SoundSpectator_spectator_cheer_whistle, eSoundID::SoundSpectator_spectator_cheer_deadball))
            Single::Sound()->PlayOneShotSoundSpectator(id);
    }
    void LoadToCommentary() {
        for (const eSoundID id :
             Range(eSoundID::SoundCommentary_AD_INTRO_Wild_1, std::ranges::max(ValuesOf<eSoundID>())))
            Single::Sound()->PlayOneShotSoundCommentary(id);
    }

private:
    static std::vector<eSoundID> Range(eSoundID first, eSoundID last) {
        std::vector<eSoundID> ids;
        for (const eSoundID id : ValuesOf<eSoundID>())
            if (first <= id && id <= last) ids.push_back(id);
        return ids;
    }
};

// One vertical slider, 0 at the bottom and 10 at the top.
class VerticalSlider : public DevTool {
public:
    static constexpr float Top = 10;
    float vSliderValue = 0;
    FIELDS_AFTER(DevTool, vSliderValue)

    void OnCreate() override { m_slider = ToolStage::Show("Slider").Get<Slider>(); }
    void OnEdited(std::string_view) override {
        if (m_slider) m_slider->SetValue(vSliderValue / Top);
    }
    void OnFrame() override {
        if (m_slider) vSliderValue = m_slider->Value() * Top;
    }

private:
    Ref<Slider> m_slider;
};

DESCRIBE(JsonTestTable)
DESCRIBE(JsonTestData)
DEV_TOOL(AniTest, Test)
DEV_TOOL(Example, Test)
DEV_TOOL(TEST_Corutin, Test)
DEV_TOOL(RnD_Decrypt, Test)
DEV_TOOL(RnD_JsonTest, Test)
DEV_TOOL(TestPanelMoveController, Test)
DEV_TOOL(TEST_Dot, Test)
DEV_TOOL(TEST_SoundLoad, Test)
DEV_TOOL(VerticalSlider, Test)
