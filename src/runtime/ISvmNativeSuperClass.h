#pragma once

#include "runtime/Class.h"

class ISvmNativeSuperClass;

// A script's object whose class extends one of the program's. An answer of Value::unknownMember(), or
// false for a setter, says that the script does not override.
class ScriptObject : public Interface {
    INTERFACE()
    virtual Value invokeOverridingFunction(const Text& name, Values parameters) = 0;
    virtual Value invokeOverridingGetter(const Text& name) = 0;
    virtual bool invokeOverridingSetter(const Text& name, const Value& value) = 0;
    virtual void setNativeBridge(Ref<ISvmNativeSuperClass> nativePart) = 0;
};

// The program's half of such an object. For each class marked "scriptable" the build writes a subclass
// named C_SvmSuperClassProxy: every virtual operation asks the bound script object first, and can be
// called past it by the name "__svm_super_proxy__" and its own. The odd names keep out of the way of
// whatever the classes call their own operations.
class ISvmNativeSuperClass : public Interface {
    INTERFACE()
    void ___$_setNativeSuperClassInstance(Ref<ScriptObject> svmClassInstance)
    {
        _overrider = std::move(svmClassInstance);
        _overrider->setNativeBridge(this);
    }
    const Ref<ScriptObject>& ___$_getNativeSuperClassInstance() const { return _overrider; }

    // Members of the class that the script extends, past any override of the accessors by name.
    Value ___$_getMember(const Text& name) const
    {
        auto* member = nativeClass().find(name);
        return member && member->reader ? member->reader(*member, object()) : Value::unknownMember();
    }
    bool ___$_setMember(const Text& name, const Value& value) const
    {
        auto* member = nativeClass().find(name);
        if (member)
            member->set(*object(), value);
        return member;
    }
    // Null when the name is none.
    const Member* operation(const Text& name) const
    {
        auto* member = nativeClass().find(name);
        return member && member->caller ? member : nullptr;
    }
    // What the program itself does under that name.
    Value ___$_getSuperMember(const Text& name) const { return superMember(name).get(*object()); }
    const Member& superMember(const Text& name) const
    {
        return object()->classOf().member("__svm_super_proxy__" + name);
    }

protected:
    const Class& nativeClass() const { return *object()->classOf().base(); }

    template <class R, class F, class... A> R overridden(const Text& name, F&& native, const A&... arguments) const
    {
        if (!_overrider)
            return native();
        const Value values[sizeof...(A) + 1] = {Value(arguments)...};
        return answer<R>(_overrider->invokeOverridingFunction(name, {values, sizeof...(A)}), native);
    }
    template <class R, class F> R overriddenGetter(const Text& name, F&& native) const
    {
        return _overrider ? answer<R>(_overrider->invokeOverridingGetter(name), native) : native();
    }
    template <class F, class A> void overriddenSetter(const Text& name, F&& native, const A& value) const
    {
        if (!_overrider || !_overrider->invokeOverridingSetter(name, value))
            native();
    }

    // In place of an operation that the class leaves to its subclasses.
    template <class R, class... A> [[noreturn]] static R raiseNotOverridden(const char* name, const A&...)
    {
        throw Error(Text("the script must override ") + name);
    }

    Ref<ScriptObject> _overrider;

private:
    template <class R, class F> static R answer(const Value& result, F&& native)
    {
        if (result.isUnknownMember())
            return native();
        if constexpr (!std::is_void_v<R>)
            return result.to<std::remove_cvref_t<R>>();
    }
};
