#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class IMiniGameTask;

// Loads a mini-game's art, shows it while the game is played, and then plays what follows it: a game that was won in
// it, and the record's popup. For its caller all that is one task. When the art can't be had, the game runs without.
class MiniGamePopup : public BaseMessagePopup {
    CLASS()
public:
    explicit MiniGamePopup(Ref<IMiniGameTask> miniGameTask);

    PROPERTY Ref<IMiniGameTask> miniGameTask() const { return _miniGameTask; }
    // It is shown in that clip, without a dimmer. The clip may also show that it loads.
    void prepareOnStageHolder(Ref<RaraClip> holder);
    void setPopupContainer(Ref<RaraClip> container) { _popupContainer = std::move(container); }
    void cancel() override;

protected:
    void showImpl() override;
    bool shouldInstallDimmer() override;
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

// Runs a mini-game without a popup: on a clip that is on the stage already, or without art. What follows the game is
// played as after a popup.
class MiniGameExecutor : public AbstractTask {
    CLASS()
public:
    MiniGameExecutor(Ref<IMiniGameTask> miniGameTask, bool hasView);

    PROPERTY Ref<IMiniGameTask> miniGameTask() const { return _miniGameTask; }
    // The view is a copy that was made for this game, and goes with it.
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
