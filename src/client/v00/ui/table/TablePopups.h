#pragma once

#include "gameBase/popups/BaseMessagePopup.h"
#include "v00/ui/table/TableView.h"

class RoomBetLevel;
class TablePm;

// Lets the player choose one of the room's bet levels. Its art is in the room's package "bet-level-popup".
class TableBetLevelPopup : public BaseMessagePopup {
    CLASS()
public:
    TableBetLevelPopup(double currentLevelId = 0);

    // Dispatched with the id of the chosen level.
    const Ref<Signal<double>> levelChosen = make<Signal<double>>();

protected:
    void showImpl() override;

private:
    void init();
    void fill(Ref<RaraClip> card, Ref<RoomBetLevel> level);
    void choose(double levelId);

    double _currentLevelId;
};

// The button "changeBetLevelButton", which opens the TableBetLevelPopup. It is hidden if the room has only one level.
class TableBetLevelButton : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    void destroy() override;

    // Enables or disables the button. The games disable it while the player has coins on the table.
    void setEnabled(bool enabled);

protected:
    explicit TableBetLevelButton(Ref<TablePm> driver);

private:
    void open();

    Ref<TablePm> _driver;
    Ref<SmartButton> _button;
    Ref<TableBetLevelPopup> _popup;
};

// Tells the player that the seat is lost. Its art is in the room's main package, and it closes when the room is left.
class TableKickedOutPopup : public BaseMessagePopup {
    CLASS()
public:
    TableKickedOutPopup() { _closePopupOnBackButton = true; }

    // Dispatched when the player has closed the popup in any way.
    const Ref<Signal<>> kickOut_BackToLobby = make<Signal<>>();

protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void onRoomDestroying();
};
