/*
 * Decides what an operation's hook is called and in which shape its listeners get the data. hook()
 * resolves the row's exceptions once for each operation and keeps the result; notifyAspect() then
 * uses dataOf() to wrap the owner and the arguments.
 */
#include "v00/ui/slot/rooms/mechanic/MechanicPart.h"

using Data = MechanicSpec::Hook::Data;

const MechanicPart::Hook& MechanicPart::hook(std::string_view operation)
{
    if (auto known = _hooks.find(operation); known != _hooks.end())
        return known->second;
    // Only those who name it have a second hook at the end of an operation.
    bool isSecond = operation.ends_with(".after");
    MechanicSpec::Hook rule{_part, nullptr, isSecond ? Data::NoHook : Data::Usual};
    // The last match wins. An entry without an operation covers the usual hooks but leaves those
    // ending in ".after" silent.
    for (auto& other : _spec.hooks)
        if (other.part == _part && (other.operation ? other.operation == operation : !isSecond))
            rule = other;
    Text name = (rule.otherClassName ? Text(rule.otherClassName) : className()) + "." + Text(operation);
    AspectHook hook = rule.data == Data::NoHook ? AspectHook() : AspectHook(name);
    // The key is only a view of the text, and references into an unordered_map stay valid through
    // later insertions.
    return _hooks.try_emplace(operation, hook, rule.data, _owner).first->second;
}

Value MechanicPart::Hook::dataOf(std::initializer_list<Value> arguments) const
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
        if (data == Data::RecordOfAll)
            for (auto& argument : arguments)
                record->set(argument.isNumber() ? "reelNumber" : "actions", argument);
        return record;
    }
    case Data::Usual:
    case Data::UsualTwice: break;
    }
    if (arguments.size() == 0)
        return object;
    // For performExtraAnticipationHighlight(2, actions) the listeners get the list [manager, 2,
    // actions].
    auto list = make<Array>(arguments);
    list->insert(0, object);
    return list;
}
