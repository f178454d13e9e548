/*
 * Finds environments by name and tests membership in a group, comparing constants by identity.
 */
#include "OrvixEnvironment.h"

Ref<OrvixEnvironment> OrvixEnvironment::fromEnvironmentNameString(Text environmentName)
{
    for (auto environment : constantsOf<OrvixEnvironment>())
        if (environmentName && environment->name().toLower() == environmentName.toLower())
            return environment;
    // A null name also ends here. initByNameString() then leaves the current environment
    // unchanged.
    throw Error("Unknown Environment: " + environmentName);
}

bool OrvixEnvironment::isOneOf(std::initializer_list<Ref<OrvixEnvironment>> some) const
{
    return std::ranges::any_of(some, [this](auto& environment) { return environment == this; });
}
