#pragma once

#include "platform/display/Container.h"

#include <numbers>

// The part of the GPU stage that screens use: without the notch, and on a wide tablet that is held upright no wider
// than it suits them. On a phone it is turned with the screen; its size is that of the turned content.
class VirtualStage : public Container {
    CLASS()
public:
    // Finds out about the notch of this device.
    VirtualStage();

    PROPERTY double notchSize() const { return _notchSize; }
    // Upright, the notch is at the top and takes of the height.
    PROPERTY bool portraitModeUseNotchForTop() const { return _portraitModeUseNotchForTop; }
    PROPERTY bool considerAspectRatioLimit() const { return _considerAspectRatioLimit; }
    PROPERTY void setConsiderAspectRatioLimit(bool consider) { _considerAspectRatioLimit = consider; }

    // In whole pixels, as the GPU stage is now.
    PROPERTY int stageWidth() const;
    PROPERTY int stageHeight() const;

    // On a phone that is held the other way than natively, all content is turned.
    PROPERTY bool isTurned() const;
    static constexpr double TURNED = -std::numbers::pi / 2;
    // Puts it into its place on the GPU stage.
    void place();

private:
    void initNotchSize();
    // As the device is natively held.
    double realWidth() const;
    double realHeight() const;

    double _notchSize = 0;
    bool _portraitModeUseNotchForTop = false;
    bool _considerAspectRatioLimit = false;
};
