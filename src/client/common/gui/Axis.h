#pragma once

#include "common/geom/Dimension.h"
#include "platform/display/DisplayObject.h"

class RaraClip;

// One of the two ways in which lists move, so that they are written once for both.
class Axis : public Enum {
    CLASS()
public:
    // "X" or "Y", as artists choose it by the frame label "@X_Axis" or "@Y_Axis" of the list's clip.
    static Text nameFor(const Ref<RaraClip>& clip);

    bool isHorizontal() const { return ordinal() == 0; }

    double of(Point point) const { return isHorizontal() ? point.x : point.y; }
    double lengthOf(Rectangle area) const { return isHorizontal() ? area.width : area.height; }
    double extentOf(const Ref<Dimension>& size) const { return isHorizontal() ? size->width : size->height; }
    Point pointAt(double along, double across = 0) const
    {
        return isHorizontal() ? Point{along, across} : Point{across, along};
    }

    // Of an object in its parent.
    double positionOf(const Ref<DisplayObject>& object) const { return isHorizontal() ? object->x() : object->y(); }
    double sizeOf(const Ref<DisplayObject>& object) const
    {
        return isHorizontal() ? object->width() : object->height();
    }
    void move(const Ref<DisplayObject>& object, double position) const
    {
        isHorizontal() ? object->setX(position) : object->setY(position);
    }
};
