/*
 * Shows the result of a trivia game and lets the player collect. show() has to run first: it
 * chooses the frame and the sound, and finds the button, the win label and the tick-up duration
 * that the other methods use. The button stays unresponsive until waitForCollect() is called.
 * Scripts can replace the choice of the frame and the handling of the sounds.
 */
#include "ui/minigame/trivia/TriviaEndPanel.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/trivia/TriviaMiniGameTask.h"

// Searched by state to find the frame, and by label to find the sound. So the sound matches the
// frame that was really chosen, even after a fallback.
static constexpr struct {
    const char *state, *label, *sound;
} kEndings[] = {{"All", "#GameOver_AllQuestionsCorrect", "TriviaSound_GameOver_AllQuestionsCorrect"},
    {"Some", "#GameOver", "TriviaSound_GameOver"},
    {"None", "#GameOver_BetterLuckNextTime", "TriviaSound_GameOver_BetterLuckNextTime"}};

void TriviaEndPanel::show(Text state, int correctCount, Ref<MiniGameSounds> sounds)
{
    Text label = findGameOverFrameLabel(state);
    handleEndPanelSounds(label, sounds);
    _panel->gotoAndStopIfExists(label);
    _tickupDuration = _panel->getClientProperty("end_panel_tickup_duration", 2).toNumber();
    // Looked up after the jump to the frame. The state "None" has a button of its own.
    _collectButton = _panel->fishSmartButton(state == "None" ? "endPanelBetterLuckButton" : "endPanelCollectButton");
    if (_collectButton)
        _collectButton->setResponsive(false);
    _winLabel = _panel->fishSmartTextField("endPanelWinLabel");
    ContainerUtils::updateSmartTextFieldNumber(_panel, "endPanelCorrectCountLabel", correctCount);
}

Text TriviaEndPanel::findGameOverFrameLabel(Text gameOverStatus)
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.findGameOverFrameLabel", Text>(_task, _panel, gameOverStatus))
        return *replaced;
    // A state counts only if the art has its label. For "All" without that label, the search ends
    // at "#GameOver".
    for (auto& ending : kEndings)
        if (gameOverStatus == ending.state && _panel->hasLabel(ending.label))
            return ending.label;
    return "#GameOver";
}

void TriviaEndPanel::handleEndPanelSounds(Text frameLabel, Ref<MiniGameSounds> sounds)
{
    if (notifyAspect<"TriviaMiniGameTask.handleEndPanelSounds">(_task, frameLabel))
        return;
    sounds->stop("TriviaSound_Background", 0.5);
    // A label from a script that is not in the table stops the background sound but starts no
    // other.
    for (auto& ending : kEndings)
        if (frameLabel == ending.label)
            sounds->play(ending.sound);
}

void TriviaEndPanel::waitForCollect(Function<void()> collect)
{
    // Without a button the player could never collect, so it happens at once.
    if (!_collectButton)
        return collect();
    _collectButton->setResponsive(true);
    _collectButton->unResponsiveNextClick();
    _collectButton->clicked()->addOnce(collect);
}

void TriviaEndPanel::startTickup(double coins)
{
    // Ends an earlier tick-up first, so that two of them don't write to the same label.
    DestroyUtils::destroy(_tickup);
    _tickup = make<TickupHelper>(_winLabel);
    _tickup->tickup(coins, _tickupDuration);
}

void TriviaEndPanel::endTickup(double coins)
{
    // Has an effect only after startTickup(), which creates the helper.
    if (_tickup)
        _tickup->clearAndSetValue(coins);
}

void TriviaEndPanel::destroy() { _tickup = DestroyUtils::destroy(_tickup); }
