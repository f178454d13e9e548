#pragma once

#include "runtime/Runtime.h"

// Makes objects of one class, for registries that need not know whether it is the program's or a script's.
class ClassInitializer : public Object {
    CLASS()
public:
    explicit ClassInitializer(Ref<Object> clazz);

    Ref<Object> newInstance() const;
    // What registries know the class by.
    Text getFqdn() const { return _fqdn; }

private:
    Ref<Object> _class;
    Text _fqdn;
};
