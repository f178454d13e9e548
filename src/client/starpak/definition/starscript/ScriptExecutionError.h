#pragma once

#include "runtime/Error.h"

// Thrown by a script to stop the registration of its package.
class ScriptExecutionError : public Error {
public:
    explicit ScriptExecutionError(Text message = "", int id = 0) : Error(std::move(message), id) {}
};
