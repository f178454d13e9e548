#pragma once

#include "common/utils/HashMap.h"

// Which classes of the program scripts can extend in this run of the application: by the name of such a class, the
// generated one that stands between it and the script.
class SvmNativeSuperClassManager : public Object {
    CLASS()
public:
    PROPERTY static Ref<SvmNativeSuperClassManager> instance();

    // Registers all classes that are marked CLASS(scriptable). Called at every start.
    void registerAll() { _allAreRegistered = true; }
    void registerProxyClass(Ref<Class> clazz);
    // By the dotted name of the class that is extended; null when there is none.
    Ref<Class> getProxyClass(Text fqdn);
    void unregisterProxyClass(Text fqdn) { _proxyClasses->put(fqdn, nullptr); }

private:
    static inline Ref<SvmNativeSuperClassManager> _instance;
    // Has null for a class that has been unregistered.
    Ref<HashMap> _proxyClasses = make<HashMap>();
    UNLISTED bool _allAreRegistered = false;
};
