/*
 * Keeps the level, percentage and bar in the top bar in step with the score and with XP
 * promotions. processTopBar() finds the clip and connects the signals. A change of the promotion
 * runs refresh(), which looks up the parts again and shows the score without animation. A change
 * of the score goes through onScoreUpdated() to showScore(), which jumps, advances or slides the
 * bar. The burning effect belongs to the current bar, so refresh() replaces both together.
 */
#include "ui/user/UserXpView.h"

#include "GameProperties.h"
#include "GameSignals.h"
#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/ProgressBarAdvancerUtil.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "data/user/Economy.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/LobbyPm.h"
#include "pm/UserPm.h"
#include "pm/XpPromotionPm.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/user/UserXpBurningManager.h"
#include "ui/user/UserXpInfoPopup.h"

static constinit Log logger(UserXpView::record);

// Frames count from 0, so a full bar is at frame 99, not 100.
constexpr int kLastFrame = 99;
constexpr int kFeatureMs = 40'000, kPercentMs = 10'000;

static bool isDesktop() { return GameProperties::getPlatform()->isCanvasOrWindows(); }

static void write(const Ref<ITextField>& field, const Text& text)
{
    if (field)
        field->setText(text);
}

void UserXpView::processTopBar(Ref<RaraClip> topBar)
{
    _topBar = topBar;
    _component = topBar->fishRaraClip("userXp");
    // Without the clip, no signal is connected. refresh() and the info popup rely on this, because
    // they use `_component` without a check.
    if (!_component)
        return;
    ContainerUtils::hideObject(_component, "_userXpBounds");
    initInfoButton();
    UserPm::instance->userScoreUpdatedSignal->add(this, &UserXpView::onScoreUpdated);
    refresh();
    XpPromotionPm::instance->xpPromotionDataUpdated->add(this, &UserXpView::refresh);
    XpPromotionPm::instance->xpPromotionTimerUpdated->add(this, &UserXpView::showTimeLeft);
}

void UserXpView::destroy()
{
    // This comes before the fields are cleared, because a signal that reached refresh() afterwards
    // would use a null `_component`.
    endCallbacks(this);
    _topBar = _component = _progressBar = _deltaScoreHolder = nullptr;
    _levelLabel = _percentLabel = _promotionTimer = nullptr;
    _infoButton = DestroyUtils::destroy(_infoButton);
    _burning = nullptr;
    _infoPopup = nullptr;
}

Ref<ITask> UserXpView::getHighlightVisibilityTask(bool visible)
{
    return make<ClipPlayTask>(_component, visible ? "#Highlight_Show" : "#Highlight_Hide", false);
}

Ref<Container> UserXpView::getLevelUpMessageHolder()
{
    return _topBar ? as<Container>(_topBar->fish("levelUpMessageHolder")) : nullptr;
}

// ---- The panel about the next level ----

void UserXpView::initInfoButton()
{
    _infoButton = _component->fishSmartButton("infoButton");
    if (!_infoButton)
        return;
    // The panel depends on the mouse hovering over the button, so it is offered on canvas and
    // Windows and not on other platforms.
    if (isDesktop()) {
        _infoButton->mouseOver()->add(this, &UserXpView::openInfoPopup);
        _infoButton->mouseRollOut()->add(this, &UserXpView::closeInfoPopup);
    }
    if (ApplicationPm::isDevModeOrTestPlayer())
        _infoButton->clicked()->add([] { GameSignals::instance->demoHookPopupToggle->dispatch(); });
}

void UserXpView::openInfoPopup()
{
    auto player = UserPm::instance;
    // Repeated mouse events must not open a second popup. The popup also reads the current level
    // without a check, so there has to be one.
    if (_infoPopup || !player->getCurrentLevel())
        return;
    _infoPopup = make<UserXpInfoPopup>(player->economy(), player, LobbyPm::instance, _component);
    _infoPopup->show();
}

