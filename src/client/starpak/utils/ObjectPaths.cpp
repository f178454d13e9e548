/*
 * Resolves dotted paths such as "a.b.c" from a clip to a value. The fetch functions walk to the
 * object before the last member and return it in an ObjectPaths; fetchLastMember then reads the
 * last member. Every step goes through getMember, which tries special names, then functions
 * written with brackets, then plain members. Functions such as "prefix" can start a new path
 * lookup of their own. Errors are wrapped on the way out, so the message tells the path and the
 * source clip.
 */
#include "starpak/utils/ObjectPaths.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/ErrorUtils.h"
#include "common/utils/HashMap.h"
#include "common/utils/NumberUtils.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/starscript/vm/IAssociative.h"
#include "starpak/utils/RaraMap.h"
#include "starpak/utils/RaraPakCookieSupport.h"

ObjectPaths::ObjectPaths(Value object, Ref<List<Text>> callerPath, Value source)
    : _object(std::move(object)), _callerPath(callerPath), _source(std::move(source))
{
}

static Text formatSourceObject(const Value& source)
{
    if (source.isNull())
        return "<NULL>";
    auto clip = source.as<RaraClip>();
    if (!clip)
        return source.toText();
    return "RaraClip " + clip->getFullyQualifiedName() + " instanceName=" + clip->name()
        + " frame=" + clip->currentFrame();
}

// Creates an error that also says where the problem has occurred.
static Error failure(Text where, const Value& source, const std::exception& cause)
{
    return ErrorUtils::createNestedError(where + "\n    Source : " + formatSourceObject(source), Error::from(cause));
}

Ref<ObjectPaths> ObjectPaths::fetchObjectByPath(Ref<RaraClip> clip, Text path)
{
    try {
        // The split ignores brackets, so an argument in a text path can't contain a dot:
        // "child(a.b)" becomes "child(a" and "b)". A caller with such a name must pass the members
        // as a list to fetchObjectByPathArray.
        return fetchObjectByPathArray(clip, make<List<Text>>(path.split(".")));
    } catch (const std::exception& error) {
        throw failure("Could not fetch object:\n    Path   : " + path, clip, error);
    }
}

Ref<ObjectPaths> ObjectPaths::fetchObjectByPathArray(Ref<RaraClip> clip, Ref<List<Text>> members)
{
    if (!members)
        members = make<List<Text>>();
    try {
        // A hook can supply the whole result, and then no member is read here.
        if (auto replaced = notifyAspect<"ObjectPaths.fetchObjectByPathArray", Ref<ObjectPaths>>(clip, members))
            return *replaced;
        Value object = clip;
        // Stops before the last member. For "a.b.c" it reads a and then b, and leaves c to
        // fetchLastMember.
        for (int i = 0; i < members->size() - 1; ++i) {
            try {
                object = getMember(object, members[i], clip);
            } catch (const std::exception& error) {
                throw failure("Error caught while computing value\n    Index  :" + Text::of(i)
                        + "\n    Vars   :" + CollectionUtils::join(members, ","),
                    clip, error);
            }
        }
        return make<ObjectPaths>(object, members, clip);
    } catch (const std::exception& error) {
        throw failure("Could not fetch object:\n    Path   : " + CollectionUtils::join(members, ", "), clip, error);
    }
}

Value ObjectPaths::fetchLastMember()
{
    // An empty path stands for the start object itself.
    if (_callerPath->isEmpty())
        return _object;
    try {
        return getMember(_object, lastPathMember(), _source);
    } catch (const std::exception& error) {
        throw failure("Could not fetch object:\n    Var    : " + lastPathMember()
                + "\n    Path   : " + CollectionUtils::join(_callerPath, ", "),
            _source, error);
    }
}

// Both ends must match: "${a.b}" is a compute string, but "${a.b} coins" is not and stays plain
// text.
bool ObjectPaths::isComputeString(Text text) { return text.startsWith("${") && text.endsWith("}"); }

Value ObjectPaths::computeVelocityIfPossible(Ref<RaraClip> clip, Value value)
{
    if (!value.isText())
        return value;
    Text text = value.toText();
    if (!isComputeString(text))
        return value;
    // Cuts off the two leading characters and the closing brace: "${a.b}" has length 6, and the
    // range from 2 to 5 is "a.b".
    return fetchObjectByPath(clip, text.substring(2, text.length() - 1))->fetchLastMember();
}

bool ObjectPaths::isFunction(Text member, Text functionName)
{
    return member.startsWith((functionName + "(").view()) && member.endsWith(")");
}

Text ObjectPaths::extractValueBetweenBrackets(Text member)
{
    // Uses the first opening and the last closing bracket, so inner brackets survive: "child( a(1)
    // )" gives "a(1)".
    return member.substring(member.indexOf("(") + 1, member.lastIndexOf(")")).trim();
}

// ---- One member ----

// Returns the map that all clips of the object's package share.
static Ref<HashMap> pakMapOf(const Value& object)
{
    auto clip = object.as<RaraClip>();
    // Objects that aren't clips have no package here and fall back to the global map.
    return clip ? clip->pak()->sharedMap() : RaraMap::map();
}

static Value reflected(const Value& object, const Text& name)
{
    return Value(object).to<Ref<Object>>()->getReflectedProperty(name);
}

