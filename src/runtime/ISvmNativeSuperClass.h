#pragma once

#include "runtime/Class.h"

class ISvmNativeSuperClass;

// An object of a script, whose class extends a class of the program. These functions call or access a member that the
// script overrides. If it doesn't override the member, they return Value::unknownMember(), or false for a setter.
class ScriptObject : public Interface {
    INTERFACE()
    virtual Value invokeOverridingFunction(const Text& name, Values parameters) = 0;
    virtual Value invokeOverridingGetter(const Text& name) = 0;
    virtual bool invokeOverridingSetter(const Text& name, const Value& value) = 0;
    virtual void setNativeBridge(Ref<ISvmNativeSuperClass> nativePart) = 0;
};

// If the class of a script extends a class of the program, each of its objects has a native part, which implements this
// interface. For each class marked "scriptable", the build writes a subclass named C_SvmSuperClassProxy for these
// parts. Its virtual functions first ask the script's object. The original function can be called by the name
// "__svm_super_proxy__" + its own name. The odd names here can't collide with those of functions in the classes.
class ISvmNativeSuperClass : public Interface {
    INTERFACE()
    void ___$_setNativeSuperClassInstance(Ref<ScriptObject> svmClassInstance)
    {
        _overrider = std::move(svmClassInstance);
        _overrider->setNativeBridge(this);
    }
    const Ref<ScriptObject>& ___$_getNativeSuperClassInstance() const { return _overrider; }

    // These functions read and write the members of the class that the script extends, even if that class overrides
    // getReflectedProperty() or setReflectedProperty().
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
    // Returns the function with this name in the class that the script extends, or null if there is none.
    const Member* operation(const Text& name) const
    {
        auto* member = nativeClass().find(name);
        return member && member->caller ? member : nullptr;
    }
    // These functions return the program's own version of a member, even if the script overrides it.
    Value ___$_getSuperMember(const Text& name) const { return superMember(name).get(*object()); }
    const Member& superMember(const Text& name) const
    {
        // Members that scripts can't override, such as fields, have no second name.
        auto* original = object()->classOf().find("__svm_super_proxy__" + name);
        return original ? *original : nativeClass().member(name);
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

    // Called instead of an abstract function that the script hasn't overridden.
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