void UserXpView::closeInfoPopup()
{
    // The field is emptied even if the popup isn't visible, because openInfoPopup() refuses to
    // open another one while it is set.
    if (auto popup = std::exchange(_infoPopup, nullptr); popup && popup->popupVisible())
        popup->popupCloseRequest();
}

// ---- With and without a promotion ----

void UserXpView::refresh()
{
    // The old manager refers to parts of the previous look, so it goes before the look changes.
    _burning = DestroyUtils::destroy(_burning);
    // Turns off the highlight of the message that is removed below.
    _component->gotoAndStopFrame(0);
    bool promoted = bool(XpPromotionPm::instance->xpPromotion());
    if (auto look = as<RaraClip>(_component->getChildByName("userXpImpl")))
        look->gotoAndStopIfExists(promoted ? "#XpPromotion" : "#Main");
    if (promoted)
        replacePromotionView();

    // The parts are looked up after the look and the promotion's art have been set, because these
    // decide which parts exist. A part that is missing gives null, and the methods that write to
    // it check for that.
    auto field = [this](Text name) { return as<ITextField>(_component->fishSmartTextField(name)); };
    _levelLabel = field("lblLevel");
    _percentLabel = field("lblXP");
    _promotionTimer = field("xpPromotionTimer");
    _deltaScoreHolder = _component->fishRaraClip("deltaScoreHolder");
    _progressBar = _component->fishRaraClip("xpProgressBar");
    if (_progressBar)
        _progressBar->gotoAndStopFrame(0);
    _burning = make<UserXpBurningManager>(_progressBar);
    for (auto holder : {getLevelUpMessageHolder(), as<Container>(_component->fish("popupLocationHolder"))})
        if (holder)
            holder->removeChildren();
    if (auto promotion = _component->fishRaraClip("xpPromotionView"))
        XpPromotionHintsToggleHelper::install(promotion);

    // The bar has just been set to frame 0. With this flag, showScore() puts it directly at the
    // current progress instead of animating from there, and shows no gain. It must be set before
    // the call.
    _firstDisplay = true;
    showScore(UserPm::instance->userScore(), false, false);
    showTimeLeft(XpPromotionPm::instance->computeTimeLeftForPromotion());
}

void UserXpView::replacePromotionView()
{
    auto asset = DynamicAssetsPm::instance->getDynamicAsset(DynamicAssetType::XpPromotion);
    auto old = _component->fishRaraClip("xpPromotionView");
    if (!asset || !old)
        return;
    // If createRaraClip() throws, the old view stays in place and refresh() continues with it.
    try {
        auto art = asset->createRaraClip("com.orvanta.xpPromotion.dynamic.XpPromotionTopBarView");
        // The new clip needs the same name, because it is looked up by name later.
        art->setName(old->name());
        GuiUtils::replaceContentSmartly(old, art);
    } catch (const std::exception& error) {
        logger.error("Could not replace xp promotion view {0}", Error::from(error).stackText());
    }
}

void UserXpView::showTimeLeft(Text timeLeft) { write(_promotionTimer, timeLeft); }

// ---- The score ----

void UserXpView::onScoreUpdated(double score, bool levelAdvanced, bool stayInLevel)
{
    // An unchanged score still matters when a level is completed: after a call with `stayInLevel`,
    // the next call may bring the same score but has to move on to the new level. That call needs
    // `levelAdvanced`, or it is dropped here.
    if (score != _lastScore || levelAdvanced)
        showScore(score, levelAdvanced, stayInLevel);
}

