#pragma once

#include "runtime/Runtime.h"

#include <nlohmann/json.hpp>

// Plain values as the JSON library keeps them: numbers, texts, booleans, lists and records. Anything else
// raises a TypeError, and so does what is nested without end.
nlohmann::ordered_json toJsonTree(const Value& value);
Value fromJsonTree(const nlohmann::ordered_json& tree);
