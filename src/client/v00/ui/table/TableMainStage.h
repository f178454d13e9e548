#pragma once

#include "common/gui/Destroyable.h"
#include "ui/rooms/IRoomMainStage.h"

class RaraClip;
class TableView;

class ITableMainStage : public virtual IRoomMainStage, public virtual Destroyable {
    INTERFACE()
    UNLISTED Object* object() const override = 0;
    // The clip that contains the table. Null before processClip() and after destroy().
    PROPERTY virtual Ref<RaraClip> mainMC() = 0;
    // Creates the views for the parts of the clip. May be called again after destroy().
    virtual void processClip(Ref<RaraClip> clip) = 0;
};

// Creates and holds the views of a table, and those that challenges and scheduled content add to it.
class TableMainStage : public Object, public virtual ITableMainStage {
    CLASS()
public:
    PROPERTY Ref<RaraClip> mainMC() override { return _mainClip; }
    void processClip(Ref<RaraClip> clip) override;
    ON_DESTROY void destroy() override;

    // Shows the challenges that can be played in this room.
    Value challengeViewManager;

protected:
    virtual void buildViews() = 0;
    // Creates views of these classes, in this order.
    template <class... Views> void build() { (add(make<Views>()), ...); }
    // Returns the view of this class, or null if it hasn't been created.
    template <class View> Ref<View> view() const;

private:
    void add(Ref<TableView> view);

    Ref<RaraClip> _mainClip;
    const Ref<Array> _parts = make<Array>();
};

template <class View> Ref<View> TableMainStage::view() const
{
    for (const Value& part : _parts->items())
        if (auto found = part.as<View>())
            return found;
    return nullptr;
}
