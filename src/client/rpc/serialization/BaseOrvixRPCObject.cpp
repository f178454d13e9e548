/*
 * Reads and writes wire objects through the marks on their fields. On the first use of a class,
 * fieldsOf collects its marked fields, and fromJSONObject and toJSONObject then go through that
 * list. For reading, valueFor picks a conversion by the field's type, and is called again for what
 * lists and maps contain. For writing, memberOf converts single values and calls toJSONObject on
 * wire objects. The appendix is written along with the fields, but fromJSONObject doesn't read it:
 * that takes a separate call of __parseAppendix.
 */
#include "rpc/serialization/BaseOrvixRPCObject.h"

#include "common/utils/HashMap.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "rpc/serialization/JSONNesting.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"

// ---- The marked fields of a class, those of its base class first ----

struct WireField {
    Text key;
    const Member* member;
};

struct WireFields {
    std::vector<WireField> received, sent;
    // Whether objects of the class can be read from JSON. Requests can't, and neither can classes that need a script
    // for it.
    bool readable = false;
};

// Works from the base class down, which gives the order of the fields and lets readable carry
// over. A class with a received field is readable. Without one, it is readable only if nothing is
// sent: a response without fields qualifies, a request with only SENT fields doesn't.
static void collectFields(const Class& of, WireFields& fields)
{
    if (of.base())
        collectFields(*of.base(), fields);
    for (auto& member : of.members()) {
        bool both = member.mark == "WIRE";
        if (both || member.mark == "RECEIVED")
            fields.received.push_back({member.argument, &member});
        if (both || member.mark == "SENT")
            fields.sent.push_back({member.argument, &member});
    }
    bool ownClass = &of != &BaseOrvixRPCObject::record() && of.isA(BaseOrvixRPCObject::record())
        && !of.isA(ISvmNativeSuperClass::record());
    fields.readable = !fields.received.empty() || ((fields.readable || ownClass) && fields.sent.empty());
}

// Entries are never removed, and an unordered_map doesn't move them when it grows, so the returned
// reference stays valid.
static const WireFields& fieldsOf(const Class& of)
{
    static auto& known = *new std::unordered_map<const Class*, WireFields>;
    auto at = known.find(&of);
    if (at != known.end())
        return at->second;
    WireFields fields;
    collectFields(of, fields);
    return known[&of] = fields;
}

// ---- Reading ----

static Value valueFor(const Type& type, const Value& json);

static Value listFor(const Type& type, const Ref<JSONArray>& array)
{
    Ref elements = static_cast<ListBase*>(type.make().get());
    bool constants = type.element->record && type.element->record().isA(Enum::record());
    // The repository fills lists of wire objects and of untyped values as a whole. Enumerations
    // are objects too, but arrive as names, so they go through valueFor one by one, as numbers and
    // nested lists do: [[1, 2], [3]] leads to another listFor for each inner array.
    if ((type.element->kind == Type::Kind::Object && !constants) || type.element->kind == Type::Kind::Any)
        return OrvixRPCObjectRepository::fromJSONArray(elements, array);
    for (int i = 0; i < array->getLength(); ++i)
        elements->setValueAt(i, valueFor(*type.element, array->itemAt(i)));
    return elements;
}

static Value mapFor(const Type& type, const Ref<JSONObject>& object)
{
    auto map = type.make();
    for (auto* node = object->head(); node; node = node->next)
        static_cast<MapBase*>(map.get())->setValueOf(node->key, valueFor(*type.element, node->value));
    return map;
}

static Value objectFor(const Type& type, const Value& json)
{
    if (type.record && type.record().isA(Enum::record())) {
        // A name without a constant, or a value that isn't text, gives null instead of an error.
        for (auto constant : type.record().constants())
            if (auto* candidate = static_cast<Enum*>(constant()); json.isText() && candidate->name() == json.toText())
                return Ref(candidate);
        return nullptr;
    }
    auto object = OrvixRPCObjectRepository::fromJSONObject(json.to<Ref<JSONObject>>());
    // The repository's placeholder for an unknown object becomes null here, so that the field
    // doesn't hold the placeholder.
    return object == OrvixRPCObjectRepository::UNKNOWN_RPC_OBJECT() ? nullptr : Value(object);
}

// Converts a JSON value so that a field of this type can hold it.
static Value valueFor(const Type& type, const Value& json)
{
    if (json.isNull())
        return nullptr;
    switch (type.kind) {
    case Type::Kind::List: return listFor(type, json.to<Ref<JSONArray>>());
    case Type::Kind::Map: return mapFor(type, json.to<Ref<JSONObject>>());
    case Type::Kind::Object: return objectFor(type, json);
    case Type::Kind::Any: return JSONObjectToNativeConverter::toPlainNativeValue(json);
    default: return json;
    }
}