void UserXpView::showScore(double score, bool levelAdvanced, bool stayInLevel)
{
    auto player = UserPm::instance;
    // The score is stored even if there is no level to show yet, so later gains count from here.
    // From 500 to 650 the gain is 150.
    double gain = score - std::exchange(_lastScore, score);
    // A level that is held is shown from the previous level's data, with 100 percent, because the
    // player's current data already belongs to the new level.
    bool completed = levelAdvanced && stayInLevel && player->userXpPreviousLevel();
    auto level = completed ? player->userXpPreviousLevel() : player->userXpLevel();
    if (!level)
        return;
    double percent = completed ? 100 : player->currentLevelPercentageComplete();
    // 42.6 percent gives frame 43, and 100 percent is limited to 99. The animated branches pass
    // one frame less, here 42 or 98, and max() keeps frame 0 from becoming -1.
    int frame = std::clamp(toInt32(std::round(percent)), 0, kLastFrame);

    // The exchange stands first in the condition, so the flag is cleared even if there is no bar.
    // Without a bar, the level and the percentage are still written.
    if (std::exchange(_firstDisplay, false) || !_progressBar) {
        if (_progressBar)
            ProgressBarAdvancerUtil::gotoProgress(_progressBar, frame, false);
        showLevel(level->levelNumber);
    } else if (levelAdvanced && !stayInLevel) {
        // The level label isn't written here. slideBar() hands showLevel() to the animation, so
        // that the number changes along with the bar.
        slideBar(std::max(frame - 1, 0), level->levelNumber);
    } else {
        advanceBar(std::max(frame - 1, 0));
        showLevel(level->levelNumber);
        showGain(gain);
    }
    write(_percentLabel, NumberFormatUtils::formatNumberWithPointPrecision(percent, 1, true) + "%");
}

void UserXpView::advanceBar(int frame)
{
    // An advance ends with an explosion, while a slide to a new level ends the loop without one.
    // Other platforms get the movement alone.
    if (isDesktop())
        ProgressBarAdvancerUtil::gotoProgressWithBurning(_progressBar, frame,
            {_burning, &UserXpBurningManager::startLoop}, {_burning, &UserXpBurningManager::stopLoopWithExplosion});
    else
        ProgressBarAdvancerUtil::gotoProgress(_progressBar, frame);
}

void UserXpView::slideBar(int frame, int levelNumber)
{
    Function<void()> startLoop, stopLoop;
    if (isDesktop()) {
        startLoop = {_burning, &UserXpBurningManager::startLoop};
        stopLoop = {_burning, &UserXpBurningManager::stopLoop};
    }
    ProgressBarAdvancerUtil::slideDown(
        _progressBar, "xpDown", frame, startLoop, stopLoop, {this, &UserXpView::showLevel, levelNumber});
}

void UserXpView::showLevel(int levelNumber) { write(_levelLabel, Text::of(levelNumber)); }

void UserXpView::showGain(double gain)
{
    // Written this way, the test rejects NaN as well as zero and negative gains.
    if (!_deltaScoreHolder || !(gain > 0))
        return;
    ContainerUtils::updateSmartTextField(_component, "deltaScoreLabel", "+" + NumberFormatUtils::formatNumber(gain));
    _deltaScoreHolder->gotoAndPlayIfExists("#PlayDeltaScore");
}

// ---- The hints of a promotion ----

void XpPromotionHintsToggleHelper::start()
{
    // The three methods form a cycle of 50 seconds: 40 with the feature, then 10 with the
    // percentage, then start() again.
    TimeoutHelper::invokeLater({this, &XpPromotionHintsToggleHelper::showPercent}, kFeatureMs);
}

void XpPromotionHintsToggleHelper::showPercent()
{
    // A timer that fires after the clip has left the stage sets no new timer, and this ends the
    // cycle.
    if (!_view->stage())
        return;
    _view->gotoAndPlayIfExists("change-to-percent");
    TimeoutHelper::invokeLater({this, &XpPromotionHintsToggleHelper::showFeature}, kPercentMs);
}

void XpPromotionHintsToggleHelper::showFeature()
{
    if (!_view->stage())
        return;
    _view->gotoAndPlayIfExists("change-to-feature");
    start();
}
