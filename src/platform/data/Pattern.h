#pragma once

#include "runtime/Text.h"

// Whether the regular expression fits anywhere in the text. One that can't be read raises an Error.
bool isMatch(const Text& text, const Text& expression);
