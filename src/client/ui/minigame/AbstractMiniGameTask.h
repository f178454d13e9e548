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

// A kind of mini-game as its host sees it. It is no task itself: MiniGamePopup or MiniGameExecutor runs it.
class IMiniGameTask : public virtual Destroyable {
    INTERFACE()
    PROPERTY virtual Ref<MiniGameData> gameData() = 0;
    virtual void init() = 0;
    // What must be loaded before init().
    virtual Ref<List<Text>> getPakUrls() = 0;
    PROPERTY virtual Ref<RaraClip> mainView() = 0;
    virtual void startGame() = 0;
    // When the game is over, and its result has reached the models.
    virtual Ref<Signal<>> getCompleteSignal() = 0;
    virtual void executeWithoutPopup(Ref<ITask> miniGameExecutor) = 0;
    // A game that was won in this one, and that the host plays next.
    PROPERTY virtual Ref<MiniGameData> prizedMiniGameData() = 0;
    // It plays on this clip, which is on the stage already.
    virtual void setMainView(Ref<RaraClip> mainView) = 0;
};

// The base of all kinds. A kind keeps its record, builds its view, plays, and says in grantImpl() what the player gets:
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
// The host may end it at any moment. It then grants what is still owed, calls destroy(), and ends the kind's steps,
// sounds and callbacks; what shall outlive that is `lasting`, or has another owner.
class AbstractMiniGameTask : public Object, public virtual IMiniGameTask {
    CLASS(scriptable)
public:
    static constexpr const char* POPUP_PROPERTY = "$_MiniGamePopup";
    // Of the record's runtime hints. With false the popup completes, but stays until the kind closes it.
    static constexpr const char* CLOSE_POPUP_ON_COMPLETE = "close_popup_on_complete";

    virtual void setMiniGameData(Ref<MiniGameData>) {}
    PROPERTY Ref<MiniGameData> gameData() override { return nullptr; }

    void init() override;
    // The view is not on the stage yet in these two.
    virtual void initImpl() {}
    void startGame() override;
    virtual void startGameImpl() {}
    Ref<Signal<>> getCompleteSignal() override { return _completeSignal; }
    virtual void dispatchComplete();
    void destroy() override {}
    void executeWithoutPopup(Ref<ITask> miniGameExecutor) override;
    // A kind that has no way of its own without art grants and completes.
    virtual void executeWithoutPopupImpl(Ref<ITask> miniGameExecutor);

    void setMainView(Ref<RaraClip> mainView) override;
    // The main view if there is one already, else that clip of the record's first package; null without a package.
    virtual Ref<RaraClip> createMiniGameView(Text linkageName);
    virtual void gotoMiniGameArtByProgramName();
    PROPERTY Ref<RaraClip> mainView() override { return _mainView; }
    PROPERTY Ref<MiniGameData> prizedMiniGameData() override { return nullptr; }
    // Null when no popup hosts it.
    virtual Ref<MiniGamePopup> getMiniGamePopup();
    Ref<List<Text>> getPakUrls() override;

    // Brings the prize into the models, the first time that it is called.
    void grant();
    // For a game that is cut short: grants, and also pays the games that were won in it, which are then not played.
    void settle();
    // Whether it has asked the game's own sounds to pause.
    PROPERTY bool pauseGameSounds() const { return bool(_silencedAs); }
    // For hosts: the end of a kind. One that is cut short is settled first.
    static void dismiss(Ref<IMiniGameTask> kind, bool isCutShort);
    // Unlike ClipUtils::gotoAndPlay(), it doesn't call an owner whose callbacks have ended.
    static void play(Ref<RaraClip> clip, Text label, Function<void()> then);

protected:
    // ---- The prize ----
    virtual void grantImpl() {}
    // The further games that it wins, which have to be claimed. Any of them may be null.
    UNLISTED virtual std::vector<Ref<MiniGameSessionData>> wonSessions() { return {}; }
    // For grantImpl(). The shown balance follows at once, unless coins are about to fly.
    void addCoins(double coins);
    // For coins that another call has paid than the one whose answer brought the game.
    UNLISTED void addCoinsOf(const ByCall& paidBy, double coins);
    // Grants, and leaves the shown balance to whoever lets the coins fly.
    void grantUnseen();
    // Grants; coins fly from the view's child of that name, or else from the view.
    void payWithFlight(Text sourceName);
    // For an answer that brings a prize, and may come too late: the game was closed meanwhile.
    bool isGranted() const { return _isGranted; }
    bool hasEnded() const { return _hasEnded; }
    // For a game that was won in this one, and that the player will not see any more. Nothing for null.
    static void payUnseen(Ref<MiniGameData> wonGame);
    // Without the log line and the hooks of dispatchComplete().
    void completeQuietly() { _completeSignal->dispatch(); }
    // The end of a game that has gone on since it completed: closes its popup, or tells its other host.
    void closeHost();

    // ---- Steps. Each passes at once where the art lacks its part ----
    // They end with the kind. One that fails is left out.
    Ref<TaskSequence> createSteps(Text name = nullptr);
    // A step that is made when it is reached. Unlike with appendAsyncTask(), it too ends with the kind.
    Ref<ITask> madeLater(Function<Ref<ITask>()> create);
    // One click on the view's button of that name, which is looked for when the step is reached.
    Ref<ITask> clickOn(Text buttonName);
    // Plays "#Hide", or else waits the milliseconds that the view's client property says.
    Ref<ITask> hideOrWait(Text delayProperty, double defaultMilliseconds);
    // The view's child of that name shows "#" and the record's program name.
    void showProgramNameIn(Text childName);
    static void fetchAhead(Ref<List<Ref<MiniGameSessionData>>> sessions);

    // ---- Sounds: all is as before when the kind has ended ----
    void silenceGameSounds(Ref<GameSoundMixerSource> source);
    // When the view's client property "pauseGameSounds" is true.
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

// The sounds of one game by their roles. Each is the sound of its package that is named by the prefix, the role and the
// variant, or else the one without the variant; a role that the package lacks is silent.
class MiniGameSounds : public Object, public virtual Destroyable {
    CLASS()
public:
    MiniGameSounds(Ref<RaraClip> view, Text prefix, Text variant = "");

    Ref<SoundDefinition> get(Text role);
    void play(Text role);
    void loop(Text role, double fadeInSeconds = 0);
    void stop(Text role, double fadeOutSeconds = 0);
    void destroy() override;

    // Scripts reach a sound as the member that is named as its role.
    Value getReflectedProperty(Text name) override;

private:
    const Ref<class RaraPak> _pak;
    const Text _prefix, _variant;
    const Ref<Map<Text, Ref<SoundDefinition>>> _sounds = make<Map<Text, Ref<SoundDefinition>>>();
};

class MiniGameTaskUtils : public Object {
    CLASS()
public:
    // A kind tells here that it begins to play: one that has awarded it hides its own view then.
    PROPERTY static Ref<Signal<Ref<MiniGameData>>> MiniGameStarted();
    static Function<void()> notifyMiniGameStarted(Ref<MiniGameData> miniGameData);
    // For a game that hosts another: 0 for null, and for a kind that knows no win.
    static double winAmountOf(Ref<MiniGameData> miniGameData);

private:
    static inline Ref<Signal<Ref<MiniGameData>>> _started;
};
