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
// and the main stage takes what is left. What stands in the corners, such as the signs of events, is covered by
// nothing. On an upright screen the panels that belong beside the game stand in a row above it.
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
    void onSidePanelChanged() { onCornersChanged(); }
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
    // What signs and buttons take of the room in the two corners of one side.
    struct Side {
        // Their width, with and without the buttons above the controls.
        double width = 0, signsWidth = 0;
        // How far they reach down from the top of the room, and up from the controls.
        double top = 0, bottom = 0;
        // Whether a panel stands on this side.
        bool hasPanel = false;
        bool operator==(const Side&) const = default;
    };

    void onRoomAddedToStage();
    void onResize();
    void onCornersChanged();
    void onTurned();
    void buildLayout();
    void addSideComponent();
    void applySideRule(Ref<List<Ref<ILayoutComponent>>> roomComponents);
    bool isMatchPanel(const ILayoutComponent& component) const;
    bool belongsBesideGame(ILayoutComponent& component) const;
    std::vector<Ref<ILayoutComponent>> panelsBesideGame();
    static size_t sideOf(ILayoutComponent& panel);
    double controlsTop() const;
    // Returns whether anything has changed since the last call.
    bool measureCorners();
    void measureButtons(double lowerEdge);
    // The margins are those at the left, right, upper and lower edge.
    void layOutWithin(const Rectangle& room, std::array<double, 4> margins);
    void layOutWide(const Rectangle& room);
    void stackPanels(const std::vector<Ref<ILayoutComponent>>& panels, const Rectangle& room);
    Rectangle boundsOf(ILayoutComponent& panel) const;
    std::pair<double, double> topAndBottomOf(ILayoutComponent& panel) const;
    void keepBetweenSigns(const Rectangle& room);
    void layOutUpright(const Rectangle& room);
    void placeInRow(const std::vector<Ref<ILayoutComponent>>& panels, const Rectangle& row);
    void raiseBottomPanels();

    INJECT_ID("mainStageLayoutComponent") Ref<MainStageLayoutComponent> _mainStageLayoutComponent;
    Ref<RaraClip> _mainStageClip;
    Ref<RoomSignalsBase> _roomSignals;
    Ref<List<Ref<ILayoutComponent>>> _components = make<List<Ref<ILayoutComponent>>>();
    Ref<ContainerEdgeLayoutManager> _engine;
    Ref<SlotSideDummyLayoutComponent> _sideComponent;
    // Whether no other panel takes a strip on the left, and whether the art gives it one of its own at any time.
    bool _isSideAlone = false, _sideTakesWidth = false;
    // Left and right.
    std::array<Side, 2> _sides;
    // Whether the panels of a side stand between its corners. Else they stand beside the signs there.
    std::array<bool, 2> _isStacked{};
    // Keep the game away from the left, right, upper and lower edge.
    std::vector<Ref<LayoutComponent>> _margins;
    // How far the controls of a large screen stand above the lower edge.
    double _raisedBy = 0;
    bool _isUpright = false, _isInitialized = false;
};
