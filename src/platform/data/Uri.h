#pragma once

#include "runtime/Text.h"

// All but letters, digits and -_.!~*'() as %XX of their UTF-8 bytes.
Text encodeUriComponent(const Text& text);
// A malformed escape, or one that is no UTF-8, raises an Error.
Text decodeUriComponent(const Text& text);
// The older escapes: %XX is one character, %uXXXX one UTF-16 unit. What is no escape stays as it is.
Text decodeLegacyEscapes(const Text& text);
