#pragma once

// Rows of the tables that show a match: cameras, effects, sounds, bodies, stadiums, uniforms.

#include "Script/Data/KFS/KFSList.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Game.h"

// One effect cue of an animation clip.
struct AnimationEffectData : Record {
    std::string Animation;
    eCommonEffect EffectKey{};
    int32_t Frame{};
    bool Play{};  // false: stops the effect
    FIELDS(Animation, EffectKey, Frame, Play)
};

// One point of an animation's position track.
struct AniPositionData : Record {
    Vec3 Pos;
    FIELDS(Pos)
};

// One sound cue of an animation clip.
struct AnimationSoundData : Record {
    std::string Animation;
    eSoundID SoundKey{};
    int32_t Frame{};
    FIELDS(Animation, SoundKey, Frame)
};

// One camera view point, looked up by ID.
struct CameraViewData : Record {
    int32_t ID{};
    Vec3 Point;   // the camera's local position
    Vec3 Rotate;  // the camera's local rotation as Euler angles in degrees
    float FOV{};  // the camera's field of view in degrees
    FIELDS(ID, Point, Rotate, FOV)
};

// One common effect, looked up by CommonEffectType.
struct CommonEffectData : Record {
    std::string CommonEffectType;  // the name of a member of eCommonEffect
    std::string ResourcePath;
    eEffectActive Effect_Active{};
    float PlayFrame{}, DelayFrame{};  // seconds; a PlayFrame of 0 plays until the effect is stopped
    bool FollowObject{}, FollowRotation{};
    Vec3 PositionOffset;
    std::string DummyPath;           // the part of the body that carries it, or "this"
    bool OnePlay{};                  // nothing reads it
    std::string PlayTogetherEffect;  // a list of eCommonEffect member names
    std::string Description;
    eCommonEffect _eCommonEffectType{};
    std::vector<eCommonEffect> _listTogetherEffect;
    const std::vector<eCommonEffect>& GetTogetherEffect() const { return _listTogetherEffect; }

    // Not called by the game itself.
    FIELDS(CommonEffectType, ResourcePath, Effect_Active, PlayFrame, DelayFrame, FollowObject, FollowRotation,
           PositionOffset, DummyPath, OnePlay, PlayTogetherEffect, Description)
    MORE_FIELDS(_eCommonEffectType, _listTogetherEffect)

    eCommonEffect GetCommonEffectType() const { return _eCommonEffectType; }
};

// One body type of the player models.
struct KXBodyTypeData : Record {
    int32_t BodyTypeIndex{};  // key of the row
    eBodyType BodyType{};
    float RevisionHeight{};      // vertical correction of the player model
    std::vector<Vec3> BoneList;  // the scale of each bone
    FIELDS(BodyTypeIndex, BodyType, RevisionHeight, BoneList)
};
LIST_COLUMNS(KXBodyTypeData, BoneList,
             .FieldNames = {"Spine", "Spine1", "Neck", "Head", "L_UpperArm", "R_UpperArm", "L_Forearm", "R_Forearm",
                            "L_Thigh", "R_Thigh", "L_Calf", "R_Calf", "L_Foot", "R_Foot", "L_Finger", "R_Finger",
                            "L_Arm", "R_Arm"})

// One resource that is loaded ahead of a match scene.
struct PreLoadResourceData : Record {
    std::string FileName;
    FIELDS(FileName)
};

// One resource path.
struct ResourceTableData : Record {
    std::string Path;
    FIELDS(Path)
};

// One sound of the game.
struct SoundData : Record {
    std::string SoundID;       // the name of an eSoundID member, by which the game asks for the sound
    std::string ResourcePath;  // resource path of the sound's audio
    float DelayTime{};         // seconds waited before a one-shot sound starts
    bool Loop{};               // the sound repeats
    std::string Description;
    FIELDS(SoundID, ResourcePath, DelayTime, Loop, Description)
};

// One stadium decoration.
struct StadiumDecorationData : Record {
    int32_t Index{};
    std::string TextureInfoURL, TextureURL;
    FIELDS(Index, TextureInfoURL, TextureURL)
};

// One object of a stadium whose look follows the time of day.
struct StadiumInfoTableData : Record {
    eStadium Stadium{};         // the stadium the object belongs to
    std::string ObjectName;     // name of the object within the stadium's model
    std::string MainTexName;    // the texture slot of the object's material that is set
    std::string TexName;        // texture name
    std::string ChildDayOn;     // child object switched on by day
    std::string ChildSunsetOn;  // child object switched on at sunset
    std::string ChildNightOn;   // child object switched on at night
    FIELDS(Stadium, ObjectName, MainTexName, TexName, ChildDayOn, ChildSunsetOn, ChildNightOn)
};

// The display settings of one uniform.
struct UniformInfoData : Record {
    std::string Uniform;
    Vec3 HomeNameColor;    // colour of the name on the uniform in home games: red, green, blue, each 0 to 255
    Vec3 AwayNameColor;    // the same in away games
    Vec3 HomeNumIn;        // colour of the inner layer of the back number in home games
    Vec3 AwayNumIn;        // the same in away games
    Vec3 HomeNumCenter;    // colour of the centre layer of the back number in home games
    Vec3 AwayNumCenter;    // the same in away games
    Vec3 HomeNumOut;       // colour of the outer layer of the back number in home games
    Vec3 AwayNumOut;       // the same in away games
    bool Cap{};            // a cap goes with the uniform
    bool Helmet{};         // a helmet goes with the uniform
    bool CuardCatcher{};   // a catcher's guard goes with the uniform
    std::string Material;  // material name of the uniform
    std::string CapMaterial;
    FIELDS(Uniform, HomeNameColor, AwayNameColor, HomeNumIn, AwayNumIn, HomeNumCenter, AwayNumCenter, HomeNumOut,
           AwayNumOut, Cap, Helmet, CuardCatcher, Material, CapMaterial)
};
