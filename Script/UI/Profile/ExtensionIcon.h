#pragma once
// A user's picture in its frame (template UI/Profile/Icon, at any size). The picture is one of the profile table, or
// the user's own from the social network.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

namespace engine {
class Sprite;
class TextureWidget;
struct Texture;
}  // namespace engine

class ExtensionIcon : public ScreenPart {
public:
    static constexpr std::string_view SocialRoute = "Facebook";  // of the table's row that stands for the own picture
    static std::string MySocialID();                             // empty when the account is not linked

    std::string m_defaultTexture, m_moderatedTexture;  // names of pictures
    Ref<Sprite> sprite_playerimage, sprite_frame;
    Ref<TextureWidget> m_icon;
    FIELDS_AFTER(ScreenPart, m_defaultTexture, m_moderatedTexture, sprite_playerimage, sprite_frame, m_icon)

    void Set(int pictureID, int frameID, const std::string& socialID = {}, bool moderated = false);
    void Set_Me();
    bool SetThumbIDN(int pictureID, const std::string& socialID, bool moderated);  // false: the table lacks it
    void SetFrameIDN(int frameID);                                                 // no frame when the table lacks it
    void SetFaceIcon(const std::string& socialID, bool moderated);
    void SetDefault();

private:
    void OnDownloaded(const std::string& socialID, const std::shared_ptr<Texture>& picture);

    std::string facebookID;  // whose picture it shows or waits for
};
