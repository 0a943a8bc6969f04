#pragma once
// Routines of the screens: a number that counts up, the warning that shards run over, the advert that earns a reward.
#include "Script/Game.h"

// The server and the advert's maker, as the rewarded advert needs them.
class KXRewardedAdvert : public Tracked {
public:
    virtual Routine<> Connected() = 0;            // until the game server can be asked
    virtual Routine<> ClientTimeOutUpdate() = 0;  // the server waits while the advert plays
    virtual Routine<> ClientTimeOutReset() = 0;
    virtual void PauseMainBGM() = 0;
    virtual Routine<bool> IShowAd() = 0;  // whether it has earned the reward
    virtual void ClearCondition() = 0;
};

struct KXCoroutine_Extension {
    using Show = Callback<const std::string&>;  // the label's text; the counting stops with its owner
    static Routine<> ICounting(Show label, int start, int end, float duration);
    static void Counting(Component* pHost, Show label, int start, int end, float duration);

    static Routine<> CheckOverShard_Coroutine();
    static void CheckOverShard();

    static Routine<bool> IShowAD(std::shared_ptr<KXRewardedAdvert> pAdvert, bool skipAD, Callback<bool> onFinish);
};
