#pragma once

#include "common/gui/tomahawk/CoinsLauncherConfiguration.h"
#include "common/tasks/AbstractTask.h"
#include "starpak/ui/RaraClip.h"

// The common part of the tasks that let coins burst and fly: a place on the screen, and the coins.
class CoinsTask : public AbstractTask {
    CLASS()
public:
    // Stops the coins where they are.
    void destroy() override;

protected:
    CoinsTask(Ref<DisplayObject> place, Ref<CoinsLauncherConfiguration> configuration, Ref<List<Ref<RaraClip>>> coins);

    // Returns the middle of the object at which the coins appear or arrive, in the coordinates of the virtual stage.
    Point middle() const;

    Ref<DisplayObject> _place;
    Ref<CoinsLauncherConfiguration> _configuration;
    // Has an element for each coin, which is null until that coin exists. The list itself is null after destroy().
    Ref<List<Ref<RaraClip>>> _coins;
};
