#pragma once

#include "common/gui/Destroyable.h"
#include "pm/CoinLedger.h"

class DisplayObject;
class GameSoundMixerSource;
class ITask;
class MiniGameData;
class MiniGamePopup;
class MiniGameSessionData;
class RaraClip;
class SmartButton;
class SoundDefinition;
class TaskSequence;

// A mini-game as its host sees it. The host is a MiniGamePopup or MiniGameExecutor, which runs the game as a task.
class IMiniGameTask : public virtual Destroyable {
    INTERFACE()
    PROPERTY virtual Ref<MiniGameData> gameData() = 0;
    virtual void init() = 0;
    // Returns the packages that must be loaded before init() is called.
    virtual Ref<List<Text>> getPakUrls() = 0;
    PROPERTY virtual Ref<RaraClip> mainView() = 0;
    virtual void startGame() = 0;
    // Returns the signal that is dispatched when the game is over and its result has reached the models.
    virtual Ref<Signal<>> getCompleteSignal() = 0;
    virtual void executeWithoutPopup(Ref<ITask> miniGameExecutor) = 0;
    // The mini-game that the player has won in this one, or null. The popup or executor that runs this game plays it
    // next.
    PROPERTY virtual Ref<MiniGameData> prizedMiniGameData() = 0;
    // Makes the game use this clip, which is already on the stage.
    virtual void setMainView(Ref<RaraClip> mainView) = 0;
};

// Base class of all mini-games. A subclass keeps the data that the server has sent, creates the view, plays the game,
// and gives the player the prize in grantImpl():
//
//     void initImpl() override { _mainView = createMiniGameView("com.orvanta.minigame.GiftPopup"); }
//     void startGameImpl() override
//     {
//         auto steps = createSteps();
//         steps->appendClipPlay(_mainView, "#Introduction");
//         steps->appendTask(clickOn("collectButton"));
//         steps->appendMethod({this, &GiftMiniGameTask::payWithFlight, "coinsSource"});
//         steps->appendTask(hideOrWait("delayBeforeCloseMillis", 500));
//         steps->appendMethod({this, &GiftMiniGameTask::dispatchComplete});
//         steps->execute();
//     }
//     void grantImpl() override { addCoins(_data->winAmount()); }
//
// The popup or executor that runs the game can end it at any time. It then grants the prize if that hasn't happened
// yet, calls destroy(), and ends the game's steps, sounds and callbacks. A callback that must still be called after
// that has to be created with `lasting`, or belong to another object.
class AbstractMiniGameTask : public Object, public virtual IMiniGameTask {
    CLASS(scriptable)
public:
    static constexpr const char* POPUP_PROPERTY = "$_MiniGamePopup";
    // A key in the `runtimeHints` of the game's data. If its value is false, the popup stays open when the game has
    // completed, until the game itself closes it.
    static constexpr const char* CLOSE_POPUP_ON_COMPLETE = "close_popup_on_complete";

    virtual void setMiniGameData(Ref<MiniGameData>) {}
    PROPERTY Ref<MiniGameData> gameData() override { return nullptr; }

    void init() override;
    // Subclasses prepare their view in initImpl() and begin the game in startGameImpl(). In a popup, both are called
    // before the view is on the stage.
    virtual void initImpl() {}
    void startGame() override;
    virtual void startGameImpl() {}
    Ref<Signal<>> getCompleteSignal() override { return _completeSignal; }
    virtual void dispatchComplete();
    void destroy() override {}
    void executeWithoutPopup(Ref<ITask> miniGameExecutor) override;
    // Runs the game without art. By default, it grants the prize and completes.
    virtual void executeWithoutPopupImpl(Ref<ITask> miniGameExecutor);

    void setMainView(Ref<RaraClip> mainView) override;
    // Returns the main view if there is one already. Otherwise, creates the clip with this name from the game's first
    // package, or returns null if the game has no package.
    virtual Ref<RaraClip> createMiniGameView(Text linkageName);
    virtual void gotoMiniGameArtByProgramName();
    PROPERTY Ref<RaraClip> mainView() override { return _mainView; }
    PROPERTY Ref<MiniGameData> prizedMiniGameData() override { return nullptr; }
    // Returns the popup that shows the game, or null if there is none.
    virtual Ref<MiniGamePopup> getMiniGamePopup();
    Ref<List<Text>> getPakUrls() override;

