#pragma once

#include "runtime/Runtime.h"

class LocalStore;

// Small facts that outlive the process, under names: the last player, the volume, when a popup was shown.
// Each write is on the disk at once. Nothing here fails: what goes wrong is logged.
class HostCookie : public Object {
    CLASS()
public:
    // Two of the same id and path share what is stored.
    explicit HostCookie(Text cookieId, Text domain = "/") : _cookieId(std::move(cookieId)), _path(std::move(domain)) {}

    PROPERTY const Text& cookieId() const { return _cookieId; }

    void write(Text key, Value value);
    // A null counts as absent.
    Value read(Text key, Value defaultValue = nullptr);
    bool hasValue(Text key);
    // The next use opens it again.
    void close();
    void reset();

private:
    Ref<LocalStore> store();

    Text _cookieId;
    Text _path;
    Ref<LocalStore> _store;
};
