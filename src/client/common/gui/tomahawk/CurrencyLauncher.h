#pragma once

#include "runtime/Runtime.h"

class DisplayObject;

// Lets pieces of a currency fly to the clip that has "@CurrencyLauncherTarget" and its program name. They look like the
// clip "com.orvanta.coinslauncher." and that name, else like coins. Without a source or a target nothing flies.
class CurrencyLauncher : public Object {
    CLASS()
public:
    static void launchCurrency(Ref<DisplayObject> source, Text programName, int count);
};

class GemsLauncherHelper : public Object {
    CLASS()
public:
    // One for each gem, and twenty at most.
    static void moveToMainView(Ref<DisplayObject> source, int gems)
    {
        CurrencyLauncher::launchCurrency(source, "Gems", std::min(gems, 20));
    }
};
