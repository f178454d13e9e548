#pragma once

#include "runtime/Runtime.h"

class ApplicationGameViewContext;
class FeatureBarLocation;
class RaraClip;

// An indicator that a feature shows in one of the corners of the screen while it is active.
class IFeatureBarEntry : public Interface {
    INTERFACE()
    PROPERTY virtual Ref<FeatureBarLocation> featureBarLocation() = 0;
    // Whether the entry is shown in the lobby, in rooms, or in both.
    PROPERTY virtual Ref<ApplicationGameViewContext> applicationGameViewContext() = 0;
    // Entries with a higher priority are closer to the corner.
    PROPERTY_AS(priority) virtual double entryPriority() = 0;
    // The entry's fixed place in the bar, if the server has set one, or -1.
    PROPERTY virtual int ordering() = 0;
    virtual bool canCreateView() = 0;
    virtual Ref<RaraClip> getOrCreateView() = 0;
    // The package that contains the view, or null if none is needed.
    PROPERTY virtual Text pakUrl() = 0;
    // Identifies the entry when it is replaced or removed.
    PROPERTY virtual Text viewId() = 0;
};
