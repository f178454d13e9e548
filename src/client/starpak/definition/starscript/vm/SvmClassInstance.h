#pragma once

#include "starpak/definition/starscript/vm/SvmFunctionClosure.h"

// An object of a script class, or the static members of a class. If the class extends one of the application, the
// object has a native part, which the application uses. Both parts refer to each other.
class SvmClassInstance final : public Object, public virtual IAssociative, public virtual ScriptObject {
    CLASS()
public:
    // Sets up the object for its class, and returns the object itself.
    Ref<SvmClassInstance> init(Ref<SvmClass> svmClass, bool staticThing = false);

    PROPERTY const Ref<SvmClass>& svmClass() const { return _svmClass; }
    PROPERTY int instanceId() const { return _instanceId; }
    PROPERTY Ref<ISvmNativeSuperClass> nativeBridge() const { return _nativeBridge; }
    PROPERTY void setNativeBridge(Ref<ISvmNativeSuperClass> part) override { _nativeBridge = std::move(part); }
    // Returns the object that the application can use: the native part, if there is one.
    Ref<Object> getNativeSuperClassOrInstance()
    {
        return _nativeBridge ? Ref(_nativeBridge.object()) : Ref<Object>(this);
    }
    // Returns the script's object if its own class declares that it implements the interface. Otherwise returns null.
    static Ref<SvmClassInstance> getSvmInstanceIfInstanceOf(Value object, Ref<Object> clazz);

    // ---- Members by name ----
    Value getAssociationValue(Ref<FunctionInvocationContext> context, Text name) override;
    bool setAssociationValue(Ref<FunctionInvocationContext> context, Text name, Value value) override;
    Value getFieldValue(Text name);
    bool hasFunction(Text name) { return _svmClass->hasFunction(name); }
    Value getReflectedProperty(Text name) override;
    void setReflectedProperty(Text name, Value value) override;
    bool hasReflectedProperty(Text name) override;

    // ---- Members of the superclass ----
    Value getSuperVariable(Ref<FunctionInvocationContext> context, Text name);
    void setSuperVariable(Ref<FunctionInvocationContext> context, Text name, Value value);
    void invokeSuperCtor(Ref<FunctionInvocationContext> context, Ref<Array> parameters);

    // ---- Called by the program ----
    UNLISTED Value invokeOverridingFunction(const Text& name, Values parameters) override;
    UNLISTED Value invokeOverridingGetter(const Text& name) override;
    UNLISTED bool invokeOverridingSetter(const Text& name, const Value& value) override;
    // Calls the object's function with this name, and ignores its result. Throws an error if the class has no such
    // function.
    void invokeFunctionFromNative(Text name, Ref<Array> arguments = nullptr);
    Ref<Callable> getNativeFunctionProxy(Ref<SvmFunctionClosure> closure) { return closure->getNativeFunctionProxy(); }

    Text toString() const override;
    Object* scriptObject() const override { return const_cast<SvmClassInstance*>(this); }

    // ---- For the interpreter ----
    UNLISTED const SvmClass::Named& named(const Text& name) const
    {
        return _svmClass->named(name, SvmClass::sideOf(_isStaticThing));
    }
    UNLISTED const SvmClass::Named& named(const Text& name, NameCache::OfObject& cache) const
    {
        uint32_t key = _svmClass->memberKey() * 2 + _isStaticThing;
        if (cache.key != key) [[unlikely]]
            cache = {key, &named(name)};
        return *cache.named;
    }
    // Returns the members that were cached for a name, or null if the cache was filled for another class.
    UNLISTED const SvmClass::Named* known(const NameCache::OfObject& cache) const
    {
        return cache.key == _svmClass.get()->memberKey() * 2 + _isStaticThing ? cache.named : nullptr;
    }
    // Returns the field's value if the cache knows the field, and the value is a number or another simple one.
    // Otherwise returns null.
    UNLISTED Value* plainField(const NameCache::OfObject& cache)
    {
        auto* named = known(cache);
        if (!named || size_t(named->plainPlace) >= _values.size())
            return nullptr;
        Value& value = _values[size_t(named->plainPlace)];
        return value.kind() < Value::Kind::Text ? &value : nullptr;
    }
    // Returns the value of a field, or null if the name refers to anything else.
    UNLISTED const Value* fieldValue(const Text& name, NameCache::OfObject& cache) const
    {
        auto& named = this->named(name, cache);
        if (size_t(named.plainPlace) >= _values.size())
            return nullptr;
        const Value& value = _values[size_t(named.plainPlace)];
        return value.isUnknownMember() ? nullptr : &value;
    }
    // Returns the place where the object stores the field with this name, if the given value can be stored there
    // without conversion. Otherwise returns null.
    UNLISTED Value* fieldFor(const Text& name, NameCache::OfObject& cache, const Value& value)
    {
        auto& named = this->named(name, cache);
        if (named.setter || !named.field || size_t(named.place) >= _values.size())
            return nullptr;
        return named.field.get()->fieldType.get()->holds(value) ? &_values[size_t(named.place)] : nullptr;
    }
    // Returns the value of the object's member with this name. The functions below set and call members. `context` is
    // the call of the script that uses the member, or null.
    UNLISTED Value member(FunctionInvocationContext* context, const Text& name, NameCache& cache);
    UNLISTED bool setMember(FunctionInvocationContext* context, const Text& name, NameCache& cache, const Value& value);
    UNLISTED Value callMember(FunctionInvocationContext* context, const Text& name, NameCache& cache, Values arguments);
    UNLISTED Value callSuper(FunctionInvocationContext& context, const Text& name, Values arguments);
    UNLISTED void callSuperConstructor(FunctionInvocationContext& context, Values arguments);
    // Sets the initial values of all fields, or only of those that have no value.
    UNLISTED void populate(bool onlyMissing);

private:
    static inline int lastInstanceId = 0;

    // Returns the value of a member that the class declares itself, or Value::unknownMember() if there is none.
    // setOwnMember() sets such a member, and returns false if that isn't possible.
    Value ownMember(const SvmClass::Named& named);
    bool setOwnMember(const SvmClass::Named& named, const Value& value);
    // Returns the static members that the calling script can use without the name of a class.
    SvmClassInstance& staticsFor(FunctionInvocationContext* context);
    Value valueAt(int place) const;
    void setValueAt(int place, Value value);
    // Calls a script's function that overrides one of the application. Stack traces search for the name of this
    // function, so it must not be inlined.
    [[gnu::noinline]] Value invokeFromSuperClassProxy(const Ref<SvmFunction>& function, Values parameters);

    Ref<SvmClass> _svmClass;
    Ref<ISvmNativeSuperClass> _nativeBridge;
    std::vector<Value> _values;
    bool _isStaticThing = false;
    int _instanceId = 0;
};
