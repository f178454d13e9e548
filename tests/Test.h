#pragma once

// Every test includes this header. It contains the test library, and prints the runtime's values in messages.

#include "runtime/Runtime.h"

#include <gtest/gtest.h>

inline void PrintTo(const Text& text, std::ostream* out)
{
    *out << '"' << (text.isNull() ? "null" : text.view()) << '"';
}
inline void PrintTo(const Value& value, std::ostream* out) { *out << value.toText().view(); }
template <class T> void PrintTo(const Ref<T>& ref, std::ostream* out)
{
    *out << (ref ? ref.object()->toString().view() : "null") << " at " << ref.object();
}
