#pragma once
// What becomes of a runner at a base, as one client tells the other: SendReNewTargetDestInfo::iPass.
namespace RunnerPass {
enum : int {
    StandingSafe = -1,  // without a run
    NotThere,
    Stopped,  // there, but not safe
    Safe,
    HoldsBase,
    RanOn,  // to the next one
};
}
