#pragma once

#include "runtime/Class.h"

// A script's object whose class extends one of the program's. An answer of Value::unknownMember(), or
// false for a setter, says that the script does not override.
class ScriptObject : public Interface {
    INTERFACE()
    virtual Value invokeOverridingFunction(const Text& name, Values arguments) = 0;
    virtual Value invokeOverridingGetter(const Text& name) = 0;
    virtual bool invokeOverridingSetter(const Text& name, const Value& value) = 0;
    // Whether the script's class names the interface, "com.orvanta.client.common.gui.Destroyable".
    virtual bool implements(const Text& interface) = 0;
};

// The program's half of such an object. For each class marked "scriptable" the build writes a subclass
// named C_SvmSuperClassProxy: every virtual operation asks the bound script object first, and can be
// called past it by the name "__svm_super_proxy__" and its own.
class NativePart : public Interface {
    INTERFACE()
    void bind(Ref<ScriptObject> script) { _script = std::move(script); }
    Ref<ScriptObject> scriptObject() const { return _script; }

protected:
    template <class R, class F, class... A> R overridden(const Text& name, F&& native, const A&... arguments) const
    {
        if (!_script)
            return native();
        const Value values[sizeof...(A) + 1] = {Value(arguments)...};
        return answer<R>(_script->invokeOverridingFunction(name, {values, sizeof...(A)}), native);
    }
    template <class R, class F> R overriddenGetter(const Text& name, F&& native) const
    {
        return _script ? answer<R>(_script->invokeOverridingGetter(name), native) : native();
    }
    template <class F, class A> void overriddenSetter(const Text& name, F&& native, const A& value) const
    {
        if (!_script || !_script->invokeOverridingSetter(name, value))
            native();
    }

    Ref<ScriptObject> _script;

private:
    template <class R, class F> static R answer(const Value& result, F&& native)
    {
        if (result.isUnknownMember())
            return native();
        if constexpr (!std::is_void_v<R>)
            return result.to<std::remove_cvref_t<R>>();
    }
};
