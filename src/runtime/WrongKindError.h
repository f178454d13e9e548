#pragma once

#include "runtime/Error.h"
#include "runtime/Value.h"

// A value could not be handed on as the type that its receiver declares.
class WrongKindError : public TypeError {
public:
    WrongKindError(const Text& message, const Value& value)
        : TypeError(message, 1034), _object(value.isObject() ? value.toObject().get() : nullptr)
    {
    }

    // Whether that object was the one. Plain values are not told apart.
    bool isAbout(const Value& value) const { return _object == (value.isObject() ? value.toObject().get() : nullptr); }

private:
    const void* _object;
};
