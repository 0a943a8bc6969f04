#pragma once
// Weak handles: a Ref<T> to a Tracked object reads as null once the object has been destroyed.
#include <cstdint>
#include <type_traits>
#include <utility>

namespace engine {

class Tracked;

namespace detail {
struct Life {  // the control block, which lives until the object and all handles to it are gone
    Tracked* object;
    uint32_t holders;
};
inline void Drop(Life* life) {
    if (life && --life->holders == 0) delete life;
}
}  // namespace detail

// Base of everything that a Ref can point to. Not thread-safe: it belongs to the thread that steps its game.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() {
        EndLife();
        detail::Drop(m_life);
    }
    void EndLife();  // all handles read as null from now on, although the memory may be freed later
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

// Null when it was never set and when its object has been destroyed; Dead tells the two apart.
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
