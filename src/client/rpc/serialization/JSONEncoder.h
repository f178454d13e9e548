#pragma once

#include "runtime/Runtime.h"

// Writes JSON without any white space, the newest key of an object first. What is neither a plain value, a
// JSONObject nor a JSONArray becomes null.
class JSONEncoder : public Object {
    CLASS()
public:
    void encode(const Value& value);
    const Text& getString() const { return _string; }

private:
    Text _string;
};
