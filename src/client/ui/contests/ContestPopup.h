#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class ContestList;
class Destroyable;
class ProfilePicturesCache;
class RoomSymbolMediaLoaderTask;
class SmartButton;

// What the popups of tournaments and leaderboards have in common.
class ContestPopup : public BaseMessagePopup {
    CLASS()
public:
    // Closes it, unless it is closed or closing already; the function is called once it is gone.
    void closeThen(Function<void()> then);
    // Result popups do this when they are shown, or the spins would go on costing coins behind them. Does nothing
    // outside a slot room.
    static void stopAutomaticSpins();

protected:
    // The sounds of tournaments stay when the popup goes: a room may be playing them.
    void initOnTournamentFeature(Ref<LazyFeature> feature, Function<void()> init);
    // Scaled by its "mobileScale" or "webScale". Of that package, if one is named.
    void createPopup(Text linkage, Text pakUrl = nullptr);
    double processScaleFactor(double scale) override;

    // Into "roomImageHolder"; nothing for a room that the lobby doesn't know.
    void showRoomLogo(double roomId);
    // The first click on it is heard. Null when there is none.
    Ref<SmartButton> onFirstClick(Text name, Function<void()> action);
    void closeOn(Text buttonName);
    // These go when the popup has gone.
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

// Lists the contests of one kind that the player has taken part in. Its art has a "list", a "loadingIndicator" and an
// "emptyMessage".
class ContestHistoryPopup : public ContestPopup {
    CLASS()
protected:
    ContestHistoryPopup() { _closePopupOnBackButton = true; }
    void createHistory(Text linkage);
    void showRecords(int count, Function<void(Ref<RaraClip>, int)> fill);
    // A row with "nameLabel", "timeLabel", "rankLabel" and "prizeLabel" in "prizeMC".
    static void fillRecord(Ref<RaraClip> row, Text name, double expiryTime, bool isOver, int rank, double winAmount);

private:
    Ref<ContestList> _list;
};
