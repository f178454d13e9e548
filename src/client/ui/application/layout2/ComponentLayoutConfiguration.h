#pragma once

#include "runtime/Runtime.h"

// The point of the free area at which a component is placed. TOP_LEFT also says that the component takes up space at
// the top and at the left.
class AnchorEdge : public Enum {
    CLASS()
public:
    static Constant<AnchorEdge> TOP_LEFT, TOP_CENTER, TOP_RIGHT, MIDDLE_LEFT, MIDDLE_CENTER, MIDDLE_RIGHT, BOTTOM_LEFT,
        BOTTOM_CENTER, BOTTOM_RIGHT;

    PROPERTY static Ref<Record> map();
    static Ref<AnchorEdge> fromString(Text name);

    bool isLeft() const { return ordinal() % 3 == 0; }
    bool isRight() const { return ordinal() % 3 == 2; }
    bool isTop() const { return ordinal() / 3 == 0; }
    bool isBottom() const { return ordinal() / 3 == 2; }
};

// Whether a component is placed at the edges of the screen or around the component in its centre.
class LayoutLocation : public Enum {
    CLASS()
public:
    static Constant<LayoutLocation> ContainerEdge, CenterComponentEdge;

    PROPERTY static Ref<Record> map();
    static Ref<LayoutLocation> fromString(Text name);
};

// Whether a component's size is a share of the container's width or of its height.
class ScaleOrientation : public Enum {
    CLASS()
public:
    static Constant<ScaleOrientation> ScaleWidth, ScaleHeight;

    PROPERTY static Ref<Record> map();
    static Ref<ScaleOrientation> fromString(Text name);
};

class ComponentLayoutConfiguration;
using ExtraLayouts = Map<Text, Ref<ComponentLayoutConfiguration>>;

// Where a component of a screen is placed, and how large it is there.
class IEdgeLayoutConfiguration : public Interface {
    INTERFACE()
    PROPERTY virtual Text name() const = 0;
    // Components with a higher priority are placed first.
    PROPERTY virtual int priority() const = 0;
    PROPERTY virtual Ref<AnchorEdge> anchorEdge() const = 0;
    // The share of the container's width or height that the component takes.
    PROPERTY virtual double containerScaleFactor() const = 0;
    // Whether containerScaleFactor() refers to the width or the height. Null stands for the width.
    PROPERTY virtual Ref<ScaleOrientation> scaleOrientation() const = 0;
    // The largest scale that the component may have. There is no limit if this is 0 or negative.
    PROPERTY virtual double componentMaxScaleFactor() const = 0;
    // Path from the virtual stage to another object. If set, the component gets the same scale on the screen as that
    // object.
    PROPERTY virtual Text scaleByComponent() const = 0;
    // Whether other components can't use the component's width or height.
    PROPERTY virtual bool affectsWidth() const = 0;
    PROPERTY virtual bool affectsHeight() const = 0;
    // The distance from the anchor, and the extra space that the component takes up beyond its bounds. Both are in the
    // component's own units.
    PROPERTY virtual double offsetX() const = 0;
    PROPERTY virtual double offsetY() const = 0;
    PROPERTY virtual double gapX() const = 0;
    PROPERTY virtual double gapY() const = 0;
    // Further places where the component takes up space, by keys that the artist has chosen.
    PROPERTY virtual Ref<ExtraLayouts> extraLayouts() const = 0;
    // Whether the component is shrunk until it fits on the screen.
    PROPERTY virtual bool fitIntoScreen() const = 0;
};

// The configuration of a component in a screen whose centre can have components around it.
class IOrvixLayoutConfiguration : public virtual IEdgeLayoutConfiguration {
    INTERFACE()
    PROPERTY virtual Ref<LayoutLocation> layoutLocation() const = 0;
};

// The configuration that artists write into a clip as JSON: {"anchorEdge": "TOP_LEFT", "affectsHeight": true ...}. It
// can contain sections with other values for a platform, an edition, an orientation, an upright screen or a room.
class ComponentLayoutConfiguration : public Object, public virtual IOrvixLayoutConfiguration {
    CLASS()
public:
    // Creates the configuration from a clip's JSON. Returns null if that is null. The room's name selects the section
    // for this room; screens other than rooms don't pass it.
    static Ref<ComponentLayoutConfiguration> fromJson(Ref<MapBase> configuration, Text roomUniqueName = nullptr);
    // Applies the values that the object contains. Values that are false, 0 or empty are ignored.
    void config(Ref<MapBase> configuration, bool withExtraLayouts = true);
    // Returns a copy, which uses the same extra layouts as the original.
    Ref<ComponentLayoutConfiguration> clone() const;

