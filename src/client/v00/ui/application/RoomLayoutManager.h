#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/ILayoutComponent.h"

class ContainerEdgeLayoutManager;
class LayoutComponent;
class ITopBarView;
class MainStageLayoutComponent;
class RaraClip;
class RoomSignalsBase;
class SlotSideDummyLayoutComponent;

class IGameRoomLayoutManager : public Interface {
    INTERFACE()
    // The room is laid out when it comes on the stage, and after each resize; roomLayoutEnded tells of both.
    virtual void init(Ref<RaraClip> mainStageClip, Ref<RoomSignalsBase> roomSignals) = 0;
    // Whether the first layout is over.
    PROPERTY virtual bool isInitialized() = 0;
};

// Lays out the parts of a room between the top bar and the bottom bar: panels dock at the edges, or around the reels,
// and the main stage takes what is left. On a wide screen, panels at the sides make way for the signs of features.
class RoomLayoutManager : public Object, public virtual IGameRoomLayoutManager, public virtual Destroyable {
    CLASS()
public:
    // Null outside a room.
    static inline Ref<RoomLayoutManager> instance;

    ON_INIT void privateInit();
    void init(Ref<RaraClip> mainStageClip, Ref<RoomSignalsBase> roomSignals) override;
    ON_DESTROY void destroy() override;

    // Before the first layout: who comes later is not laid out, unless another was removed.
    virtual void addLayoutComponent(Ref<ILayoutComponent> component);
    // Takes its view out of the room. The next layout is of those who are there then.
    void removeLayoutComponent(Ref<ILayoutComponent> component);
    // Tells nobody.
    void doLayout();
    // When the side component's panel has come or gone.
    void onSidePanelChanged() { onSignsChanged(); }
    PROPERTY bool isInitialized() override { return _isInitialized; }

    // Null at tables, in an ace tournament, and before the first layout.
    PROPERTY Ref<SlotSideDummyLayoutComponent> slotSideDummyLayoutComponent() const { return _sideComponent; }
    PROPERTY Ref<MainStageLayoutComponent> mainStageLayoutComponent() const { return _mainStageLayoutComponent; }
    // All that is below the top bar.
    Ref<Dimension> roomContainerSize();

    INJECT Ref<ITopBarView> topBarView;

protected:
    PROPERTY Ref<Dimension> stageSize();

private:
    void onRoomAddedToStage();
    void onResize();
    void buildLayout();
    void addSideComponent();
    void applySideRule(Ref<List<Ref<ILayoutComponent>>> roomComponents);
    void raiseBottomPanels();
    // Answers whether the signs take another width than before.
    bool measureSigns();
    // Answers whether the strip for a match's panel has changed.
    bool yieldToSide(bool isWide);
    void onSignsChanged();

    INJECT_ID("mainStageLayoutComponent") Ref<MainStageLayoutComponent> _mainStageLayoutComponent;
    Ref<RaraClip> _mainStageClip;
    Ref<RoomSignalsBase> _roomSignals;
    Ref<List<Ref<ILayoutComponent>>> _components = make<List<Ref<ILayoutComponent>>>();
    Ref<ContainerEdgeLayoutManager> _engine;
    Ref<SlotSideDummyLayoutComponent> _sideComponent;
    // Whether no other panel takes a strip on the left, and whether the art gives it one of its own at any time.
    bool _isSideAlone = false, _sideTakesWidth = false;
    // The places of the signs, at the left and at the right.
    std::vector<Ref<LayoutComponent>> _signs;
    bool _isInitialized = false;
};
