/*
 * Carries out what a script does with a value whose type is known only at run time: reading,
 * setting, calling and deleting members, and testing types. Texts and numbers have no object, so
 * their functions come from two tables. For objects, the order of the tests decides: records and
 * script objects are handled directly, and the rest goes through reflection. Functions of scripts
 * that are added as listeners are wrapped on the way, whether the script calls the adding function
 * at once or stores it first.
 */
#include "starpak/definition/starscript/vm/ValueMembers.h"

#include "platform/events/EventDispatcher.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

#include <charconv>

// ---- Texts and numbers ----

struct PlainOperation {
    std::string_view name;
    // The value is passed in as self, so an entry holds no state and can be shared by all values.
    Value (*call)(const Value& self, Values arguments);
};

// An argument that is undefined counts as missing, so text.substring(1, undefined) gives the same
// as text.substring(1).
static int numberAt(Values arguments, size_t i, int otherwise)
{
    return i < arguments.size() && !arguments[i].isUndefined() ? arguments[i].toInt() : otherwise;
}
// A missing argument becomes the word "undefined", so indexOf() without arguments searches for
// that word.
static Text textAt(Values arguments, size_t i) { return i < arguments.size() ? arguments[i].toText() : "undefined"; }

static Text fixed(double value, int digits)
{
    // The largest double has 309 digits before the point. With a sign, the point, 20 decimals and
    // the final zero that is 332 characters, so the result is never cut off and the returned
    // length fits the buffer.
    char text[400];
    return std::string_view(text, size_t(std::snprintf(text, sizeof text, "%.*f", std::clamp(digits, 0, 20), value)));
}

static Text inBase(const Value& number, int base)
{
    // Base 10 takes the ordinary text, which keeps decimals. Other bases use the integer value, so
    // 255 in base 16 gives "ff" and -255 gives "-ff". Bases that std::to_chars doesn't support are
    // treated like base 10.
    if (base == 10 || base < 2 || base > 36)
        return number.toText();
    char digits[40];
    auto end = std::to_chars(digits, digits + sizeof digits, int64_t(number.toInt()), base).ptr;
    return std::string_view(digits, size_t(end - digits));
}

// Without a separator the list holds the whole text. An empty separator gives single characters,
// so "abc" becomes "a", "b", "c", and an empty text gives an empty list.
static Value split(const Value& text, Values arguments)
{
    auto parts = make<Array>();
    if (arguments.empty()) {
        parts->push(text);
        return parts;
    }
    Text all = text.toText(), separator = arguments[0].toText();
    if (!separator.isEmpty()) {
        for (auto& part : all.split(separator))
            parts->push(part);
        return parts;
    }
    for (int i = 0; i < all.length(); ++i)
        parts->push(all.charAt(i));
    return parts;
}

// Stands for a missing end argument. It is positive, so slice() limits it to the length and never
// adds the length to it, which would overflow.
constexpr int kEnd = std::numeric_limits<int>::max();

// The lambdas capture nothing, which lets them become plain function pointers in a constant table.
// The property "length" isn't listed, because reading it must give a number and not a function.
// ValueMembers::get() handles it.
static constexpr PlainOperation kTextOperations[] = {
    {"charAt", [](const Value& s, Values a) -> Value { return s.toText().charAt(numberAt(a, 0, 0)); }},
    {"charCodeAt",
        [](const Value& s, Values a) -> Value {
            int unit = s.toText().unitAt(numberAt(a, 0, 0));
            // A negative unit means that there is no character at this position, and scripts get
            // NaN for it.
            return unit < 0 ? Value(NaN) : Value(unit);
        }},
    {"indexOf", [](const Value& s, Values a) -> Value { return s.toText().indexOf(textAt(a, 0), numberAt(a, 1, 0)); }},
    {"lastIndexOf",
        [](const Value& s, Values a) -> Value { return s.toText().lastIndexOf(textAt(a, 0), numberAt(a, 1, kEnd)); }},
    {"substring",
        [](const Value& s, Values a) -> Value {
            return s.toText().substring(numberAt(a, 0, 0), numberAt(a, 1, kEnd));
        }},
    {"substr",
        [](const Value& s, Values a) -> Value { return s.toText().substr(numberAt(a, 0, 0), numberAt(a, 1, kEnd)); }},
    {"slice",
        [](const Value& s, Values a) -> Value {
            Text text = s.toText();
            int length = text.length();
            // Negative positions count from the end. For "hello", slice(-3, -1) goes from 2 to 4
            // and gives "ll", and slice(-9) starts at 0. If the start isn't before the end, the
            // result is empty.
            auto place = [length](int at) { return at < 0 ? std::max(at + length, 0) : std::min(at, length); };
            int from = place(numberAt(a, 0, 0)), to = place(numberAt(a, 1, kEnd));
            return from < to ? text.substring(from, to) : Text("");
        }},
    {"split", split},
    {"replace", [](const Value& s, Values a) -> Value { return s.toText().replace(textAt(a, 0), textAt(a, 1)); }},
    {"toUpperCase", [](const Value& s, Values) -> Value { return s.toText().toUpper(); }},
    {"toLowerCase", [](const Value& s, Values) -> Value { return s.toText().toLower(); }},
    {"concat",
        [](const Value& s, Values a) -> Value {
            Text all = s.toText();
            for (auto& more : a)
                all += more.toText();
            return all;
        }},
    {"toString", [](const Value& s, Values) -> Value { return s.toText(); }},
};

