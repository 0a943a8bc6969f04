#pragma once

// Rows of the tables of profile pictures, uniforms and emojis.

#include "Script/Game.h"

namespace StaticData {

// One profile picture or picture frame that an account can show.
struct sd_Appearance : Record {
    int32_t ProfileIDN{};
    pe_ItemType ProfileType{};  // Icon for a picture, Frame for a frame
    std::string ProfileName;    // sprite name
    eGoodsType GoodsType{};     // currency of the price
    int32_t GoodsValue{};       // price
    std::string ProfileRoute;   // how the item is obtained, such as "Facebook", "Achievement" or "WorldClass"
    std::string ProfileEffect;  // name of an effect resource shown with the item
    FIELDS(ProfileIDN, ProfileType, ProfileName, GoodsType, GoodsValue, ProfileRoute, ProfileEffect)
};

// One profile badge, with the columns of sd_Appearance.
struct sd_Badge : Record {
    int32_t ProfileIDN{};
    pe_ItemType ProfileType{};
    std::string ProfileName;
    eGoodsType GoodsType{};
    int32_t GoodsValue{};
    std::string ProfileRoute, ProfileEffect;
    FIELDS(ProfileIDN, ProfileType, ProfileName, GoodsType, GoodsValue, ProfileRoute, ProfileEffect)
};

// One team uniform that an account can own and wear.
struct sd_UniformInfo : Record {
    int32_t UniformIDN{};
    std::string UniformName;  // key of the localized uniform name
    bool UniformActivate{};   // a lookup of an inactive uniform returns uniform 1 instead
    bool ShopAppearance{};
    DateTime UniformStartTime;  // start of the uniform's availability
    DateTime UniformEndTime;    // end of the availability
    std::string spriteName, UniformType;
    eGoodsType GoodsType{};    // currency of the price
    int32_t GoodsValue{};      // price
    std::string UniformRoute;  // how the uniform is obtained
    std::string PresetUI;      // name of the uniform's preset view resource
    FIELDS(UniformIDN, UniformName, UniformActivate, ShopAppearance, UniformStartTime, UniformEndTime, spriteName,
           UniformType, GoodsType, GoodsValue, UniformRoute, PresetUI)
};

// One emoji that a player can send.
struct sd_EmojiData : Record {
    int32_t EmojiIDN{};
    bool IsActive{};  // a lookup of an inactive emoji returns emoji 1 instead
    bool ShopAppearance{};
    DateTime EmojiStartTime;  // start of the emoji's availability
    DateTime EmojiEndTime;    // end of the availability
    std::string EmojiResourceName;
    eEmojiType EmojiType{};  // a Limited emoji is shown with its effect switched on
    eGoodsType GoodsType{};  // currency of the price
    int32_t GoodsValue{};    // price
    std::string EmojiEffect;
    std::string EmojiSoundID;  // the name of an eSoundID member

    // Not called by the game itself.
    FIELDS(EmojiIDN, IsActive, ShopAppearance, EmojiStartTime, EmojiEndTime, EmojiResourceName, EmojiType, GoodsType,
           GoodsValue, EmojiEffect, EmojiSoundID)

    std::string EmojiResourcePath() const { return "UI/Prefab/Emoji/Data/" + EmojiResourceName; }
};

}  // namespace StaticData
