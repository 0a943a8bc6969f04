#pragma once
// The handlers of pushed messages on a connection or in a group: at most one for each message class.
#include "Script/Network/PacketUtil.h"

namespace Network {

class MessageHandlers {
public:
    // Both answer false when they change nothing.
    template<class M> bool Add(std::function<void(const M&)> action) {
        auto typed = [action = std::move(action)](const Record& message) { action(static_cast<const M&>(message)); };
        return m_byName.Add(TypeOf<M>().name, std::move(typed));
    }
    template<class M> bool Remove() { return m_byName.Remove(TypeOf<M>().name); }
    void Clear() { m_byName.Clear(); }

    bool Invoke(const Record& message) const {                               // false when its class has no handler
        const auto handler = m_byName.Get(PacketUtil::PacketName(message));  // a copy: it may remove itself
        if (handler) handler(message);
        return handler != nullptr;
    }

private:
    OrderedMap<std::string, std::function<void(const Record&)>> m_byName;
};

}  // namespace Network
