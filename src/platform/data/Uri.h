#pragma once

#include "runtime/Text.h"

// Replaces all characters except letters, digits and -_.!~*'() with the %XX of their UTF-8 bytes.
Text encodeUriComponent(const Text& text);
// Replaces each %XX with the character that it stands for. Throws an Error if an escape is malformed, or if the result
// isn't UTF-8.
Text decodeUriComponent(const Text& text);
// Decodes the older kind of escapes: %XX is one character, %uXXXX one UTF-16 unit. Everything else stays as it is.
Text decodeLegacyEscapes(const Text& text);
