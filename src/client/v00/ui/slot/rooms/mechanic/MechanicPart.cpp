#include "v00/ui/slot/rooms/mechanic/MechanicPart.h"

const MechanicPart::Prepared& MechanicPart::prepare(std::string_view operation)
{
    if (auto known = _hooks.find(operation); known != _hooks.end())
        return known->second;
    // Only those who name it have a second hook at the end of an operation.
    bool isSecond = operation.ends_with(".after");
    MechanicSpec::Hook rule{_part, nullptr, isSecond ? Data::NoHook : Data::Usual};
    for (auto& other : _spec.hooks)
        if (other.part == _part && (other.operation ? other.operation == operation : !isSecond))
            rule = other;
    Text name = (rule.otherClassName ? Text(rule.otherClassName) : className()) + "." + Text(operation);
    return _hooks[operation] = {rule.data == Data::NoHook ? AspectHook() : AspectHook(name), rule.data};
}

Value MechanicPart::dataOf(Data data, std::initializer_list<Value> arguments) const
{
    Value owner = Ref<Object>(&_owner);
    switch (data) {
    case Data::NoHook:
    case Data::Nothing: return nullptr;
    case Data::ObjectAlone: return owner;
    case Data::ArgumentAlone: return arguments.size() > 0 ? *arguments.begin() : nullptr;
    case Data::ListOfObject: return arrayOf(owner);
    case Data::RecordOfAll:
    case Data::RecordOfObject: {
        auto record = make<Record>();
        record->set("manager", owner);
        if (data == Data::RecordOfAll)
            for (auto& argument : arguments)
                record->set(argument.isNumber() ? "reelNumber" : "actions", argument);
        return record;
    }
    case Data::Usual:
    case Data::UsualTwice: break;
    }
    if (arguments.size() == 0)
        return owner;
    auto list = make<Array>(arguments);
    list->insert(0, owner);
    return list;
}
