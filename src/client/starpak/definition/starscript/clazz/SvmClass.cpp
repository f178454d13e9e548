/*
 * Represents a script class: sorts its members, resolves names through its superclasses, runs its
 * static initialisers and creates its objects. Reading and updating both end in buildMembers(),
 * which splits classMembers into fields and functions and clears the caches. Lookups then refill
 * the caches on demand. Access to static values and create() go through loadStaticMembers() first,
 * so the initialisers run before the first use.
 */
#include "starpak/definition/starscript/clazz/SvmClass.h"

#include "starpak/definition/RaraPak.h"
#include "starpak/definition/RaraPakMediaType.h"
#include "starpak/definition/RaraPakTagId.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/ScriptExecutionError.h"
#include "starpak/definition/starscript/ScriptLayouts.h"
#include "starpak/definition/starscript/ScriptVerbose.h"
#include "starpak/definition/starscript/SvmNativeSuperClassManager.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"
#include "starpak/definition/starscript/vm/SvmStackTrace.h"

SvmClass::SvmClass(int definitionId, Text packageName, Text className, Ref<SvmClassAbstraction> classAbstraction,
    Text superClassFqdn, Ref<List<Text>> implementedClasses, Ref<List<Ref<IClassMember>>> classMembers,
    Text linkageName, Text sourceCodeVersion, Ref<RaraPak> pak)
    : packageName(std::move(packageName)), className(std::move(className)),
      classAbstraction(classAbstraction ? classAbstraction : SvmClassAbstraction::Class_.ref()),
      superClassFqdn(std::move(superClassFqdn)), implementedClasses(std::move(implementedClasses)),
      classMembers(classMembers ? classMembers : make<List<Ref<IClassMember>>>()),
      sourceCodeVersion(std::move(sourceCodeVersion)), _pak(std::move(pak))
{
    setDefinitionId(definitionId);
    setLinkageName(std::move(linkageName));
    // With an empty list, this is left to readFromStream(), which builds the members after reading
    // them.
    if (!this->classMembers->isEmpty())
        buildMembers();
}

Ref<RaraPakTagId> SvmClass::getPakTagId() { return RaraPakTagId::Tag_SvmClass; }
Ref<RaraPakMediaType> SvmClass::mediaType() const { return RaraPakMediaType::SvmClass; }

void SvmClass::readFromStream(Ref<RaraPakInputStream> stream)
{
    RecordReader reader(*stream);
    ScriptLayouts::of(reader, *this);
    buildMembers();
}

// Static initialisers go into neither list. loadStaticMembers() finds them in classMembers.
void SvmClass::buildMembers()
{
    _fields = make<List<Ref<SvmField>>>();
    _functions = make<List<Ref<SvmFunction>>>();
    for (auto member : classMembers) {
        if (auto field = as<SvmField>(member)) {
            _fields->push(field);
        } else if (auto function = as<SvmFunction>(member)) {
            // This also gives functions that updateClassMembers() has added their link to this
            // class.
            function->setSvmClass(this);
            _functions->push(function);
        }
    }
    clearCache();
}

void SvmClass::clearCache()
{
    for (auto& side : _named)
        side.clear();
    _superClasses.clear();
    _knowsSuperClasses = false;
    _nativeSuperClass = nullptr;
    _knowsNativeSuperClass = false;
    // The new key makes fieldPlaces() list the fields again, while the places already given to
    // names survive.
    _memberKey = ++lastMemberKey;
}

// ---- Names ----

Text SvmClass::linkageName() const
{
    if (Text given = ExportedDefinition::linkageName(); !given.isNull())
        return given;
    Text name =
        packageName.orEmpty().empty() || packageName.trim().isEmpty() ? className : packageName + "." + className;
    // The computed name is stored, hence the cast, and later changes of packageName or className
    // don't alter it. Class "B" in package "a" becomes "a.B".
    const_cast<SvmClass*>(this)->setLinkageName(name);
    return name;
}

Text SvmClass::getQualifiedName() const
{
    Text package = packageName.isNull() || packageName.trim().isEmpty() ? "" : packageName + ".";
    return (_pak ? _pak->name() : Text()) + " -> " + package + className;
}

Text SvmClass::superClassSimpleName() const
{
    return superClassFqdn.isNull() ? Text() : superClassFqdn.substring(superClassFqdn.lastIndexOf(".") + 1);
}

