#pragma once

#include "common/geom/Dimension.h"
#include "platform/display/DisplayObject.h"

class RaraClip;

// The direction in which a list moves. It allows writing the code of a list once for both directions.
class Axis : public Enum {
    CLASS()
public:
    // Returns the name of the axis along which the list in this clip moves, "X" or "Y". Artists choose it with the
    // frame label "@X_Axis" or "@Y_Axis" of the clip.
    static Text nameFor(const Ref<RaraClip>& clip);

    bool isHorizontal() const { return ordinal() == 0; }

    double of(Point point) const { return isHorizontal() ? point.x : point.y; }
    double lengthOf(Rectangle area) const { return isHorizontal() ? area.width : area.height; }
    double extentOf(const Ref<Dimension>& size) const { return isHorizontal() ? size->width : size->height; }
    Point pointAt(double along, double across = 0) const
    {
        return isHorizontal() ? Point{along, across} : Point{across, along};
    }

    // The position of an object in its parent, along this axis.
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
