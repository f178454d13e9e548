#pragma once

#include "v00/ui/common/RoomManagerBase.h"
#include "v00/ui/slot/ISlotRoomManager.h"

class AvailabilityLevel;
class BonusGameHandler;
class ContestReelStripeReplaceConfiguration;
class DynamicAssetPopup;
class FeatureUrl;
class FireJackpot;
class FreeSpinsData;
class IFireJackpotZedHelper;
class HashMap;
class IContestSlotRoomHelper;
class IFreeSpinsHandler;
class IRegularSpinHandler;
class KeyEvent;
class MatchData;
class MatchInvitationPm;
class PakRemoteAsset;
class RoomTutorialManager;
class SlotMachineDemoHook;
class SlotMachinePm;
class SlotRoomAceTournamentPm;
class SlotRoomBetLeaderboardPm;
class SlotRoomContests;
class SlotRoomLeaderboardPm;
class SlotRoomMatchPm;
class SlotRoomRaraJackpotPm;
class SlotRoomTournamentPm;
class SlotTitleView;
class SlotVibrationHelper;
class SpinRefusedMessage;
class SymbolId;
class UserPm;
class WinDisplayStopReason;

// Runs a slot room: loads and builds it, continues the game where the player left it, and handles each spin from the
// request to the flow that shows its result. A machine implements getRoomPakUrls() and initializeRoom(), and may
// override most of the rest. Each section below has a .cpp file of its own.
class SlotRoomManagerBase : public RoomManagerBase, public virtual ISlotRoomManager {
    CLASS(scriptable)
public:
    // The name of a feature that wins free spins. A spin with this feature isn't replayed when the player returns to
    // the free spins.
    static constexpr const char* FREE_SPINS_MINI_GAME_FEATURE_NAME = "FreeSpinsMiniGameFeature";

    ~SlotRoomManagerBase() override;

    // ---- Parts ----
    PROPERTY Ref<SlotRoom> slotRoom() override;
    PROPERTY Ref<SlotRoomLoginResponse> roomLoginResponse() override;
    PROPERTY Ref<RoomState> currentRoomState() override;
    PROPERTY Ref<RoomSignalsBase> signalsBase() override;
    PROPERTY Ref<SlotRoomSignals> signals() override;
    PROPERTY Ref<IGameRoomLayoutManager> layoutManager() override { return _layoutManager; }
    PROPERTY Ref<ISlotMainStage> slotMainStage() override;
    Ref<RaraClip> getMainStageClip() override;
    PROPERTY Ref<ISlotReelsManager> slotReelsManager() override;
    Ref<IWinPainterHelper> getWinPainterHelper() final;
    PROPERTY Ref<GenericWinConfiguration> genericWinConfiguration() override { return _genericWinConfiguration; }
    PROPERTY Ref<RaraClip> bigWinAnimationLayer() override { return _bigWinAnimationLayer; }
    PROPERTY Ref<PayTableView> payTableView() override { return _payTableView; }
    PROPERTY bool duringDestroy() override { return _duringDestroy; }

    bool hasPaytable() override;
    bool hasGenericWin() override;
    PROPERTY Text controlPanelLinesAlternateText() override;
    PROPERTY Ref<WebSlotControlPanelType> webSlotControlPanelType() override;
    bool hasClipDefinition(Text role) override;
    Text getClipDefinition(Text role) override;
    Ref<RaraClip> createRaraClipByRole(Text role) override;
    Ref<ReelStripeCollection> getReelStripes(Text name) override;
    void setReelStripes(Text name, Ref<ReelStripeCollection> strips) override;
    Ref<List<Ref<List<Text>>>> getVisibleReels() override;
    // Spin results that testers can request from the server (demo hooks). Null if the response to the room's login has
    // none.
    Ref<List<Ref<DemoHook>>> getSlotMachineDemoHooks() override;
    Ref<List<Ref<DemoHook>>> getDemoHooks() override;
    Text getRoomLogoutStatsString() override;

    // ---- Loading ----
    void init(Ref<Room> room, Ref<Context> context) override;
    Ref<RemoteAssets> getLazyLoadingPakUrls() override;

    // ---- Entry ----
    void replayLastSpin() override;

    // ---- Spin ----
    PROPERTY Ref<SlotGameState> gameState() override;
    bool isMainGameStateIdle() override;
    bool isSupportingQuickStop() override;
    Ref<QuickStopStatus> getQuickStopStatus() override;
    void stopWinAnimations() override;
    void onBackFromBonusGame() override;
    void onBackFromFreeSpins() override;
    virtual void onShowPayTableRequest();

    // ---- Contests. SlotRoomContests runs them; scripts find its functions here ----
    bool isDuringTournament();
    bool isDuringAceTournament();
    bool isDuringMatch();
    void initMatchRelated();
    void initTournamentsRelated();
    void initAceTournamentRelated();
    void initLeaderboardRelated();
    void initBetLeaderboardRelated();
    void onMatchesMainPopupShowing();
    void onMatchesMainPopupHiding();
    void onMatchStarting(Ref<MatchData> matchData);
    void prepareForMatch(Ref<MatchData> matchData, bool shouldDrawMatchReels);
    void onMatchCompleted(Ref<MatchData> matchData);
    void onTournamentCompletedByUser();

