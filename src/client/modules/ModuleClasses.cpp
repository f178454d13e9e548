#include "modules/ModuleClasses.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/clazz/SvmClass.h"

static std::vector<Text>& missing()
{
    static auto& names = *new std::vector<Text>;
    return names;
}

Ref<Object> ModuleClasses::find(Text name)
{
    auto* builtIn = Class::findSimplyNamed(name.view());
    if (!builtIn) {
        if (!std::ranges::count(missing(), name))
            missing().push_back(name);
        return nullptr;
    }
    if (auto script = RaraUtils::getSvmClass(builtIn->name()))
        return script;
    return builtIn->ref();
}

Text ModuleClasses::takeMissing()
{
    Text names = "";
    for (auto& name : std::exchange(missing(), {}))
        names += names ? ", " + name : name;
    return names;
}

Ref<Object> ModuleClasses::create(Text name, Rest arguments)
{
    auto found = find(name);
    return found ? RaraUtils::createInstance(RaraUtils::getFqdn(found), arguments) : nullptr;
}

Value ModuleClasses::getStatic(Text name, Text member)
{
    auto found = find(name);
    return found ? found->getReflectedProperty(member) : nullptr;
}

Value ModuleClasses::callStatic(Text name, Text operation, Rest arguments)
{
    auto found = find(name);
    return found ? found->callReflected(operation, arguments) : nullptr;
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
        } else if (auto object = ModuleClasses::create(step.className)) {
            ModuleClasses::endWithRun(object);
            object->callReflected(step.operation, {});
        }
    }
}
