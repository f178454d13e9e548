#pragma once

#include "runtime/Error.h"

// Limits how deep calls can be nested. Artwork and the data of scripts can contain themselves; they then get an error
// instead of overflowing the stack. Each function that can lead to another call of itself holds an object of a subclass
// while it runs. Each subclass counts on its own:
//
//     struct ListNesting : Nesting<ListNesting> {
//         ListNesting() : Nesting(100, [] { return "the list contains itself"; }) {}
//     };
template <class Subclass> class Nesting {
protected:
    template <class Message> Nesting(int deepest, Message message)
    {
        if (_depth >= deepest)
            throw Error(message());
        ++_depth;
    }
    ~Nesting() { --_depth; }
    Nesting(const Nesting&) = delete;

private:
    static inline int _depth = 0;
};
