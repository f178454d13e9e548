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

// A floor that the player drags sideways: a row of rooms in front of layers that move more slowly. The first floor
// shows the first page of the slots, and so on; the last one shows all remaining pages. Only the rooms near the screen
// have tiles.
//
// The floor's packages are listed from back to front. Each has a clip "Layer" that is repeated; its client property
// "speed" is its speed relative to the rooms. The floor itself is "com.orvanta.lobby.ParallaxFloor", with a
// "layersHolder", a "roomsHolder" and a "lift" that has "floorLabel", "nextFloorButton", "previousFloorButton" and
// "loadingSign".
class ParallaxLobbyFloorView : public Object {
    CLASS()
public:
    ParallaxLobbyFloorView(Ref<ParallaxLobbyFloor> floor, int index) : _floor(std::move(floor)), _index(index) {}

    PROPERTY Ref<ParallaxLobbyFloor> floor() const { return _floor; }
    PROPERTY int index() const { return _index; }
    // The floor's clip, which is created when a lobby first needs it. Its origin is at the left edge of the screen.
    PROPERTY Ref<RaraClip> component();
    PROPERTY Ref<DisplayObject> view();

    // showLoading() and hideLoading() show and hide a sign while the next floor is loading.
    void showLoading();
    void hideLoading();
    void initView();
    // Builds the layers and the row of rooms again for the current size of the screen.
    void initScrollPane();
    // Removes the layers and the rooms. initView() builds them again, at the same scroll position.
    void dispose();
    // Gives up the floor's clip, which belongs to the lobby's package. Called when the lobby is destroyed.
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
    void createRow(Rectangle area, double screenWidth);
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
    // The visible tiles, by the indexes of their entries.
    std::map<int, Ref<LobbyListEntryView>> _tiles;
    // The position of the first tile, and the distance from one tile to the next.
    Point _rowStart;
    double _tileDistance = 1, _tileScale = 1;
    double _position = 0;
};
