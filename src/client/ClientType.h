#pragma once

#include "runtime/Runtime.h"

// Of the two designs of every screen the one for browsers and desktops, or the one for phones.
class ClientType : public Enum {
    CLASS()
public:
    static Constant<ClientType> Web, Mobile;

    static Ref<ClientType> from(Text name) { return constantNamed<ClientType>(name); }
    static Ref<List<Ref<ClientType>>> all() { return constantsOf<ClientType>(); }
};
