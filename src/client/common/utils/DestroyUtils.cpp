/*
 * Finds out at run time what kind of object it is given and ends its use in the way that suits the
 * kind. destroy() does the choosing, and the functions for collections and dictionaries call it
 * for each value. Errors from native and script objects are first offered to
 * reportErrorOfScript(); what happens to the rest depends on the kind of object and on the
 * environment.
 */
#include "common/utils/DestroyUtils.h"

#include "OrvixEnvironment.h"
#include "common/CommonSignals.h"
#include "common/utils/ErrorUtils.h"
#include "common/utils/ScriptErrors.h"
#include "platform/display/Container.h"
#include "platform/display/Texture.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

static constinit Log logger(DestroyUtils::record);

// Script objects aren't native Destroyables, so their function is called by name. An error that
// reportErrorOfScript() doesn't accept goes on to the caller, in production too.
static void destroyScriptObject(const Ref<SvmClassInstance>& script)
{
    try {
        script->invokeFunctionFromNative("destroy");
    } catch (const std::exception& error) {
        if (!reportErrorOfScript(error))
            throw;
    }
}

std::nullptr_t DestroyUtils::destroy(Value object)
{
    if (!object.toBoolean())
        return nullptr;
    // The first match wins, so the order matters: a Container that is also Destroyable runs its
    // own destroy() instead of just being emptied.
    if (auto destroyable = object.as<Destroyable>())
        destroyDestroyable(destroyable);
    else if (auto signal = object.as<SignalBase>())
        signal->removeAll();
    else if (auto tween = object.as<Playing>())
        tween->kill();
    else if (auto bytes = object.as<Bytes>())
        bytes->clear();
    else if (auto bitmap = object.as<Bitmap>())
        bitmap->dispose();
    else if (auto container = object.as<Container>())
        removeAllAndFromParent(container);
    else if (auto script = SvmClassInstance::getSvmInstanceIfInstanceOf(object, Destroyable::record().ref()))
        destroyScriptObject(script);
    else if (OrvixEnvironment::isNotInProduction()) {
        // The message is logged and dispatched before the throw, so it gets out even if the caller
        // swallows the error, as destroySafely() does. In production an unknown kind is skipped
        // without a message.
        Text text = "DestroyUtils doesn't know how to destroy object - " + object.toText()
            + " (this is a non-production error)";
        logger.error("{0}", text);
        CommonSignals::notifyError->dispatch(text);
        throw Error(text);
    }
    return nullptr;
}

std::nullptr_t DestroyUtils::destroyAll(Value collection)
{
    // An error ends the loop, and the values after it aren't destroyed. The collection itself
    // keeps its elements.
    for (Value value : valuesIn(collection))
        destroy(value);
    return nullptr;
}

void DestroyUtils::destroySafely(Value object)
{
    try {
        destroy(object);
    } catch (const std::exception&) {
    }
}

void DestroyUtils::destroyDestroyable(Ref<Destroyable> object)
{
    if (!object)
        return;
    try {
        object->destroy();
    } catch (const std::exception& error) {
        // reportErrorOfScript() stands first in the condition so that it also runs in production,
        // where nothing is thrown.
        if (!reportErrorOfScript(error) && OrvixEnvironment::isNotInProduction())
            throw ErrorUtils::createNestedError(
                "Could not destroy object - " + object.object()->toString(), Error::from(error));
    }
}

void DestroyUtils::removeAllAndFromParent(Ref<Container> container)
{
    if (!container)
        return;
    // The count is read again after each removal, because every removal changes it.
    while (container->numChildren() > 0)
        container->removeChildAt(0);
    container->removeFromParent();
}

void DestroyUtils::destroyDictionaryValues(Ref<MapBase> dictionary)
{
    if (!dictionary)
        return;
    for (Value key : dictionary->keyValues()) {
        destroy(dictionary->valueOf(key));
        // The key goes only after its value was destroyed. If destroy() throws, this entry and
        // those not yet reached stay in the dictionary.
        dictionary->removeKey(key);
    }
}
