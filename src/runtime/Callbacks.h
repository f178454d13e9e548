#pragma once

#include "runtime/Object.h"

// Ends all callbacks of an object: signals and events no longer reach it, its timers and tweens stop, responses and
// task steps that are still to come skip it, and no callback keeps it alive. A context does this for its objects;
// others call it in their destroy(). Callbacks that are added afterwards work normally.
void endCallbacks(const Object* owner);
void endCallbacks(std::vector<const Object*> owners);

// Protects a callback from endCallbacks(), for the rare case that it has to be called in spite of it:
//
//     TimeoutHelper::invokeLater({lasting(this), &Music::restart}, 3000);
template <class T> struct Lasting {
    T* owner;
};
template <class T> Lasting<T> lasting(T* owner) { return {owner}; }

// Remembers when it was created, and tells whether endCallbacks() was called for an object since then. Code that stores
// a callback for some time also stores one of these, and checks it before the call.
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

// The objects whose callbacks are being ended.
class EndingOwners {
public:
    explicit EndingOwners(std::vector<const Object*> owners);
    bool contains(const Object* owner) const;

private:
    std::vector<const Object*> _sorted;
};

// The base of classes that store callbacks for a long time, such as signals and timers. endCallbacks() tells them which
// callbacks to remove.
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

    // Registers this holder, so that endCallbacks() also removes callbacks from it. Must be called before the first
    // callback is stored. Holders with `early` remove their callbacks before the others do.
    void holdsCallbacks(bool early = false)
    {
        if (_before)
            return;
        _before = &first[early ? 0 : 1];
        if ((_next = std::exchange(*_before, this)))
            _next->_before = &_next;
    }
    // Removes the callbacks of these owners. Must not call any callback.
    virtual void dropCallbacksOf(const EndingOwners& owners) = 0;

private:
    friend void endCallbacks(std::vector<const Object*>);
    static inline CallbackHolder* first[2] = {};
    CallbackHolder** _before = nullptr;
    CallbackHolder* _next = nullptr;
};
