/*
 * Stores the field values of a script object, or of a class's static members, and resolves names
 * on it for reading, writing and calling. init() has to run first, because the lookups go through
 * the class it stores. A name is searched in the object's own class, then in the static members of
 * the class whose code is running, then in the native part; Value::unknownMember() or false sends
 * the search on to the next step. Lookups after "super" start from the running code's class
 * instead. The application enters through the functions at the end.
 */
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

#include "OrvixEnvironment.h"
#include "starpak/definition/starscript/vm/SvmError.h"
#include "starpak/definition/starscript/vm/ValueMembers.h"

Ref<SvmClassInstance> SvmClassInstance::init(Ref<SvmClass> svmClass, bool staticThing)
{
    _svmClass = svmClass;
    _isStaticThing = staticThing;
    // In local development, a class can be reloaded while its objects exist. The listener then
    // fills fields that have no value yet and keeps the others. Its weak reference doesn't keep
    // the object alive.
    if (OrvixEnvironment::current == OrvixEnvironment::LocalDev)
        svmClass->onReloaded->addEventListener(
            "reloaded", {svmClass, [weak = Weak<SvmClassInstance>(this)](Ref<Event>) {
                             if (auto object = weak.get())
                                 object->populate(true);
                         }});
    // The id is set before populate(), since computing initial values already receives this
    // object.
    _instanceId = lastInstanceId++;
    populate(false);
    return this;
}

void SvmClassInstance::populate(bool onlyMissing)
{
    auto& places = _svmClass->fieldPlaces(_isStaticThing);
    _values.reserve(places.places.size());
    // This loop uses indexes because an initial value can change the list of fields.
    for (size_t i = 0; i < places.fields.size(); ++i) {
        // Copies the entry instead of referring to it, because computing the value can change the
        // list and move its elements.
        auto [field, place] = places.fields[i];
        // Skipping a field that has a value also skips computing its initial value, so side
        // effects of that computation don't repeat.
        if (!onlyMissing || valueAt(place).isUnknownMember())
            setValueAt(place, field->fieldType->castValue(field->computeInitialValue(this)));
    }
}

Value SvmClassInstance::valueAt(int place) const
{
    // A negative place and one past the end both read as missing, so callers can pass the place of
    // a name that has no field.
    return place >= 0 && size_t(place) < _values.size() ? _values[size_t(place)] : Value::unknownMember();
}

void SvmClassInstance::setValueAt(int place, Value value)
{
    // Fields can be stored out of order. With 2 values and place 4, the list grows to 5, and
    // places 2 and 3 read as missing until they are set.
    if (size_t(place) >= _values.size())
        _values.resize(size_t(place) + 1, Value::unknownMember());
    _values[size_t(place)] = std::move(value);
}

Ref<SvmClassInstance> SvmClassInstance::getSvmInstanceIfInstanceOf(Value object, Ref<Object> clazz)
{
    auto any = object.toObject();
    // The cast is unchecked, so scriptObject() must return either null or an SvmClassInstance.
    auto* script = any ? static_cast<SvmClassInstance*>(any->scriptObject()) : nullptr;
    return script && script->_svmClass->isImplementing(clazz) ? script : nullptr;
}

Text SvmClassInstance::toString() const { return "[ScriptObject " + _svmClass->className + " " + _instanceId + "]"; }

// ---- Members by name ----

Value SvmClassInstance::ownMember(const SvmClass::Named& named)
{
    // A getter wins over a function, and both win over a stored value. callMember() tests for
    // getters in the same order.
    if (named.getter)
        return named.getter->invoke(this, nullptr, {});
    // Binds the function to this object. Each read creates a new closure, which is why
    // callMember() calls functions directly.
    if (named.function)
        return make<SvmFunctionClosure>(named.function, this);
    return valueAt(named.place);
}

// Returns the class that contains the running code. The initial values of fields are not part of a function, so the
// class of the object is used for them.
static SvmClass& classAsking(FunctionInvocationContext* context, const SvmClassInstance& object)
{
    // The two classes differ for inherited code: when a method written in B runs on an object of
    // its subclass C, this gives B.
    SvmClass* written = context ? context->classOfCode() : nullptr;
    return written ? *written : *object.svmClass();
}

SvmClassInstance& SvmClassInstance::staticsFor(FunctionInvocationContext* context)
{
    SvmClass& of = classAsking(context, *this);
    of.loadStaticMembers();
    return *of.staticThing();
}

