#pragma once

#include "runtime/Text.h"

// Whether the regular expression fits anywhere in the text. Raises an Error for one that can't be read, or that would
// take too long.
bool isMatch(const Text& text, const Text& expression);
