// Prints all classes that scripts can reach, with their members. To see what a change does to them, build and run this
// before and after it, and compare:
//   cmake --build build --target classlist && build/classlist > classes.txt

#include "InstallGame.h"
#include "runtime/Runtime.h"

#include <iostream>

// Each list pairs names with functions that return the class.
Class::List engineClasses();
Class::List gameClasses();

// A class is shown by its own name, anything else by its kind. The type of the elements follows in
// brackets, at any depth, as in List<List<Integer>>.
static std::string nameOf(const Type& type)
{
    // The kind is used as an index, so the order must be that of the enumerators.
    static constexpr const char* kKinds[] = {"Boolean", "Integer", "Real", "Text", "Object", "List", "Map", "Any"};
    std::string name = type.record ? std::string(type.record().name().view()) : kKinds[int(type.kind)];
    return type.element ? name + "<" + nameOf(*type.element) + ">" : name;
}

static void print(const Member& member)
{
    static constexpr const char* kKinds[] = {"field", "property", "operation"};
    std::cout << "    " << (member.isStatic ? "static " : "") << kKinds[int(member.kind)] << " " << member.name;
    if (member.type)
        std::cout << ": " << nameOf(*member.type);
    // An operation without a caller is listed all the same, as not callable.
    if (member.kind == Member::Kind::Operation)
        std::cout << (member.caller ? ", parameters: " + std::to_string(member.parameterCount) : ", not callable");
    else
        std::cout << (member.reader ? ", readable" : "") << (member.writer ? ", writable" : "");
    if (!member.mark.empty())
        std::cout << " [" << member.mark << " " << member.argument << "]";
    std::cout << "\n";
}

int main()
{
    installGame();
    // Sorting by name keeps the order of the lists out of the output, so a comparison shows only
    // real changes. A name that is in both lists appears once, with the class of the game.
    std::map<std::string, const Class*> sorted;
    for (auto classes : {engineClasses(), gameClasses()})
        for (auto& [name, record] : classes)
            sorted[name] = &record();
    for (auto& [name, type] : sorted) {
        std::cout << name << (type->isAbstract() ? ", abstract" : "");
        if (type->base())
            std::cout << ", extends " << type->base()->name().view();
        for (auto* interface : type->interfaces())
            std::cout << ", implements " << interface->name().view();
        std::cout << "\n";
        // The prefix in the key lets a static member and another one of the same name both appear.
        // It also puts the static ones together.
        std::map<std::string, const Member*> members;
        for (auto& member : type->members())
            members[std::string(member.isStatic ? "static " : "") + member.name] = &member;
        for (auto& [key, member] : members)
            print(*member);
    }
}
