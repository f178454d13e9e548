#pragma once

#include "platform/display/Painter.h"

// A display object that contains others, of which the last one is on top. Adding a child removes it from its previous
// parent. Removing a child doesn't dispose of it.
class Container : public DisplayObject {
    CLASS()
public:
    virtual void addChild(Ref<DisplayObject> child);
    // Inserts the child directly below the object that has this index now, or on top if there is none. If the child is
    // already on the same stage, neither "removedFromStage" nor "addedToStage" is dispatched.
    virtual void addChildAt(Ref<DisplayObject> child, int index);
    virtual void removeChild(Ref<DisplayObject> child);
    virtual Ref<DisplayObject> removeChildAt(int index);
    void removeChildren();

    PROPERTY int numChildren() const { return int(_children.size()); }
    Ref<DisplayObject> getChildAt(int index) const;
    // Returns the first child with this name, or null.
    Ref<DisplayObject> getChildByName(Text name) const;
    // Returns the position of the child in this container, counted from the bottom, or -1 if it isn't a child of this
    // container.
    int getChildIndex(Ref<DisplayObject> child) const;
    bool contains(Ref<DisplayObject> object) const;
    // Returns the list of the children itself, not a copy. Only for searches that can't change the list.
    UNLISTED const std::vector<Ref<DisplayObject>>& children() const { return _children; }

    // If true, this container is the target of every touch inside it.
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
    // Notifies the child, and everything in it, if it was added to the stage or removed from it.
    static void tellOfStage(const Ref<DisplayObject>& child);
    static void setStage(
        DisplayObject& object, Stage* stage, const Text& event, std::vector<Ref<DisplayObject>>& listening);
    void collectFrameListeners(std::vector<Ref<DisplayObject>>& listening);

    std::vector<Ref<DisplayObject>> _children;
    Painter::Drawn _drawn;
    bool _touchGroup = false;
};
