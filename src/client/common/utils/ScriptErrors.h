#pragma once

#include "runtime/Runtime.h"

// If the error comes from a script, reports it and returns true. Used by callers that can continue when a script has
// failed; they pass on all other errors.
bool reportErrorOfScript(const std::exception& exception);
