#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class ContestList;
class Destroyable;
class ProfilePicturesCache;
class RoomSymbolMediaLoaderTask;
class SmartButton;

// Base class of the popups of tournaments and leaderboards.
class ContestPopup : public BaseMessagePopup {
    CLASS()
public:
    // Closes the popup, unless it is already closed or closing. Calls the function when the popup is gone.
    void closeThen(Function<void()> then);

protected:
    // Loads the feature's packages, then calls the function. The sounds of tournaments stay loaded when the popup
    // closes, because a room may be playing them.
    void initOnTournamentFeature(Ref<LazyFeature> feature, Function<void()> init);
    // Creates the popup's clip, from the given package if there is one. The clip is scaled by its client property
    // "mobileScale" or "webScale".
    void createPopup(Text linkage, Text pakUrl = nullptr);
    double processScaleFactor(double scale) override;

    // Shows the room's logo in "roomImageHolder". Does nothing if the lobby doesn't know the room.
    void showRoomLogo(double roomId);
    // Calls the function at the first click on the button. Returns null if there is no such button.
    Ref<SmartButton> onFirstClick(Text name, Function<void()> action);
    void closeOn(Text buttonName);
    // Closes the popup at the first click on the button, and goes back to the lobby.
    UNLISTED void leaveRoomOn(Text buttonName);
    // Create or register parts of the popup that are destroyed when it has closed.
    Ref<ContestList> createList(Text name);
    Ref<ProfilePicturesCache> pictures();
    void own(Ref<Destroyable> part) { _parts->push(part); }
    void popupHidden() override;

private:
    double _additionalScaleFactor = 1;
    Ref<RoomSymbolMediaLoaderTask> _logoLoadTask;
    Ref<ProfilePicturesCache> _pictures;
    const Ref<List<Ref<Destroyable>>> _parts = make<List<Ref<Destroyable>>>();
};

// Lists the contests of one kind in which the player took part. Its clip has a "list", a "loadingIndicator" and an
// "emptyMessage".
class ContestHistoryPopup : public ContestPopup {
    CLASS()
protected:
    ContestHistoryPopup() { _closePopupOnBackButton = true; }
    void createHistory(Text linkage);
    void showRecords(int count, Function<void(Ref<RaraClip>, int)> fill);
    // Shows a contest and the player's result in a row that has "nameLabel", "timeLabel", "rankLabel", and "prizeLabel"
    // in "prizeMC".
    static void fillRecord(Ref<RaraClip> row, Text name, double expiryTime, bool isOver, int rank, double winAmount);

private:
    Ref<ContestList> _list;
};
