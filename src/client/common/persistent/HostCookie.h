#pragma once

#include "runtime/Runtime.h"

class LocalStore;

// Stores small values under names on the device, such as the last player, the volume, or when a popup was shown. Each
// write is saved at once. Errors are logged, never thrown.
class HostCookie : public Object {
    CLASS()
public:
    // `cookieId` and `domain` name the store. Objects with the same names share their values.
    explicit HostCookie(Text cookieId, Text domain = "/") : _cookieId(std::move(cookieId)), _path(std::move(domain)) {}

    PROPERTY const Text& cookieId() const { return _cookieId; }

    void write(Text key, Value value);
    // Returns the value that is stored under this key, or the default if it is missing or null.
    Value read(Text key, Value defaultValue = nullptr);
    bool hasValue(Text key);
    // Closes the file. It is opened again when it is needed.
    void close();
    void reset();

private:
    Ref<LocalStore> store();

    Text _cookieId;
    Text _path;
    Ref<LocalStore> _store;
};
