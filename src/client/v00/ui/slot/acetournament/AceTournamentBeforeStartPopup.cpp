/*
 * Shows a waiting popup whose label and animation both run towards the start time of the
 * tournament. showImpl leads to init, which creates the clip and starts the timer; the hooks for
 * showing and hiding then handle the music and the animation. The flag _firstPopup divides the
 * sounds: the first popup loops the intro, the other plays countdown sounds on the timer's ticks.
 */
#include "v00/ui/slot/acetournament/AceTournamentBeforeStartPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/NoOpTask.h"
#include "common/utils/TimeSpan.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "v00/ui/slot/acetournament/AceTournamentSounds.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"

static Ref<SlotRoomAceTournamentPm> model() { return SlotRoomAceTournamentPm::instance; }
static Ref<AceTournamentSounds> sounds() { return AceTournamentSounds::instance(); }

AceTournamentBeforeStartPopup::AceTournamentBeforeStartPopup(
    Text postfix, bool isModal, bool withDimmer, bool firstPopup)
    : _postfix(postfix), _withDimmer(withDimmer), _firstPopup(firstPopup)
{
    modal = isModal;
}

void AceTournamentBeforeStartPopup::showImpl()
{
    // There is nothing to load first, so an empty task takes the place of the loading step.
    initOnTaskCompleted(make<NoOpTask>(), {this, &AceTournamentBeforeStartPopup::init}, false);
}

void AceTournamentBeforeStartPopup::init()
{
    createWaiting("com.orvanta.acetournament.AceTournamentBeforeStartPopup_" + _postfix);
    auto countdown =
        make<CountdownTimer>(popup->fishSmartTextField("timeLeftLabel"), model()->tournamentData()->startTime, false);
    own(countdown);
    // Set before start(), so that the timer has the text even if the time has already run out.
    countdown->setTextOnCountdownComplete(popup->getClientProperty("textOnCountdownComplete", "").toText());
    if (!_firstPopup)
        countdown->tickSignal()->add(
            this, [](double left) { sounds()->playCountdown("BeforeTournamentStartSecs_", left); });
    countdown->start();
    updateView();
}

void AceTournamentBeforeStartPopup::updateView()
{
    auto data = model()->tournamentData();
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "prizePoolLabel", data->prizePool);
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "playersCountLabel", data->playersCount);
}

void AceTournamentBeforeStartPopup::beforeShowPopup()
{
    if (_firstPopup)
        sounds()->IntroLoop->playInfinitely();
}

void AceTournamentBeforeStartPopup::popupShown()
{
    constexpr int framesPerSecond = 48;
    int end = popup->getFrameNumber("#CountdownEnd");
    if (end < 0)
        return;
    // Picks the frame from which the animation reaches "#CountdownEnd" as the tournament starts.
    // With the label at frame 600 and 10 seconds left, 480 frames remain, so it starts at 120.
    // With 20 seconds left, 960 frames don't fit, so it starts at 0.
    int framesLeft =
        toInt32(TimeSpan::computeMillisLeft(model()->tournamentData()->startTime) / 1000 * framesPerSecond);
    popup->gotoAndPlayFrame(std::max(end - framesLeft, 0));
}

void AceTournamentBeforeStartPopup::popupHidden()
{
    // Without the room, its sounds have gone already.
    if (_firstPopup && model())
        sounds()->IntroLoop->stop();
    AceTournamentWaitingPopup::popupHidden();
}
