#pragma once

#include "runtime/Geometry.h"
#include "runtime/Runtime.h"

class Container;
class DisplayObject;
class LobbyListEntry;
class LobbyListEntryView;
class ParallaxLobbyFloor;
class RaraClip;
class ScrollPane;

// A floor that the player drags sideways: a row of rooms in front of layers that move more slowly. The first floor has
// the first page of the slots, and so on; the last one has all that are left. Only the rooms near the screen have
// tiles.
//
// Each package of the floor, from back to front, has a clip "Layer" that is repeated; its client property "speed" is
// its share of the rooms' way. The floor itself is "com.orvanta.lobby.ParallaxFloor", with a "layersHolder", a
// "roomsHolder" and a "lift" that has "floorLabel", "nextFloorButton", "previousFloorButton" and "loadingSign".
class ParallaxLobbyFloorView : public Object {
    CLASS()
public:
    ParallaxLobbyFloorView(Ref<ParallaxLobbyFloor> floor, int index) : _floor(std::move(floor)), _index(index) {}

    PROPERTY Ref<ParallaxLobbyFloor> floor() const { return _floor; }
    PROPERTY int index() const { return _index; }
    // Made when it is first asked for in a lobby. Its origin is at the left edge of the screen.
    PROPERTY Ref<RaraClip> component();
    PROPERTY Ref<DisplayObject> view();

    // While the next floor loads.
    void showLoading();
    void hideLoading();
    void initView();
    // Anew for the room that there is now.
    void initScrollPane();
    // initView() builds it again, scrolled as it was.
    void dispose();
    // At the end of a lobby, whose package the clip is of.
    void releaseClip();

private:
    struct Layer {
        Ref<Container> strip;
        double width, speed;
        void visitReferences(ReferenceVisitor& visitor) { visitor.visit(strip); }
    };

    void initLift();
    void goFloors(int count);
    void createLayers(Rectangle screen);
    void createRow(Rectangle area);
    void releaseContent();
    void onScrolled();
    void onDragStateChanged(bool isDragging);

    const Ref<ParallaxLobbyFloor> _floor;
    const int _index;
    Ref<RaraClip> _component;
    bool _hasContent = false;
    std::vector<Layer> _layers;
    Ref<ScrollPane> _scrollPane;
    Ref<List<Ref<LobbyListEntry>>> _entries;
    // By the places of their entries.
    std::map<int, Ref<LobbyListEntryView>> _tiles;
    // Of the first tile's origin, and from one to the next.
    Point _rowStart;
    double _tileDistance = 1, _tileScale = 1;
    double _position = 0;
};
