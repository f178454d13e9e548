#pragma once

#include "common/utils/HashMap.h"

// The classes of the application that scripts can extend. For each of them, there is a generated class that connects it
// to the script's class.
class SvmNativeSuperClassManager : public Object {
    CLASS()
public:
    PROPERTY static Ref<SvmNativeSuperClassManager> instance();

    // Lets scripts extend all classes that are marked CLASS(scriptable). Called at every start.
    void registerAll() { _allAreRegistered = true; }
    void registerProxyClass(Ref<Class> clazz);
    // Returns the generated class for the class of the application with this qualified name. Returns null if scripts
    // can't extend that class.
    Ref<Class> getProxyClass(Text fqdn);
    void unregisterProxyClass(Text fqdn) { _proxyClasses->put(fqdn, nullptr); }

private:
    static inline Ref<SvmNativeSuperClassManager> _instance;
    // The generated classes by the names of the classes that they extend. Contains null for classes that have been
    // unregistered.
    Ref<HashMap> _proxyClasses = make<HashMap>();
    UNLISTED bool _allAreRegistered = false;
};
