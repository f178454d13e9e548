#pragma once

#include "runtime/Runtime.h"

// Reports the error if it is one of a script, and answers whether it was. For those who can do without what the script
// has failed to do; an error of our own goes on to whoever called.
bool reportErrorOfScript(const std::exception& exception);
