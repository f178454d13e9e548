#pragma once

#include "common/gui/Destroyable.h"
#include "ui/contests/ContestPopup.h"

class AceTournamentPlayerData;

// Tells that the server has not let the player join.
class AceTournamentRejectedPopup : public ContestPopup {
    CLASS()
public:
    AceTournamentRejectedPopup() { _closePopupOnBackButton = true; }

protected:
    void showImpl() override;
};

// Sends players on the web and on desktops to the stores of phones.
class AceTournamentCanvasRejectPopup : public ContestPopup {
    CLASS()
public:
    AceTournamentCanvasRejectPopup() { _shouldClosePopupOnCloseKey = false; }

protected:
    void showImpl() override;

private:
    void init();
};

// One during which the server is asked every two and a half seconds. Its art is in the room's package.
class AceTournamentWaitingPopup : public ContestPopup {
    CLASS()
protected:
    void createWaiting(Text linkage);
    void popupHidden() override;

private:
    void requestNewData();

    bool keepRequestingNewData = false;
};

// All players, in the list "playersList", with the player's own row in the middle.
class AceTournamentEndPopupPlayersScroll : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit AceTournamentEndPopupPlayersScroll(Ref<RaraClip> popupClip);
    void update(Ref<List<Ref<AceTournamentPlayerData>>> players);
    void destroy() override;

private:
    Ref<ContestList> _list;
};
