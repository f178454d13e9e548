#pragma once

#include "platform/events/EventDispatcher.h"
#include "starpak/definition/ExportedDefinition.h"
#include "starpak/definition/starscript/clazz/SvmField.h"
#include "starpak/definition/starscript/clazz/SvmFunction.h"
#include "starpak/definition/starscript/vm/IAssociative.h"

class RaraPak;

class SvmClassAbstraction : public Enum {
    CLASS()
public:
    static Constant<SvmClassAbstraction> Class_, Interface;

    static Ref<SvmClassAbstraction> valueOfId(int id) { return constantAt<SvmClassAbstraction>(id); }
};

// A class in the scripts of a package. Its function "main" runs when the package is registered, and "onUnregister" when
// it is removed. In scripts, the class gives access to its static members.
class SvmClass : public ExportedDefinition, public virtual IAssociative {
    CLASS()
public:
    explicit SvmClass(int definitionId = 0, Text packageName = nullptr, Text className = nullptr,
        Ref<SvmClassAbstraction> classAbstraction = nullptr, Text superClassFqdn = nullptr,
        Ref<List<Text>> implementedClasses = nullptr, Ref<List<Ref<IClassMember>>> classMembers = nullptr,
        Text linkageName = nullptr, Text sourceCodeVersion = nullptr, Ref<RaraPak> pak = nullptr);

    Text packageName, className;
    Ref<SvmClassAbstraction> classAbstraction;
    Text superClassFqdn;
    Ref<List<Text>> implementedClasses;
    Ref<List<Ref<IClassMember>>> classMembers;
    Text sourceCodeVersion;
    // Whether the static members have been created.
    bool loaded = false;
    // Dispatches "reloaded" after the members have been replaced.
    const Ref<EventDispatcher> onReloaded = make<EventDispatcher>();

    Ref<RaraPakTagId> getPakTagId() override;
    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;

    // Returns the qualified name of the class, such as "com.orvanta.fish.Fish".
    PROPERTY Text linkageName() const override;
    PROPERTY Text fqdn() const { return linkageName(); }
    Text getLinkageName() const { return linkageName(); }
    // Returns the name of the package file, followed by the qualified name of the class. Error messages contain it.
    UNLISTED Text getQualifiedName() const;
    Text toString() const override { return "[ScriptClass " + className + "]"; }
    PROPERTY Text superClassSimpleName() const;

    PROPERTY Ref<RaraPak> pak() const { return _pak; }
    PROPERTY void setPak(Ref<RaraPak> pak);
    PROPERTY Ref<List<Ref<SvmField>>> fields() const { return _fields; }
    PROPERTY Ref<List<Ref<SvmFunction>>> functions() const { return _functions; }
    // The object whose function "main" has run when the package was registered. It is kept to call its function
    // "onUnregister" later, and is null if the class doesn't have both functions.
    PROPERTY Ref<SvmClassInstance> loadedInstance() const { return _loadedInstance; }

    // ---- Members of this class ----
    bool hasFunction(Text name) const;
    Ref<SvmFunction> findFunction(Text name, Ref<SvmPropertyType> propertyType, bool isStatic) const;
    Ref<SvmField> findField(Text name) const;

    // ---- Members of this class and its superclasses; null if there is none ----
    Ref<SvmClass> getSuperClass() const;
    // Returns all superclasses, beginning with the nearest.
    UNLISTED const std::vector<Ref<SvmClass>>& superClasses();
    Ref<SvmFunction> getGetterFunctionByName(Text name, bool isStatic) { return named(name, sideOf(isStatic)).getter; }
    Ref<SvmFunction> getSetterFunctionByName(Text name, bool isStatic) { return named(name, sideOf(isStatic)).setter; }
    Ref<SvmFunction> getPureFunctionByName(Text name, bool isStatic) { return named(name, sideOf(isStatic)).function; }
    Ref<SvmField> getFieldByName(Text name, bool isStatic) { return named(name, sideOf(isStatic)).field; }
    Ref<SvmFunction> getSuperGetterFunctionByName(Text name) { return named(name, Side::Super).getter; }
    Ref<SvmFunction> getSuperSetterFunctionByName(Text name) { return named(name, Side::Super).setter; }
    Ref<SvmFunction> getSuperPureFunctionByName(Text name) { return named(name, Side::Super).function; }
    // Clears the cached superclasses and members.
    void clearCache();