    INJECT Ref<UserPm> userPm;
    INJECT Ref<SlotMachinePm> slotPm;
    INJECT Ref<SlotTitleView> slotTitleView;
    // Runs the machine's bonus games. Null if it has none.
    INJECT_OPTIONAL Ref<BonusGameHandler> bonusGameHandler;
    INJECT Ref<SlotRoomMatchPm> slotRoomMatchPm;
    INJECT Ref<SlotRoomTournamentPm> slotRoomTournamentPm;
    INJECT Ref<SlotRoomAceTournamentPm> slotRoomAceTournamentPm;
    INJECT Ref<SlotRoomLeaderboardPm> slotRoomLeaderboardPm;
    INJECT Ref<SlotRoomBetLeaderboardPm> slotRoomBetLeaderboardPm;
    INJECT Ref<SlotRoomRaraJackpotPm> slotRoomRaraJackpotPm;
    INJECT_OPTIONAL Ref<MatchInvitationPm> matchInvitationPm;

protected:
    // ---- Parts ----
    PROPERTY virtual Ref<IRegularSpinHandler> regularSpinHandler();
    PROPERTY virtual Ref<IFreeSpinsHandler> freeSpinsHandler();
    virtual Ref<IWinPainterHelper> createWinPainterHelper();

    // ---- Loading ----
    // Registers the symbols. Called before any package is loaded. A machine calls the base function first, then
    // registers its own symbols.
    virtual void initSymbols();
    void beforeLoadRoom(Ref<RoomLoginResponse> response) override;
    PROPERTY bool lazyLoadingAllowed() override;
    void addCommonAssets(Ref<RemoteAssets> assets) override;
    virtual Ref<PakRemoteAsset> getControlPanelPakRemoteAsset();
    void addRoomFeatures(Ref<RemoteAssets> assets) override;
    void addDynamicContentAssets(Ref<RemoteAssets> assets) override;
    // The machine's packages that can be loaded after the player has entered the room, or null if there are none.
    virtual Ref<RemoteAssets> getRoomPostLoadPakUrls();
    void onRoomAssetsLoadingProgress(Ref<ITask> task) override;

    // ---- SetUp ----
    void initializeRoomManagerPostLoad() override;
    // Fills `raraClipsNames` with the names of the clips for each purpose (AssetRole). A machine calls the base
    // function first, then adds its own clips.
    virtual void initAssetRoles();
    virtual void initSlotReelsStripes();
    // Builds the machine: its main stage, sounds and symbols.
    virtual void initializeRoom() = 0;
    // Machines can call these functions in initializeRoom(). The first hides the machine's titles on mobile devices.
    // The second scales the background on desktops by the inverse of the main stage's scale.
    virtual void hideTitlesOnMobile();
    virtual void scaleBackgroundOppositeToGameBackground();
    // Whether developers see a message that lists the symbols which are missing from all reel strips.
    virtual bool shouldValidateSymbols();
    // The symbols that may be missing from the reel strips. Returns a new list, to which a machine can append.
    virtual Ref<List<Ref<SymbolId>>> getSymbolsExcludedFromReels();
    virtual void initMirtazRelated() {}

    // ---- Features ----
    virtual void initFireJackpotRelated();
    virtual void initFireJackpot(Ref<FireJackpot> jackpot);
    virtual Ref<IFireJackpotZedHelper> createFireSpinZedHelper(Ref<FireJackpot> jackpot);
    // Creates the helper that replaces the main game's reel strips during a contest.
    virtual Ref<IContestSlotRoomHelper> createContestSlotRoomHelper();
    virtual Ref<ContestReelStripeReplaceConfiguration> createMatchReelStripeReplaceConfiguration();
    virtual void performOnMatchStarting();
    virtual void performOnMatchCompleted();

    // ---- Entry ----
    virtual void onSlotRoomAddedToStage();
    virtual void onEnterRoomWithFreeSpins();
    virtual void onEnterRoomWithBonusGame();
    // Whether a player who returns before the free spins have begun first sees the spin that won them again.
    virtual bool isSimulatingFreeSpinsActivationOnRoomEntrance();
    virtual void showLoginToRoomMessage();
    virtual bool checkGameIntroEnabled();
    virtual void addRoomLoginPopups(Ref<TaskSequence> tasks);

    // ---- Spin ----
    virtual void setGameState(Ref<SlotGameState> state);
    virtual void onSpinRequest();
    virtual void handleRegularSpinRequest();
    virtual void handleFreeSpinsRequest();
    virtual Ref<TaskSequence> createFreeSpinsRequestTasks();
    virtual void onSpinResultArrived(Ref<RoomState> roomState);
    virtual void onAllReelsStoppedImpl();
    virtual void handleResultOnRegularSpin();
    virtual void handleResultOnFreeSpins();
    virtual void handleResultOnBonusGame();
    virtual void updateSlotSwappableSymbols();
    virtual Ref<PayTableView> getPayTableView();

