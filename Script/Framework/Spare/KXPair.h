#pragma once
// Tiny values that many share.
#include <string>

template<class A, class B> struct KXPair {
    A Value1{};
    B Value2{};
    void Initialize() { *this = {}; }
};

struct KXInt2 {
    KXInt2() = default;
    KXInt2(int value1, int value2) : pData{value1, value2} {}
    void Initialize() { pData.Initialize(); }
    int Value1() const { return pData.Value1; }
    int Value2() const { return pData.Value2; }
    KXPair<int, int> pData;
};

struct KXTime_HMS {
    explicit KXTime_HMS(int seconds) : m_Hour(seconds / 3600), m_Min(seconds % 3600 / 60), m_Sec(seconds % 3600 % 60) {}
    int m_Hour, m_Min, m_Sec;
};

struct ErrorString {
    std::string error;
};
