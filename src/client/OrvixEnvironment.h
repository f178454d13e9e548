#pragma once

#include "runtime/Runtime.h"

// Says which servers and rules the program uses: those for players, those for the last tests before a release
// (staging), or those for developers and designers (a lab).
class OrvixEnvironment : public Enum {
    CLASS()
public:
    static Constant<OrvixEnvironment> Production, Staging, Staging_QA, Designers, Designers_Minor, Dev, LocalDev;

    // The environment of this process. The launch configuration names it.
    static inline Ref<OrvixEnvironment> current;
    // These functions find an environment by its name, in any letter case. The first one also makes it the current
    // environment.
    static void initByNameString(Text environmentName) { current = fromEnvironmentNameString(environmentName); }
    static Ref<OrvixEnvironment> fromEnvironmentNameString(Text environmentName);

    static bool isProduction() { return current == Production; }
    static bool isNotInProduction() { return !isProduction(); }

    bool isProdOrStaging() const { return isOneOf({Production, Staging, Staging_QA}); }
    bool isLabMode() const { return !isProdOrStaging(); }
    // In a lab, everybody counts as a developer unless the launch value "playersAreDevelopers" is false. Then only test
    // players see the developer tools.
    static inline bool playersAreDevelopers = true;
    bool isForDevelopers() const { return isLabMode() && playersAreDevelopers; }
    bool isStudioMode() const { return isDesigners() || isOneOf({LocalDev}); }
    bool isDesigners() const { return isOneOf({Designers, Designers_Minor}); }

private:
    bool isOneOf(std::initializer_list<Ref<OrvixEnvironment>> some) const;
};
