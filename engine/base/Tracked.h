#pragma once
// Objects that can end while others remember them, and the handles that notice.
#include <cstdint>
#include <type_traits>
#include <utility>

namespace engine {

class Tracked;

namespace detail {
struct Life {  // outlives its object as long as a handle remembers it
    Tracked* object;
    uint32_t holders;
};
inline void Drop(Life* life) {
    if (life && --life->holders == 0) delete life;
}
}  // namespace detail

// Base of all that can end while others remember them. Belongs to the thread that steps its game.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() {
        EndLife();
        detail::Drop(m_life);
    }
    void EndLife();  // every handle reads as none from here on; the memory may live a little longer
    bool Ended() const { return m_ended; }
    detail::Life* LifeOf() const {
        if (!m_life) m_life = new detail::Life{m_ended ? nullptr : const_cast<Tracked*>(this), 1};
        return m_life;
    }

private:
    mutable detail::Life* m_life = nullptr;
    bool m_ended = false;
};

inline void Tracked::EndLife() {
    m_ended = true;
    if (m_life) m_life->object = nullptr;
}

// Reads as none when never set and when its object has ended; only Dead tells the two apart.
template<class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : m_object(object), m_life(object ? object->LifeOf() : nullptr) { Hold(); }
    template<class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& o) : m_object(o.Raw()), m_life(o.LifeOf()) { Hold(); }
    Ref(const Ref& o) : m_object(o.m_object), m_life(o.m_life) { Hold(); }
    Ref(Ref&& o) noexcept : m_object(std::exchange(o.m_object, nullptr)), m_life(std::exchange(o.m_life, nullptr)) {}
    Ref& operator=(Ref o) noexcept {
        std::swap(m_object, o.m_object);
        std::swap(m_life, o.m_life);
        return *this;
    }
    ~Ref() { detail::Drop(m_life); }

    T* Get() const { return m_life && m_life->object ? m_object : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    operator T*() const { return Get(); }
    bool WasSet() const { return m_life != nullptr; }
    bool Dead() const { return m_life && !m_life->object; }
    T* Raw() const { return m_object; }  // for comparing only
    detail::Life* LifeOf() const { return m_life; }

private:
    void Hold() {
        if (m_life) ++m_life->holders;
    }
    T* m_object = nullptr;
    detail::Life* m_life = nullptr;
};

}  // namespace engine
