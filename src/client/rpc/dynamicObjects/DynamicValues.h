#pragma once

#include "rpc/dynamicObjects/IValueHolder.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

// Requests and responses consist of objects (wire objects). Each of the classes below wraps one kind of plain value in
// such an object.

class DynamicBoolean : public BaseOrvixRPCObject, public virtual IValueHolder {
    CLASS()
public:
    explicit DynamicBoolean(bool value = false) : value(value) {}
    Value getValue() override { return value; }

    WIRE bool value;
};

class DynamicInteger : public BaseOrvixRPCObject, public virtual IValueHolder {
    CLASS()
public:
    explicit DynamicInteger(int value = 0) : value(value) {}
    Value getValue() override { return value; }

    WIRE int value;
};

class DynamicNumber : public BaseOrvixRPCObject, public virtual IValueHolder {
    CLASS()
public:
    explicit DynamicNumber(double value = 0) : value(value) {}
    Value getValue() override { return value; }

    WIRE double value;
};

class DynamicString : public BaseOrvixRPCObject, public virtual IValueHolder {
    CLASS()
public:
    explicit DynamicString(Text value = nullptr) : value(std::move(value)) {}
    Value getValue() override { return value; }

    WIRE Text value;
};

class DynamicNull : public BaseOrvixRPCObject, public virtual IValueHolder {
    CLASS()
public:
    static Ref<DynamicNull> getInstance();
    Value getValue() override { return nullptr; }
    PROPERTY Value value() { return nullptr; }
};

class DynamicList : public BaseOrvixRPCObject, public virtual IValueHolder {
    CLASS()
public:
    explicit DynamicList(Value iterable = nullptr);

    PROPERTY Ref<Array> list();
    Value getValue() override { return list(); }

private:
    WIRE_AS("value") Ref<List<Ref<OrvixRPCObject>>> _elements;
    Ref<Array> _list;
};

class DynamicMap : public BaseOrvixRPCObject, public virtual IValueHolder {
    CLASS()
public:
    // Wraps the given map itself, not a copy.
    explicit DynamicMap(Ref<HashMap> map = nullptr) : _map(std::move(map)) {}

    PROPERTY Ref<HashMap> map() const { return _map; }
    Value getValue() override { return _map; }
    Ref<JSONObject> toJSONObject() override;
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

private:
    Ref<HashMap> _map;
};

// Contains an object of a request or response, so that it can be used where a plain value is expected.
class DynamicDtoObject : public BaseOrvixRPCObject, public virtual IValueHolder {
    CLASS()
public:
    Value getValue() override { return ValueHolderUtils::getValue(value); }

    WIRE_AS("dto") Ref<OrvixRPCObject> value;
};

// An object with any members, for the requests and responses of simple calls:
//
//     make<GenericData>()->add("sessionId", id)->add("score", score)
class GenericData : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit GenericData(Ref<Record> object = nullptr) : data(std::move(object)) {}

    Ref<GenericData> add(Text key, Value value);
    Ref<GenericData> put(Text key, Value value) { return add(key, value); }
    Ref<JSONObject> toJSONObject() override;

    PROPERTY_AS(object) WIRE Ref<Record> data;
};

// Wraps plain values, such as numbers, in objects that requests and responses can contain (wire objects).
class DynamicDtoUtils : public Object {
    CLASS()
public:
    // Wraps the value in an object that requests and responses can contain, such as a DynamicMap. A value that is
    // already such an object is returned as it is.
    static Ref<OrvixRPCObject> toDynamicDTO(Value o);
};
