#pragma once

#include "runtime/Runtime.h"

class BonusFleet;
class BonusShip;
class BonusShipView;
class CountdownTimer;
class RaraClip;
class SmartButton;

// The inside of a fleet's popup: its ships, and a "closeButton" that tells the server how long the player looked.
class BonusFleetView : public Object {
    CLASS()
public:
    // For the fleet of the clip's "programName", if the player has that one.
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
    // Of Clock::milliseconds().
    int _startTime = 0;
};

// A ship, which charges, brings its prize, and can be made better. Its clip may have "nameLabel", "levelLabel",
// "prizeLabel", "chargeDurationLabel", a "claimButton", a "charging" with a "timeLeftLabel", and an "upgradeButton"
// with a "priceLabel".
class BonusShipView : public Object {
    CLASS()
public:
    // In the clips "ship0", "ship1" ...; those that are left over are hidden.
    static Ref<List<Ref<BonusShipView>>> initBonusShips(
        Ref<RaraClip> clip, Ref<BonusFleet> fleet, Ref<BonusFleetView> fleetView);

    BonusShipView(Ref<RaraClip> clip, Ref<BonusShip> ship, Ref<BonusFleetView> fleetView);
    PROPERTY Ref<BonusShip> bonusShip() const { return _ship; }

private:
    void update();
    void updateButtons();
    // The server answers with the ship as it is then.
    void ask(Text method, double coins);
    void onAnswer(Ref<BonusShip> ship, double coins);
    void setWaiting(bool isWaiting);

    const Ref<RaraClip> _clip;
    Ref<BonusShip> _ship;
    const Ref<BonusFleetView> _fleetView;
    Ref<SmartButton> _claimButton, _upgradeButton;
    Ref<CountdownTimer> _countdown;
    bool _isWaiting = false;
};
