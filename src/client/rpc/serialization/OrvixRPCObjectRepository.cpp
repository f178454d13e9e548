/*
 * Keeps the registered wire classes in a table and uses it to create objects from JSON.
 * registerDTO() files one shared entry under both the class name and the type id. Reading goes
 * from the type id to the entry, creates the object and lets it read its fields between two calls
 * of the hook, while getOrvixId() and getAspectName() go from an object's class name to the entry.
 * Unknown ids end in forServerType(), which reports them and returns the shared placeholder
 * object.
 */
#include "rpc/serialization/OrvixRPCObjectRepository.h"

#include "common/CommonSignals.h"
#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "starpak/definition/starscript/ClassInitializer.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/clazz/SvmClass.h"
#include "starpak/utils/NativeStageMessage.h"

static constinit Log logger(OrvixRPCObjectRepository::record);

// Describes a class that is registered for objects from the server.
struct WireClass {
    Ref<ClassInitializer> factory;
    Text typeId, aspectName;
    AspectHook hook;
    // The class itself, if it is one of the program's own. It is used to create objects faster. Otherwise null.
    const Class* plain = nullptr;
};

struct Registry {
    // Both maps share their entries. If a class is registered as "a" and later as "b", the id "a"
    // still finds it, but the entry then has the type id and the hook of "b".
    std::unordered_map<Text, std::shared_ptr<WireClass>> byTypeId, byClassName;

    const WireClass* find(const Text& typeId) const
    {
        auto at = byTypeId.find(typeId);
        return at == byTypeId.end() ? nullptr : at->second.get();
    }
};

static Registry& registry()
{
    static auto& classes = *new Registry;
    return classes;
}

void OrvixRPCObjectRepository::registerDTO(Ref<Object> wireClass, Text typeId)
{
    if (wireClass == &Unknown_OrvixRPCObject::record())
        return;
    auto factory = make<ClassInitializer>(wireClass);
    auto sample = factory->newInstance();
    auto& known = registry().byClassName[factory->getFqdn()];
    if (!known)
        known = std::make_shared<WireClass>();
    *known = {factory, typeId, "OrvixRPCObject.Aspect." + typeId};
    // The assignment above has also reset hook and plain, so both must be set after it.
    known->hook = AspectHook(known->aspectName);
    // fromJSONObject() casts the objects of a plain class without a check. The sample must
    // therefore have shown that they are BaseOrvixRPCObjects.
    if (is<BaseOrvixRPCObject>(sample) && !is<SvmClass>(wireClass))
        known->plain = as<Class>(wireClass).get();
    registry().byTypeId[typeId] = known;
}

bool OrvixRPCObjectRepository::isRegistered(Text typeId) { return registry().find(typeId); }

Ref<OrvixRPCObject> OrvixRPCObjectRepository::forServerType(Text typeId)
{
    if (auto* known = registry().find(typeId))
        return as<OrvixRPCObject>(known->factory->newInstance());
    if (typeId.isNull()) {
        // A null id is only logged. The notification and the signal below are for ids that have a
        // name.
        logger.error("### Server Object Type must be non-null (does the Server's DTO extends OrvixDTO?)");
        return UNKNOWN_RPC_OBJECT();
    }
    logger.error("### No OrvixRPCObject Registered for '{0}' - did you register it in the Registrar?", typeId);
    NativeStageMessage::showNotification("Registrar missing OrvixDTO " + typeId);
    TYPE_ID_NOT_REGISTERED()->dispatch(typeId);
    return UNKNOWN_RPC_OBJECT();
}

Ref<OrvixRPCObject> OrvixRPCObjectRepository::fromJSONObject(Ref<JSONObject> jsonObject)
{
    static const Text typeKey = "$";
    Text typeId = jsonObject->getString(typeKey);
    auto* known = registry().find(typeId);
    if (!known)
        return forServerType(typeId);
    // The copy makes both phases use the same hook, even if a listener registers the class again
    // and so overwrites the entry.
    const AspectHook hook = known->hook;
    Ref<BaseOrvixRPCObject> base;
    Ref<OrvixRPCObject> object;
    if (known->plain)
        object = base = static_cast<BaseOrvixRPCObject*>(known->plain->newInstance().get());
    else
        base = as<BaseOrvixRPCObject>(object = forServerType(typeId));

    // Decided once for both phases, and spares building the arguments when nobody listens. If
    // there is no listener now, one that is added while the fields are read isn't called for phase
    // 2.
    bool heard = hook.signal() && hook.signal()->listenerCount() > 0;
    auto ended = [&](int phase) {
        return heard && notifyAspect(hook, named("phase", phase, "orvixRPCObject", object, "jsonObject", jsonObject));
    };
    if (ended(1))
        return nullptr;
    // An object may find out that it was written by a newer version that this program doesn't know.
    if (object->fromJSONObject(jsonObject) == UNKNOWN_RPC_OBJECT())
        return UNKNOWN_RPC_OBJECT();
    // Stays null for wire classes that don't derive from BaseOrvixRPCObject. They have no appendix
    // to parse.
    if (base)
        base->__parseAppendix(jsonObject);
    return ended(2) ? nullptr : object;
}

Ref<ListBase> OrvixRPCObjectRepository::fromJSONArray(Ref<ListBase> vector, Ref<JSONArray> jsonArray)
{
    for (int i = 0; i < jsonArray->getLength(); ++i) {
        Value item = jsonArray->itemAt(i);
        if (auto json = item.as<JSONObject>()) {
            auto object = fromJSONObject(json);
            // Only unknown objects are skipped. If a listener has stopped the reading, the object
            // is null and still takes a place in the list.
            if (object == UNKNOWN_RPC_OBJECT())
                continue;
            item = object;
        } else if (auto inner = item.as<JSONArray>()) {
            // A nested array becomes an Array of its own, so [1,[2]] adds two elements: 1 and an
            // Array with 2.
            item = fromJSONArray(make<Array>(), inner);
        }
        vector->setValueAt(vector->size(), std::move(item));
    }
    return vector;
}

static Text knownAs(const Ref<OrvixRPCObject>& object, Text WireClass::* name, const char* missing)
{
    Text className = RaraUtils::getFqdnOfInstance(object.object());
    auto at = registry().byClassName.find(className);
    if (at != registry().byClassName.end())
        return (*at->second).*name;
    CommonSignals::notifyError->dispatch(missing + className);
    return nullptr;
}

Text OrvixRPCObjectRepository::getOrvixId(Ref<OrvixRPCObject> object)
{
    return knownAs(object, &WireClass::typeId, "Null DTO Id for: ");
}

Text OrvixRPCObjectRepository::getAspectName(Ref<OrvixRPCObject> object)
{
    return knownAs(object, &WireClass::aspectName, "Null Aspect Name for: ");
}

Ref<Signal<Text>> OrvixRPCObjectRepository::TYPE_ID_NOT_REGISTERED()
{
    static const auto& signal = *new Ref(make<Signal<Text>>());
    return signal;
}

Ref<OrvixRPCObject> OrvixRPCObjectRepository::UNKNOWN_RPC_OBJECT()
{
    // Has to be the same object on each call, because callers recognize an unknown type by
    // comparing with it.
    static const auto& unknown = *new Ref<OrvixRPCObject>(make<Unknown_OrvixRPCObject>());
    return unknown;
}
