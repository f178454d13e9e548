#pragma once

#include "runtime/Runtime.h"

// Suggests opponents for a match.
// Not built yet: the suggestions.
class MatchSuggestionPm : public Object {
    CLASS()
};
