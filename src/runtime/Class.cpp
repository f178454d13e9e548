/*
 * Finds classes by name at run time, and reads, writes, calls and creates things through their
 * records. know() and define() fill two tables, by full and by simple name, from which the lookups
 * take a record. The first query about members, constants or construction runs describeOnce(),
 * which fills the record and merges in the members of the bases. Access then goes through the
 * function pointers in Member, with a null object for static members. Tables and callables keep
 * pointers to elements of _members, so that vector must not grow once it is described.
 */
#include "runtime/Class.h"

// A registered class. The record of a class that the build has registered is created on first use.
struct KnownClass {
    const Class& (*record)();
    const Class* made = nullptr;

    // `made` is set for classes from define(); for the others, record() is asked at each lookup.
    const Class* get() const { return made ? made : &record(); }
};

using Records = std::unordered_map<std::string_view, KnownClass>;

// The classes by their full names.
static Records& known()
{
    static auto& classes = *new Records;
    return classes;
}

// The classes by their names without the package.
static Records& knownSimply()
{
    static auto& classes = *new Records;
    return classes;
}

Value Member::get(Object& object) const
{
    if (!reader)
        throw Error(Text(name) + " of " + object.toString() + " can't be read", 1077);
    return reader(*this, &object);
}

void Member::set(Object& object, const Value& value) const
{
    if (!writer)
        throw Error(Text(name) + " of " + object.toString() + " can't be written", 1074);
    writer(*this, &object, value);
}

// Package "a.b" and name "C" give "a.b.C" and "a.b::C"; with an empty package both are just "C".
Class::Class(const Parts& parts)
    : _name(*parts.package ? Text(parts.package) + "." + parts.name : Text(parts.name)),
      _qualifiedName(*parts.package ? Text(parts.package) + "::" + parts.name : Text(parts.name)),
      _simpleName(parts.name), _base(parts.base ? &parts.base() : nullptr), _describe(parts.describe)
{
    for (auto interface : parts.interfaces)
        _interfaces.push_back(&interface());
    static auto& kept = *new std::vector<Ref<Object>>; // Keeps the record alive when a script releases the class.
    kept.emplace_back(this);
}

void Class::add(std::span<const Entry> entries)
{
    _members.reserve(entries.size());
    for (auto& entry : entries) {
        Member& member = _members.emplace_back(*entry.member);
        member.name = entry.name;
        member.mark = entry.mark;
        member.argument = entry.argument;
    }
}

// If a static member and a member of the objects share a name, the static one is stored under this name.
static Text nameOfHidden(const Text& name) { return "static " + name; }

void Class::describeOnce() const
{
    if (_described)
        return;
    auto* self = const_cast<Class*>(this);
    // Set before the work, so that a query made from within _describe returns instead of starting
    // it again.
    self->_described = true;
    if (_describe)
        _describe(*self);
    if (_base) {
        _base->describeOnce();
        // Starts with a copy of the base's table, so that find() needs a single lookup. The own
        // members must come after it to replace inherited ones of the same name.
        self->_byName = _base->_byName;
    }
    for (auto& member : _members) {
        auto& found = self->_byName[member.name];
        const Member* other = found;
        // A new member takes the name unless it is static and the name belongs to a member of the
        // objects.
        if (!other || other->isStatic || !member.isStatic)
            found = &member;
        // If an inherited "size" belongs to the objects and a static "size" is added, "size" stays
        // as it was and "static size" leads to the new one. In the reverse case the inherited
        // static one moves to "static size".
        if (other && other->isStatic != member.isStatic)
            self->_byName[nameOfHidden(member.name)] = member.isStatic ? &member : other;
    }
}

bool Class::isA(const Class& other) const
{
    if (this == &other)
        return true;
    for (auto* interface : _interfaces)
        if (interface->isA(other))
            return true;
    return _base && _base->isA(other);
}

const std::vector<Member>& Class::members() const
{
    describeOnce();
    return _members;
}

const Member* Class::find(const Text& name) const
{
    describeOnce();
    auto at = _byName.find(name);
    return at == _byName.end() ? nullptr : at->second;
}

const Member& Class::member(const Text& name) const
{
    auto* member = find(name);
    if (!member)
        throw Error(_name + " has no member " + name, 1069);
    return *member;
}

// Looks under the plain name first, then under the one for hidden statics. A missing member and
// one that isn't static both give error 1069.
static const Member& staticMember(const Class& of, const Text& name)
{
    auto& found = of.member(name);
    if (found.isStatic)
        return found;
    auto* hidden = of.find(nameOfHidden(name));
    if (!hidden)
        throw Error(name + " of " + of.name() + " is not static", 1069);
    return *hidden;
}

