#pragma once

#include "platform/display/Container.h"

#include <numbers>

// The part of the display that the screens of the game use. It leaves out the notch, and isn't wider than suits the
// screens when a wide tablet is held upright. When a phone is held the other way, the virtual stage is turned; its size
// is always that of the content as the player sees it.
class VirtualStage : public Container {
    CLASS()
public:
    // Determines the size of this device's notch.
    VirtualStage();

    PROPERTY double notchSize() const { return _notchSize; }
    // If true, the notch is at the top of an upright device and reduces the height.
    PROPERTY bool portraitModeUseNotchForTop() const { return _portraitModeUseNotchForTop; }
    PROPERTY bool considerAspectRatioLimit() const { return _considerAspectRatioLimit; }
    PROPERTY void setConsiderAspectRatioLimit(bool consider) { _considerAspectRatioLimit = consider; }

    // The current size of the virtual stage in whole pixels.
    PROPERTY int stageWidth() const;
    PROPERTY int stageHeight() const;

    // True on a phone that is held in another orientation than the one that this edition of the game was made for. All
    // content is turned then.
    PROPERTY bool isTurned() const;
    static constexpr double TURNED = -std::numbers::pi / 2;
    // Updates the position and the rotation of the virtual stage, for the display's current size and orientation.
    void place();

private:
    void initNotchSize();
    // The size that the virtual stage has in the orientation that this edition of the game was made for.
    double realWidth() const;
    double realHeight() const;

    double _notchSize = 0;
    bool _portraitModeUseNotchForTop = false;
    bool _considerAspectRatioLimit = false;
};
