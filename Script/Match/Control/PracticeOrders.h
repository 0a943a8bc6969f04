#pragma once
// The orders of a batting practice: who meets whom, how good they are, what is pitched, and whether a ring shows where
// the pitch arrives.
class KXCtrlPort;

namespace PracticeOrders {

void Bind(KXCtrlPort& port);

}  // namespace PracticeOrders