Value Class::getStatic(const Text& name) const
{
    auto& member = staticMember(*this, name);
    return member.reader ? member.reader(member, nullptr) : Value();
}

void Class::setStatic(const Text& name, const Value& value) const
{
    auto& member = staticMember(*this, name);
    if (!member.writer)
        throw Error(name + " of " + _name + " can't be written", 1074);
    member.writer(member, nullptr, value);
}

Value Class::getReflectedProperty(Text name) { return getStatic(name); }
void Class::setReflectedProperty(Text name, Value value) { setStatic(name, value); }

bool Class::hasReflectedProperty(Text name)
{
    auto* member = find(name);
    return member && member->isStatic;
}

Value Class::callReflected(const Text& name, Values arguments)
{
    auto& member = staticMember(*this, name);
    // Fields, properties and functions whose parameters can't be converted have no caller, and go
    // to the implementation of Object.
    return member.caller ? member.call(nullptr, arguments) : Object::callReflected(name, arguments);
}

bool Class::isAbstract() const
{
    // _make is set while the class is described, so it would still be null before that.
    describeOnce();
    return !_make && !_makeOfRow;
}

Ref<Object> Class::newInstance(Values arguments) const
{
    if (isAbstract())
        throw Error(_name
            + " can't be created by name: it is abstract, or its constructor has parameters that no script can pass");
    // A class from define() gets its row here, and the arguments are ignored.
    return _make ? _make(arguments) : _makeOfRow(*this, _row);
}

const std::vector<Object* (*)()>& Class::constants() const
{
    describeOnce();
    return _constants;
}

void Class::know(List classes)
{
    for (auto& [name, record] : classes) {
        known()[name] = {record};
        // Without a dot, rfind() gives npos, and adding 1 wraps to 0, so the whole name is used.
        // emplace() keeps the first class with a simple name, while the line above replaces an
        // earlier one. The keys are views into the given names, which must therefore outlive the
        // tables.
        knownSimply().emplace(std::string_view(name).substr(std::string_view(name).rfind('.') + 1), KnownClass{record});
    }
}

const Class& Class::define(const Text& package, const Text& name, const Class& base, RowMaker maker, const void* row)
{
    // The same table may define its classes again at every start.
    if (auto* before = findNamed(package + "." + name)) {
        // Rows are compared by address, so an equal copy of the row counts as another class.
        if (before->_row != row)
            throw Error("there is already a class " + before->name());
        return *before;
    }
    // The parts have no describe function, so the record has no members of its own and finds those
    // of `base`.
    auto* record = new Class({package.chars(), name.chars()});
    record->_base = &base;
    record->_makeOfRow = maker;
    record->_row = row;
    // The key is a view into the record's own name, which stays valid because the constructor
    // keeps a reference to the record.
    known()[record->_name.view()] = {nullptr, record};
    knownSimply().emplace(record->_simpleName.view(), KnownClass{nullptr, record});
    return *record;
}

const Class* Class::findNamed(const Text& name)
{
    // Both "a.b::C" and "a.b.C" lead to the key "a.b.C".
    auto at = known().find(name.replace("::", ".").view());
    return at == known().end() ? nullptr : at->second.get();
}

const Class* Class::findSimplyNamed(std::string_view name)
{
    auto at = knownSimply().find(name);
    return at == knownSimply().end() ? nullptr : at->second.get();
}

const Class& Class::named(const Text& name)
{
    auto* found = findNamed(name);
    if (!found)
        throw Error("there is no class " + name, 1065);
    return *found;
}

// A method that was read from an object by its name, bound to this object.
class MethodCallable final : public Callable {
public:
    MethodCallable(Ref<Object> owner, const Member& member) : _owner(std::move(owner)), _member(member) {}

    int parameterCount() const override { return _member.parameterCount; }
    Value call(Values arguments) override { return _member.call(_owner.get(), arguments); }
    Identity identity() const override
    {
        Identity identity{_owner.get(), {}};
        // Copies the bytes of the method pointer, so that separate reads of one method from one
        // object can be recognized as the same callback. The pointer must fit into
        // identity.method.
        std::memcpy(identity.method.data(), _member.pointer, _member.pointerSize);
        return identity;
    }
    // Null for a static method, which is bound to no object.
    const Object* callbackOwner() const override { return _owner.get(); }
    void visitReferences(ReferenceVisitor& visitor) override { visitor.visit(_owner); }

private:
    Ref<Object> _owner;
    const Member& _member;
};

Value records::readOperation(const Member& member, Object* object)
{
    // Member::get() passes its object for static members too; leaving it out here keeps the
    // callable from holding on to it.
    return make<MethodCallable>(member.isStatic ? nullptr : Ref<Object>(object), member);
}