static constexpr PlainOperation kNumberOperations[] = {
    {"toFixed", [](const Value& s, Values a) -> Value { return fixed(s.toNumber(), numberAt(a, 0, 0)); }},
    {"toString", [](const Value& s, Values a) -> Value { return inBase(s, numberAt(a, 0, 10)); }},
};

// Returns null if there is no such function. Otherwise the pointer leads into a static table, so
// PlainCallable can keep a reference to the entry.
static const PlainOperation* plainOperation(const Value& self, const Text& name)
{
    auto find = [&](std::span<const PlainOperation> all) {
        auto at = std::find_if(all.begin(), all.end(), [&](auto& operation) { return name == operation.name; });
        return at == all.end() ? nullptr : &*at;
    };
    return self.isText() ? find(kTextOperations) : find(kNumberOperations);
}

// A function of a text or number that a script reads without calling it, as in "var f =
// text.indexOf". It keeps the value, so a later call needs only the arguments.
// ValueMembers::call() does without this object and runs the operation directly.
class PlainCallable final : public Callable {
public:
    PlainCallable(Value self, const PlainOperation& operation) : _self(std::move(self)), _operation(operation) {}
    int parameterCount() const override { return 2; }
    Value call(Values arguments) override { return _operation.call(_self, arguments); }

    void visitReferences(ReferenceVisitor& visitor) override { visitor.visit(_self); }

private:
    const Value _self;
    const PlainOperation& _operation;
};

// ---- All values ----

[[noreturn]] static void raiseNothing(const Value& object, const Text& name)
{
    throw TypeError(name + " was asked of " + object.toText(), 1009);
}

// Returns the object if it has exactly this class, otherwise null. This is faster than a cast.
template <class T> static T* plain(const Ref<Object>& object)
{
    // Null is tested first, because typeid throws for a dereferenced null pointer. An object of a
    // derived class gives null too, so callers need a general way for it after this one.
    Object* any = object.get();
    return any && typeid(*any) == typeid(T) ? static_cast<T*>(any) : nullptr;
}

// Returns the object of a script, or null for other objects. For a class it returns the object with the static members.
static SvmClassInstance* scriptOf(const Ref<Object>& object)
{
    // The object must not be null, so callers test the value before.
    if (auto* script = object->scriptObject())
        return static_cast<SvmClassInstance*>(script);
    Object& any = *object;
    if (typeid(any) != typeid(SvmClass))
        return nullptr;
    auto& scriptClass = static_cast<SvmClass&>(any);
    // The static members must be loaded before the object that holds them is used.
    scriptClass.loadStaticMembers();
    return scriptClass.staticThing().get();
}

[[noreturn]] static void raiseMissing(const SvmClassInstance& script, const Text& name)
{
    throw Error("Property " + name + " not found on " + script.svmClass()->className, 1069);
}

// A function of a script that is used as a listener. Its errors are reported instead of thrown, so that the other
// listeners are still called.
class ScriptListener final : public Callable {
public:
    explicit ScriptListener(Ref<SvmFunctionClosure> function) : _function(std::move(function)) {}
    int parameterCount() const override { return _function->parameterCount(); }
    Value call(Values arguments) override
    {
        // Only errors derived from std::exception are reported, and others pass through. What the
        // script's function returns is dropped.
        try {
            _function->call(arguments);
        } catch (const std::exception& error) {
            reportUncaught(error);
        }
        return {};
    }
    // The identity is that of the wrapped function. So a script that removes its listener with the
    // bare function still matches this wrapper, although it is another object.
    Identity identity() const override { return _function->identity(); }
    const Object* callbackOwner() const override { return _function->callbackOwner(); }

