#pragma once

#include "common/utils/HashMap.h"

// Which classes of the program scripts can extend in this run of the application: by the name of such a class, the
// generated one that stands between it and the script.
class SvmNativeSuperClassManager : public Object {
    CLASS()
public:
    PROPERTY static Ref<SvmNativeSuperClassManager> instance();

    // All that the content relies on, as far as the program has them. Called by every start.
    void registerAll();
    void registerProxyClass(Ref<Class> clazz);
    // By the dotted name of the class that is extended; null when there is none.
    Ref<Class> getProxyClass(Text fqdn) { return _proxyClasses->getValue(fqdn).to<Ref<Class>>(); }
    void unregisterProxyClass(Text fqdn) { _proxyClasses->remove(fqdn); }

private:
    static inline Ref<SvmNativeSuperClassManager> _instance;
    Ref<HashMap> _proxyClasses = make<HashMap>();
};
