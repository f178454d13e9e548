#pragma once

#include "runtime/Error.h"

#include <concepts>
#include <span>
#include <utility>

class Class;
class ReferenceVisitor;

// What all things of the program are. They are counted by those who hold them (Ref), and made with
// make<T>(...).
//
// An object that nobody holds any longer lives on until the present turn of the program's loop ends
// (Turn.h): it may be let go of inside its own callback, and hold itself in its own constructor.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    virtual const Class& classOf() const;
    virtual Object* object() const { return const_cast<Object*>(this); }

    // Members by name, as scripts and art reach them: the class's own first, then its base's. What a
    // class has no member for raises an error.
    virtual Value getReflectedProperty(Text name);
    virtual void setReflectedProperty(Text name, Value value);
    virtual bool hasReflectedProperty(Text name);
    // An operation by name, without a callable made for it.
    virtual Value callReflected(const Text& name, std::span<const Value> arguments);

    // The script's object of which this is a part; null for most.
    virtual Object* scriptObject() const { return nullptr; }

    // "[class SpinButton]", unless a class says it better.
    virtual Text toString() const;

    // Shows the cycle collector every counted reference that the object holds.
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
    void unheld() const;

    mutable uint32_t _count = 0;
    mutable uint32_t _unheld : 1 = 0;
    mutable uint32_t _weak : 1 = 0;
    mutable uint32_t _hadEnding : 1 = 0;
    uint32_t _place : 29;
};

// What unrelated classes can have in common. Interfaces are inherited "public virtual", after the base.
class Interface {
public:
    virtual Object* object() const = 0;

protected:
    ~Interface() = default;
};

[[noreturn]] void raiseNull(const char* type);

// Holds an object. Asking anything of a null one raises a NullError.
template <class T> class Ref {
public:
    constexpr Ref() = default;
    constexpr Ref(std::nullptr_t) {}
    Ref(T* target) : _target(target), _object(objectOf(target)) { hold(); }
    Ref(const Ref& other) : _target(other._target), _object(other._object) { hold(); }
    Ref(Ref&& other) noexcept
        : _target(std::exchange(other._target, nullptr)), _object(std::exchange(other._object, nullptr))
    {
    }
    template <class U>
        requires std::convertible_to<U*, T*>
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

    template <class U> friend bool operator==(const Ref& a, const Ref<U>& b) { return a.object() == b.object(); }
    friend bool operator==(const Ref& a, const T* b) { return a._target == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a._target; }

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
    // Beside the target, so that a header can hold what it only declares.
    Object* _object = nullptr;
};

// Whether the cycle collector is shown all fields of a class: it says CLASS(), or adds no field to one that does.
template <class Shown> Shown* showingClassOf(void (Shown::*)(ReferenceVisitor&));
template <class T> constexpr bool showsItsFields = sizeof(T) == sizeof(*showingClassOf(&T::visitReferences));

// Makes an object, the way all of them are made: one on the stack or in another would not be counted. A constructor
// may fail after it has handed out `this`: its callbacks end, and whoever holds it finds null after this turn.
template <class T, class... Args> Ref<T> make(Args&&... args)
{
#ifndef TESTS_HAVE_PROBES
    static_assert(showsItsFields<T>, "a class with fields says CLASS() first, or has visitReferences() of its own");
#endif
    return Ref<T>(new T(std::forward<Args>(args)...));
}

// The object as another of its classes or interfaces; null when it is none of that.
template <class T, class U> Ref<T> as(const Ref<U>& ref) { return Ref<T>(dynamic_cast<T*>(ref.get())); }
template <class T, class U> bool is(const Ref<U>& ref) { return dynamic_cast<T*>(ref.get()); }

// Knows an object without keeping it; null once it is gone.
template <class T> class Weak;

template <class T> struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>()(ref.object()); }
};
