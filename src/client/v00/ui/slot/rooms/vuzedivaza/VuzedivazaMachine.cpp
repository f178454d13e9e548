/*
 * Runs a room in which gifts that pay get confetti, big wins get a banner, and the frame has its
 * own win animations. VuzedivazaRoom is a singleton, created on first use, that holds the shared
 * parts, such as the frame's animations and the image cache. The spin handler takes the animations
 * from it, so init() must run before playFrameAnimation(). The win task calls back into
 * celebrate(), which reads the result at that time. The sound classes add a gift sound and
 * separate stop sounds for free spins.
 */
#include "v00/ui/slot/rooms/vuzedivaza/VuzedivazaMachine.h"

#include "common/sound/GameSoundMixer.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "data/slot/WinScale.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/PaylinesView.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"

static constexpr int kMostPictures = 80;

// ---- The show of a win ----

static void showWin(double amount)
{
    SlotRoomManager::instance->slotMainStage()->slotMessageArea()->setWinAmount(amount);
    SlotRoomManagerUtils::playUserBalanceViewTickup();
}

// Builds the effects for the current result. There is one confetti clip for each cell of each gift
// payout, so a cell that belongs to two such payouts gets two.
static Ref<ITask> celebrate(const Ref<RoomState>& state)
{
    auto result = state->getCurrentSpinResult();
    auto race = make<TaskRace>();
    auto isOfGifts = [](auto& payout) { return payout.payingSymbol == SymbolId::Gift->symbolName; };
    for (auto payout : allIn(result->getPayoutSpinResultFeatures(), isOfGifts))
        for (auto cell : payout->symbolLocations)
            race->appendTask(make<ReelsEffectTask>(
                "com.orvanta.vuzedivaza.GiftConfetti", MachineRoom::middleOf(cell->reel, cell->line)));
    // Smaller wins end here, without the banner and without setting the win amount in the message
    // area.
    if (!result->getWinScale()->isBigOrAbove())
        return race;

    auto banner = make<ReelsEffectTask>("com.orvanta.vuzedivaza.BigGift", MachineRoom::middleOf(1, 1));
    banner->setText("winAmountLabel", NumberFormatUtils::formatNumber(result->winAmount));
    race->appendTask(banner);
    // The banner has this result's winAmount, formatted now. The message area gets winSoFar, read
    // only when this step runs, so the two numbers can differ.
    race->appendMethod({state, [state] { showWin(state->spinData->winSoFar); }});
    return race;
}

// The callback holds slotPm rather than a result, so celebrate() works with the room state that is
// current when the callback runs.
VuzedivazaSymbolsShowcaseTask::VuzedivazaSymbolsShowcaseTask(
    Ref<ISlotReelsManager> reelsManager, Ref<SlotMachinePm> slotPm)
    : MechanicWinTask(nullptr, reelsManager->reelsFrameView()->paylinesView(),
          {slotPm, [slotPm] { return celebrate(slotPm->roomState()); }})
{
}

// Takes the paylines view from the room's reels, which must therefore exist by now.
VuzedivazaPayoutShoggleAnimationTaskFactory::VuzedivazaPayoutShoggleAnimationTaskFactory()
    : PayoutShoggleAnimationTaskFactory_GenericMechanical(MachineRoom::reels()->reelsFrameView()->paylinesView())
{
}

void RegularSpinHandlerVuzedivaza::appendOwnNoWinSteps(Ref<TaskSequence> tasks)
{
    // Appended as a step, so the lights keep running until the sequence gets here.
    if (auto lights = VuzedivazaRoom::instance()->frameAnimationManager)
        tasks->appendMethod({lights, &MechanicFrameAnimationManager::stopAnimations});
}

void RegularSpinHandlerVuzedivaza::playFrameAnimation()
{
    auto scale = currentSpinResult()->getWinScale();
    // Reduces the scales to three: Low stays Low, Big and above become Big, and whatever else
    // there is becomes Medium.
    if (scale != WinScale::Low)
        scale = scale->isBigOrAbove() ? WinScale::Big.ref() : WinScale::Medium.ref();
    VuzedivazaRoom::instance()->frameAnimationManager->playAnimationByWinScale(scale);
}

Ref<ITask> RegularSpinHandlerVuzedivaza::createShowcase(ExtraTaskSource)
{
    // The extra task passed in is not used, since the showcase brings celebrate() as its own.
    return make<VuzedivazaSymbolsShowcaseTask>(slotReelsManager, slotPm);
}

Ref<IPayoutShoggleAnimationFactoryTask> RegularSpinHandlerVuzedivaza::createPayoutFactory()
{
    return make<VuzedivazaPayoutShoggleAnimationTaskFactory>();
}

// ---- The room ----

Ref<VuzedivazaRoom> VuzedivazaRoom::instance()
{
    // After destroy() has cleared the pointer, the next call creates a new room, which needs its
    // own init().
    if (!_instance)
        _instance = make<VuzedivazaRoom>();
    return _instance;
}

void VuzedivazaRoom::stopFrameAnimations()
{
    // Tests _instance directly, because instance() would create a room just to stop its
    // animations.
    if (_instance && _instance->frameAnimationManager)
        _instance->frameAnimationManager->stopAnimations();
}

void VuzedivazaRoom::init()
{
    imageCache = make<RaraClipsImageCache>("Vuzedivaza", kMostPictures, kMostPictures);
    reelsWinDimmer = make<VuzedivazaReelsWinDimmer>();
    reelsWinDimmer->init();
    frameAnimationManager = make<VuzedivazaFrameAnimationManager>();
    swappableReelStripesManager = make<SwappableReelStripesManager_Mechanical>();
}

void VuzedivazaRoom::destroy()
{
    imageCache = DestroyUtils::destroy(imageCache);
    _instance = nullptr;
    MechanicRoom::destroy();
}

// ---- Its sounds ----

Text ReelsManagerVuzedivaza::ordinaryStopSound(int reelNumber)
{
    Text role = MechanicReelsManager::ordinaryStopSound(reelNumber);
    // During free spins a role "ReelStop" would become "ReelStop_FreeSpins", so each role from the
    // base class needs a second recording under that name.
    return slotPm->roomState()->isFreeSpinEnabledAndHasResult() ? role + "_FreeSpins" : role;
}

void SoundManagerVuzedivaza::init()
{
    // Set before the base class starts and cleared after it has finished, so that instance is
    // valid throughout both calls.
    instance = this;
    MechanicSoundManager::init();
}

void SoundManagerVuzedivaza::destroy()
{
    MechanicSoundManager::destroy();
    instance = nullptr;
}

void SoundManagerVuzedivaza::onReelStopping(int reelNumber)
{
    // The gift sound is played in addition to what the base class does for the reel, and is left
    // out if there is no such sound. The spin result must be known before the reels stop.
    if (ReelsManagerUtils::isSymbolOnReel(MachineRoom::state()->getCurrentSpinResult(), reelNumber, SymbolId::Gift))
        if (auto sound = SlotSoundPlayer::instance()->getSound(VuzedivazaRoom::StoppingReelGift))
            sound->play();
    MechanicSoundManager::onReelStopping(reelNumber);
}

void SoundManagerVuzedivaza::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    // Requests with another mode have no effect here, and the base class is not called.
    if (request->mode == GameSoundsState::Pause)
        SlotSoundPlayer::instance()->stopAllSounds();
}