    // ---- Static members and objects ----
    void loadStaticMembers();
    PROPERTY Ref<SvmClassInstance> staticThing() const { return _staticThing; }
    Value getStaticField(Text name);
    UNLISTED Value getAssociationValue(Ref<FunctionInvocationContext> context, Text name) override;
    UNLISTED bool setAssociationValue(Ref<FunctionInvocationContext> context, Text name, Value value) override;
    Value getReflectedProperty(Text name) override;
    void setReflectedProperty(Text name, Value value) override;
    bool hasReflectedProperty(Text name) override;

    Ref<SvmClassInstance> newInstance(Ref<Array> arguments = nullptr);
    // The generated class that connects this one to the class of the application that it extends. Null if it doesn't
    // extend one.
    PROPERTY Ref<Class> nativeSuperClass();
    bool isImplementing(Ref<Object> aClass) const;

    // ---- Called by the package ----
    void onRegister();
    void onUnregister();
    // Replaces the members by those of a newer version of the class.
    void updateClassMembers(Ref<SvmClass> newClass);
    void destroy() override;

    // ---- For the interpreter ----

    // The members of the class that have a certain name. Objects, static members and "super" each have their own.
    struct Named {
        Ref<SvmFunction> getter, setter, function;
        Ref<SvmField> field;
        // The index at which objects store the value of `field`, or -1 if there is no field.
        int place = -1;
        // The same index as `place`, but -1 if there is also a getter or a function with this name.
        int plainPlace = -1;
        bool isMember() const { return getter || function || place >= 0; }
        bool isFunction() const { return function && !getter; }
        void visitReferences(ReferenceVisitor& visitor);
    };
    enum class Side { Instance, Static, Super };
    static Side sideOf(bool isStatic) { return isStatic ? Side::Static : Side::Instance; }
    UNLISTED const Named& named(const Text& name, Side side);
    // Returns a number that changes when the members of the class change, so that cached results of named() can be
    // recognised as out of date.
    uint32_t memberKey() const { return _memberKey; }

    // The index of each field's value in an object. The fields of the topmost class come first. An index never changes.
    struct FieldPlaces {
        std::vector<std::pair<Ref<SvmField>, int>> fields;
        std::unordered_map<Text, int> places;
        uint32_t key = 0;
        void visitReferences(ReferenceVisitor& visitor) { visitor.visit(fields); }
    };
    UNLISTED const FieldPlaces& fieldPlaces(bool isStatic);
    // Creates an object of this class for a script. The application uses newInstance() instead.
    UNLISTED Ref<SvmClassInstance> create(Values arguments);

private:
    void buildMembers();

    static inline uint32_t lastMemberKey = 0;

    Ref<RaraPak> _pak;
    Ref<List<Ref<SvmField>>> _fields = make<List<Ref<SvmField>>>();
    Ref<List<Ref<SvmFunction>>> _functions = make<List<Ref<SvmFunction>>>();
    Ref<SvmClassInstance> _loadedInstance, _staticThing;
    std::unordered_map<Text, Named> _named[3];
    std::vector<Ref<SvmClass>> _superClasses;
    bool _knowsSuperClasses = false;
    FieldPlaces _fieldPlaces[2];
    uint32_t _memberKey = ++lastMemberKey;
    Ref<Class> _nativeSuperClass;
    bool _knowsNativeSuperClass = false;
};