    PROPERTY Text name() const override { return _name; }
    PROPERTY void setName(Text value) { _name = std::move(value); }
    PROPERTY Ref<LayoutLocation> layoutLocation() const override { return _layoutLocation; }
    PROPERTY void setLayoutLocation(Ref<LayoutLocation> value) { _layoutLocation = std::move(value); }
    PROPERTY int priority() const override { return _priority; }
    PROPERTY void setPriority(int value) { _priority = value; }
    PROPERTY Ref<AnchorEdge> anchorEdge() const override { return _anchorEdge; }
    PROPERTY void setAnchorEdge(Ref<AnchorEdge> value) { _anchorEdge = std::move(value); }
    PROPERTY double containerScaleFactor() const override { return _containerScaleFactor; }
    PROPERTY void setContainerScaleFactor(double value) { _containerScaleFactor = value; }
    PROPERTY Ref<ScaleOrientation> scaleOrientation() const override { return _scaleOrientation; }
    PROPERTY void setScaleOrientation(Ref<ScaleOrientation> value) { _scaleOrientation = std::move(value); }
    PROPERTY double componentMaxScaleFactor() const override;
    PROPERTY void setComponentMaxScaleFactor(double value) { _componentMaxScaleFactor = value; }
    // Limits the component to a share of the stage's width if the window is narrow. Otherwise a component that was
    // designed for a wide screen would leave no space for others. The width is that of the unscaled component.
    UNLISTED void keepWithin(double shareOfStage, double width);
    // The largest scale at which the component fits into its place. Infinity means that there is no limit.
    UNLISTED void setFittingScale(double value) { _fittingScale = value; }
    PROPERTY Text scaleByComponent() const override { return _scaleByComponent; }
    PROPERTY void setScaleByComponent(Text value) { _scaleByComponent = std::move(value); }
    PROPERTY bool affectsWidth() const override { return _affectsWidth; }
    PROPERTY void setAffectsWidth(bool value) { _affectsWidth = value; }
    PROPERTY bool affectsHeight() const override { return _affectsHeight; }
    PROPERTY void setAffectsHeight(bool value) { _affectsHeight = value; }
    PROPERTY double offsetX() const override { return _offsetX; }
    PROPERTY void setOffsetX(double value) { _offsetX = value; }
    PROPERTY double offsetY() const override { return _offsetY; }
    PROPERTY void setOffsetY(double value) { _offsetY = value; }
    PROPERTY double gapX() const override { return _gapX; }
    PROPERTY void setGapX(double value) { _gapX = value; }
    PROPERTY double gapY() const override { return _gapY; }
    PROPERTY void setGapY(double value) { _gapY = value; }
    PROPERTY Ref<ExtraLayouts> extraLayouts() const override { return _extraLayouts; }
    PROPERTY void setExtraLayouts(Ref<ExtraLayouts> value) { _extraLayouts = std::move(value); }
    PROPERTY bool fitIntoScreen() const override { return _fitIntoScreen; }
    PROPERTY void setFitIntoScreen(bool value) { _fitIntoScreen = value; }

private:
    Text _name = "";
    Ref<LayoutLocation> _layoutLocation;
    int _priority = 0;
    Ref<AnchorEdge> _anchorEdge;
    double _containerScaleFactor = NaN;
    Ref<ScaleOrientation> _scaleOrientation;
    double _componentMaxScaleFactor = -1, _scaleInNarrowWindow = INFINITY, _fittingScale = INFINITY;
    Text _scaleByComponent;
    bool _affectsWidth = false;
    bool _affectsHeight = false;
    double _offsetX = 0;
    double _offsetY = 0;
    double _gapX = 0;
    double _gapY = 0;
    Ref<ExtraLayouts> _extraLayouts = make<ExtraLayouts>();
    bool _fitIntoScreen = false;
};
