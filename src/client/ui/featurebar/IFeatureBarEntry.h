#pragma once

#include "runtime/Runtime.h"

class ApplicationGameViewContext;
class FeatureBarLocation;
class RaraClip;

// What a feature puts up in one of the corners of the screen while it is active.
class IFeatureBarEntry : public Interface {
    INTERFACE()
    PROPERTY virtual Ref<FeatureBarLocation> featureBarLocation() = 0;
    // Whether it is seen in the lobby, in rooms, or in both.
    PROPERTY virtual Ref<ApplicationGameViewContext> applicationGameViewContext() = 0;
    // The higher stands nearer to the corner.
    PROPERTY_AS(priority) virtual double entryPriority() = 0;
    // A place that the server demands; -1 for none.
    PROPERTY virtual int ordering() = 0;
    virtual bool canCreateView() = 0;
    virtual Ref<RaraClip> getOrCreateView() = 0;
    // The package that its view needs, if any.
    PROPERTY virtual Text pakUrl() = 0;
    // By which it is replaced and removed.
    PROPERTY virtual Text viewId() = 0;
};
