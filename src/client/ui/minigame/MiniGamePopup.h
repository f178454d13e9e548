#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class IMiniGameTask;

// Loads the art of a mini-game and shows the game. If another mini-game was won in it, plays that one next. Then shows
// the popup that the server may have sent to follow the game. For the caller, all this is one task. If the art can't be
// loaded, the game runs without it.
class MiniGamePopup : public BaseMessagePopup {
    CLASS()
public:
    explicit MiniGamePopup(Ref<IMiniGameTask> miniGameTask);

    PROPERTY Ref<IMiniGameTask> miniGameTask() const { return _miniGameTask; }
    // Shows the popup inside this clip, without dimming the screen. The clip can also contain a message that is shown
    // while the game loads.
    void prepareOnStageHolder(Ref<RaraClip> holder);
    void setPopupContainer(Ref<RaraClip> container) { _popupContainer = std::move(container); }
    void cancel() override;

protected:
    void showImpl() override;
    bool shouldInstallDimmer() override;
    PROPERTY bool ignoreHideAllPopupsRequest() override;
    void onRemovedFromStage() override;
    void beforeClosePopup() override;
    void popupHidden() override;
    void dispatchComplete() override;

private:
    enum class Stage { Idle, Loading, Playing, Completed, Dismissed };

    void init();
    void downloadAssetsAhead();
    void onMiniGameTaskCompleted();
    bool shouldShowPostMiniGamePopup();
    void closeIfOffStage();
    void onRestart();
    void dismiss();

    const Ref<IMiniGameTask> _miniGameTask;
    Stage _stage = Stage::Idle;
};

// Runs a mini-game without a popup: on a clip that is already on the stage, or without art. The task also plays the
// mini-game that was won in this one, and shows the popup that follows the game.
class MiniGameExecutor : public AbstractTask {
    CLASS()
public:
    MiniGameExecutor(Ref<IMiniGameTask> miniGameTask, bool hasView);

    PROPERTY Ref<IMiniGameTask> miniGameTask() const { return _miniGameTask; }
    // Whether the game's clip was created for this game only, and has to be removed from the stage after it.
    bool ownsView = false;
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onMiniGameTaskCompleted();
    void onViewRemoved();
    void endIfOffStage();
    void cutShort();
    void dismiss();

    const Ref<IMiniGameTask> _miniGameTask;
    Ref<RaraClip> _view;
    bool _hasView;
    bool _isPlaying = false;
    bool _isDismissed = false;
};
