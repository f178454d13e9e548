/*
 * Keeps separate tables for getters, setters and invokers, so one key can have a function in each.
 * A missing getter or setter throws, while a missing invoker yields null.
 */
#include "starpak/definition/starscript/SharedMap.h"

#include "common/utils/ScriptErrors.h"

Ref<HashMap> SharedMap::getters()
{
    // The reference is allocated once and never destroyed, so the table stays usable while other
    // statics are torn down at exit.
    static const auto& table = *new Ref(make<HashMap>()->clearOnApplicationRestart());
    return table;
}

Ref<HashMap> SharedMap::setters()
{
    static const auto& table = *new Ref(make<HashMap>()->clearOnApplicationRestart());
    return table;
}

Ref<HashMap> SharedMap::invokers()
{
    static const auto& table = *new Ref(make<HashMap>()->clearOnApplicationRestart());
    return table;
}

void SharedMap::unRegisterInvoke(Text key, AnyFunction) { invokers()->remove(key); }

Value SharedMap::getValue(Text key)
{
    auto getter = getters()->getValue(key).to<AnyFunction>();
    if (!getter)
        throw Error("No getter registered: '" + key + "'");
    return getter();
}

Value SharedMap::getValueOr(Text key, Value defaultValue)
{
    try {
        return getValue(key);
    } catch (const std::exception& error) {
        // A missing getter arrives here as an error too, so reportErrorOfScript() decides whether
        // it yields the default value.
        if (!reportErrorOfScript(error))
            throw;
        return defaultValue;
    }
}

void SharedMap::setValue(Text key, Value value)
{
    auto setter = setters()->getValue(key).to<AnyFunction>();
    if (!setter)
        throw Error("No setter registered: '" + key + "'");
    setter({&value, 1});
}

Value SharedMap::invoke(Text key, Ref<Array> parameters)
{
    auto invoker = invokers()->getValue(key).to<AnyFunction>();
    if (!invoker)
        return nullptr;
    // A null list becomes an empty one, so invokers don't have to test for null.
    const Value list = parameters ? parameters : make<Array>();
    try {
        return invoker({&list, 1});
    } catch (const std::exception& error) {
        // The caller can continue without the result. For example, a room opens without its challenges.
        if (!reportErrorOfScript(error))
            throw;
        return nullptr;
    }
}
