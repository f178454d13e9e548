#pragma once

#include "common/utils/AspectHooks.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpec.h"

// What each object of a classic machine has of its row: the values, and the hooks of its operations.
//
//     if (notifyAspect(machine.hook("initSounds")))
//         return;
class MechanicPart {
public:
    MechanicPart(const MechanicSpec& spec, MechanicSpec::Part part, Object& owner)
        : _spec(spec), _part(part), _owner(owner)
    {
    }

    const MechanicSpec* operator->() const { return &_spec; }
    // Of the owner: "ReelsManagerVezirUV".
    const Text& className() const { return _owner.classOf().simpleName(); }

    // The hook of an operation. It passes its owner to the listeners by itself.
    struct Hook {
        Value dataOf(std::initializer_list<Value> arguments) const;

        AspectHook hook;
        MechanicSpec::Hook::Data data;
        Object& owner;
    };
    // The name of the operation must be a literal.
    const Hook& hook(std::string_view operation);

private:
    const MechanicSpec& _spec;
    const MechanicSpec::Part _part;
    Object& _owner;
    std::unordered_map<std::string_view, Hook> _hooks;
};

template <class Result = void, class... T>
aspects::Answer<Result> notifyAspect(const MechanicPart::Hook& hook, const T&... arguments)
{
    auto data = [&] { return hook.dataOf({aspects::valueOf(arguments)...}); };
    auto answer = notifyAspect<Result>(hook.hook, data);
    bool isRepeated = hook.data == MechanicSpec::Hook::Data::UsualTwice;
    return answer || !isRepeated ? answer : notifyAspect<Result>(hook.hook, data);
}
