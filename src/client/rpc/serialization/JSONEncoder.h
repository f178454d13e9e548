#pragma once

#include "runtime/Runtime.h"

// Writes JSON without any white space. The newest key of an object comes first. Objects other than JSONObject and
// JSONArray become null.
class JSONEncoder : public Object {
    CLASS()
public:
    void encode(const Value& value);
    const Text& getString() const { return _string; }

private:
    Text _string;
};
