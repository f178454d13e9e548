/*
 * Turns simple class names into classes and uses them through reflection, so callers needn't know
 * whether the program or a script provides the class. The other lookups all go through find(),
 * which decides anew on each call. ModuleStep::run() builds on them to work through a table from
 * top to bottom.
 */
#include "modules/ModuleClasses.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "common/utils/RequiredClass.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/clazz/SvmClass.h"

Ref<Object> ModuleClasses::find(Text name)
{
    // The program's own class is looked up first even if a script replaces it, because its full
    // name is the key for the script class.
    auto& builtIn = requiredClass(name);
    if (auto script = RaraUtils::getSvmClass(builtIn.name()))
        return script;
    return builtIn.ref();
}

Ref<Object> ModuleClasses::create(Text name, Rest arguments)
{
    return RaraUtils::createInstance(RaraUtils::getFqdn(find(name)), arguments);
}

Value ModuleClasses::getStatic(Text name, Text member) { return find(name)->getReflectedProperty(member); }

Value ModuleClasses::callStatic(Text name, Text operation, Rest arguments)
{
    return find(name)->callReflected(operation, arguments);
}

Value ModuleClasses::callInstance(Text name, Text operation, Rest arguments)
{
    auto instance = getStatic(name, "instance").toObject();
    return instance ? instance->callReflected(operation, arguments) : nullptr;
}

Value ModuleClasses::getOfInstance(Text name, Text member)
{
    auto instance = getStatic(name, "instance").toObject();
    return instance ? instance->getReflectedProperty(member) : nullptr;
}

void ModuleClasses::endWithRun(Ref<Object> object)
{
    // The callback holds a reference, which also keeps the object alive until the restart.
    ApplicationRestartHelper::onNextRestart({object, [object] { endCallbacks(object.get()); }});
}

bool ModuleStep::inMirtaz() { return Brand::Mirtaz->isActive(); }

void ModuleStep::run(std::span<const ModuleStep> steps)
{
    for (auto& step : steps) {
        if (step.isWanted && !step.isWanted())
            continue;
        if (step.receiver == Static) {
            ModuleClasses::callStatic(step.className, step.operation);
        } else {
            auto object = ModuleClasses::create(step.className);
            // Arranged before the operation runs, so that callbacks added by the operation are
            // covered even if it doesn't finish.
            ModuleClasses::endWithRun(object);
            object->callReflected(step.operation, {});
        }
    }
}
