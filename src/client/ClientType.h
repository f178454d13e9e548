#pragma once

#include "runtime/Runtime.h"

// The two designs that exist of every screen: Web for browsers and desktops, Mobile for phones.
class ClientType : public Enum {
    CLASS()
public:
    static Constant<ClientType> Web, Mobile;

    static Ref<ClientType> from(Text name) { return constantNamed<ClientType>(name); }
    static Ref<List<Ref<ClientType>>> all();
};