void SvmClass::setPak(Ref<RaraPak> pak)
{
    _pak = std::move(pak);
    // Superclasses are looked up through the package, so results from the previous one must be
    // forgotten.
    clearCache();
}

// ---- Members ----

bool SvmClass::hasFunction(Text name) const
{
    auto& all = _functions->items();
    // Getters, setters and static functions count too, but inherited functions don't.
    return std::any_of(all.begin(), all.end(), [&](auto& function) { return function->name == name; });
}

Ref<SvmFunction> SvmClass::findFunction(Text name, Ref<SvmPropertyType> propertyType, bool isStatic) const
{
    // A null propertyType finds plain functions. Among duplicates, the first in member order wins.
    for (auto& function : _functions->items())
        if (function->name == name && function->propertyType == propertyType && function->isStatic == isStatic)
            return function;
    return nullptr;
}

Ref<SvmField> SvmClass::findField(Text name) const
{
    for (auto& field : _fields->items())
        if (field->name == name)
            return field;
    return nullptr;
}

Ref<SvmClass> SvmClass::getSuperClass() const
{
    return _pak && !superClassFqdn.isNull() ? _pak->getClassByFQDN(superClassFqdn) : nullptr;
}

const std::vector<Ref<SvmClass>>& SvmClass::superClasses()
{
    // A separate flag is needed because an empty list is a valid result.
    if (!_knowsSuperClasses) {
        _knowsSuperClasses = true;
        // In a damaged package, classes can extend each other.
        auto isNew = [this](auto& next) {
            return next != this && std::find(_superClasses.begin(), _superClasses.end(), next) == _superClasses.end();
        };
        // The nearest superclass comes first. If A and B extend each other, the list of A holds
        // just B, because isNew() rejects A itself.
        for (auto next = getSuperClass(); next && isNew(next); next = next->getSuperClass())
            _superClasses.push_back(next);
    }
    return _superClasses;
}

void SvmClass::Named::visitReferences(ReferenceVisitor& visitor)
{
    visitor.visit(getter);
    visitor.visit(setter);
    visitor.visit(function);
    visitor.visit(field);
}

// Resolves a name once for each side and remembers the result, even if nothing was found. The
// parts are sought separately, so a class that overrides only a getter still inherits the setter.
// The reference points into the cache and must not be kept past clearCache().
const SvmClass::Named& SvmClass::named(const Text& name, Side side)
{
    auto& known = _named[int(side)];
    if (auto at = known.find(name); at != known.end())
        return at->second;
    const bool isStatic = side == Side::Static;
    Named found;
    auto look = [&](const SvmClass& in) {
        if (!found.getter)
            found.getter = in.findFunction(name, SvmPropertyType::Getter, isStatic);
        if (!found.setter)
            found.setter = in.findFunction(name, SvmPropertyType::Setter, isStatic);
        if (!found.function)
            found.function = in.findFunction(name, nullptr, isStatic);
        // A field on the other side is skipped, and the search goes on in the next superclass.
        if (auto field = found.field ? nullptr : in.findField(name); field && field->isStatic == isStatic)
            found.field = field;
    };
    // Side::Super leaves out this class, so an overriding function can reach the one that it
    // replaces.
    if (side != Side::Super)
        look(*this);
    for (auto& next : superClasses())
        look(*next);
    auto& places = fieldPlaces(isStatic).places;
    if (auto place = places.find(name); place != places.end())
        found.place = place->second;
    // If a getter or a function has the same name, plainPlace stays unset although place is known.
    // A setter alone doesn't prevent it.
    if (!found.getter && !found.function)
        found.plainPlace = found.place;
    return known[name] = found;
}

// Gives each field name one place, counted from 0. If the superclass declares x and y and this
// class declares y and z, the places are x 0, y 1 and z 2. The list has four entries, and both
// entries for y share place 1.
const SvmClass::FieldPlaces& SvmClass::fieldPlaces(bool isStatic)
{
    auto& fields = _fieldPlaces[isStatic];
    if (fields.key == _memberKey)
        return fields;
    fields.key = _memberKey;
    // Only the list is cleared, not the places. A place handed out earlier therefore still means
    // the same name after an update, and new names are added behind.
    fields.fields.clear();
    // The current size is the next free place. try_emplace() ignores it if the name already has
    // one.
    auto add = [&](const SvmClass& of) {
        for (auto& field : of._fields->items())
            if (field->isStatic == isStatic)
                fields.fields.emplace_back(
                    field, fields.places.try_emplace(field->name, int(fields.places.size())).first->second);
    };
    // Walked backwards, from the topmost class down, so that inherited fields come before the
    // fields of this class.
    auto& above = superClasses();
    for (auto next = above.rbegin(); next != above.rend(); ++next)
        add(**next);
    add(*this);
    return fields;
}