    // ---- TearDown ----
    // Destroys the parts of the room. A machine calls the base function first, then destroys its own parts.
    void destroyRoom() override;
    void onRoomDestroyed() override;

    INJECT Ref<SlotRoomSignals> _slotRoomSignals;
    INJECT Ref<ISlotReelsManager> _slotReelsManager;
    INJECT_ID("slotMainStage") Ref<ISlotMainStage> _slotMainStage;
    INJECT_ID("layoutManager") Ref<IGameRoomLayoutManager> _layoutManager;
    Ref<SlotRoomLoginResponse> _roomLoginResponse;
    // The names of the machine's clips, by AssetRole.
    Ref<HashMap> raraClipsNames;
    Ref<Map<Text, Ref<ReelStripeCollection>>> reelStripMap;
    Ref<SlotVibrationHelper> vibrationHelper;
    // The tutorial for a new player. Null unless the room was opened for it.
    Ref<RoomTutorialManager> roomTutorialManager;

private:
    friend class SlotRoomContests;

    // ---- Loading ----
    Point computeCenterReelsLocation();
    void addContestAssets(Ref<RemoteAssets> assets);
    void addFireJackpotLazyAssets(Ref<RemoteAssets> assets, Ref<FireJackpot> jackpot);
    void appendAssets(
        Ref<RemoteAssets> assets, Ref<List<Ref<FeatureUrl>>> featureUrls, Ref<AvailabilityLevel> level = nullptr);
    void findRoomLoginPopups();

    // ---- SetUp ----
    void initWinScaleRatios();
    void validateAllSymbolsExistOnReels();
    bool isMissingFromReels(Ref<SymbolId> symbolId);
    void determinePaytableButtonOnMobile();
    void initWinRelated();
    void initVibrationRelated();
    void initTutorialRelated();
    Ref<RoomTutorialManager> createMirtazTutorialManager();
    void initProfilePicturesCache();
    void initLayoutManager();
    void installSignals();
    void initRoomVars();
    void initSlotMachineDemoHooks();
    double orderComperator(Ref<SlotMachineDemoHook> a, Ref<SlotMachineDemoHook> b);

    // ---- Features ----
    bool hasRaraJackpot();
    void initLingoJackpotRelated();
    void initRaraJackpotRelated();
    void initOnFireJackpotPakLoaded(Ref<FireJackpot> jackpot);
    void onFireJackpotPakFailed(double jackpotId);
    void initEarlyFireJackpotViews();

    // ---- Entry ----
    void enterGame();
    void onEnterRoomWithRegularSpin();
    bool isWaitingForRandomMatchInvitation();
    bool canShowSpinTutorial();
    bool isRespinDue();
    // Shows the last result and the win so far to a player who has come back before a respin.
    void showLastResult();
    bool isResumingGame();
    void runRoomEnteredTasks();
    void onRoomEnterTasksCompleted();
    Ref<ITask> createRoomEnteredTasks();
    void addGameIntro(Ref<TaskSequence> tasks);
    void addChallenges(Ref<TaskSequence> tasks);
    void addFireJackpots(Ref<TaskSequence> tasks);
    void onKeyUp(Ref<KeyEvent> event);

    // ---- Spin ----
    bool beginSpinSession();
    // Runs the steps and requests the spin. The bet is placed, so the request is sent even if a step fails.
    UNLISTED void startSpin(std::initializer_list<std::function<void()>> steps, bool isNewSession, bool isFreeSpin);
    void dropUnplayableFreeSpins();
    void endUsedUpFreeSpins();
    void handleFreeSpinsRequestImpl();
    void startRegularSpinAnimation();
    void onBeforeDispatchingSpinRequest();
    void onSpinFailedNotEnoughMoney();
    HANDLES void onSpinRefused(Ref<SpinRefusedMessage> message);
    void incSpinsPlayed(Ref<RoomState> roomState);
    void onQuickStopRequest();
    void onAllReelsStopped();
    void onStripChanged();
    void onPlayBalanceTickupRequest(double durationSeconds);
    void onWinDisplayManagerPlaying();
    void onWinDisplayManagerStopped(Ref<WinDisplayStopReason> reason);
    bool isBonusGameDue();
    void returnToMainGame(Text featureId);

    // ---- TearDown ----
    void stopFlows();

    Ref<SlotGameState> _gameState;
    // The player's free spins when the last spin was requested. Null if it was a paid spin.
    Ref<FreeSpinsData> _freeSpinsBeforeSpin;
    int _spindPlayed = 0;
    Ref<IWinPainterHelper> _winPainterHelper;
    Ref<GenericWinConfiguration> _genericWinConfiguration;
    Ref<RaraClip> _bigWinAnimationLayer;
    Ref<PayTableView> _payTableView;
    Ref<SlotRoomContests> _contests;
    Ref<List<Ref<DynamicAssetPopup>>> _roomLoginPopups;
    Ref<ITask> _onRoomEnterTask;
    Ref<List<Ref<DemoHook>>> slotMachineDemoHooks;
    bool _duringDestroy = false;
};
