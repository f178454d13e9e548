#pragma once

#include "runtime/Object.h"

#include <array>
#include <map>
#include <optional>
#include <unordered_map>

// All living objects: who frees them, who finds dead cycles, who counts them.
struct Lives {
    // Frees what nobody holds, and what that held in turn. Only the loop calls it, between two turns.
    static void freeUnheld();

    // Frees objects that only hold each other; answers how many. A reference that no class record
    // tells of, such as a lambda's capture, keeps its object alive. Also only between two turns: the
    // program asks with collectSoon().
    static int collectCycles();
    static void collectSoon();

    // How many objects live, by the name of their class.
    static std::map<std::string, int> census();
    static int count();

private:
    friend class Object;
    friend class YoungObjects;
    template <class> friend class Weak;

    static std::vector<Object*>& all();
    static std::vector<Object*>& unheld();
    // Holds the object as long as it lives, then null.
    static std::shared_ptr<Object*> lifeOf(Object* object);
    static bool isHeld(const Object* object) { return object && object->_count > 0; }
};

// Lets scripts free what they made and let go of before the turn ends; else a long loop would fill the memory.
// Whoever called the script can't know its new objects yet. What the script calls in turn may use them by a bare
// pointer, so meanwhile they stay.
class YoungObjects {
    struct Since {
        size_t firstPlace, firstUnheld, enough;
    };

public:
    YoungObjects();
    YoungObjects(const YoungObjects&) = delete;
    ~YoungObjects() { present = _outer; }

    // Called often, it mostly does nothing.
    static void free()
    {
        if (Lives::unheld().size() > present.enough) [[unlikely]]
            freeNow();
    }

    // Whether it is a script that runs, and not what one has called.
    static bool mayGo() { return present.enough != SIZE_MAX; }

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

// Shown every counted reference of an object, one by one. What it does not know it passes over.
class ReferenceVisitor {
public:
    template <class T> void visit(Ref<T>& ref)
    {
        if (ref && reference(ref.object()))
            ref = nullptr;
    }
    // One that can't be let go of closes no circle by itself.
    template <class T> void visit(const Ref<T>& ref)
    {
        if (ref)
            reference(ref.object());
    }
    template <class T>
        requires requires(T& holder, ReferenceVisitor& visitor) { holder.visitReferences(visitor); }
    void visit(T& holder)
    {
        holder.visitReferences(*this);
    }
    template <class T, class A> void visit(std::vector<T, A>& items) { each(items); }
    template <class T, size_t N> void visit(std::array<T, N>& items) { each(items); }
    template <class T, size_t N> void visit(T (&items)[N]) { each(items); }
    template <class A, class B> void visit(std::pair<A, B>& pair)
    {
        visit(pair.first);
        visit(pair.second);
    }
    template <class K, class V, class... More> void visit(std::map<K, V, More...>& map) { eachValue(map); }
    template <class K, class V, class... More> void visit(std::unordered_map<K, V, More...>& map) { eachValue(map); }
    template <class T> void visit(std::optional<T>& item)
    {
        if (item)
            visit(*item);
    }
    template <class T> void visit(T&) {}

    // Answers whether the holder must let go of the object.
    virtual bool reference(Object* target) = 0;

private:
    template <class Items> void each(Items& items)
    {
        for (auto& item : items)
            visit(item);
    }
    template <class Items> void eachValue(Items& map)
    {
        for (auto& [key, value] : map)
            visit(value);
    }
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
