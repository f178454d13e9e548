#pragma once

#include "runtime/Runtime.h"

#include <nlohmann/json.hpp>

// These functions convert plain values to and from those of the JSON library. Plain values are numbers, texts,
// booleans, lists and records. Anything else raises a TypeError, and so does data that is nested too deeply or contains
// itself.
nlohmann::ordered_json toJsonTree(const Value& value);
Value fromJsonTree(const nlohmann::ordered_json& tree);
