#pragma once

#include "runtime/Value.h"

#include <optional>

// What may be missing is null as a value.
template <Dynamic T> struct Converted<std::optional<T>> {
    static constexpr bool known = true;
    static Value toValue(const std::optional<T>& item) { return item ? Value(*item) : Value(nullptr); }
    static std::optional<T> fromValue(const Value& value)
    {
        return value.isNull() ? std::nullopt : std::optional(value.to<T>());
    }
};