Ref<OrvixRPCObject> BaseOrvixRPCObject::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // Looks at what the field holds now, not at its declared default, so it has to run before the
    // field is set. If the field holds NaN, null is skipped and NaN is accepted; if it holds 0,
    // null stores 0 and NaN is an error.
    auto outlastsNull = [this](const Member& member) {
        if (member.type->kind == Type::Kind::List || member.type->kind == Type::Kind::Map)
            return true;
        return member.type->kind == Type::Kind::Real && std::isnan(member.get(*this).toNumber());
    };
    auto& fields = fieldsOf(classOf());
    if (!fields.readable)
        throw Error("Not implemented - fromJSONObject (" + classOf().qualifiedName() + ")");
    // Fields are set one at a time, so when a value is refused, the fields before it have already
    // changed.
    for (auto& [key, member] : fields.received) {
        auto* value = jsonObject->find(key);
        if (!value || (value->isNull() && outlastsNull(*member)))
            continue;
        if (member->type->kind == Type::Kind::Real && !value->isNull()) {
            // If a field's default is NaN, which means "not set", the server may send NaN as well.
            double number = value->toNumber();
            if (std::isinf(number) || (std::isnan(number) && !outlastsNull(*member)))
                throw Error(classOf().qualifiedName() + ": \"" + key + "\" must be a number, not " + value->toText());
        }
        member->set(*this, valueFor(*member->type, *value));
    }
    return this;
}

// ---- Writing ----

static Value memberOf(const Value& value)
{
    // Lives until the value is converted, so it spans the nested calls that toJSONObject makes for
    // the object's own members.
    JSONNesting nesting;
    if (auto object = value.as<OrvixRPCObject>())
        return object->toJSONObject();
    if (auto constant = value.as<Enum>())
        return constant->name();
    if (value.isObject())
        throw Error("Can't automatically convert value to JSONArray member: " + value.toText());
    return value;
}

// DynamicMap and GenericData call this first and then add their own keys to the result.
Ref<JSONObject> BaseOrvixRPCObject::toJSONObject()
{
    auto json = make<JSONObject>();
    json->putString("$", getOrvixId());
    // The new DynamicMap has no appendix itself, so writing it doesn't lead back here.
    if (_appendix)
        json->putObject("appendix", make<DynamicMap>(_appendix)->toJSONObject());
    for (auto& [key, member] : fieldsOf(classOf()).sent) {
        Value value = member->get(*this);
        // A null list matches neither test and is written as null by the last branch, while an
        // empty list becomes an empty array.
        if (value.as<ListBase>())
            json->putArray(key, asJSONArray(value));
        else if (auto record = value.as<Record>())
            json->putObject(key, JSONObjectToNativeConverter::toJSON(record));
        else
            json->putAny(key, memberOf(value));
    }
    return json;
}

Ref<JSONObject> BaseOrvixRPCObject::asJSONObject(Ref<OrvixRPCObject> value)
{
    return value ? value->toJSONObject() : nullptr;
}

Ref<JSONArray> BaseOrvixRPCObject::asJSONArray(Value iterable)
{
    if (iterable.isNull())
        return nullptr;
    auto members = make<Array>();
    for (auto value : valuesIn(iterable))
        members->push(memberOf(value));
    return make<DefaultJSONArray>(members);
}

Text BaseOrvixRPCObject::getOrvixId() { return OrvixRPCObjectRepository::getOrvixId(this); }

// ---- The appendix ----

void BaseOrvixRPCObject::putAppendix(Text key, Value value)
{
    if (!_appendix)
        _appendix = make<HashMap>();
    _appendix->put(key, value);
}

void BaseOrvixRPCObject::__parseAppendix(Ref<JSONObject> jsonObject)
{
    static const Text key = "appendix";
    if (!jsonObject->find(key))
        return;
    auto received = Value(jsonObject->fromRPCType(key)).to<Ref<DynamicMap>>();
    if (!received)
        return;
    // Received values are added to those that the object already has. If it has none, the received
    // map itself is used, not a copy.
    if (_appendix)
        _appendix->putAll(received->map());
    else
        _appendix = received->map();
}

Value BaseOrvixRPCObject::getAppendixValue(Text key, Value defaultValue)
{
    return _appendix ? _appendix->getValue(key, defaultValue) : defaultValue;
}

Value BaseOrvixRPCObject::propertyOrAppendix(Ref<BaseOrvixRPCObject> object, Text propertyId, Value defaultValue)
{
    // A declared member wins even if it is null. Neither the appendix nor the default value is
    // consulted then.
    if (object->hasReflectedProperty(propertyId))
        return object->getReflectedProperty(propertyId);
    return object->getAppendixValue(propertyId, defaultValue);
}
