#pragma once

#include "runtime/Object.h"

#include <array>
#include <map>
#include <optional>
#include <unordered_map>
#include <variant>

// Refers to a lambda on the heap without knowing its type.
struct Captures {
    void* lambda;
    void (*free)(void*);
    // Copies the lambda, which shows to which objects it refers. Null if it can't refer to any.
    void* (*copy)(void*);
};

// Manages the memory of all objects: frees those that aren't needed any more, also if they refer to each other, and
// counts the existing ones.
struct Lives {
    // Frees the objects that nobody refers to, and then those to which only freed objects referred. Called when a turn
    // ends (see Turn.h).
    static void freeUnheld();

    // Frees objects that nobody needs but that refer to each other, and returns how many there were. collectSoon() does
    // this when the current turn ends.
    static int collectCycles();
    static void collectSoon();

    // Returns how many objects of each class exist, by the name of the class.
    static std::map<std::string, int> census();
    static int count();

private:
    friend class Object;
    friend struct Turn;
    friend class YoungObjects;
    template <class> friend class Weak;

    static std::vector<Object*>& all()
    {
        static auto& objects = *new std::vector<Object*>;
        return objects;
    }
    static std::vector<Object*>& unheld()
    {
        static auto& objects = *new std::vector<Object*>;
        return objects;
    }
    static std::unordered_map<const Object*, std::shared_ptr<Object*>>& lives();
    // Placeholders for objects whose constructor has failed although others already referred to them. They are kept
    // until all these references are removed.
    static std::vector<Ref<Object>>& failed();
    static inline bool collectionAsked = false;
    // Returns a pointer to the object, which becomes null when the object is destroyed.
    static std::shared_ptr<Object*> lifeOf(Object* object);
    template <class Found> static void findCaptured(std::vector<const Captures*> lambdas, Found found);
    static void forgetFailed();
    static bool isHeld(const Object* object) { return object && object->_count > 0; }
};

// Frees objects that a running script has created and no longer uses, before the current turn ends (see Turn.h).
// Otherwise, a long loop in a script could fill the memory. Objects stay while the script calls a function of the
// program, because that may use them through a plain pointer.
class YoungObjects {
    struct Since {
        size_t firstPlace, firstUnheld, enough;
    };

public:
    YoungObjects();
    YoungObjects(const YoungObjects&) = delete;
    ~YoungObjects() { present = _outer; }

    // Frees the objects that are no longer used. Can be called often, because it usually does nothing.
    static void free()
    {
        if (Lives::unheld().size() > present.enough) [[unlikely]]
            freeNow();
    }

    // Returns true if objects may be freed now: while a script is running, but not while it calls a function of the
    // program.
    static bool mayGo() { return present.enough != SIZE_MAX; }

    // As long as an object of this class exists, unused objects aren't freed before the turn ends.
    class Stay {
    public:
        Stay() : _outer(present) { present.enough = SIZE_MAX; }
        Stay(const Stay&) = delete;
        ~Stay() { present = _outer; }

    private:
        Since _outer;
    };

private:
    friend class Stay;
    static void freeNow();

    static constinit inline Since present{0, 0, SIZE_MAX};
    Since _outer;
};

// True if a value of this type can never refer to an object.
template <class T> constexpr bool holdsNothing = std::is_trivially_destructible_v<T>;
template <class T>
    requires requires { typename T::allocator_type; }
constexpr bool holdsNothing<T> = holdsNothing<std::remove_const_t<typename T::value_type>>;
template <> inline constexpr bool holdsNothing<Text> = true;
template <> inline constexpr bool holdsNothing<Error> = true;
template <> inline constexpr bool holdsNothing<std::exception_ptr> = true;
template <class T> constexpr bool holdsNothing<Weak<T>> = true;
template <class T> constexpr bool holdsNothing<std::shared_ptr<T>> = holdsNothing<std::remove_const_t<T>>;
template <class A, class B>
constexpr bool holdsNothing<std::pair<A, B>> = holdsNothing<std::remove_const_t<A>> && holdsNothing<B>;