Ref<Class> SvmClass::nativeSuperClass()
{
    // The flag also covers a null result, so a failed search isn't repeated.
    if (_knowsNativeSuperClass)
        return _nativeSuperClass;
    _knowsNativeSuperClass = true;
    auto manager = SvmNativeSuperClassManager::instance();
    if (!superClassFqdn.isNull()) {
        _nativeSuperClass = manager->getProxyClass(superClassFqdn);
        // If this class extends script class B, and B extends application class C, the proxy of C
        // is found here through B.
        for (auto& next : superClasses())
            if (!_nativeSuperClass && !next->superClassFqdn.isNull())
                _nativeSuperClass = manager->getProxyClass(next->superClassFqdn);
    } else if (implementedClasses && implementedClasses->size() == 1) {
        // A single implemented interface can supply the proxy instead of a superclass. With two or
        // more, none is chosen and the result stays null.
        _nativeSuperClass = manager->getProxyClass(implementedClasses[0]);
    }
    return _nativeSuperClass;
}

bool SvmClass::isImplementing(Ref<Object> aClass) const
{
    // Compares only the names that this class lists itself, not those of its superclasses.
    return implementedClasses && implementedClasses->contains(RaraUtils::getFqdn(aClass).replace("::", "."));
}

// ---- Static members ----

void SvmClass::loadStaticMembers()
{
    if (loaded)
        return;
    // This is set first, because the initial values can use the class itself.
    loaded = true;
    ScriptEntry entry;
    // The static side is an instance of its own. It must exist before the initialisers run,
    // because they are invoked on it.
    _staticThing = make<SvmClassInstance>();
    _staticThing->init(this, true);
    // The local reference keeps this list in use even if an initialiser causes classMembers to be
    // replaced, as destroy() does.
    auto members = classMembers;
    for (int i = 0; i < members->size(); ++i) {
        auto initializer = as<StaticInitializer>(members[i]);
        if (!initializer)
            continue;
        if (ScriptVerbose::isVerboseEnabled())
            ScriptVerbose::log("Running StaticInitializer of class: " + linkageName());
        // Wrapped as a function so that it can be invoked like any other. The number counts all
        // members: an initialiser in third position is named "StaticInitializer_2".
        SvmFunction::fromStaticInitializer(initializer, Text("StaticInitializer_") + i, this)
            ->invoke(_staticThing, nullptr, {});
    }
}

Value SvmClass::getStaticField(Text name)
{
    loadStaticMembers();
    return _staticThing->getFieldValue(name);
}

Value SvmClass::getAssociationValue(Ref<FunctionInvocationContext> context, Text name)
{
    loadStaticMembers();
    return _staticThing->getAssociationValue(context, name);
}

bool SvmClass::setAssociationValue(Ref<FunctionInvocationContext> context, Text name, Value value)
{
    loadStaticMembers();
    return _staticThing->setAssociationValue(context, name, value);
}

Value SvmClass::getReflectedProperty(Text name)
{
    Value value = getAssociationValue(nullptr, name);
    // The base class answers only for an unknown member. A static member whose value is null is
    // returned as it is.
    return value.isUnknownMember() ? ExportedDefinition::getReflectedProperty(name) : value;
}

void SvmClass::setReflectedProperty(Text name, Value value)
{
    if (!setAssociationValue(nullptr, name, value))
        ExportedDefinition::setReflectedProperty(name, value);
}

bool SvmClass::hasReflectedProperty(Text name)
{
    // Answers from the names alone and so, unlike reading or writing a property, doesn't run the
    // static initialisers.
    return named(name, Side::Static).isMember() || ExportedDefinition::hasReflectedProperty(name);
}

// ---- Objects ----

Ref<SvmClassInstance> SvmClass::newInstance(Ref<Array> arguments)
{
    ScriptEntry entry;
    return create(arguments ? Values(arguments->items()) : Values());
}

