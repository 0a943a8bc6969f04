#pragma once
// The value of a bar that shows `part` of `whole`; 0 when there is no whole.
inline float Ratio(double part, double whole) { return whole > 0 ? static_cast<float>(part / whole) : 0; }
