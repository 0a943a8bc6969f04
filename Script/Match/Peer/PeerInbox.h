#pragma once
// The other client's messages on their way to the controllers and steps that replay them.
//
// The two clients don't run in step, so a message can arrive before this one has come to the moment it is about. The
// inbox keeps all messages in their order and holds the first one back until it is due; the rules are in IsDue.
#include <deque>
#include <typeindex>

#include "Script/Game.h"

class PeerInbox {
public:
    // A kind of message has one receiver: the newest, as long as its owner lives. Without one it is dropped.
    template<class M> void SetReceiver(Callback<const M&> receiver) {
        m_receivers[typeid(M)] = [receiver](const Record& message) { receiver(static_cast<const M&>(message)); };
    }
    void ClearReceivers() { m_receivers.clear(); }

    void Add(std::shared_ptr<const Record> message) { m_waiting.push_back(std::move(message)); }
    void Deliver();  // all that is due
    void DropWaiting() { m_waiting.clear(); }

private:
    bool IsDue(const Record& message) const;

    std::unordered_map<std::type_index, std::function<void(const Record&)>> m_receivers;
    std::deque<std::shared_ptr<const Record>> m_waiting;
};
