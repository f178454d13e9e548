#pragma once

#include "common/gui/scrollpane/entry/EntryScrollPaneModel.h"
#include "gameBase/popups/BaseMessagePopup.h"

class InputTextField;
class Room;

// Lets testers enter any room from any screen by typing a part of its name. Offers recently entered rooms first.
class RoomJumper : public BaseMessagePopup, public virtual EntryScrollPaneModel {
    CLASS()
public:
    // Loads the recently entered rooms, and remembers the rooms that are entered from now on.
    static void initRecentRooms();
    static void toggle();
    static bool isVisible() { return bool(_shared); }
    // Enters the only room of the Mirtaz edition.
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
    static void rememberRoom(Ref<Room> room);
    void init();
    void search();
    void select(int index);
    void showSelection(int index);
    void onKeyDown(Ref<KeyEvent> event);

    static inline Ref<RoomJumper> _shared;
    // Recently entered rooms, the latest one first.
    static inline Ref<List<Ref<Room>>> _recent;
    Ref<InputTextField> _search;
    Ref<EntryScrollPane> _pane;
    Ref<Dimension> _rowSize;
    std::vector<Ref<Room>> _listed;
    std::map<int, Ref<RaraClip>> _rows;
    int _selected = -1;
};
