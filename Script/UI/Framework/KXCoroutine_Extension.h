#pragma once
// Routines of the screens: a number that counts up, the warning that shards run over, the advert that earns a reward.
#include "Script/Game.h"

struct KXCoroutine_Extension {
    using Show = Callback<const std::string&>;  // the label's text; the counting stops with its owner
    static Routine<> ICounting(Show label, int64_t start, int64_t end, float duration);
    static void Counting(Component* host, Show label, int64_t start, int64_t end, float duration);

    static Routine<> CheckOverShard_Coroutine();
    static void CheckOverShard();

    // Plays a rewarded video while the server waits; whether the reward was earned. `skipAD` earns it without one.
    static Routine<bool> IShowAD(bool skipAD, Callback<bool> onFinish = {});
};
