/*
 * Collects the objects that a room is made of, hands them to the context builder, and later starts
 * and stops them in the order of the list. configureBuilder() has to run first: it lets the
 * subclass fill the list in createContextBeans() and notes the handover, without which onInit()
 * and onDestroy() return at once. The objects can be native or belong to a script, so the calls to
 * them and the search by class deal with both kinds. Listeners of the aspects can end
 * configureBuilder() early.
 */
#include "gameBase/RoomContextBase.h"

#include "common/ApplicationRestartSignal.h"
#include "common/utils/AspectHooks.h"
#include "gameBase/IocBean.h"
#include "platform/log/Log.h"
#include "runtime/Context.h"
#include "runtime/Retire.h"
#include "runtime/Turn.h"
#include "starpak/definition/starscript/ClassInitializer.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

static constinit Log logger(RoomContextBase::record);

Text RoomContextBean::toString() const
{
    return "RoomContextBean{_orvixBeanId=" + orvixBeanId + ",_instance=" + Value(instance)
        + ",_wiringContextId=" + wiringContextId + "}";
}

void RoomContextBase::configureBuilder(Ref<Room> room, Ref<Context> contextBuilder)
{
    // Both fields are set before the first aspect, because its listeners and createContextBeans()
    // can already read them.
    _room = room;
    _contextBuilder = contextBuilder;
    if (notifyAspect<"RoomContextBase.configureBuilder.before">(this))
        return;
    createContextBeans();
    if (notifyAspect<"RoomContextBase.configureBuilder.beansCreated">(this))
        return;
    logger.debug("====================================");
    for (auto bean : _beans) {
        if (logger.isDebugEnabled())
            logger.debug("Adding Wiring Object from bean: {0}", bean->toString());
        contextBuilder->add(bean->instance, bean->wiringContextId);
    }
    // An error from add() also leaves this false, so a context that was only partly filled is not
    // started.
    _areBeansHandedOver = true;
    notifyAspect<"RoomContextBase.configureBuilder.after">(this);
}

// Calls a native IocBean through the member pointer and a script's IocBean by name, so both
// arguments must denote the same operation. An object that is neither is skipped silently, which
// lets a room contain objects without a life cycle.
static void tell(Ref<Object> instance, void (IocBean::*operation)(), const char* name)
{
    if (auto bean = as<IocBean>(instance))
        (*bean.*operation)();
    else if (auto script = SvmClassInstance::getSvmInstanceIfInstanceOf(instance, IocBean::record().ref()))
        script->invokeFunctionFromNative(name);
}

void RoomContextBase::onInit()
{
    if (!_areBeansHandedOver)
        return;
    for (auto bean : _beans)
        tell(bean->instance, &IocBean::iocInit, "iocInit");
}

void RoomContextBase::onDestroy()
{
    if (!_areBeansHandedOver)
        return;
    for (auto bean : _beans) {
        // An error in one object must not keep the others alive.
        try {
            tell(bean->instance, &IocBean::iocDestroy, "iocDestroy");
        } catch (const std::exception& error) {
            reportUncaught(error);
        }
    }
    // Somebody may still hold one of the room's objects. It must not keep the others. Objects of scripts stay usable,
    // because scripts can't know that the room has released them.
    std::vector<Ref<Object>> objects;
    // This second loop waits until each object has been told to stop, since one may still use
    // another while it stops.
    for (auto bean : _beans)
        if (!bean->instance->scriptObject())
            objects.push_back(bean->instance);
    retire(objects);
}

Ref<Signal<Ref<RoomContextBase>>> RoomContextBase::beansSignalOf(const Class& kindOfRoom)
{
    // The key is the address of the class, so a subclass gets its own signal and doesn't share
    // that of its base. The map is never deleted, so it stays usable while static objects are
    // destroyed.
    static auto& signals = *new std::unordered_map<const Class*, Ref<Signal<Ref<RoomContextBase>>>>();
    auto& signal = signals[&kindOfRoom];
    if (!signal) {
        signal = make<Signal<Ref<RoomContextBase>>>();
        ApplicationRestartSignal::signal()->add(signal, &SignalBase::removeAll);
    }
    return signal;
}

void RoomContextBase::addContextClass(Value clazz, Text contextId)
{
    auto instance = make<ClassInitializer>(clazz.toObject())->newInstance();
    // The id comes from the class name, so two objects of one class share it, and a removal by id
    // takes the earlier one.
    addContextInstance(generateOrvixBeanId(instance), instance, contextId);
}

void RoomContextBase::addContextInstance(Text id, Ref<Object> instance, Text contextId)
{
    _beans->push(make<RoomContextBean>(id, instance, contextId));
    logChange("Added Slot Room Context Bean: ", _beans->last());
}

void RoomContextBase::removeContextInstance(Text id)
{
    for (auto bean : _beans)
        if (bean->orvixBeanId == id) {
            _beans->remove(bean);
            logChange("Removed Slot Room Context Bean: ", bean);
            // The loop must end here, because the list that it walks through has just changed.
            return;
        }
    logger.debug("Could not find Slot Room Context Bean for removal: {0}", id);
}

void RoomContextBase::replaceContextInstance(Text orvixBeanId, Ref<Object> instance)
{
    removeContextInstance(orvixBeanId);
    addContextInstance(orvixBeanId, instance);
}

void RoomContextBase::logChange(Text what, Ref<RoomContextBean> bean)
{
    if (logger.isDebugEnabled())
        logger.debug("{0}{1}   (context size: {2})", what, bean->toString(), _beans->size());
}

// Returns the class of the script if the object belongs to one.
static Ref<Object> classOfBean(Ref<Object> instance)
{
    if (auto script = as<SvmClassInstance>(Ref(instance->scriptObject())))
        return script->svmClass();
    return instance->classOf().ref();
}

Ref<RoomContextBean> RoomContextBase::getContextClass(Value clazz)
{
    for (auto bean : _beans)
        if (classOfBean(bean->instance) == clazz.toObject())
            return bean;
    return nullptr;
}

Text RoomContextBase::generateOrvixBeanId(Ref<Object> instance)
{
    Text name = make<ClassInitializer>(classOfBean(instance))->getFqdn();
    // Keeps what follows the last point or colon: "game.slots::FishManager" gives "FishManager".
    // Without either, both searches return -1, and the substring starts at 0 with the whole name.
    return name.substring(std::max(name.lastIndexOf("."), name.lastIndexOf(":")) + 1);
}
