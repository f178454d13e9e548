#include "starpak/definition/starscript/ClassInitializer.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

ClassInitializer::ClassInitializer(Ref<Object> clazz) : _class(clazz), _fqdn(RaraUtils::getFqdn(clazz)) {}

Ref<Object> ClassInitializer::newInstance() const
{
    if (auto script = as<SvmClass>(_class))
        return script->newInstance()->getNativeSuperClassOrInstance();
    return as<Class>(_class)->newInstance();
}
