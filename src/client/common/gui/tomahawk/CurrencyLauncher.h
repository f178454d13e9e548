#pragma once

#include "runtime/Runtime.h"

class DisplayObject;

// Lets pieces of a currency, such as gems, fly to the place where the player's amount is shown. Artists mark that clip
// with the label "@CurrencyLauncherTarget Gems". The pieces are copies of the clip "com.orvanta.coinslauncher.Gems", or
// coins if it doesn't exist. Nothing happens if there is no source or target.
class CurrencyLauncher : public Object {
    CLASS()
public:
    static void launchCurrency(Ref<DisplayObject> source, Text programName, int count);
};

// Lets gems fly to the place on the screen that shows how many gems the player has.
class GemsLauncherHelper : public Object {
    CLASS()
public:
    // Shows one piece for each gem, but at most twenty.
    static void moveToMainView(Ref<DisplayObject> source, int gems)
    {
        CurrencyLauncher::launchCurrency(source, "Gems", std::min(gems, 20));
    }
};
