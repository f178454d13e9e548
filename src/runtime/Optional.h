#pragma once

#include "runtime/Value.h"

#include <optional>

// Converts a std::optional to a Value and back. An empty optional becomes null.
template <Dynamic T> struct Converted<std::optional<T>> {
    static constexpr bool known = true;
    static Value toValue(const std::optional<T>& item) { return item ? Value(*item) : Value(nullptr); }
    static std::optional<T> fromValue(const Value& value)
    {
        return value.isNull() ? std::nullopt : std::optional(value.to<T>());
    }
};