static Text valueAt(const Ref<RaraClip>& clip, const Text& path)
{
    return ObjectPaths::fetchObjectByPath(clip, path)->fetchLastMember().toText();
}

// Returns nothing if the object has no such function. The text can then be a name that contains brackets.
static std::optional<Value> callFunction(const Value& object, const Text& function, const Text& argument)
{
    // The functions down to "NoOp" don't require a clip or a container first. Their argument is
    // the literal text between the brackets, not a path to resolve.
    if (function == "Cookie")
        return RaraPakCookieSupport::instance()->getValue(argument);
    if (function == "get" || function == "reflect")
        return reflected(object, argument);
    if (function == "Number")
        return Value(argument).toNumber();
    if (function == "int")
        return Value(argument).toInt();
    if (function == "Boolean")
        return Value(argument).toBoolean();
    if (function == "String")
        return argument;
    if (function == "ParentWithLabel")
        return ContainerUtils::findParentWithFrameLabel(object.as<DisplayObject>(), argument);
    if (function == "xRaraClip")
        return pakMapOf(object)->getValue(argument);
    if (function == "NoOp")
        return object;

    if (auto clip = object.as<RaraClip>()) {
        if (function == "extractNumeric")
            return NumberUtils::guessInt(argument);
        if (function == "prefix" || function == "suffix") {
            auto parts = argument.split(",");
            if (parts.size() != 2)
                throw Error(function + " needs two arguments, not (" + argument + ")");
            Text first = parts[0].trim(), second = parts[1].trim();
            // One part is literal and the other is a path from this clip: "prefix(x, score)" puts
            // "x" before the value of score, and "suffix(score, x)" puts it after. Both parts are
            // trimmed, so spaces at their ends are lost.
            return function == "prefix" ? first + valueAt(clip, second) : valueAt(clip, first) + second;
        }
    }
    if (auto container = object.as<Container>()) {
        if (function == "fishUp" || function == "parent") {
            if (auto found = ContainerUtils::fishUp(container, argument))
                return found;
            // Throws instead of returning null, so that the message has the missing name rather
            // than a later failure on a null object.
            throw Error("Could not find parent with name '" + argument + "'");
        }
        if (function == "fishDown" || function == "child") {
            if (auto found = ContainerUtils::fish(container, argument))
                return found;
            throw Error("Could not fish child with name '" + argument + "'");
        }
    }
    return std::nullopt;
}

static Value plainMember(const Value& object, const Text& name)
{
    // The order decides which member wins when names collide: a clip's client property hides a
    // child of the same name, and a child hides a reflected property.
    if (auto clip = object.as<RaraClip>()) {
        if (name == "@Root")
            return ContainerUtils::findRootTaggedParent(clip);
        if (name == "@RootData")
            return GuiUtils::getViewManager(Value(ContainerUtils::findRootTaggedParent(clip)).to<Ref<RaraClip>>());
        if (clip->containsClientProperty(name))
            return clip->getClientProperty(name);
    }
    if (auto container = object.as<Container>())
        if (auto child = container->getChildByName(name))
            return child;
    if (auto dictionary = object.as<MapBase>())
        return dictionary->valueOf(name);
    if (auto map = object.as<HashMap>())
        return map->getValue(name);
    if (auto associative = object.as<IAssociative>()) {
        Value value = associative->getAssociationValue(nullptr, name);
        // The marker for an unknown member must not leave this function; callers get null, as for
        // other missing members.
        return value.isUnknownMember() ? Value(nullptr) : value;
    }
    if (object.isText() && name == "length")
        return object.toText().length();
    // Numbers, booleans and texts have no further members and give null. A null object passes this
    // check and causes the error below, so "a.b" fails if a is null.
    if (!object.isNull() && !object.isObject())
        return nullptr;
    auto any = object.toObject();
    if (!any)
        throw NullError("the object that has the member");
    return any->hasReflectedProperty(name) ? any->getReflectedProperty(name) : Value(nullptr);
}

Value ObjectPaths::getMember(Value object, Text memberName, Value source)
{
    auto replaced = notifyAspect<"ObjectPaths.getMember", Ref<Array>>(object, memberName, source);
    // The hook can replace the object and the name together, as the first two elements of its
    // array. The lookup then goes on with them.
    if (replaced && *replaced) {
        object = (*replaced)[0];
        memberName = (*replaced)[1].toText();
    }
    if (memberName == "this")
        return object;
    if (memberName == "SharedMap()")
        return RaraMap::map();
    if (memberName == "PakMap()")
        return pakMapOf(object);
    // A name between colons is a registered id: ":12:" reads the key "RegisterIdCommand__12" from
    // the global map, whatever the object is.
    if (memberName.startsWith(":") && memberName.endsWith(":")) {
        Text id = memberName.substring(1, memberName.length() - 1);
        return RaraMap::map()->getValue("RegisterIdCommand__" + id.trim());
    }
    int open = memberName.indexOf("(");
    // A function's null result is still an answer and is returned. An unknown function gives
    // nothing, and the whole text, brackets included, is then looked up as a plain name.
    if (open > 0 && memberName.endsWith(")"))
        if (auto value = callFunction(object, memberName.substring(0, open), extractValueBetweenBrackets(memberName)))
            return *value;
    return plainMember(object, memberName);
}
