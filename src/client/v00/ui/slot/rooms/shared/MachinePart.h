#pragma once

#include "common/utils/AspectHooks.h"
#include "v00/ui/slot/rooms/shared/MachineSpec.h"

// Gives an object of a slot machine access to the machine's MachineSpec, and to the hooks with which scripts can
// replace the object's operations:
//
//     if (notifyAspect(machine.hook("initSounds")))
//         return;
class MachinePart {
public:
    // Connects the object `owner` with the machine's description. `kind` is the part of the owner's class name that all
    // machines share, such as "ReelsManager".
    MachinePart(const MachineSpec& spec, const char* kind, Object& owner) : _spec(spec), _kind(kind), _owner(owner) {}

    const MachineSpec* operator->() const { return &_spec; }
    const MachineSpec& operator*() const { return _spec; }
    // Returns the name of the owner's class, such as "ReelsManagerVezirUV".
    const Text& className() const { return _owner.classOf().simpleName(); }

    // The hook with which scripts can replace an operation. It passes its owner to the listeners by itself.
    struct Hook {
        Value dataOf(std::initializer_list<Value> arguments) const;

        AspectHook aspectHook;
        MachineSpec::Hook::Data data;
        Object& owner;
    };
    // Returns the hook with which scripts can replace an operation. The operation's name must be a literal.
    const Hook& hook(std::string_view operation);

private:
    const MachineSpec& _spec;
    const char* const _kind;
    Object& _owner;
    std::unordered_map<std::string_view, Hook> _hooks;
};

template <class Result = void, class... T>
aspects::Answer<Result> notifyAspect(const MachinePart::Hook& hook, const T&... arguments)
{
    auto data = [&] { return hook.dataOf({aspects::valueOf(arguments)...}); };
    auto answer = notifyAspect<Result>(hook.aspectHook, data);
    bool isRepeated = hook.data == MachineSpec::Hook::Data::UsualTwice;
    return answer || !isRepeated ? answer : notifyAspect<Result>(hook.aspectHook, data);
}
