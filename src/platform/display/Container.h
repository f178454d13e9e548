#pragma once

#include "platform/display/Painter.h"

// An object with others in it, the last one on top. Adding takes a child from where it was; removing never
// disposes of it.
class Container : public DisplayObject {
    CLASS()
public:
    virtual void addChild(Ref<DisplayObject> child);
    // Directly below the object that stands there now; beyond the end, on top. Within one stage a move sends
    // neither "removedFromStage" nor "addedToStage".
    virtual void addChildAt(Ref<DisplayObject> child, int index);
    virtual void removeChild(Ref<DisplayObject> child);
    virtual Ref<DisplayObject> removeChildAt(int index);
    void removeChildren();

    PROPERTY int numChildren() const { return int(_children.size()); }
    Ref<DisplayObject> getChildAt(int index) const;
    // The first one of that name, or null.
    Ref<DisplayObject> getChildByName(Text name) const;
    // -1 when it is not in here.
    int getChildIndex(Ref<DisplayObject> child) const;
    bool contains(Ref<DisplayObject> object) const;
    // The children themselves, for searches that call nobody meanwhile.
    UNLISTED const std::vector<Ref<DisplayObject>>& children() const { return _children; }

    // The one target for every touch inside.
    PROPERTY bool touchGroup() const { return _touchGroup; }
    PROPERTY virtual void setTouchGroup(bool group) { _touchGroup = group; }
    PROPERTY bool mouseChildren() const { return !_touchGroup; }
    PROPERTY void setMouseChildren(bool children) { setTouchGroup(!children); }

    int typeInt() const override { return 1; }
    Ref<DisplayObject> hitTest(Point point) override;
    UNLISTED void render(Painter& painter) override;
    bool isRectangle() const override { return false; }
    bool covers(Point point) const override;

    Container() { _isContainer = true; }
    ~Container() override;

protected:
    Rectangle boundsIn(const Matrix& matrix) const override;

private:
    friend class Stage;
    friend class Painter;
    void link(DisplayObject& child);
    void unlink(DisplayObject& child);
    // Tells the child and all in it that they came or went, if they did.
    static void tellOfStage(const Ref<DisplayObject>& child);
    static void setStage(
        DisplayObject& object, Stage* stage, const Text& event, std::vector<Ref<DisplayObject>>& listening);
    void collectFrameListeners(std::vector<Ref<DisplayObject>>& listening);

    std::vector<Ref<DisplayObject>> _children;
    Painter::Drawn _drawn;
    bool _touchGroup = false;
};