    void visitReferences(ReferenceVisitor& visitor) override { visitor.visit(_function); }

private:
    const Ref<SvmFunctionClosure> _function;
};

static bool addsListeners(const Ref<Object>& teller, const Text& name)
{
    return ((name == "add" || name == "addOnce") && is<SignalBase>(teller))
        || (name == "addEventListener" && is<EventDispatcher>(teller));
}

// Returns false if the call doesn't add a function of a script as a listener.
static bool addListener(const Ref<Object>& teller, const Text& name, Values arguments)
{
    if (!addsListeners(teller, name))
        return false;
    // The function is the second argument of addEventListener(type, function), but the first of
    // signal.add(function).
    size_t place = name == "addEventListener" ? 1 : 0;
    auto function = place < arguments.size() ? arguments[place].as<SvmFunctionClosure>() : nullptr;
    if (!function)
        return false;
    // The arguments are only a view of the caller's values, so the wrapper is put into a copy.
    std::vector<Value> all(arguments.begin(), arguments.end());
    all[place] = make<ScriptListener>(function);
    YoungObjects::Stay stay;
    teller->callReflected(name, all);
    return true;
}

// The value of `signal.add` if a script stores this function instead of calling it immediately.
class ListenerAdding final : public Callable {
public:
    ListenerAdding(Ref<Object> teller, Text name) : _teller(std::move(teller)), _name(std::move(name)) {}
    int parameterCount() const override { return 2; }
    Value call(Values arguments) override
    {
        // If the argument isn't a function of a script, for example a callback of the application,
        // the call goes on unchanged through reflection.
        return addListener(_teller, _name, arguments) ? Value() : _teller->callReflected(_name, arguments);
    }

    void visitReferences(ReferenceVisitor& visitor) override { visitor.visit(_teller); }

private:
    const Ref<Object> _teller;
    const Text _name;
};

// Reads object.name. Null raises an error, a name that is missing from a record gives an empty
// value, and a name that is missing from a script object raises an error.
Value ValueMembers::get(FunctionInvocationContext& context, const Value& object, const Text& name, NameCache& cache)
{
    if (object.isNull())
        raiseNothing(object, name);
    if (!object.isObject()) {
        if (object.isText() && name == "length")
            return object.toText().length();
        // The name is that of a function, which is bound to the value here and can be called later
        // through callFunction().
        if (auto* operation = plainOperation(object, name))
            return make<PlainCallable>(object, *operation);
        throw TypeError(object.toText() + " has no " + name, 1069);
    }
    auto any = object.toObject();
    if (auto* record = plain<Record>(any)) {
        auto* value = record->find(name);
        return value ? *value : Value();
    }
    if (auto* script = scriptOf(any)) {
        Value value = script->member(&context, name, cache);
        if (!value.isUnknownMember())
            return value;
        // For a class, the name may still be a property that SvmClass itself offers by reflection,
        // so only other script objects fail here.
        if (!is<SvmClass>(any))
            raiseMissing(*script, name);
    }
    // This must come before reflection. Otherwise a stored signal.add would add functions of
    // scripts without the wrapper that reports their errors.
    if (addsListeners(any, name))
        return make<ListenerAdding>(any, name);
    YoungObjects::Stay stay;
    return any->getReflectedProperty(name);
}

// Returns null both for a missing name and for an object that isn't exactly a Record, so null
// doesn't tell that the member is missing and get() must decide. The pointer leads to the record's
// own value, so it must be used before the record changes.
const Value* ValueMembers::findInRecord(const Value& object, const Text& name)
{
    auto* record = plain<Record>(object.toObject());
    return record ? record->find(name) : nullptr;
}