    // Gives the player the prize. Only the first call has an effect.
    void grant();
    // Grants the game's prize, and also the prizes of mini-games that were won in it, which are not played any more.
    // Called when the game is ended early.
    void settle();
    // Whether this mini-game has muted the sounds of the rest of the application.
    PROPERTY bool pauseGameSounds() const { return bool(_silencedAs); }
    // Ends a mini-game and cleans up after it. Called by the popup or executor that runs the game. If `isCutShort` is
    // true, settle() is called first, so that the player gets the prize.
    static void dismiss(Ref<IMiniGameTask> game, bool isCutShort);
    // Plays a clip from this label, and then calls the function. Unlike with ClipUtils::gotoAndPlay(), the function
    // isn't called if endCallbacks() was called for its owner in the meantime, for example because the game has ended.
    static void play(Ref<RaraClip> clip, Text label, Function<void()> then);

protected:
    // ---- The prize ----
    virtual void grantImpl() {}
    // Returns the mini-games that are won in this one and still have to be claimed. Elements may be null.
    UNLISTED virtual std::vector<Ref<MiniGameSessionData>> wonSessions() { return {}; }
    // Credits coins to the player. Subclasses call this in grantImpl(). The displayed balance is updated at once,
    // unless coins are about to fly.
    void addCoins(double coins);
    // Credits coins that the server paid in the call `paidBy`. Use addCoins() for coins that came with the game's own
    // data.
    UNLISTED void addCoinsOf(const ByCall& paidBy, double coins);
    // Grants the prize without updating the displayed balance. The caller then lets coins fly to the top bar, which
    // update it.
    void grantUnseen();
    // Grants the prize, and lets coins fly from the view's child with this name, or else from the view.
    void payWithFlight(Text sourceName);
    // Return whether the prize has been granted, and whether the game has ended. Code that handles an answer with a
    // prize has to check this, because the game may have been closed in the meantime.
    bool isGranted() const { return _isGranted; }
    bool hasEnded() const { return _hasEnded; }
    // Grants the prize of a mini-game that was won in this one, without playing it. Does nothing for null.
    static void payUnseen(Ref<MiniGameData> wonGame);
    // Completes the game like dispatchComplete(), but writes nothing to the log and doesn't notify scripts.
    void completeQuietly() { _completeSignal->dispatch(); }
    // Ends a game that went on after it had completed. Closes the game's popup or, if there is none, dispatches the
    // complete signal again.
    void closeHost();

    // ---- Steps. A step completes at once if the art lacks the part that it needs ----
    // Creates a sequence that is cancelled when the game ends. Steps that fail are skipped.
    Ref<TaskSequence> createSteps(Text name = nullptr);
    // Returns a step that calls `create` when it is reached. Unlike with appendAsyncTask(), the created task is also
    // cancelled when the game ends.
    Ref<ITask> madeLater(Function<Ref<ITask>()> create);
    // Returns a step that waits for a click on the view's button with this name. The button is looked up when the step
    // is reached.
    Ref<ITask> clickOn(Text buttonName);
    // Returns a step that plays the view's label "#Hide". If the view has no such label, the step waits instead, for as
    // many milliseconds as the view's client property `delayProperty` says.
    Ref<ITask> hideOrWait(Text delayProperty, double defaultMilliseconds);
    // Moves the view's child with this name to the label for this game, which consists of "#" and the `programName` in
    // the game's data.
    void showProgramNameIn(Text childName);
    // Starts to download the packages of these mini-games.
    static void fetchAhead(Ref<List<Ref<MiniGameSessionData>>> sessions);

    // ---- Sounds ----
    // Mutes the rest of the application until the mini-game has ended.
    void silenceGameSounds(Ref<GameSoundMixerSource> source);
    // Calls silenceGameSounds() if the view's client property "pauseGameSounds" is true.
    void silenceGameSoundsIfAsked(Ref<GameSoundMixerSource> source);

    Ref<RaraClip> _mainView;

private:
    void release(Ref<RaraClip> view);

    const Ref<Signal<>> _completeSignal = make<Signal<>>();
    int _startTime = 0;
    bool _isGranted = false;
    bool _hasEnded = false;
    bool _showsCoinsLater = false;
    Ref<GameSoundMixerSource> _silencedAs;
    static inline int _silentGames = 0;
    std::vector<Ref<TaskSequence>> _steps;
};

// Plays the sounds of a mini-game by their roles, such as "Background" or "Hit". The name of a sound in the game's
// package consists of `prefix`, the role and `variant`, or only of `prefix` and the role. If the package has neither,
// nothing is played.
class MiniGameSounds : public Object, public virtual Destroyable {
    CLASS()
public:
    MiniGameSounds(Ref<RaraClip> view, Text prefix, Text variant = "");

    Ref<SoundDefinition> get(Text role);
    void play(Text role);
    void loop(Text role, double fadeInSeconds = 0);
    void stop(Text role, double fadeOutSeconds = 0);
    void destroy() override;

    // Lets scripts read a sound as if it were a member with the name of the role.
    Value getReflectedProperty(Text name) override;

private:
    const Ref<class RaraPak> _pak;
    const Text _prefix, _variant;
    const Ref<Map<Text, Ref<SoundDefinition>>> _sounds = make<Map<Text, Ref<SoundDefinition>>>();
};

// Functions for mini-games that award other mini-games.
class MiniGameTaskUtils : public Object {
    CLASS()
public:
    // Dispatched by some mini-games when they start. If such a game was won in another mini-game, that mini-game then
    // hides its own view.
    PROPERTY static Ref<Signal<Ref<MiniGameData>>> MiniGameStarted();
    static Function<void()> notifyMiniGameStarted(Ref<MiniGameData> miniGameData);
    // Returns the coins that are won in a mini-game. Returns 0 for null, and for games that pay no coins.
    static double winAmountOf(Ref<MiniGameData> miniGameData);

private:
    static inline Ref<Signal<Ref<MiniGameData>>> _started;
};
