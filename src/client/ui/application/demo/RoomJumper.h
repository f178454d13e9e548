#pragma once

#include "common/gui/scrollpane/entry/EntryScrollPaneModel.h"
#include "gameBase/popups/BaseMessagePopup.h"

class InputTextField;
class Room;

// Takes testers into any room by a part of its name, from wherever they are. It offers the latest ones first.
class RoomJumper : public BaseMessagePopup, public virtual EntryScrollPaneModel {
    CLASS()
public:
    // From here on the device remembers the rooms that are asked for.
    static void initRecentRooms();
    static void toggle();
    static bool isVisible() { return bool(_shared); }
    // That edition has one room.
    static void gotoMirtaz();
    static void onRoomClicked(Ref<Room> room);
    static int compareByName(Ref<Room> a, Ref<Room> b);

    void attachScrollPane(Ref<EntryScrollPane>) override {}
    int getEntryCount() override { return int(_listed.size()); }
    Ref<Dimension> getEntrySize(int index) override;
    Ref<RaraClip> getEntryRaraClip(int index) override;
    void onEntryRemovedFromView(int index, Ref<RaraClip>) override { _rows.erase(index); }
    void beforeEntryAddedToView(int, Ref<RaraClip>) override {}

protected:
    void showImpl() override;
    std::optional<Point> computePopupLocation() override;
    void popupShown() override;
    void beforeClosePopup() override;
    void popupHidden() override;

private:
    static void noteRoom(Ref<Room> room);
    void init();
    void search();
    void select(int index);
    void showSelection(int index);
    void onKeyDown(Ref<KeyEvent> event);

    static inline Ref<RoomJumper> _shared;
    // The latest first.
    static inline Ref<List<Ref<Room>>> _recent;
    Ref<InputTextField> _search;
    Ref<EntryScrollPane> _pane;
    Ref<Dimension> _rowSize;
    std::vector<Ref<Room>> _listed;
    std::map<int, Ref<RaraClip>> _rows;
    int _selected = -1;
};