void ValueMembers::set(
    FunctionInvocationContext& context, const Value& object, const Text& name, NameCache& cache, Value value)
{
    if (object.isNull())
        raiseNothing(object, name);
    if (!object.isObject())
        throw TypeError(name + " of " + object.toText() + " can't be set", 1056);
    auto any = object.toObject();
    if (auto* record = plain<Record>(any))
        return record->set(name, std::move(value));
    // Unlike in get(), a name that is missing from a class raises an error too and isn't tried by
    // reflection.
    if (auto* script = scriptOf(any)) {
        if (!script->setMember(&context, name, cache, value))
            raiseMissing(*script, name);
        return;
    }
    YoungObjects::Stay stay;
    any->setReflectedProperty(name, std::move(value));
}

// Handles function.call(object, a, b) and function.apply(object, [a, b]). The object is ignored, because a function of
// a script already has one.
static Value callClosure(const Value& closure, const Text& name, Values arguments)
{
    // Skips the object, so f.call(o, 1, 2) passes 1 and 2. The minimum is needed for f.call(),
    // since an empty span has no part that starts at 1.
    if (name != "apply")
        return ValueMembers::callFunction(closure, arguments.subspan(std::min<size_t>(1, arguments.size())), name);
    // The local reference keeps the list alive while the function uses a view of its items.
    // Without a list, apply() passes no arguments.
    auto list = arguments.size() > 1 ? arguments[1].to<Ref<Array>>() : nullptr;
    return ValueMembers::callFunction(closure, list ? Values(list->items()) : Values(), name);
}

// Calls object.name(arguments). The tests go from the script's own functions over call(), apply()
// and the adding of listeners to reflection, which takes what is left.
Value ValueMembers::call(
    FunctionInvocationContext& context, const Value& object, const Text& name, NameCache& cache, Values arguments)
{
    if (object.isNull())
        raiseNothing(object, name);
    if (!object.isObject()) {
        if (auto* operation = plainOperation(object, name))
            return operation->call(object, arguments);
        // For a text, get() returns a value here only for "length". In the other cases it throws
        // the error about the missing name.
        return callFunction(get(context, object, name, cache), arguments, name);
    }
    auto any = object.toObject();
    if (auto* script = scriptOf(any)) {
        Value result = script->callMember(&context, name, cache, arguments);
        if (result.isUnknownMember())
            raiseMissing(*script, name);
        return result;
    }
    Object& called = *any;
    if (typeid(called) == typeid(SvmFunctionClosure) && (name == "call" || name == "apply"))
        return callClosure(object, name, arguments);
    // Must come before the reflected call, which would pass the bare function to the signal or
    // dispatcher.
    if (addListener(any, name, arguments))
        return {};
    // A function of the map's class goes before an entry of the same name. The entry is looked up
    // only if the class has no such member.
    auto* member = any->classOf().find(name);
    // A map can contain functions, which scripts call like members.
    if (!member && is<MapBase>(any))
        return callFunction(get(context, object, name, cache), arguments, name);
    YoungObjects::Stay stay;
    return any->callReflected(name, arguments);
}

// Reads object[key]. A number selects an item of a list or a character of a text, a map takes a
// key of any type, and otherwise the key's text is the name of a member. So list["length"] ends in
// get().
Value ValueMembers::at(FunctionInvocationContext& context, const Value& object, const Value& key)
{
    // The exact class Array is tested first to spare the cast that the other lists need below.
    if (key.isNumber())
        if (auto any = object.toObject(); auto* list = plain<Array>(any))
            return list->valueAt(key.toInt());
    if (auto list = object.as<ListBase>(); list && key.isNumber())
        return list->valueAt(key.toInt());
    if (auto map = object.as<MapBase>())
        return map->valueOf(key);
    if (object.isText() && key.isNumber())
        return object.toText().charAt(key.toInt());
    // The key can differ each time, so the cache lasts only for this call.
    NameCache cache;
    return get(context, object, key.toText(), cache);
}

// Sets object[key] with the same choice between position, map key and member name as at(). Texts
// have no case of their own and end in set(), which rejects them.
void ValueMembers::setAt(FunctionInvocationContext& context, const Value& object, const Value& key, Value value)
{
    auto any = object.toObject();
    if (auto* list = plain<Array>(any); list && key.isNumber()) {
        // An untyped list grows if a script sets a value after its end.
        int position = key.toInt();
        // If a list of 3 items gets a value at 5, its length becomes 5 first. Position 5 is then
        // directly behind the end, just as position 3 was before, and setValueAt() takes it from
        // there.
        if (position > list->size())
            list->setReflectedProperty("length", position);
        list->setValueAt(position, value);
        return;
    }
    if (auto list = object.as<ListBase>(); list && key.isNumber()) {
        list->setValueAt(key.toInt(), value);
        return;
    }
    if (auto map = object.as<MapBase>()) {
        map->setValueOf(key, value);
        return;
    }
    NameCache cache;
    set(context, object, key.toText(), cache, std::move(value));
}

