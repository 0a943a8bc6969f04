#pragma once
// Links the account to the social network and reads the player's name and picture there.
#include "Script/Platform/BasePlatform.h"
#include "Script/Platform/Capabilities.h"
#include "Script/Platform/StandIns/LocalSocialNetwork.h"

namespace Platform {

class FacebookPlatform : public BasePlatform, public ISNS {
public:
    void Init() override;  // ready once the network's SDK has called back

    void Login(Callback<const std::string&> onResult) override;
    Routine<std::string> LoginAsync();  // the same, to be awaited
    void LogInWithReadPermissions(Callback<const LocalSocialNetwork::LoginResult&> callback);
    void Logout() override;

    void SetFaceBookUserID(std::string id);
    void GetFacebookName(Callback<const std::string&> callback);  // the empty text when it is not known
    void GetUserPic(std::string facebookID, Callback<std::shared_ptr<Texture>> callback);  // none when it fails

    std::string FacebookUserID;  // of the last successful login; a secret
    std::string FacebookName;

private:
    Routine<> StartSdk();
    Routine<std::string> LookUpName();
};

}  // namespace Platform
