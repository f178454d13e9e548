#pragma once

#include "runtime/Runtime.h"

class BonusFleet;
class BonusShip;
class BonusShipView;
class CountdownTimer;
class RaraClip;
class SmartButton;

// The content of a fleet's popup: its ships, and a "closeButton" that tells the server how long the popup was open.
class BonusFleetView : public Object {
    CLASS()
public:
    // Shows the fleet that the clip's "programName" names, if the player has that fleet.
    static void initByStartClipProgramName(Ref<RaraClip> clip);

    explicit BonusFleetView(Ref<BonusFleet> bonusFleet) : _fleet(std::move(bonusFleet)) {}
    void init(Ref<RaraClip> clip);

    PROPERTY Ref<BonusFleet> bonusFleet() const { return _fleet; }
    PROPERTY Text fleetId() const;
    PROPERTY Ref<RaraClip> view() const { return _clip; }
    PROPERTY Ref<List<Ref<BonusShipView>>> shipViews() const { return _shipViews; }

private:
    void closeButtonClicked();

    const Ref<BonusFleet> _fleet;
    Ref<RaraClip> _clip;
    Ref<List<Ref<BonusShipView>>> _shipViews;
    // The time at which the popup was opened, as returned by Clock::milliseconds().
    int _startTime = 0;
};

// Shows a ship, which charges, pays a prize and can be upgraded. Its clip may have "nameLabel", "levelLabel",
// "prizeLabel", "chargeDurationLabel", a "claimButton", a "charging" with a "timeLeftLabel", and an "upgradeButton"
// with a "priceLabel".
class BonusShipView : public Object {
    CLASS()
public:
    // Shows the ships in the clips "ship0", "ship1" and so on, and hides the clips that aren't needed.
    static Ref<List<Ref<BonusShipView>>> initBonusShips(
        Ref<RaraClip> clip, Ref<BonusFleet> fleet, Ref<BonusFleetView> fleetView);

    BonusShipView(Ref<RaraClip> clip, Ref<BonusShip> ship, Ref<BonusFleetView> fleetView);
    PROPERTY Ref<BonusShip> bonusShip() const { return _ship; }

private:
    void update();
    void updateButtons();
    // Calls the server, which responds with the new state of the ship.
    void callServer(Text method, double coins);
    void onAnswer(Ref<BonusShip> ship, double coins);
    void setWaiting(bool isWaiting);

    const Ref<RaraClip> _clip;
    Ref<BonusShip> _ship;
    const Ref<BonusFleetView> _fleetView;
    Ref<SmartButton> _claimButton, _upgradeButton;
    Ref<CountdownTimer> _countdown;
    bool _isWaiting = false;
};
