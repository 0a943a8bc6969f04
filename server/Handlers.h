#pragma once
// The table that binds each message class to the function that handles it. A handler returns its answer (nothing for a
// one-way message) or throws a Refusal, and has one of two forms:
//
//   XAck Handle(Call&, const X&)        works on the sender's account, which is open and up to date
//   XAck Handle(Exchange&, const X&)    also needs the connection, or no account at all
#include <typeindex>

#include "server/Connection.h"
#include "server/Transaction.h"

namespace Server {

// One message while it is handled.
class Exchange {
public:
    Exchange(Transaction& own, Connection& from, std::optional<Network::TcpPacketGroupInfo> frameGroup)
        : transaction(own), connection(from), group(frameGroup) {}

    Call& Caller();                  // the sender's account
    void RefuseChangeWhileBanned();  // throws when a banned sender's account has changed
    bool IsDeveloper() const;        // the server runs with --dev

    Transaction& transaction;
    Connection& connection;
    const std::optional<Network::TcpPacketGroupInfo> group;  // of a group frame

private:
    std::optional<Bytes> m_bannedRecord;
};

template<class M> struct AnswerTo {
    using Type = void;
};
template<class M>
    requires requires { typename M::Ack; }
struct AnswerTo<M> {
    using Type = typename M::Ack;
};

class HandlerTable {
public:
    struct Row {
        Role role;  // of the connections that may send the message
        std::function<std::shared_ptr<Record>(Exchange&, const Record&)> handle;
        std::function<std::shared_ptr<Record>(Call&, const Record&)> handleForAccount;  // only for the first form
    };

    template<class M> void Add(typename M::Ack (*handler)(Call&, const M&)) {
        const auto forAccount = Erased(handler);
        m_rows[typeid(M)] = {Role::Player,
                             [=](Exchange& exchange, const Record& m) { return forAccount(exchange.Caller(), m); },
                             forAccount};
    }
    template<class M> void Add(typename AnswerTo<M>::Type (*handler)(Exchange&, const M&), Role role = Role::Player) {
        m_rows[typeid(M)] = {role, Erased(handler), nullptr};
    }

    const Row* Find(const std::type_info& message) const;

    // Runs a request's handler, which has to be of the first form, inside the transaction of `call`.
    template<class M> typename M::Ack Ask(Call& call, const M& request) const {
        return static_cast<typename M::Ack&>(*m_rows.at(typeid(M)).handleForAccount(call, request));
    }

private:
    template<class Answer, class Context, class M> static auto Erased(Answer (*handler)(Context&, const M&)) {
        return [handler](Context& context, const Record& message) -> std::shared_ptr<Record> {
            if constexpr (std::is_void_v<Answer>) {
                handler(context, static_cast<const M&>(message));
                return nullptr;
            } else {
                return Shared(handler(context, static_cast<const M&>(message)));
            }
        };
    }

    std::unordered_map<std::type_index, Row> m_rows;
};

const HandlerTable& Handlers();

}  // namespace Server
