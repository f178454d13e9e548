#pragma once

#include "runtime/Class.h"

// A named constant. An enumeration lists its constants once, and they are compared by identity:
//
//     class RetryType : public Enum {
//         CLASS()
//     public:
//         static Constant<RetryType> Prompt, PromptWithCancel, Automatic, AutomaticCancel;
//     };
//
// Other values that belong to a constant are in a table, with ordinal() as the index.
class Enum : public Object {
    CLASS()
public:
    PROPERTY const Text& name() const { return _name; }
    // The position in the list of constants, counted from 0.
    PROPERTY int ordinal() const { return _ordinal; }

    Text toString() const override { return _name; }

private:
    template <class> friend class Constant;
    Text _name;
    int _ordinal = 0;
};

// One constant of an enumeration. Created when it is first used, and never destroyed.
template <class T> class Constant {
public:
    constexpr Constant(const char* name, int ordinal) : _name(name), _ordinal(ordinal) {}
    // A copy refers to the same constant.
    Constant(const Constant& other) : _name(other._name), _ordinal(other._ordinal), _held((other.ref(), other._held)) {}

    const Ref<T>& ref() const
    {
        if (!_held) {
            _held = new Ref<T>(make<T>());
            (*_held)->_name = _name;
            (*_held)->_ordinal = _ordinal;
        }
        return *_held;
    }
    T* operator->() const { return ref().get(); }
    operator Ref<T>() const { return ref(); }
    friend bool operator==(const Ref<T>& ref, const Constant& constant) { return ref == constant.ref(); }

private:
    const char* _name;
    int _ordinal;
    mutable Ref<T>* _held = nullptr;
};

template <class T> struct Converted<Constant<T>> {
    static constexpr bool known = true;
    static Value toValue(const Constant<T>& constant) { return constant.ref(); }
};

// Returns the constants of an enumeration, in the order of their declaration.
template <class T> Ref<List<Ref<T>>> constantsOf()
{
    auto all = make<List<Ref<T>>>();
    for (auto constant : T::record().constants())
        all->push(static_cast<T*>(constant()));
    return all;
}

Enum* constantAt(const Class& enumeration, int ordinal);
Enum* constantNamed(const Class& enumeration, const Text& name);

// Returns the constant with this ordinal, or null if there is none.
template <class T> Ref<T> constantAt(int ordinal) { return static_cast<T*>(constantAt(T::record(), ordinal)); }

// Returns the constant with this name, or null for null. Throws an error for an unknown name.
template <class T> Ref<T> constantNamed(const Text& name) { return static_cast<T*>(constantNamed(T::record(), name)); }
