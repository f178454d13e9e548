#pragma once

#include "starpak/definition/starscript/vm/SvmFunctionClosure.h"

// An object of a script class, or what holds the static members of one. If the class extends one of the program's, the
// program sees the object's native part, and both hold each other.
class SvmClassInstance final : public Object, public virtual IAssociative, public virtual ScriptObject {
    CLASS()
public:
    // Gives the object itself.
    Ref<SvmClassInstance> init(Ref<SvmClass> svmClass, bool staticThing = false);

    PROPERTY const Ref<SvmClass>& svmClass() const { return _svmClass; }
    PROPERTY int instanceId() const { return _instanceId; }
    PROPERTY Ref<ISvmNativeSuperClass> nativeBridge() const { return _nativeBridge; }
    PROPERTY void setNativeBridge(Ref<ISvmNativeSuperClass> part) override { _nativeBridge = std::move(part); }
    // What the program is handed for the object.
    Ref<Object> getNativeSuperClassOrInstance()
    {
        return _nativeBridge ? Ref(_nativeBridge.object()) : Ref<Object>(this);
    }
    // The script's object behind a value, if its own class names the interface.
    static Ref<SvmClassInstance> getSvmInstanceIfInstanceOf(Value object, Ref<Object> clazz);

    // ---- Members by name ----
    Value getAssociationValue(Ref<FunctionInvocationContext> context, Text name) override;
    bool setAssociationValue(Ref<FunctionInvocationContext> context, Text name, Value value) override;
    Value getFieldValue(Text name);
    bool hasFunction(Text name) { return _svmClass->hasFunction(name); }
    Value getReflectedProperty(Text name) override;
    void setReflectedProperty(Text name, Value value) override;
    bool hasReflectedProperty(Text name) override;

    // ---- After "super" ----
    Value getSuperVariable(Ref<FunctionInvocationContext> context, Text name);
    void setSuperVariable(Ref<FunctionInvocationContext> context, Text name, Value value);
    void invokeSuperCtor(Ref<FunctionInvocationContext> context, Ref<Array> parameters);

    // ---- Called by the program ----
    UNLISTED Value invokeOverridingFunction(const Text& name, Values parameters) override;
    UNLISTED Value invokeOverridingGetter(const Text& name) override;
    UNLISTED bool invokeOverridingSetter(const Text& name, const Value& value) override;
    // An error when the class has no such function. Its result is not passed on.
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
    // What was found for the name before; null when it was looked up for another class.
    UNLISTED const SvmClass::Named* known(const NameCache::OfObject& cache) const
    {
        return cache.key == _svmClass.get()->memberKey() * 2 + _isStaticThing ? cache.named : nullptr;
    }
    // The number or the like in a known field; null for all else.
    UNLISTED Value* plainField(const NameCache::OfObject& cache)
    {
        auto* named = known(cache);
        if (!named || size_t(named->plainPlace) >= _values.size())
            return nullptr;
        Value& value = _values[size_t(named->plainPlace)];
        return value.kind() < Value::Kind::Text ? &value : nullptr;
    }
    // The value of what is just a field; null for all else.
    UNLISTED const Value* fieldValue(const Text& name, NameCache::OfObject& cache) const
    {
        auto& named = this->named(name, cache);
        if (size_t(named.plainPlace) >= _values.size())
            return nullptr;
        const Value& value = _values[size_t(named.plainPlace)];
        return value.isUnknownMember() ? nullptr : &value;
    }
    // Where the value can be stored as it is; null when it can't.
    UNLISTED Value* fieldFor(const Text& name, NameCache::OfObject& cache, const Value& value)
    {
        auto& named = this->named(name, cache);
        if (named.setter || !named.field || size_t(named.place) >= _values.size())
            return nullptr;
        return named.field.get()->fieldType.get()->holds(value) ? &_values[size_t(named.place)] : nullptr;
    }
    // The context is that of the script which asks, or null.
    UNLISTED Value member(FunctionInvocationContext* context, const Text& name, NameCache& cache);
    UNLISTED bool setMember(FunctionInvocationContext* context, const Text& name, NameCache& cache, const Value& value);
    UNLISTED Value callMember(FunctionInvocationContext* context, const Text& name, NameCache& cache, Values arguments);
    UNLISTED Value callSuper(FunctionInvocationContext& context, const Text& name, Values arguments);
    UNLISTED void callSuperConstructor(FunctionInvocationContext& context, Values arguments);
    // Gives the fields that have no value yet their first one.
    UNLISTED void populate(bool onlyMissing);

private:
    static inline int lastInstanceId = 0;

    // Unknown member when the object itself has none of the name.
    Value ownMember(const SvmClass::Named& named);
    bool setOwnMember(const SvmClass::Named& named, const Value& value);
    // The static part that scripts of that context reach without naming a class.
    SvmClassInstance& staticsFor(FunctionInvocationContext* context);
    Value valueAt(int place) const;
    void setValueAt(int place, Value value);
    // Stack traces are put together by its name.
    [[gnu::noinline]] Value invokeFromSuperClassProxy(const Ref<SvmFunction>& function, Values parameters);

    Ref<SvmClass> _svmClass;
    Ref<ISvmNativeSuperClass> _nativeBridge;
    std::vector<Value> _values;
    bool _isStaticThing = false;
    int _instanceId = 0;
};
