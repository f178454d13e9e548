#pragma once

#include "common/utils/SafeHooks.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpec.h"

// What each object of a classic machine has of its row: the values, and the hooks of its operations.
//
//     if (machine.hook("initSounds"))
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

    // As notifyAspectSafely(). The name of the operation is a literal.
    template <class... A> bool hook(std::string_view operation, const A&... arguments)
    {
        const Prepared& prepared = prepare(operation);
        auto data = [&] { return dataOf(prepared.data, {aspects::valueOf(arguments)...}); };
        return notifyAspectSafely(prepared.hook, data)
            || (prepared.data == Data::UsualTwice && notifyAspectSafely(prepared.hook, data));
    }

private:
    using Data = MechanicSpec::Hook::Data;
    struct Prepared {
        AspectHook hook;
        Data data;
    };

    const Prepared& prepare(std::string_view operation);
    Value dataOf(Data data, std::initializer_list<Value> arguments) const;

    const MechanicSpec& _spec;
    const MechanicSpec::Part _part;
    Object& _owner;
    std::unordered_map<std::string_view, Prepared> _hooks;
};
