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

// Lays out the parts of a room.
class IGameRoomLayoutManager : public Interface {
    INTERFACE()
    // Prepares the layout, which runs when the room is added to the stage and after each resize. The signal
    // roomLayoutEnded reports the end of each run.
    virtual void init(Ref<RaraClip> mainStageClip, Ref<RoomSignalsBase> roomSignals) = 0;
    // Returns true after the first layout.
    PROPERTY virtual bool isInitialized() = 0;
};

// Lays out the parts of a room between the top bar and the bottom bar: panels dock at the edges or around the reels,
// and the main stage takes the remaining space. Nothing covers what is in the corners, such as the event buttons. In
// portrait orientation, the panels that belong beside the game are placed in a row above it.
class RoomLayoutManager : public Object, public virtual IGameRoomLayoutManager, public virtual Destroyable {
    CLASS()
public:
    // The current room's instance, or null while no room is open.
    static inline Ref<RoomLayoutManager> instance;

    ON_INIT void privateInit();
    void init(Ref<RaraClip> mainStageClip, Ref<RoomSignalsBase> roomSignals) override;
    ON_DESTROY void destroy() override;

    // Adds a component to the layout. Call it before the first layout, because later components are ignored until the
    // layout is rebuilt.
    virtual void addLayoutComponent(Ref<ILayoutComponent> component);
    // Removes the component from the layout, and its view from the room. The layout is rebuilt when it runs the next
    // time.
    void removeLayoutComponent(Ref<ILayoutComponent> component);
    // Lays out the room without dispatching roomLayoutEnded.
    void doLayout();
    // Lays out the room again. Must be called when a panel beside the game appears, because the layout ignores hidden
    // ones.
    void onSidePanelChanged() { onResize(); }
    PROPERTY bool isInitialized() override { return _isInitialized; }

    // The place for a contest's panel. Null at tables, in ace tournaments, and before the first layout.
    PROPERTY Ref<SlotSideDummyLayoutComponent> slotSideDummyLayoutComponent() const { return _sideComponent; }
    PROPERTY Ref<MainStageLayoutComponent> mainStageLayoutComponent() const { return _mainStageLayoutComponent; }
    // The size of the area below the top bar.
    Ref<Dimension> roomContainerSize();

    INJECT Ref<ITopBarView> topBarView;

protected:
    PROPERTY Ref<Dimension> stageSize();

private:
    // The space that event buttons and other buttons take in the two corners on one side of the room.
    struct Side {
        // The width of the space that all buttons take on this side of the room, and the width for the event buttons
        // alone.
        double width = 0, signsWidth = 0;
        // How far the buttons on this side of the room reach down from its upper edge, and up from the controls.
        double top = 0, bottom = 0;
        // Whether a panel, such as that of a contest, is placed on this side.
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
    // Measures the buttons in the corners. Returns true if anything has changed since the last call.
    bool measureCorners();
    void measureButtons(double lowerEdge);
    // Lays out the room with these margins at its left, right, upper and lower edge.
    void layOutWithin(const Rectangle& room, std::array<double, 4> margins);
    void layOutWide(const Rectangle& room);
    void stackPanels(const std::vector<Ref<ILayoutComponent>>& panels, const Rectangle& room);
    Rectangle boundsOf(ILayoutComponent& panel) const;
    std::pair<double, double> topAndBottomOf(ILayoutComponent& panel) const;
    void keepBetweenSigns(const Rectangle& room);
    void layOutUpright(const Rectangle& room);
    double measureRow(const std::vector<Ref<ILayoutComponent>>& panels) const;
    void placeInRow(const std::vector<Ref<ILayoutComponent>>& panels, const Rectangle& row);
    void raiseBottomPanels();

    INJECT_ID("mainStageLayoutComponent") Ref<MainStageLayoutComponent> _mainStageLayoutComponent;
    Ref<RaraClip> _mainStageClip;
    Ref<RoomSignalsBase> _roomSignals;
    Ref<List<Ref<ILayoutComponent>>> _components = make<List<Ref<ILayoutComponent>>>();
    Ref<ContainerEdgeLayoutManager> _engine;
    Ref<SlotSideDummyLayoutComponent> _sideComponent;
    // Whether nothing but the panel of a contest takes space at the left edge.
    bool _isSideAlone = false;
    // Whether the space for this panel stays free while no panel is shown.
    bool _sideTakesWidth = false;
    // The space that buttons take on the left and on the right side of the room.
    std::array<Side, 2> _sides;
    // For the left and the right side: whether the panels are placed between the buttons in the upper and in the lower
    // corner. Otherwise, they are placed beside the event buttons.
    std::array<bool, 2> _isStacked{};
    // Empty components that keep the game away from the left, right, upper and lower edge.
    std::vector<Ref<LayoutComponent>> _margins;
    // How far the controls were moved up from the lower edge, which happens only on large screens.
    double _raisedBy = 0;
    bool _isUpright = false, _isInitialized = false;
};