Ref<SvmClassInstance> SvmClass::create(Values arguments)
{
    loadStaticMembers();
    auto instance = make<SvmClassInstance>()->init(this);
    // The native object is connected before the constructor runs, so the constructor can already
    // rely on it.
    if (auto proxy = nativeSuperClass()) {
        YoungObjects::Stay stay;
        as<ISvmNativeSuperClass>(proxy->newInstance())->___$_setNativeSuperClassInstance(instance);
    }
    // The constructor is the function named like the class. Without one in this class, none is run
    // from here, even if a superclass has its own.
    if (hasFunction(className)) {
        auto constructor = getPureFunctionByName(className, false);
        // hasFunction() also accepts a getter or a static function of this name, so a plain one
        // can still be missing.
        if (!constructor)
            throw Error("The constructor of " + getQualifiedName() + " is no plain function");
        constructor->invoke(instance, nullptr, arguments);
    }
    return instance;
}

// Runs code of a package and reports its errors. A ScriptExecutionError is also thrown again, because a script uses it
// to stop its package.
template <class F> static void runFromPackage(Ref<SvmClass> of, const char* functionName, F run)
{
    try {
        run();
    } catch (const ScriptExecutionError& error) {
        RaraUtils::handleScriptError(of, functionName, error);
        throw;
    } catch (const std::exception& error) {
        // The error ends here, and the caller continues as if the function had returned.
        RaraUtils::handleScriptError(of, functionName, Error::from(error));
    }
}

void SvmClass::onRegister()
{
    // An inherited main doesn't count, so such a class isn't instantiated here.
    if (!hasFunction("main"))
        return;
    runFromPackage(this, "main", [this] {
        auto object = newInstance();
        object->invokeFunctionFromNative("main");
        // Kept only once main has finished without an error, and only if onUnregister() will need
        // the object.
        if (hasFunction("onUnregister"))
            _loadedInstance = object;
    });
}

void SvmClass::onUnregister()
{
    if (!_loadedInstance || !hasFunction("onUnregister"))
        return;
    // Runs on the same object as main, so the script finds the state that it set up there. The
    // reference is kept until destroy() releases it.
    runFromPackage(_loadedInstance->svmClass(), "onUnregister",
        [this] { _loadedInstance->invokeFunctionFromNative("onUnregister"); });
}

// Changes this class in place, so that existing objects and holders of its functions get the new
// code. It leaves the loaded flag alone, so static initialisers that have run are not run again.
void SvmClass::updateClassMembers(Ref<SvmClass> newClass)
{
    sourceCodeVersion = newClass->sourceCodeVersion;
    for (auto field : _fields)
        if (auto other = newClass->findField(field->name)) {
            // Only the declaration changes. Values that objects already hold aren't touched here.
            field->fieldType = other->fieldType;
            field->expression = other->expression;
        }
    // The fields are copied because the package of the new class can be destroyed.
    for (auto field : newClass->fields())
        if (!findField(field->name))
            classMembers->push(make<SvmField>(
                field->isPublic, field->isStatic, field->isConstant, field->name, field->fieldType, field->expression));
    for (auto function : _functions) {
        auto other = newClass->findFunction(function->name, function->propertyType, function->isStatic);
        // A function that the new class lacks stays but gets an empty body, so holders of it do
        // nothing instead of running old code.
        function->setCommands(other ? other->commands() : make<Statements>());
        if (other)
            function->setParameters(other->parameters());
    }
    // Cloned because buildMembers() links each function to this class, which would otherwise take
    // it away from the new class.
    for (auto function : newClass->functions())
        if (!findFunction(function->name, function->propertyType, function->isStatic))
            classMembers->push(function->clone());
    // Added members are only in classMembers until now. This sorts them into the lists and drops
    // cached lookups that don't know them.
    buildMembers();
}

void SvmClass::destroy()
{
    // The members are destroyed while the lists still refer to them, since buildMembers() replaces
    // both lists below.
    for (auto field : _fields)
        field->destroy();
    for (auto function : _functions)
        function->destroy();
    packageName = className = nullptr;
    classMembers = make<List<Ref<IClassMember>>>();
    _loadedInstance = nullptr;
    // Leaves empty lists instead of null ones, so findField() and hasFunction() on a destroyed
    // class simply find nothing.
    buildMembers();
}