// Passes every counted reference in an object to reference(), one by one. It looks into containers, plain structs and
// lambdas by itself. A field of any other type fails the build, unless it is marked UNSEEN.
class ReferenceVisitor {
public:
    template <class T> void visit(Ref<T>& ref)
    {
        if (ref && reference(ref.object()))
            ref = nullptr;
    }
    template <class T>
        requires holdsNothing<std::remove_const_t<T>>
    void visit(T&)
    {
    }
    template <class T> void visit(T& item)
    {
        if constexpr (std::is_const_v<T>) {
            // A constant reference can't be removed. That isn't necessary: a cycle can be broken elsewhere.
            auto copy = item;
            visit(copy);
        } else if constexpr (requires { item.visitReferences(*this); }) {
            item.visitReferences(*this);
        } else if constexpr (requires { std::begin(item); }) {
            for (auto& element : item)
                visit(element);
        } else if constexpr (requires { item.has_value(); } || requires { item.release(); }) {
            if (item)
                visit(*item);
        } else if constexpr (requires { item.valueless_by_exception(); }) {
            visitOneOf(item, std::make_index_sequence<std::variant_size_v<T>>());
        } else if constexpr (requires { std::tuple_size<T>::value; }) {
            std::apply([&](auto&... parts) { visitAll(parts...); }, item);
        } else {
            static_assert(std::is_aggregate_v<T>,
                "the cycle collector can't look into this type: give it visitReferences(), or mark the field UNSEEN");
            if constexpr (std::is_aggregate_v<T>)
                visitFields(item);
        }
    }
    template <class... T> void visitAll(T&... items) { (visit(items), ...); }

    // Called with each object to which a reference was found. If it returns true, that reference is set to null.
    virtual bool reference(Object* target) = 0;
    virtual void captured(const Captures&) {}

private:
    template <class T, size_t... I> void visitOneOf(T& item, std::index_sequence<I...>)
    {
        ((item.index() == I ? visit(std::get<I>(item)) : void()), ...);
    }

    // clang-format off
    template <class T> void visitFields(T& item)
    {
        if constexpr (requires { T{{}, {}, {}, {}, {}, {}, {}, {}, {}}; })
            static_assert(!sizeof(T), "a struct of more than 8 fields needs visitReferences()");
        else if constexpr (requires { T{{}, {}, {}, {}, {}, {}, {}, {}}; }) { auto& [a, b, c, d, e, f, g, h] = item; visitAll(a, b, c, d, e, f, g, h); }
        else if constexpr (requires { T{{}, {}, {}, {}, {}, {}, {}}; }) { auto& [a, b, c, d, e, f, g] = item; visitAll(a, b, c, d, e, f, g); }
        else if constexpr (requires { T{{}, {}, {}, {}, {}, {}}; }) { auto& [a, b, c, d, e, f] = item; visitAll(a, b, c, d, e, f); }
        else if constexpr (requires { T{{}, {}, {}, {}, {}}; }) { auto& [a, b, c, d, e] = item; visitAll(a, b, c, d, e); }
        else if constexpr (requires { T{{}, {}, {}, {}}; }) { auto& [a, b, c, d] = item; visitAll(a, b, c, d); }
        else if constexpr (requires { T{{}, {}, {}}; }) { auto& [a, b, c] = item; visitAll(a, b, c); }
        else if constexpr (requires { T{{}, {}}; }) { auto& [a, b] = item; visitAll(a, b); }
        else { auto& [a] = item; visit(a); }
    }
    // clang-format on
};

template <class T> class Weak {
public:
    Weak() = default;
    Weak(Ref<T> ref) : _target(ref.get()), _life(ref ? Lives::lifeOf(ref.object()) : nullptr) {}

    Ref<T> get() const { return _life && Lives::isHeld(*_life) ? Ref<T>(_target, *_life) : nullptr; }

private:
    T* _target = nullptr;
    std::shared_ptr<Object*> _life;
};
