#pragma once

#include "runtime/Runtime.h"

// Who uses the packages that several screens share, the logos of the rooms above all. A package leaves the memory with
// its last user.
class RaraPaksGC : public Object {
    CLASS()
public:
    // Adding a user twice, or removing one who is none, changes nothing.
    static void add(Text pakName, Ref<Object> user);
    static void remove(Text pakName, Ref<Object> user);
    static bool isInUse(Text pakName) { return _users && _users->has(pakName); }

private:
    using Users = List<Ref<Object>>;
    static void forget() { _users = nullptr; }

    static inline Ref<Map<Text, Ref<Users>>> _users;
};
