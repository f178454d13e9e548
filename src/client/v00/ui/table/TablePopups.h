#pragma once

#include "gameBase/popups/BaseMessagePopup.h"
#include "v00/ui/table/TableView.h"

class RoomBetLevel;
class TablePm;

// Offers the stakes at which the open room can be played. Its art is the room's package "bet-level-popup".
class TableBetLevelPopup : public BaseMessagePopup {
    CLASS()
public:
    TableBetLevelPopup(double currentLevelId = 0);

    // With the id of another level than the present one.
    const Ref<Signal<double>> levelChosen = make<Signal<double>>();

protected:
    void showImpl() override;

private:
    void init();
    void fill(Ref<RaraClip> card, Ref<RoomBetLevel> level);
    void choose(double levelId);

    double _currentLevelId;
};

// "changeBetLevelButton": opens that popup. A room with one level has none.
class TableBetLevelButton : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    void destroy() override;

    // Off while the player has coins on the table.
    void setEnabled(bool enabled);

protected:
    explicit TableBetLevelButton(Ref<TablePm> driver);

private:
    void open();

    Ref<TablePm> _driver;
    Ref<SmartButton> _button;
    Ref<TableBetLevelPopup> _popup;
};

// Tells the player that the seat is lost. Its art is in the room's main package, and it goes with the room.
class TableKickedOutPopup : public BaseMessagePopup {
    CLASS()
public:
    TableKickedOutPopup() { _closePopupOnBackButton = true; }

    // However the player has closed it.
    const Ref<Signal<>> kickOut_BackToLobby = make<Signal<>>();

protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void onRoomDestroying();
};
