#include "ui/minigame/trivia/TriviaPowerUps.h"

#include "common/utils/AspectHooks.h"
#include "data/minigame/TriviaMiniGameData.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/trivia/TriviaMiniGameTask.h"
#include "ui/minigame/trivia/TriviaViews.h"

void TriviaPowerUps::initPowerUpButtons(Ref<RaraClip> mainView, Ref<List<Ref<TriviaPowerUpTier>>> tiers)
{
    if (notifyAspect<"TriviaMiniGameTask.initPowerUpButtons">(_task))
        return;
    auto panel = mainView->fishRaraClip("powerUpPanel");
    if (!panel)
        return;
    _replaceButton = make<TriviaPowerUpButton>(panel, "replace", tiers);
    _replaceButton->clickedSignal->add(replaceClicked, &Signal<>::dispatch);
    _discardButton = make<TriviaPowerUpButton>(panel, "discard", tiers);
    _discardButton->clickedSignal->add(discardClicked, &Signal<>::dispatch);
    setButtonsEnabled(true);
}

void TriviaPowerUps::setEnabledPowerUpButtons(bool enabled)
{
    if (notifyAspect<"TriviaMiniGameTask.setEnabledPowerUpButtons">(_task, enabled))
        return;
    setButtonsEnabled(enabled);
}

void TriviaPowerUps::setButtonsEnabled(bool enabled)
{
    if (notifyAspect<"TriviaMiniGameTask.setButtonsEnabled">(_task, enabled))
        return;
    setButtonEnabled(_discardButton, enabled);
    setButtonEnabled(_replaceButton, enabled);
}

void TriviaPowerUps::setButtonEnabled(Ref<TriviaPowerUpButton> powerUp, bool enabled)
{
    if (notifyAspect<"TriviaMiniGameTask.setButtonEnabled">(_task, powerUp, enabled))
        return;
    if (powerUp && powerUp->isInitialized())
        powerUp->setEnabled(enabled && powerUp->isQualified());
}

bool TriviaPowerUps::use(const Ref<TriviaPowerUpButton>& used, const Ref<TriviaPowerUpButton>& other)
{
    if (!used->onClick())
        return false;
    other->setEnabled(false);
    return true;
}

Ref<Array> TriviaPowerUps::determinePowerUp()
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.determinePowerUp", Ref<Array>>(_task))
        return *replaced;
    for (auto& [name, powerUp] : {std::pair{"Replace", _replaceButton}, {"Discard", _discardButton}})
        if (powerUp && !std::isnan(powerUp->pointsOnClick()))
            return arrayOf(name, powerUp->pointsOnClick());
    return nullptr;
}

void TriviaPowerUps::reset()
{
    for (auto& powerUp : {_replaceButton, _discardButton})
        if (powerUp)
            powerUp->reset();
}
