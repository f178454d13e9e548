#pragma once

#include "common/gui/Destroyable.h"
#include "ui/contests/ContestPopup.h"

class AceTournamentPlayerData;

// Tells the player that the server has refused to let them join the tournament.
class AceTournamentRejectedPopup : public ContestPopup {
    CLASS()
public:
    AceTournamentRejectedPopup() { _closePopupOnBackButton = true; }

protected:
    void showImpl() override;
};

// Tells players on the web and on desktops that the tournament is available on phones, with links to the stores.
class AceTournamentCanvasRejectPopup : public ContestPopup {
    CLASS()
public:
    AceTournamentCanvasRejectPopup() { _shouldClosePopupOnCloseKey = false; }

protected:
    void showImpl() override;

private:
    void init();
};

// The base class for popups that request new data from the server every two and a half seconds. Its clips are in the
// room's package.
class AceTournamentWaitingPopup : public ContestPopup {
    CLASS()
protected:
    void createWaiting(Text linkage);
    void popupHidden() override;

private:
    void requestNewData();

    bool keepRequestingNewData = false;
};

// The list "playersList" of all players, scrolled so that the user's own row is in the middle.
class AceTournamentEndPopupPlayersScroll : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit AceTournamentEndPopupPlayersScroll(Ref<RaraClip> popupClip);
    void update(Ref<List<Ref<AceTournamentPlayerData>>> players);
    void destroy() override;

private:
    Ref<ContestList> _list;
};
