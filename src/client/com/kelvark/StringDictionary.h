#pragma once

#include "runtime/Runtime.h"

// Stores the fields of a script's object by name. Any name can be read and written as if it were a member.
class StringDictionary : public Object {
    CLASS()
public:
    void setValue(Text key, Value value) { values->set(key, std::move(value)); }

    Value getReflectedProperty(Text name) override
    {
        if (auto* value = values->find(name))
            return *value;
        return Object::hasReflectedProperty(name) ? Object::getReflectedProperty(name) : Value();
    }
    void setReflectedProperty(Text name, Value value) override { setValue(name, std::move(value)); }
    bool hasReflectedProperty(Text name) override { return values->has(name) || Object::hasReflectedProperty(name); }

    UNLISTED const Ref<Record> values = make<Record>();
};