Value SvmClassInstance::member(FunctionInvocationContext* context, const Text& name, NameCache& cache)
{
    // The cache has separate parts for the object and the statics, as these lookups can concern
    // different classes.
    Value value = ownMember(named(name, cache.member));
    if (!value.isUnknownMember() || _isStaticThing)
        return value;
    auto& statics = staticsFor(context);
    value = statics.ownMember(statics.named(name, cache.staticMember));
    if (!value.isUnknownMember() || !_nativeBridge)
        return value;
    YoungObjects::Stay stay;
    return _nativeBridge->___$_getMember(name);
}

bool SvmClassInstance::setOwnMember(const SvmClass::Named& named, const Value& value)
{
    if (named.setter) {
        named.setter->invoke(this, nullptr, {&value, 1});
        return true;
    }
    if (!named.field)
        return false;
    // Converts the value to the field's declared type, so a stored value can differ from the
    // assigned one.
    setValueAt(named.place, named.field->fieldType->castValue(value));
    return true;
}

bool SvmClassInstance::setMember(
    FunctionInvocationContext* context, const Text& name, NameCache& cache, const Value& value)
{
    if (setOwnMember(named(name, cache.member), value))
        return true;
    if (_isStaticThing)
        return false;
    auto& statics = staticsFor(context);
    if (statics.setOwnMember(statics.named(name, cache.staticMember), value))
        return true;
    YoungObjects::Stay stay;
    return _nativeBridge && _nativeBridge->___$_setMember(name, value);
}

Value SvmClassInstance::callMember(
    FunctionInvocationContext* context, const Text& name, NameCache& cache, Values arguments)
{
    auto& own = named(name, cache.member);
    if (own.function && !own.getter)
        return own.function->invoke(this, nullptr, arguments);
    // A getter or a filled field of the object hides statics and native methods with the same
    // name. Its value is then read and called at the end.
    const bool isOwn = own.getter || !valueAt(own.place).isUnknownMember();
    if (!isOwn && !_isStaticThing) {
        auto& statics = staticsFor(context);
        auto& shared = statics.named(name, cache.staticMember);
        if (shared.function && !shared.getter)
            return shared.function->invoke(&statics, nullptr, arguments);
        // The native method is called directly only if the statics have neither a getter nor a
        // field with this name.
        if (!shared.getter && shared.place < 0 && _nativeBridge) {
            if (auto* operation = _nativeBridge->operation(name)) {
                YoungObjects::Stay stay;
                return operation->call(_nativeBridge.object(), arguments);
            }
        }
    }
    Value function = member(context, name, cache);
    // An unknown member is returned rather than called, so the caller can tell that nothing was
    // found.
    return function.isUnknownMember() ? function : ValueMembers::callFunction(function, arguments, name);
}

Value SvmClassInstance::getAssociationValue(Ref<FunctionInvocationContext> context, Text name)
{
    ScriptEntry entry;
    NameCache cache;
    return member(context.get(), name, cache);
}

bool SvmClassInstance::setAssociationValue(Ref<FunctionInvocationContext> context, Text name, Value value)
{
    ScriptEntry entry;
    NameCache cache;
    return setMember(context.get(), name, cache, value);
}

// Reads storage only: getters don't run, and statics and the native part aren't searched.
Value SvmClassInstance::getFieldValue(Text name) { return valueAt(named(name).place); }

Value SvmClassInstance::getReflectedProperty(Text name)
{
    // Without a context, statics are those of the object's own class.
    Value value = getAssociationValue(nullptr, name);
    return value.isUnknownMember() ? Object::getReflectedProperty(name) : value;
}

void SvmClassInstance::setReflectedProperty(Text name, Value value)
{
    if (!setAssociationValue(nullptr, name, value))
        Object::setReflectedProperty(name, value);
}

bool SvmClassInstance::hasReflectedProperty(Text name)
{
    return named(name).isMember() || _svmClass->named(name, SvmClass::Side::Static).isMember()
        || (_nativeBridge ? bool(_nativeBridge.object()->classOf().find(name)) : Object::hasReflectedProperty(name));
}

// ---- After "super" ----

Value SvmClassInstance::getSuperVariable(Ref<FunctionInvocationContext> context, Text name)
{
    // Starting from the object's class would be wrong for inherited code: with C extending B,
    // "super" in a method of B has to look above B, not above C.
    auto& named = classAsking(context.get(), *this).named(name, SvmClass::Side::Super);
    if (named.getter)
        return named.getter->invoke(this, nullptr, {});
    if (named.function)
        return make<SvmFunctionClosure>(named.function, this);
    Value value = getFieldValue(name);
    if (!value.isUnknownMember())
        return value;
    if (!_nativeBridge)
        throw Error("Cannot fetch super class variable " + name + " in: " + _svmClass->className, 1069);
    YoungObjects::Stay stay;
    return _nativeBridge->___$_getSuperMember(name);
}

