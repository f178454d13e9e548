/*
 * Shows the amount won, counts it up from zero and credits it. showImpl() chooses the package that
 * holds the popup's clip, and init() then builds the clip, starts the count and announces the
 * popup. The end of the count, the collect button and closing can each call credit() for the same
 * reward, so the popup relies on repeated calls paying once.
 */
#include "v00/ui/slot/features/firejackpot/FireJackpotWinPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "platform/tween/Tween.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/ITextField.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotConfiguration.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"

FireJackpotWinPopup::FireJackpotWinPopup(
    Ref<FireJackpotRewardData> fireJackpotRewardData, Ref<FireJackpotSounds> sounds)
    : _fireJackpotRewardData(fireJackpotRewardData), _winAmount(fireJackpotRewardData->winAmount), _sounds(sounds)
{
    _closePopupOnBackButton = true;
    // Stored at construction, so the amount is set even if wantsToStart() later refuses the popup.
    // The model must already exist here.
    SlotRoomFireJackpotPm::instance->lastWinPopupAmount = _winAmount;
}

bool FireJackpotWinPopup::wantsToStart(Ref<ExecutionContext>)
{
    auto model = SlotRoomFireJackpotPm::instance;
    if (!model)
        return false;
    auto configuration = model->findJackpotConfigurationById(_fireJackpotRewardData->fireJackpotId);
    // Without a configuration the popup is shown; only a loaded configuration can suppress it.
    return !configuration || configuration->shouldShowWinPopup(_fireJackpotRewardData->programName);
}

void FireJackpotWinPopup::showImpl()
{
    auto jackpot = SlotRoomFireJackpotPm::instance->getFireJackpotById(_fireJackpotRewardData->fireJackpotId);
    auto roomPak = jackpot->roomPakUrl ? RaraPakLibrary::getLibrary(jackpot->roomPakUrl) : nullptr;
    // A loaded room package that contains the clip takes precedence. init() can then run at once,
    // and it sets `popup` before the base class's showImpl() runs.
    if (roomPak && roomPak->containsLinkageItem(FireJackpot::WIN_POPUP_FQDN)) {
        winPopupType = WinPopupType::combined;
        winPopupPakName = jackpot->roomPakUrl;
        init();
        return BaseMessagePopup::showImpl();
    }
    winPopupType = WinPopupType::separated;
    auto reward = jackpot->getRewardByProgramName(_fireJackpotRewardData->programName);
    // The reward's own package goes before the jackpot's, which also serves when the reward isn't
    // found.
    winPopupPakName = reward && reward->winPopupPakUrl ? reward->winPopupPakUrl : jackpot->winPopupPakUrl;
    if (!winPopupPakName)
        return closePopup();
    // winPopupPakName must be set by now, because init() reads it when the package is ready.
    initOnRaraPakInGpu(winPopupPakName, {this, &FireJackpotWinPopup::init});
}

void FireJackpotWinPopup::init()
{
    _pak = RaraPakLibrary::getLibrary(winPopupPakName);
    popup = _pak->createRaraClipInstance(FireJackpot::WIN_POPUP_FQDN);
    waitingDurationAfterTickupComplete = popup->getClientProperty("waitingDurationAfterTickupComplete", -1).toNumber();
    _count = GuiUtils::tickUpNumber(as<ITextField>(popup->fishSmartTextField("winAmountLabel")),
        popup->getClientProperty("tickUpDurationSeconds", 2).toNumber(), 0, _winAmount,
        {this, &FireJackpotWinPopup::onTickupCompleted});
    initRewardArt();
    collectButton = popup->fishSmartButton("collectButton", {this, &FireJackpotWinPopup::onCollectClicked});
    if (winPopupType == WinPopupType::combined && _sounds && _sounds->JackpotWinPopup)
        _sounds->JackpotWinPopup->play();
    // Dispatched last, so that listeners receive a popup whose art and button are already set up.
    auto shown = make<Record>();
    shown->set("popup", popup);
    shown->set("programName", _fireJackpotRewardData->programName);
    SlotRoomFireJackpotPm::instance->winPopupIsShownSignal()->dispatch(shown);
}

void FireJackpotWinPopup::initRewardArt()
{
    if (notifyAspect<"FireJackpotWinPopup.initRewardArt">(this))
        return;
    // A reward named "mini" would select the label "#mini".
    if (auto art = popup->fishRaraClip("rewardArt"))
        ClipUtils::gotoAndStopIfExists(art, "#" + _fireJackpotRewardData->programName);
}

void FireJackpotWinPopup::onTickupCompleted()
{
    // Without a button no click can come, so the reward is credited now. Otherwise it waits for
    // the click or for closing.
    if (!collectButton)
        _fireJackpotRewardData->credit();
    // With 3 the popup closes after 3 seconds, with -0.5 it closes with no delay, and with -1 it
    // stays open.
    if (waitingDurationAfterTickupComplete > -1)
        closeAfter(std::max(waitingDurationAfterTickupComplete, 0.));
}

void FireJackpotWinPopup::onCollectClicked()
{
    _fireJackpotRewardData->credit();
    CoinsLauncherHelper::moveCoinsToTopBar(collectButton->displayObject());
    // Prevents a second click during the two seconds before the popup closes.
    collectButton->setEnabled(false);
    closeAfter(2);
}

void FireJackpotWinPopup::closeAfter(double seconds)
{
    invokeLaterInRoom({this,
                          [this] {
                              // Two closings can be pending, one from the end of the count and one
                              // from the collect button. The later one must not close the popup
                              // again.
                              if (!isClosing())
                                  closePopup();
                          }},
        toInt32(seconds * 1000));
}

// Covers a popup that is closed before the count ends or the button is clicked.
void FireJackpotWinPopup::beforeClosePopup() { _fireJackpotRewardData->credit(); }

void FireJackpotWinPopup::popupHidden()
{
    // The count may still be running if the popup was closed early.
    if (auto count = std::exchange(_count, nullptr))
        count->kill();
    // Only a separate package is released. A combined popup shares the room package with the
    // jackpot's view, which still needs its textures.
    if (winPopupType == WinPopupType::separated && _pak && _pak->isInGpu())
        _pak->disposeAllTexturesFromGPU();
    collectButton = DestroyUtils::destroy(collectButton);
    _sounds = nullptr;
    _pak = nullptr;
}
