/*
 * Declares the manager of an open blackjack room and the way to reach it. Other code goes through
 * BlackjackRoomManager::instance, which holds the interface and not a concrete class, so it
 * doesn't depend on the variant of the table. BlackjackRoomManagerBase implements what variants
 * share and leaves the building of the table and its presenter to a subclass such as the Nevada
 * one.
 */
#pragma once

#include "v00/ui/cards/CardRoomManagerBase.h"

class BlackjackPlayerView;
class BlackjackRoomPm;
class BlackjackRoomSignals;
class IBlackjackMainStage;

// The virtual inheritance lets a class that also gets IRoomManager by another path hold a single
// copy of it.
class IBlackjackRoomManager : public virtual IRoomManager {
    INTERFACE()
    PROPERTY virtual Ref<BlackjackRoomSignals> signals() = 0;
    PROPERTY virtual Ref<IBlackjackMainStage> mainStage() = 0;
    virtual Ref<BlackjackPlayerView> getAppUserView() = 0;
};

// Gives access to the open blackjack room.
class BlackjackRoomManager : public Object {
    CLASS()
public:
    // The current room's instance, or null outside a blackjack room.
    static inline Ref<IBlackjackRoomManager> instance;
};

class BlackjackRoomManagerBase : public CardRoomManagerBase, public virtual IBlackjackRoomManager {
    CLASS()
public:
    // Makes the room reachable during construction, before the constructor of the subclass has
    // run; onRoomDestroyed() takes it back.
    BlackjackRoomManagerBase() { BlackjackRoomManager::instance = this; }

    PROPERTY Ref<BlackjackRoomSignals> signals() override { return _signals; }
    PROPERTY Ref<IBlackjackMainStage> mainStage() override { return _mainStage; }
    Ref<BlackjackPlayerView> getAppUserView() override;
    Ref<List<Ref<DemoHook>>> getDemoHooks() override;
    Text getRoomLogoutStatsString() override { return "Played hands: " + playedGames(); }

    INJECT Ref<BlackjackRoomPm> blackjackRoomPm;

protected:
    Ref<TablePm> driver() override;
    Ref<ITableMainStage> tableStage() override;
    Ref<TableSounds> sounds() override;
    Ref<TableKickedOutPopup> createKickedOutPopup() override;
    bool isBuildingHalted(bool after) override;
    void onRoomDestroyed() override;

private:
    INJECT Ref<BlackjackRoomSignals> _signals;
    // Found by id, which must be the one under which the room's context registers the stage.
    INJECT_ID("blackjackMainStage") Ref<IBlackjackMainStage> _mainStage;
};

class BlackjackRoomManagerNevada : public BlackjackRoomManagerBase {
    CLASS(in nevada)
protected:
    void initializeRoom() override;
    Ref<CardTablePresenter> createPresenter() override;
};

// Lets testers choose the cards that the server deals in the next game, to the dealer (target 0) or to the player (1).
class BlackjackDemoHook : public Object {
    CLASS()
public:
    // `cards` are values in the order in which they are to be dealt, and `label` is the name that
    // the tester sees.
    BlackjackDemoHook(int target, Ref<List<int>> cards, Text label)
        : _target(target), _cards(std::move(cards)), _label(std::move(label))
    {
    }
    Ref<DemoHook> getDemoHook();

private:
    void send();

    int _target;
    Ref<List<int>> _cards;
    Text _label;
};
