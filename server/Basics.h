#pragma once
// What all of the server's sources use: the wire's names, the design tables, refusals and a few list helpers.
#include <bit>
#include <numeric>

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"

namespace Server {

using namespace PacketData;
using namespace Tcp::Session::Game;
using Network::PacketErrorCode;
using Network::PacketErrorType;

// A design table.
template<class T> T& Table() { return TableOf<T>(); }

// Thrown by a handler: the transaction is rolled back and the client gets a PacketError.
struct Refusal : std::runtime_error {
    explicit Refusal(PacketErrorType errorType, const std::string& why = {}) : runtime_error(why), type(errorType) {}
    explicit Refusal(PacketErrorCode alert) : runtime_error(NameOf(alert)), type(PacketErrorType::Alert), code(alert) {}

    PacketErrorType type;
    PacketErrorCode code = PacketErrorCode::None;
};
// A request that no honest client sends.
inline Refusal Bad(const std::string& why) { return Refusal(PacketErrorType::Normal, why); }
// A request for something that is taken, over or not yet reached: the client's picture is out of date.
inline Refusal Stale() { return Refusal(PacketErrorCode::UnpurchasableStatus); }

// A copy of a record in the form in which messages hold it.
template<class T> std::shared_ptr<T> Shared(T record) { return std::make_shared<T>(std::move(record)); }
template<class T> std::vector<std::shared_ptr<T>> SharedList(const std::vector<T>& records) {
    std::vector<std::shared_ptr<T>> list;
    for (const T& record : records) list.push_back(Shared(record));
    return list;
}

template<class List, class Value> bool Contains(const List& list, const Value& value) {
    return std::find(std::begin(list), std::end(list), value) != std::end(list);
}
// The first element whose member has the value, or none.
template<class List, class Member, class Value> auto* FindBy(List& list, Member member, const Value& value) {
    const auto found = std::find_if(list.begin(), list.end(), [&](const auto& item) { return item.*member == value; });
    return found == list.end() ? nullptr : &*found;
}

// Enumerations that are bit sets.
template<class E> bool HasBits(E set, E bits) {
    return (static_cast<int32_t>(set) & static_cast<int32_t>(bits)) == static_cast<int32_t>(bits);
}
template<class E> void SetBits(E& set, E bits) {
    set = static_cast<E>(static_cast<int32_t>(set) | static_cast<int32_t>(bits));
}
template<class E> void ClearBits(E& set, E bits) {
    set = static_cast<E>(static_cast<int32_t>(set) & ~static_cast<int32_t>(bits));
}
// The position of the only bit that is set, from 0; none when no bit or several are set.
template<class E> std::optional<int> OnlyBit(E set) {
    const auto bits = static_cast<uint32_t>(set);
    return std::has_single_bit(bits) ? std::optional(std::countr_zero(bits)) : std::nullopt;
}

// The index of one of the weights, drawn with a chance in proportion to it.
inline size_t DrawByWeight(const std::vector<int32_t>& weights) {
    int draw = Dice().Below(std::accumulate(weights.begin(), weights.end(), 0));
    size_t index = 0;
    while ((draw -= weights.at(index)) >= 0) ++index;  // until the drawn number lies within this weight
    return index;
}

// Removes a random element from a list and returns it.
template<class T> T TakeRandom(std::vector<T>& list) {
    if (list.empty()) throw std::out_of_range("The design tables leave nothing to draw from");
    const auto chosen = list.begin() + Dice().Below(static_cast<int>(list.size()));
    T taken = std::move(*chosen);
    list.erase(chosen);
    return taken;
}

}  // namespace Server
