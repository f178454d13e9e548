/*
 * Resolves which script hook belongs to an operation and packs the data that its listeners get.
 * The first request for an operation looks up its rule in the machine's description and stores the
 * hook; later requests get the stored one. The rule also fixes the shape in which dataOf() hands
 * over the owner and the arguments.
 */
#include "v00/ui/slot/rooms/shared/MachinePart.h"

using Data = MachineSpec::Hook::Data;

const MachinePart::Hook& MachinePart::hook(std::string_view operation)
{
    if (auto known = _hooks.find(operation); known != _hooks.end())
        return known->second;
    // A second hook at the end of an operation is there only if the row names it.
    bool isSecond = operation.ends_with(".after");
    MachineSpec::Hook rule{nullptr, isSecond ? Data::NoHook : Data::Usual};
    Text own = Text(_kind) + "." + Text(operation), all = Text(_kind) + ".*";
    // The last matching row wins, so a row for one operation has to come after the ".*" row that
    // it refines.
    for (auto& other : _spec.hooks)
        if (own == other.operation || (all == other.operation && !isSecond))
            rule = other;
    Text name = rule.name ? Text(rule.name) : className() + "." + Text(operation);
    AspectHook hook = rule.data == Data::NoHook ? AspectHook() : AspectHook(name);
    return _hooks.try_emplace(operation, hook, rule.data, _owner).first->second;
}

Value MachinePart::Hook::dataOf(std::initializer_list<Value> arguments) const
{
    Value object = Ref<Object>(&owner);
    switch (data) {
    case Data::NoHook:
    case Data::Nothing: return nullptr;
    case Data::ObjectAlone: return object;
    case Data::ArgumentAlone: return arguments.size() > 0 ? *arguments.begin() : nullptr;
    case Data::ListOfObject: return arrayOf(object);
    case Data::RecordOfAll:
    case Data::RecordOfObject: {
        auto record = make<Record>();
        record->set("manager", object);
        // Numbers go under "reelNumber" and other values under "actions", so a second argument of
        // the same sort overwrites the first.
        if (data == Data::RecordOfAll)
            for (auto& argument : arguments)
                record->set(argument.isNumber() ? "reelNumber" : "actions", argument);
        return record;
    }
    case Data::Usual:
    case Data::UsualTwice: break;
    }
    // Without arguments, listeners get the bare owner, not a list of one. Reel 2 as argument gives
    // [owner, 2].
    if (arguments.size() == 0)
        return object;
    auto list = make<Array>(arguments);
    list->insert(0, object);
    return list;
}
