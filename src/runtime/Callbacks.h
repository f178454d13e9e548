#pragma once

#include "runtime/Object.h"

// Ends all callbacks of an owner: it hears no signal and no event any more, its timers and tweens stop, answers and
// steps of tasks that are still to come pass it by, and none of them keeps it alive. A context does this for its
// objects; others call it in their destroy(). What the owner subscribes afterwards counts again.
void endCallbacks(const Object* owner);
void endCallbacks(std::vector<const Object*> owners);

// For the rare callback that shall still act then:
//
//     TimeoutHelper::invokeLater({lasting(this), &Music::restart}, 3000);
template <class T> struct Lasting {
    T* owner;
};
template <class T> Lasting<T> lasting(T* owner) { return {owner}; }

// A point in the history of endings. Whoever keeps a callback for a while notes one, and asks before the call.
class CallbackMoment {
public:
    bool hasEndedSince(const Object* owner) const { return _endings != endings && looksUp(owner); }

private:
    friend void endCallbacks(std::vector<const Object*>);
    friend class Object;
    bool looksUp(const Object* owner) const;
    static void forget(const Object* owner);

    static inline uint32_t endings = 0;
    uint32_t _endings = endings;
};

// Those whose callbacks are ending.
class EndingOwners {
public:
    explicit EndingOwners(std::vector<const Object*> owners);
    bool contains(const Object* owner) const;

private:
    std::vector<const Object*> _sorted;
};

// What could keep callbacks for good, and so has to be told of endings: a signal, the timers.
class CallbackHolder {
public:
    CallbackHolder(const CallbackHolder&) = delete;

protected:
    CallbackHolder() = default;
    ~CallbackHolder()
    {
        if (_before && (*_before = _next))
            _next->_before = _before;
    }

    // From now on it is told: the early ones first, while all others still have their callbacks.
    void holdsCallbacks(bool early = false)
    {
        if (_before)
            return;
        _before = &first[early ? 0 : 1];
        if ((_next = std::exchange(*_before, this)))
            _next->_before = &_next;
    }
    // It calls nobody meanwhile.
    virtual void dropCallbacksOf(const EndingOwners& owners) = 0;

private:
    friend void endCallbacks(std::vector<const Object*>);
    static inline CallbackHolder* first[2] = {};
    CallbackHolder** _before = nullptr;
    CallbackHolder* _next = nullptr;
};
