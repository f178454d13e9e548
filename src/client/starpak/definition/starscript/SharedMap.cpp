#include "starpak/definition/starscript/SharedMap.h"

static Ref<HashMap> table(int which)
{
    static const auto& tables = *[] {
        auto* all = new std::array<Ref<HashMap>, 3>;
        for (auto& one : *all)
            one = make<HashMap>()->clearOnApplicationRestart();
        return all;
    }();
    return tables[size_t(which)];
}
static Ref<HashMap> getters() { return table(0); }
static Ref<HashMap> setters() { return table(1); }
static Ref<HashMap> invokers() { return table(2); }

void SharedMap::registerGet(Text key, Getter getter) { getters()->put(key, getter); }
void SharedMap::registerSet(Text key, Setter setter) { setters()->put(key, setter); }
void SharedMap::registerInvoke(Text key, AnyFunction invoker) { invokers()->put(key, invoker); }
void SharedMap::unRegisterInvoke(Text key, AnyFunction) { invokers()->remove(key); }

Value SharedMap::getValue(Text key)
{
    auto getter = getters()->getValue(key).to<Getter>();
    if (!getter)
        throw Error("No getter registered: '" + key + "'");
    return getter();
}

void SharedMap::setValue(Text key, Value value)
{
    auto setter = setters()->getValue(key).to<Setter>();
    if (!setter)
        throw Error("No setter registered: '" + key + "'");
    setter(value);
}

Value SharedMap::invoke(Text key, Ref<Array> parameters)
{
    auto invoker = invokers()->getValue(key).to<AnyFunction>();
    if (!invoker)
        return nullptr;
    const Value list = parameters ? parameters : make<Array>();
    return invoker({&list, 1});
}
