#pragma once

#include "runtime/Text.h"

// A text as a component of a URL: all but letters, digits and -_.!~*'() as percent signs and bytes.
Text percentEncoded(const Text& text);
// The reverse. An escape that is none, or bytes that are no text, raise an Error.
Text percentDecoded(const Text& text);
