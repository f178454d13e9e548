#pragma once

#include "runtime/Error.h"

#include <concepts>
#include <span>
#include <utility>

class Class;
class ReferenceVisitor;

// The base of all objects in the program. They are created with make<T>(...), and exist as long as somebody refers to
// them (Ref).
//
// An object that nobody refers to any more still exists until the current turn ends (see Turn.h). So it may lose its
// last reference inside its own callback, and refer to itself in its own constructor.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    virtual const Class& classOf() const;
    virtual Object* object() const { return const_cast<Object*>(this); }

    // These functions access members by name, as scripts and art do. The class's own members come before those of its
    // base. If the class has no such member, an error is thrown.
    virtual Value getReflectedProperty(Text name);
    virtual void setReflectedProperty(Text name, Value value);
    virtual bool hasReflectedProperty(Text name);
    // Calls a function by name, without creating a Callable.
    virtual Value callReflected(const Text& name, std::span<const Value> arguments);

    // If a script's class extends this object's class, returns the script's object; null for most objects.
    virtual Object* scriptObject() const { return nullptr; }

    // Returns a text such as "[class SpinButton]", unless a class overrides this.
    virtual Text toString() const;

    // Passes every counted reference in the object to the cycle collector.
    virtual void visitReferences(ReferenceVisitor&) {}

    int holders() const { return int(_count); }

    static void* operator new(size_t size) { return ::operator new(size); }
    static void operator delete(void* memory, size_t size);

protected:
    Object();
    virtual ~Object();

private:
    friend struct Lives;
    friend class CallbackMoment;
    friend void endCallbacks(std::vector<const Object*>);
    friend class YoungObjects;
    friend class Value;
    template <class> friend class Ref;

    void hold() const { ++_count; }
    void release() const
    {
        if (--_count == 0) [[unlikely]]
            unheld();
    }
    void unheld() const noexcept;

    mutable uint32_t _count = 0;
    mutable uint32_t _unheld : 1 = 0;
    mutable uint32_t _weak : 1 = 0;
    mutable uint32_t _hadEnding : 1 = 0;
    uint32_t _place : 29;
};

// The base of all interfaces. Classes inherit interfaces as "public virtual", after their base class.
class Interface {
public:
    virtual Object* object() const = 0;

protected:
    ~Interface() = default;
};

[[noreturn]] void raiseNull(const char* type);

// Refers to an object and keeps it alive. Using a null reference raises a NullError.
template <class T> class Ref {
public:
    constexpr Ref() = default;
    constexpr Ref(std::nullptr_t) {}
    Ref(T* target) : _target(target), _object(objectOf(target)) { hold(); }
    Ref(const Ref& other) : _target(other._target), _object(other._object) { hold(); }
    Ref(Ref&& other) noexcept : _target(other._target), _object(other._object)
    {
        other._target = nullptr;
        other._object = nullptr;
    }
    template <class U>
        requires requires(U* from, T* to) { to = from; }
    Ref(const Ref<U>& other) : _target(other._target), _object(other._object)
    {
        hold();
    }
    ~Ref() { drop(); }

    Ref& operator=(Ref other) noexcept
    {
        std::swap(_target, other._target);
        std::swap(_object, other._object);
        return *this;
    }

    T* get() const { return _target; }
    Object* object() const { return _object; }
    explicit operator bool() const { return _target; }
    T* operator->() const { return checked(); }
    T& operator*() const { return *checked(); }
    template <class I> decltype(auto) operator[](I&& index) const { return (*checked())[std::forward<I>(index)]; }

private:
    template <class> friend class Ref;
    template <class> friend class Weak;

    Ref(T* target, Object* object) : _target(target), _object(object) { hold(); }
    T* checked() const
    {
        if (!_target) [[unlikely]]
            raiseNull(typeName());
        return _target;
    }
    static const char* typeName() { return __PRETTY_FUNCTION__; }
    static Object* objectOf(T* target)
    {
        if constexpr (std::derived_from<T, Object>)
            return target;
        else
            return target ? target->object() : nullptr;
    }
    void hold() const
    {
        if (_object)
            _object->hold();
    }
    void drop() const
    {
        if (_object)
            _object->release();
    }

    T* _target = nullptr;
    // The same target as an Object. Stored as well, so that a Ref can be used where the target's class is only
    // declared.
    Object* _object = nullptr;
};

// These operators aren't friends of Ref, because each type of Ref would then declare them again, which slows down the
// build.
template <class T, class U> bool operator==(const Ref<T>& a, const Ref<U>& b) { return a.object() == b.object(); }
template <class T> bool operator==(const Ref<T>& a, const std::type_identity_t<T>* b) { return a.get() == b; }
template <class T> bool operator==(const Ref<T>& a, std::nullptr_t) { return !a.get(); }

// True if the cycle collector sees all fields of the class T. This is so if the class begins with CLASS(), or has no
// more fields than a base that does.
template <class Shown> Shown* showingClassOf(void (Shown::*)(ReferenceVisitor&));
template <class T> constexpr bool showsItsFields = sizeof(T) == sizeof(*showingClassOf(&T::visitReferences));

// Creates an object. All objects are created this way, because references to an object on the stack or inside another
// object couldn't be counted. If a constructor fails after it has passed on `this`, the object's callbacks end, and
// references to it become null after the current turn.
template <class T, class... Args> Ref<T> make(Args&&... args)
{
#ifndef TESTS_HAVE_PROBES
    static_assert(showsItsFields<T>, "a class with fields must begin with CLASS(), or have its own visitReferences()");
#endif
    return Ref<T>(new T(std::forward<Args>(args)...));
}

// as() returns the object as another of its classes or interfaces, or null if it isn't one. is() returns whether it is
// one.
template <class T, class U> Ref<T> as(const Ref<U>& ref) { return Ref<T>(dynamic_cast<T*>(ref.get())); }
template <class T, class U> bool is(const Ref<U>& ref) { return dynamic_cast<T*>(ref.get()); }

// Refers to an object without keeping it alive. get() returns null when the object no longer exists.
template <class T> class Weak;

template <class T> struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>()(ref.object()); }
};
