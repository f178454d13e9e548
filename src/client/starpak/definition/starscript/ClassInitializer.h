#pragma once

#include "runtime/Runtime.h"

// Creates objects of a class, which can belong to the application or to a script.
class ClassInitializer : public Object {
    CLASS()
public:
    explicit ClassInitializer(Ref<Object> clazz);

    Ref<Object> newInstance() const;
    // Returns the qualified name of the class.
    Text getFqdn() const { return _fqdn; }

private:
    Ref<Object> _class;
    Text _fqdn;
};
