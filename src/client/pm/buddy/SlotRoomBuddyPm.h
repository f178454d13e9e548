#pragma once

#include "gameBase/IocBean.h"
#include "pm/CoinLedger.h"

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

// The buddy layer of a slot room in the Mirtaz edition: how the team stands, and the views that the room's art asks
// for. In the other editions it does nothing.
class SlotRoomBuddyPm : public Object, public virtual IocBean {
    CLASS()
public:
    // Null outside a slot room of the Mirtaz edition.
    static inline Ref<SlotRoomBuddyPm> instance;

    void iocInit() override;
    void iocDestroy() override;
    void onInitializeRoom();
    void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    void onSpinResponse(Ref<SpinResponse> response);

    PROPERTY bool isActive() const { return bool(_buddyGameData); }
    PROPERTY Ref<BuddyGameData> buddyGameData() const { return _buddyGameData; }
    void updateBuddyGameData(Ref<BuddyGameData> data);
    // Energy and gems, as far as they are told.
    void takeBalances(Ref<BuddyGameData> data);
    // The server has paid energy and gems, beside the balances that the same answer may report. They are added unless
    // the player has them already, as with CoinLedger::credit().
    UNLISTED static void credit(int energy, int gems, const PaidBy& paidBy);
    // Only return what the player has after the server has reported this, as CoinLedger::balanceAfter() does.
    UNLISTED static double energyAfter(double energy, const PaidBy& reportedBy);
    UNLISTED static double gemsAfter(double gems, const PaidBy& reportedBy);
    // Takes the server's energy and gems as soon as no spin is under way.
    void askForBalances();
    // Null while it is not active.
    PROPERTY Ref<BuddyChallenge> challenge() const;
    PROPERTY Ref<BuddyTeam> team() const;
    void updateModelOnChallengeLevelUp();
    // The views follow the challenge only now: a spin's answer comes before its reels stop.
    void showChallenge();
    bool isLastSpinError = false;

    // From the package that all of the edition's rooms share; null when that has no such clip.
    Ref<RaraClip> createRaraClip(Text linkageName);
    // By linkage name; null for what the package lacks.
    Ref<Map<Text, Ref<RaraClipDefinition>>> ghostDefinitions;

    // Null until the art asks for them.
    Ref<BuddyChallengeView> buddyChallengeView;
    Ref<BuddyEnergyBetPanel> buddyEnergyBetPanel;
    Ref<BuddyEnergyView> buddyEnergyView;
    Ref<BuddyEnergyHookView> buddyEnergyHookView;
    Ref<BuddyEnemyView> buddyEnemyView;
    // There is none.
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
    void onCallEnded(Ref<OrvixRPC> call);
    void askIfNeeded();
    bool isQuiet() const;
    void askIfQuiet();
    void addSpinResultTask(Ref<AspectJoinPoint> point);
    void addNews(Ref<AspectJoinPoint> point);

    Ref<BuddyGameData> _buddyGameData;
    UNSEEN BalanceSheet _energy, _gems;
    unsigned _questionTimer = 0;
    // Of the last spin, until the flow of its result has taken it.
    Ref<BuddyGameData> _unshown;
};
