#pragma once

#include "common/gui/tomahawk/CoinsLauncherConfiguration.h"
#include "common/tasks/AbstractTask.h"
#include "starpak/ui/RaraClip.h"

// What burst and flight have in common: a place on the screen, and the coins.
class CoinsTask : public AbstractTask {
    CLASS()
public:
    // The coins stay where they are.
    void destroy() override;

protected:
    CoinsTask(Ref<DisplayObject> place, Ref<CoinsLauncherConfiguration> configuration, Ref<List<Ref<RaraClip>>> coins);

    // Its middle on the virtual stage.
    Point middle() const;

    Ref<DisplayObject> _place;
    Ref<CoinsLauncherConfiguration> _configuration;
    // One place for each; null before the coin is there. Null after destroy().
    Ref<List<Ref<RaraClip>>> _coins;
};
