#pragma once

#include "runtime/Runtime.h"

// Keeps track of who uses the packages that several screens share, such as the logos of rooms. A package is unloaded
// when its last user is removed.
class RaraPaksGC : public Object {
    CLASS()
public:
    // Register and unregister an object that uses the package. Adding a user twice has no effect, and neither has
    // removing one that wasn't added.
    static void add(Text pakName, Ref<Object> user);
    static void remove(Text pakName, Ref<Object> user);
    static bool isInUse(Text pakName) { return _users && _users->has(pakName); }

private:
    using Users = List<Ref<Object>>;
    static void forget() { _users = nullptr; }

    static inline Ref<Map<Text, Ref<Users>>> _users;
};