// A map loses the key, but a list keeps its length. Deleting position 1 of a list of 3 items only
// empties that place, and the item at 2 stays where it is.
void ValueMembers::removeAt(const Value& object, const Value& key)
{
    if (auto map = object.as<MapBase>())
        map->removeKey(key);
    else if (auto list = object.as<Array>())
        list->setValueAt(key.toInt(), {});
    else
        throw TypeError(key.toText() + " of " + object.toText() + " can't be deleted", 1120);
}

// Calls a value as a function. The text is used only to name it in the error.
Value ValueMembers::callFunction(const Value& function, Values arguments, const Text& text)
{
    auto any = function.toObject();
    // This test must come first, because a closure is a Callable as well. Its function is invoked
    // directly and not through call(), so a call between scripts gets no marker, no limit of 7
    // parameters and no filled-in arguments.
    if (auto closure = as<SvmFunctionClosure>(any))
        return closure->svmFunction->invoke(closure->classInstance, closure->sourceInvocationContext, arguments);
    if (auto callable = as<Callable>(any)) {
        YoungObjects::Stay stay;
        return AnyFunction(callable)(arguments);
    }
    // A class that is called like a function is a type check, as in Sprite(value). The value
    // itself is returned unconverted. Null passes, and a call without arguments gives null.
    if (is<Class>(any) || is<SvmClass>(any)) {
        const Value value = arguments.empty() ? Value(nullptr) : arguments[0];
        Text type = RaraUtils::getFqdn(any);
        if (!value.isNull() && !isOfType(value, type))
            throw TypeError(value.toText() + " is not of the type " + type, 1034);
        return value;
    }
    throw TypeError(text + " is not a function", 1006);
}

// ---- Types ----

static bool isScriptOfType(SvmClass& of, const Text& type)
{
    // The name of the superclass is compared as well, so that a base class matches even if it
    // isn't a class of a script and is therefore missing from superClasses().
    auto names = [&](const SvmClass& one) {
        return one.linkageName() == type || one.superClassFqdn == type
            || (one.implementedClasses && one.implementedClasses->contains(type));
    };
    auto& above = of.superClasses();
    return names(of) || std::any_of(above.begin(), above.end(), [&](auto& next) { return names(*next); });
}

// Null has no type, not even "Object", so callers that accept null must test for it themselves, as
// callFunction() does. Names of built-in types are compared before the classes are searched.
bool ValueMembers::isOfType(const Value& value, const Text& type)
{
    if (value.isNull())
        return false;
    if (type == "Object" || type == "*")
        return true;
    // NaN equals nothing and is not at least 0, so values that aren't numbers fail the tests for
    // int and uint without a further check.
    double number = value.isNumber() ? value.toNumber() : NaN;
    if (type == "Number")
        return value.isNumber();
    if (type == "int")
        return number == value.toInt();
    // toInt() can't be used here, because 3000000000 is a valid uint but too large for an int. -1
    // and 1.5 are rejected.
    if (type == "uint")
        return number >= 0 && number == std::floor(number) && number <= UINT32_MAX;
    if (type == "Boolean")
        return value.kind() == Value::Kind::Boolean;
    if (type == "String")
        return value.isText();
    if (!value.isObject())
        return false;
    auto object = value.toObject();
    // The type of the items isn't compared, so a list matches "Array" and each name that starts
    // with "Vector".
    if (type == "Array" || type.startsWith("Vector"))
        return is<ListBase>(object);
    if (type == "Dictionary")
        return is<MapBase>(object);
    if (type == "Function")
        return is<Callable>(object);
    if (type == "Error")
        return is<ErrorValue>(object);
    if (type == "Class")
        return is<Class>(object) || is<SvmClass>(object);
    // If the script's classes don't match, the search goes on, because the object can still belong
    // to a class of the application with this name.
    if (auto* script = static_cast<SvmClassInstance*>(object->scriptObject());
        script && isScriptOfType(*script->svmClass(), type))
        return true;
    auto* wanted = Class::findNamed(type);
    // A name that belongs to no known class gives false and no error.
    return wanted && object->classOf().isA(*wanted);
}
