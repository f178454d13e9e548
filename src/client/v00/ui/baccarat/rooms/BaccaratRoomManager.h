#pragma once

#include "v00/ui/cards/CardRoomManagerBase.h"

class BaccaratGameData;
class BaccaratRoomPm;
class BaccaratRoomSignals;
class IBaccaratMainStage;

class IBaccaratRoomManager : public virtual IRoomManager {
    INTERFACE()
    PROPERTY virtual Ref<BaccaratRoomSignals> signals() = 0;
    PROPERTY virtual Ref<IBaccaratMainStage> mainStage() = 0;
};

// Gives access to the open baccarat room.
class BaccaratRoomManager : public Object {
    CLASS()
public:
    // The current room's instance, or null outside a baccarat room.
    static inline Ref<IBaccaratRoomManager> instance;
};

// Shows the results of baccarat games. Only scripts use this interface; in the program itself, the
// BaccaratGameEventProcessor shows the results.
class IBaccaratResultHandler : public Interface {
    INTERFACE()
    virtual void processGameData(Ref<BaccaratGameData> gameData) = 0;
};

class BaccaratResultHandler : public Object, public virtual IBaccaratResultHandler {
    CLASS()
public:
    void processGameData(Ref<BaccaratGameData>) override {}
};

class BaccaratRoomManagerBase : public CardRoomManagerBase, public virtual IBaccaratRoomManager {
    CLASS()
public:
    BaccaratRoomManagerBase() { BaccaratRoomManager::instance = this; }

    PROPERTY Ref<BaccaratRoomSignals> signals() override { return _signals; }
    PROPERTY Ref<IBaccaratMainStage> mainStage() override { return _mainStage; }
    Ref<List<Ref<DemoHook>>> getDemoHooks() override;

    INJECT Ref<BaccaratRoomPm> baccaratRoomPm;
    INJECT_ID("baccaratResultHandler") Ref<IBaccaratResultHandler> baccaratResultHandler;

protected:
    Ref<TablePm> driver() override;
    Ref<ITableMainStage> tableStage() override;
    Ref<TableSounds> sounds() override;
    Ref<TableKickedOutPopup> createKickedOutPopup() override;
    bool isBuildingHalted(bool after) override;
    void onRoomDestroyed() override;

private:
    INJECT Ref<BaccaratRoomSignals> _signals;
    INJECT_ID("baccaratMainStage") Ref<IBaccaratMainStage> _mainStage;
};

class BaccaratRoomManagerMacau : public BaccaratRoomManagerBase {
    CLASS(in macau)
protected:
    void initializeRoom() override;
    Ref<CardTablePresenter> createPresenter() override;
};

// Lets testers choose the cards that the server deals in the next game.
class BaccaratDemoHook : public Object {
    CLASS()
public:
    BaccaratDemoHook(Text label, Ref<List<int>> playerCards, Ref<List<int>> bankerCards)
        : _label(std::move(label)), _playerCards(std::move(playerCards)), _bankerCards(std::move(bankerCards))
    {
    }
    Ref<DemoHook> getDemoHook();

private:
    void send();

    Text _label;
    Ref<List<int>> _playerCards, _bankerCards;
};
