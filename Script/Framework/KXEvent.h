#pragma once
// Events that a class holds as fields, one for each thing it announces, and the typed values they carry.
#include "Script/Framework/MonoSingleton.h"

struct KXEventArgs {
    virtual ~KXEventArgs() = default;
};
template<class T> struct KXEventParam : KXEventArgs {
    explicit KXEventParam(T data) : epData(std::move(data)) {}
    const T& GetData() const { return epData; }
    T epData;
};

// A handler takes the sender and the arguments; either may be none. Write Call<&KXBallCtrl::OnCatched>(this).
using KXEventHandler = Callback<Tracked*, const KXEventArgs*>;

class KXEvent {
public:
    KXEvent() = default;
    explicit KXEvent(KXEventHandler pObserver) { Add(std::move(pObserver)); }

    // The common form refuses a handler while a living one of the same method name is held, whatever its object; with
    // bCheckInstance only the very same handler is refused.
    bool Add(KXEventHandler pObserver, bool bCheckInstance = false) {
        if (!pObserver) return false;
        return bCheckInstance ? Handler.Add(std::move(pObserver)) : Handler.AddMethodOnce(std::move(pObserver));
    }
    void Del(const KXEventHandler& pObserver) { Handler.Remove(pObserver); }
    void Clear() { Handler.Clear(); }
    bool IsAddEvent() const { return !Handler.Empty(); }
    bool IsAddEvent(const KXEventHandler& pObserver) const { return Handler.Has(pObserver); }

    void CallBack(Tracked* pSender, const KXEventArgs* pArgs = nullptr) const { Handler.Raise(pSender, pArgs); }
    template<class T>
        requires(!std::is_convertible_v<T, const KXEventArgs*>)
    void CallBack(Tracked* pSender, T pArgs) const {
        if (!IsAddEvent()) return;
        KXEventParam<T> param(std::move(pArgs));
        Handler.Raise(pSender, &param);
    }

private:
    ::engine::Event<Tracked*, const KXEventArgs*> Handler;
};

class KXEventKXT : public MonoSingleton<KXEventKXT> {
public:
    template<class T> static KXEventParam<T> PackArgs(T pArgs) { return KXEventParam<T>(std::move(pArgs)); }
    // The carried value; T's default when there are no arguments or they carry something else.
    template<class T> static T GetArgs(const KXEventArgs* pArgs) {
        if (!pArgs) return T{};
        if (auto* pParam = dynamic_cast<const KXEventParam<T>*>(pArgs)) return pParam->GetData();
        LogError("An event's arguments are not of type " + FullName(typeid(T)));
        return T{};
    }
    void SendEvent(const KXEventHandler& pObserver) {  // to this one alone
        pEvent.Clear();
        pEvent.Add(pObserver);
        pEvent.CallBack(this);
    }
    template<class T> void SendEvent(const KXEventHandler& pObserver, T pArgs) {
        pEvent.Clear();
        pEvent.Add(pObserver);
        pEvent.CallBack(this, std::move(pArgs));
    }

private:
    KXEvent pEvent;
};

template<class T> class Observable {
public:
    using Observer = Callback<T>;
    explicit Observable(T value) : target(std::move(value)) {}
    void AddObserver(const Observer& delegateFunc, bool propagateFirst) {
        onPropagated.Add(delegateFunc);
        if (propagateFirst) delegateFunc(target);
    }
    void DelObserver(const Observer& delegateFunc) { onPropagated.Remove(delegateFunc); }
    void Propagate() const { onPropagated.Raise(target); }
    T target;

private:
    ::engine::Event<T> onPropagated;
};

extern template class MonoSingleton<KXEventKXT>;
