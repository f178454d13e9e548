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

// A class of a package's scripts. Its function "main" runs when the package is registered, "onUnregister" when it is
// removed. As a value it stands for its static members.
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
    // Whether the static part was made.
    bool loaded = false;
    // Tells "reloaded" after its members have been replaced.
    const Ref<EventDispatcher> onReloaded = make<EventDispatcher>();

    Ref<RaraPakTagId> getPakTagId() override;
    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;

    // "com.orvanta.fish.Fish"
    PROPERTY Text linkageName() const override;
    PROPERTY Text fqdn() const { return linkageName(); }
    Text getLinkageName() const { return linkageName(); }
    // With the name of the package file.
    UNLISTED Text getQualifiedName() const;
    Text toString() const override { return "[ScriptClass " + className + "]"; }
    PROPERTY Text superClassSimpleName() const;

    PROPERTY Ref<RaraPak> pak() const { return _pak; }
    PROPERTY void setPak(Ref<RaraPak> pak);
    PROPERTY Ref<List<Ref<SvmField>>> fields() const { return _fields; }
    PROPERTY Ref<List<Ref<SvmFunction>>> functions() const { return _functions; }
    // The object whose "main" ran, if it wants to hear of the end.
    PROPERTY Ref<SvmClassInstance> loadedInstance() const { return _loadedInstance; }

    // ---- Its own members ----
    bool hasFunction(Text name) const;
    Ref<SvmFunction> findFunction(Text name, Ref<SvmPropertyType> propertyType, bool isStatic) const;
    Ref<SvmField> findField(Text name) const;

    // ---- Along its super classes; null when there is none ----
    Ref<SvmClass> getSuperClass() const;
    // From the nearest on.
    UNLISTED const std::vector<Ref<SvmClass>>& superClasses();
    Ref<SvmFunction> getGetterFunctionByName(Text name, bool isStatic) { return named(name, sideOf(isStatic)).getter; }
    Ref<SvmFunction> getSetterFunctionByName(Text name, bool isStatic) { return named(name, sideOf(isStatic)).setter; }
    Ref<SvmFunction> getPureFunctionByName(Text name, bool isStatic) { return named(name, sideOf(isStatic)).function; }
    Ref<SvmField> getFieldByName(Text name, bool isStatic) { return named(name, sideOf(isStatic)).field; }
    Ref<SvmFunction> getSuperGetterFunctionByName(Text name) { return named(name, Side::Super).getter; }
    Ref<SvmFunction> getSuperSetterFunctionByName(Text name) { return named(name, Side::Super).setter; }
    Ref<SvmFunction> getSuperPureFunctionByName(Text name) { return named(name, Side::Super).function; }
    // Forgets what these found.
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
    // The generated class that stands for the program's class which this one extends, if it does.
    PROPERTY Ref<Class> nativeSuperClass();
    bool isImplementing(Ref<Object> aClass) const;

    // ---- Called by the package ----
    void onRegister();
    void onUnregister();
    // Takes over what a newly read copy of the class has.
    void updateClassMembers(Ref<SvmClass> newClass);
    void destroy() override;

    // ---- For the interpreter ----

    // All that a name means for the objects of the class, for its static part, or after "super".
    struct Named {
        Ref<SvmFunction> getter, setter, function;
        Ref<SvmField> field;
        // Of the field's value in an object; -1 without one.
        int place = -1;
        // The same for what is just a field.
        int plainPlace = -1;
        bool isMember() const { return getter || function || place >= 0; }
        bool isFunction() const { return function && !getter; }
        void visitReferences(ReferenceVisitor& visitor);
    };
    enum class Side { Instance, Static, Super };
    static Side sideOf(bool isStatic) { return isStatic ? Side::Static : Side::Instance; }
    UNLISTED const Named& named(const Text& name, Side side);
    // Another number whenever named() may give something else.
    uint32_t memberKey() const { return _memberKey; }

    // Where an object keeps the values of its fields, the top class's first. A field never moves.
    struct FieldPlaces {
        std::vector<std::pair<Ref<SvmField>, int>> fields;
        std::unordered_map<Text, int> places;
        uint32_t key = 0;
        void visitReferences(ReferenceVisitor& visitor) { visitor.visit(fields); }
    };
    UNLISTED const FieldPlaces& fieldPlaces(bool isStatic);
    // As newInstance(), for a script that makes the object.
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
