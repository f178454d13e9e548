/*
 * Finds the proxy class for an application class, first among the explicit entries and then, after
 * registerAll(), by appending the suffix to its name. The single instance is dropped at a restart,
 * together with its entries.
 */
#include "starpak/definition/starscript/SvmNativeSuperClassManager.h"

#include "common/ApplicationRestartSignal.h"
#include "starpak/definition/starscript/RaraUtils.h"

// The build generates a class with this suffix for every class that is marked CLASS(scriptable).
constexpr std::string_view kSuffix = "_SvmSuperClassProxy";

Ref<SvmNativeSuperClassManager> SvmNativeSuperClassManager::instance()
{
    if (!_instance) {
        _instance = make<SvmNativeSuperClassManager>();
        ApplicationRestartSignal::signal()->addOnce([] { _instance = nullptr; });
    }
    return _instance;
}

void SvmNativeSuperClassManager::registerProxyClass(Ref<Class> clazz)
{
    Text name = RaraUtils::getFqdn(clazz).replace("::", ".");
    if (!name.endsWith(kSuffix))
        throw Error("SvmNativeSuperClass must end with '_SvmSuperClassProxy'");
    // "a.B_SvmSuperClassProxy" is stored under "a.B".
    _proxyClasses->put(Text(name.view().substr(0, name.view().size() - kSuffix.size())), clazz);
}

Ref<Class> SvmNativeSuperClassManager::getProxyClass(Text fqdn)
{
    // An entry wins even if it is null. This keeps an unregistered class hidden although its proxy
    // could still be found by name.
    if (!_allAreRegistered || _proxyClasses->containsKey(fqdn))
        return _proxyClasses->getValue(fqdn).to<Ref<Class>>();
    auto* proxy = Class::findNamed(fqdn + Text(kSuffix));
    return proxy ? proxy->ref() : nullptr;
}
