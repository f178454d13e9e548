#pragma once

#include "runtime/Runtime.h"

// Makes objects of one class, for registries that need not know whose class it is.
class ClassInitializer : public Object {
    CLASS()
public:
    explicit ClassInitializer(Ref<Object> clazz) : _class(Value(clazz).to<Ref<Class>>()) {}

    Ref<Object> newInstance() const { return _class->newInstance(); }
    // What registries know the class by.
    Text getFqdn() const { return _class->qualifiedName(); }
    static Text getFqdnOfInstance(Ref<Object> object) { return object->classOf().qualifiedName(); }

private:
    Ref<Class> _class;
};
