#include "starpak/definition/starscript/RaraUtils.h"

#include "common/CommonSignals.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"
#include "starpak/definition/starscript/vm/SvmStackTrace.h"

static constinit Log logger(RaraUtils::record);

// Returns null if the object doesn't belong to a script.
static SvmClassInstance* scriptOf(const Ref<Object>& object)
{
    return static_cast<SvmClassInstance*>(object->scriptObject());
}

// ---- By name ----

// Returns a class that scripts can use by its name. They can't do so with files, the network and the stores, but can
// use objects that the application gives them.
static const Class& openClass(const Text& fqdn)
{
    auto& found = Class::named(fqdn);
    for (auto* closed : {"platform.files.", "platform.http.", "platform.store."})
        if (found.name().startsWith(closed))
            throw Error(fqdn + " is not for scripts", 1065);
    return found;
}

Ref<SvmClass> RaraUtils::getSvmClass(Text fqdn)
{
    auto found = as<SvmClass>(RaraPakLibrary::getDefinition(fqdn));
    if (found)
        found->loadStaticMembers();
    return found;
}

Ref<Class> RaraUtils::getDefinitionByFQDN(Text fqdn)
{
    try {
        return openClass(fqdn).ref();
    } catch (const Error& error) {
        Text message = "Error #1065: Could not find or create '" + fqdn + "' (is it well linkaged?)";
        logger.error(".\n@@\n{0}\n@@\n{1}", message, error.stackText());
        throw Error(message, 1065);
    }
}

Ref<Object> RaraUtils::createInstance(Text fqdn, Ref<Array> arguments)
{
    ScriptEntry entry;
    return create(fqdn, arguments ? Values(arguments->items()) : Values());
}

Ref<Object> RaraUtils::create(const Text& fqdn, Values arguments)
{
    if (auto script = getSvmClass(fqdn))
        return script->create(arguments)->getNativeSuperClassOrInstance();
    auto& found = openClass(fqdn);
    if (arguments.size() > MOST_ARGUMENTS)
        throw Error("Maxx 10 args.");
    YoungObjects::Stay stay;
    return found.newInstance(arguments);
}

Value RaraUtils::getStaticMember(Text fqdn, Text memberName)
{
    if (auto script = getSvmClass(fqdn))
        return script->getAssociationValue(nullptr, memberName);
    return getDefinitionByFQDN(fqdn)->getStatic(memberName);
}

void RaraUtils::setStaticMember(Text fqdn, Text memberName, Value value)
{
    if (auto script = getSvmClass(fqdn)) {
        if (!script->setAssociationValue(nullptr, memberName, value))
            throw Error(fqdn + " has no static member " + memberName, 1056);
        return;
    }
    getDefinitionByFQDN(fqdn)->setStatic(memberName, value);
}

// ---- Of objects ----

Text RaraUtils::getFqdnOfInstance(Ref<Object> object)
{
    auto* script = scriptOf(object);
    return script ? script->svmClass()->linkageName() : object->classOf().qualifiedName();
}

Ref<Object> RaraUtils::getClassOfInstance(Ref<Object> object)
{
    if (auto* script = scriptOf(object))
        return script->svmClass();
    return Class::named(object->classOf().qualifiedName()).ref();
}

Text RaraUtils::getFqdn(Ref<Object> clazz)
{
    auto script = as<SvmClass>(clazz);
    return script ? script->linkageName() : Value(clazz).to<Ref<Class>>()->qualifiedName();
}

Text RaraUtils::getSimpleClassName(Ref<Object> clazz)
{
    auto script = as<SvmClass>(clazz);
    return script ? script->className : Value(clazz).to<Ref<Class>>()->simpleName();
}

Value RaraUtils::getProperty(Value object, Text propertyName)
{
    auto any = object.to<Ref<Object>>();
    if (auto* script = scriptOf(any))
        return script->getAssociationValue(nullptr, propertyName);
    if (auto associative = as<IAssociative>(any))
        return associative->getAssociationValue(nullptr, propertyName);
    return any->getReflectedProperty(propertyName);
}

Value RaraUtils::invokeNativeFunction(AnyFunction aFunction, Ref<Array> argValues)
{
    if (argValues->size() > SvmFunctionClosure::MOST_PARAMETERS)
        throw Error("Supporting only 7 native arguments");
    return aFunction(argValues->items());
}

// ---- What scripts are doing ----

void RaraUtils::forget(const Object* node)
{
    if (_executingCommand == node)
        _executingCommand = nullptr;
    if (_executingFunction == node)
        _executingFunction = nullptr;
}

static Text executingText()
{
    auto command = RaraUtils::executingCommand();
    if (!command)
        return "<No Command>";
    try {
        return command->toString();
    } catch (const std::exception&) {
        return "<Error getting command>";
    }
}

void RaraUtils::handleScriptError(Ref<SvmClass> clazz, Text functionName, Error error)
{
    Text report = ".\n.\n.\n\nError executing function " + clazz->className + "." + functionName
        + "()\n \nAt command: " + executingText() + "\n.\n.\n.\n\nStacktrace: \n" + error.stackText() + "\n ";
    logger.error("Error:\n{0}", report);
    if (CommonSignals::notifyError)
        CommonSignals::notifyError->dispatch(report);
}
