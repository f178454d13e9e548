#pragma once

#include "common/gui/Destroyable.h"

class MiniGameSounds;
class RaraClip;
class SmartButton;
class TickupHelper;
class TriviaMiniGameTask;

// Shows how the quiz has ended, and counts up the coins that were won.
class TriviaEndPanel : public Object, public virtual Destroyable {
    CLASS()
public:
    TriviaEndPanel(Ref<TriviaMiniGameTask> task, Ref<RaraClip> panel) : _task(task), _panel(panel) {}

    // Shows the panel. `state` says how many questions were answered correctly: "All", "Some" or "None".
    void show(Text state, int correctCount, Ref<MiniGameSounds> sounds);
    // Calls the function when the player clicks the panel's button, or at once if there is no button.
    void waitForCollect(Function<void()> collect);
    bool hasWinLabel() const { return bool(_winLabel); }
    void startTickup(double coins);
    void endTickup(double coins);
    void destroy() override;

private:
    Text findGameOverFrameLabel(Text gameOverStatus);
    void handleEndPanelSounds(Text frameLabel, Ref<MiniGameSounds> sounds);

    // The mini-game to which the panel belongs.
    const Ref<TriviaMiniGameTask> _task;
    const Ref<RaraClip> _panel;
    Ref<SmartButton> _collectButton;
    Ref<Object> _winLabel;
    Ref<TickupHelper> _tickup;
    double _tickupDuration = 0;
};
