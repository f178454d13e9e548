#include "OrvixEnvironment.h"

Ref<OrvixEnvironment> OrvixEnvironment::fromEnvironmentNameString(Text environmentName)
{
    for (auto environment : constantsOf<OrvixEnvironment>())
        if (environmentName && environment->name().toLower() == environmentName.toLower())
            return environment;
    throw Error("Unknown Environment: " + environmentName);
}
