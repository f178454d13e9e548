#pragma once

#include "runtime/Text.h"

// Returns true if any part of the text matches the regular expression. Throws an Error if the expression is invalid or
// takes too long.
bool isMatch(const Text& text, const Text& expression);
