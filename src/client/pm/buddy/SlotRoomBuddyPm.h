#pragma once

#include "gameBase/IocBean.h"
#include "pm/CoinLedger.h"

class ApplicationLoginResponse;
class AspectJoinPoint;
class BuddyChallenge;
class BuddyChallengeView;
class BuddyEnemyView;
class BuddyEnergyBetPanel;
class BuddyEnergyHookView;
class BuddyEnergyView;
class BuddyGameData;
class BuddyTeam;
class RaraClip;
class RaraClipDefinition;
class RemoteAsset;
class RoomLoginResponse;
class SpinResponse;

// The buddy features of a slot room in the Mirtaz edition: the state of the team, and the views in the room's artwork.
// Does nothing in other editions.
class SlotRoomBuddyPm : public Object, public virtual IocBean {
    CLASS()
public:
    // The shared instance, or null if the player isn't in a slot room of the Mirtaz edition.
    static inline Ref<SlotRoomBuddyPm> instance;

    void iocInit() override;
    void iocDestroy() override;
    void onInitializeRoom();
    // Called when the player has signed in while in the room. The login contains the energy and gems.
    void onApplicationLoginResponse(Ref<ApplicationLoginResponse> response);
    void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    void onSpinResponse(Ref<SpinResponse> response);

    PROPERTY bool isActive() const { return bool(_buddyGameData); }
    PROPERTY Ref<BuddyGameData> buddyGameData() const { return _buddyGameData; }
    void updateBuddyGameData(Ref<BuddyGameData> data);
    // Sets the player's energy and gems to the balances in the data, if there are any.
    void takeBalances(Ref<BuddyGameData> data);
    // Credits energy and gems that the server has paid, unless the player has them already. Works like
    // CoinLedger::credit().
    UNLISTED static void credit(int energy, int gems, const ByCall& paidBy);
    // energyAfter() and gemsAfter() return the player's balance after the server has reported one. They work like
    // CoinLedger::balanceAfter().
    UNLISTED static double energyAfter(double energy, const ByCall& reportedBy);
    UNLISTED static double gemsAfter(double gems, const ByCall& reportedBy);
    // Asks the server for the player's energy and gems, as soon as no spin is under way.
    void askForBalances();
    // The player's challenge and team in this room. Both are null if isActive() is false.
    PROPERTY Ref<BuddyChallenge> challenge() const;
    PROPERTY Ref<BuddyTeam> team() const;
    void updateModelOnChallengeLevelUp();
    // Offers the bets of the player's current level, and those of a bet blast.
    void updateBets();
    // Lets the views show the challenge. They don't follow it automatically, because the answer to a spin arrives
    // before its reels have stopped.
    void showChallenge();
    bool isLastSpinError = false;

    // Creates a clip from the package that all rooms of the edition share. Returns null if the package has no such
    // clip.
    Ref<RaraClip> createRaraClip(Text linkageName);
    // The definitions that createRaraClip() has looked up, by linkage name. Null for a clip that isn't in the package.
    Ref<Map<Text, Ref<RaraClipDefinition>>> ghostDefinitions;

    // The views in the room's artwork. Each is null until the artwork has created it.
    Ref<BuddyChallengeView> buddyChallengeView;
    Ref<BuddyEnergyBetPanel> buddyEnergyBetPanel;
    Ref<BuddyEnergyView> buddyEnergyView;
    Ref<BuddyEnergyHookView> buddyEnergyHookView;
    Ref<BuddyEnemyView> buddyEnemyView;
    // Always null, because there is no view for video adverts.
    Ref<Object> buddyVideoAdView;

private:
    UNLISTED void forEachInitialiser(void (*operation)(Text, Function<void(Ref<RaraClip>)>));
    void initMainView(Ref<RaraClip> clip);
    void initChallengeView(Ref<RaraClip> holder);
    void initEnergyBetPanel(Ref<RaraClip> clip);
    void initEnemyView(Ref<RaraClip> holder);
    void initVideoAdButton(Ref<RaraClip>) {}
    void initEnergyView(Ref<RaraClip> clip);
    void initEnergyHook(Ref<RaraClip> clip);
    void placeChallengeView();

    void addRoomFeatures(Ref<List<Ref<RemoteAsset>>> assets);
    void preload();
    // Takes back the higher bets of a bet blast that has ended. During a spin, does nothing.
    void endBetBlast();
    void onCallEnded(Ref<OrvixRPC> call);
    void askIfNeeded();
    bool isIdle() const;
    void askForBalancesIfIdle();
    void addSpinResultTask(Ref<AspectJoinPoint> point);
    void addNews(Ref<AspectJoinPoint> point);

    Ref<BuddyGameData> _buddyGameData;
    UNSEEN BalanceSheet _energy, _gems;
    unsigned _questionTimer = 0;
    // The buddy data from the answer to the last spin, until the views show them. Null afterwards.
    Ref<BuddyGameData> _notShownYet;
};