Value SvmClassInstance::callSuper(FunctionInvocationContext& context, const Text& name, Values arguments)
{
    auto& named = classAsking(&context, *this).named(name, SvmClass::Side::Super);
    if (named.function && !named.getter)
        return named.function->invoke(this, nullptr, arguments);
    // A field that has a value takes precedence over the native method.
    if (_nativeBridge && !named.getter && valueAt(this->named(name).place).isUnknownMember()) {
        auto& twin = _nativeBridge->superMember(name);
        if (twin.caller) {
            YoungObjects::Stay stay;
            return twin.call(_nativeBridge.object(), arguments);
        }
    }
    return ValueMembers::callFunction(getSuperVariable(&context, name), arguments, "super." + name);
}

void SvmClassInstance::setSuperVariable(Ref<FunctionInvocationContext> context, Text name, Value value)
{
    auto& named = classAsking(context.get(), *this).named(name, SvmClass::Side::Super);
    if (named.setter) {
        named.setter->invoke(this, nullptr, {&value, 1});
        return;
    }
    // An object has one storage place for the field, so "super.x = 1" changes the same value that
    // "x" reads.
    int place = this->named(name).place;
    if (!valueAt(place).isUnknownMember())
        return setValueAt(place, value);
    if (!_nativeBridge)
        throw Error("Cannot set super class variable " + name + " in: " + _svmClass->className, 1056);
    YoungObjects::Stay stay;
    _nativeBridge->superMember(name).set(*_nativeBridge.object(), value);
}

void SvmClassInstance::invokeSuperCtor(Ref<FunctionInvocationContext> context, Ref<Array> parameters)
{
    ScriptEntry entry;
    callSuperConstructor(*context, parameters ? Values(parameters->items()) : Values());
}

void SvmClassInstance::callSuperConstructor(FunctionInvocationContext& context, Values arguments)
{
    // A constructor is the function named after its class, so this looks for the superclass's
    // simple name among the inherited functions. A null name means there is no superclass to
    // search for.
    auto constructorAbove = [](SvmClass& in) {
        Text name = in.superClassSimpleName();
        return name.isNull() ? nullptr : in.getSuperPureFunctionByName(name);
    };
    SvmClass& written = classAsking(&context, *this);
    auto constructor = constructorAbove(written);
    // Superclasses without a constructor are passed over. If C extends B, B extends A, and only A
    // has one, the search from C finds nothing for B, then finds A's when it reaches B.
    for (auto& next : written.superClasses())
        if (!constructor)
            constructor = constructorAbove(*next);
    if (!constructor)
        return;
    // The constructor's code can use static members of its class, so they are loaded before it
    // runs.
    constructor->svmClass()->loadStaticMembers();
    constructor->invoke(this, nullptr, arguments);
}

// ---- Called by the program ----

Value SvmClassInstance::invokeFromSuperClassProxy(const Ref<SvmFunction>& function, Values parameters)
{
    return SvmError::guard(
        SvmStackFrameType::SuperClassProxy, [&] { return function->invoke(this, nullptr, parameters); });
}

Value SvmClassInstance::invokeOverridingFunction(const Text& name, Values parameters)
{
    auto& function = named(name).function;
    // An unknown member tells the caller that the script has no override.
    return function ? invokeFromSuperClassProxy(function, parameters) : Value::unknownMember();
}

Value SvmClassInstance::invokeOverridingGetter(const Text& name)
{
    auto& getter = named(name).getter;
    return getter ? invokeFromSuperClassProxy(getter, {}) : Value::unknownMember();
}

bool SvmClassInstance::invokeOverridingSetter(const Text& name, const Value& value)
{
    // Keeps its own copy, because the result is still needed after the setter's script has run.
    auto setter = named(name).setter;
    if (setter)
        invokeFromSuperClassProxy(setter, {&value, 1});
    return bool(setter);
}

void SvmClassInstance::invokeFunctionFromNative(Text name, Ref<Array> arguments)
{
    ScriptEntry entry;
    // Only functions of the script class count here: a field that holds a function, or a native
    // method, leads to the error.
    auto function = named(name).function;
    if (!function)
        throw Error("Script class " + _svmClass->linkageName() + " has no function '" + name + "'", 1069);
    function->invoke(this, nullptr, arguments ? Values(arguments->items()) : Values());
}
