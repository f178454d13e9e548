/*
 * Presents the result of a tournament and lets the player collect, play again or leave. The
 * constructor copies the user's result, showImpl waits for the package, and init fills the clip
 * and sets up the buttons. The prize decides the flow: with one, the collect button comes first
 * and then gives way to the play again button; without one, playing again is offered at once.
 */
#include "v00/ui/slot/acetournament/AceTournamentEndPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/MessageLabelHelper.h"
#include "common/gui/SmartButton.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "pm/AceTournamentPm.h"
#include "v00/ui/slot/acetournament/AceTournamentPopups.h"
#include "v00/ui/slot/acetournament/AceTournamentSounds.h"
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"

static Ref<SlotRoomAceTournamentPm> model() { return SlotRoomAceTournamentPm::instance; }
static Ref<AceTournamentSounds> sounds() { return AceTournamentSounds::instance(); }

AceTournamentEndPopup::AceTournamentEndPopup(
    Ref<AceTournamentData> tournamentData, Function<void()> joinNewTournamentFunction)
    : _tournamentData(tournamentData), _joinNewTournament(joinNewTournamentFunction)
{
    // The player can't spin in this room until another tournament is joined, so the only other way is out.
    _shouldClosePopupOnCloseKey = false;
    // If the data has no entry for the user, the rank and the score stay 0.
    if (auto player = tournamentData->getAppUser()) {
        _rank = player->rank;
        _score = player->totalScore();
        _winAmount = player->winAmount;
    }
}

Text AceTournamentEndPopup::packageOf(Ref<AceTournamentData> data)
{
    // The tournament's own package takes precedence over the one in the definition.
    return data->endPopupPakUrl ? data->endPopupPakUrl : model()->tournamentDefinition()->endPopupPakUrl;
}

void AceTournamentEndPopup::showImpl()
{
    initOnRaraPakInGpu(packageOf(_tournamentData), {this, &AceTournamentEndPopup::init});
}

void AceTournamentEndPopup::init()
{
    createPopup("com.orvanta.acetournament.AceTournamentEndPopup");
    // The prize is checked before the rank, so first place without a prize still shows "#NoWin".
    // With a prize, rank 1 gives "#WinFirstPlace" and rank 3 gives "#AnyWin".
    popup->gotoAndStopIfExists(_winAmount == 0 ? "#NoWin" : _rank == 1 ? "#WinFirstPlace" : "#AnyWin");
    auto players = make<AceTournamentEndPopupPlayersScroll>(popup);
    own(players);
    players->update(_tournamentData->players);
    initButtons();

    auto facts = make<Record>(std::initializer_list<Record::Entry>{
        {"rank", _rank}, {"ordinal", GuiUtils::getOrdinalString(_rank)}, {"prize", _winAmount}, {"score", _score}});
    MessageLabelHelper::updateMessageText(popup, "winLabel", nullptr, facts);
}

void AceTournamentEndPopup::initButtons()
{
    auto playAgain = [this] {
        // Credits the prize now, because the popup may still be opening.
        creditWin();
        _joinNewTournament();
    };
    own(_collectButton = onFirstClick("collectButton", {this, &AceTournamentEndPopup::onCollectClicked}));
    _playAgainButton = onFirstClick("playAgainButton", {this, playAgain});
    leaveRoomOn("closeButton");
    _buttonsPanel = popup->fishRaraClip("buttonsPanel");
    // Without a prize there is nothing to collect, so the panel goes straight to "#PlayAgain" and
    // the collect button is hidden. Otherwise the play again button stays hidden until the player
    // collects.
    if (_winAmount == 0)
        _buttonsPanel->gotoAndStopIfExists("#PlayAgain");
    (_winAmount == 0 ? _collectButton : _playAgainButton)->setVisible(false);
}

void AceTournamentEndPopup::popupShown()
{
    creditWin();
    if (_winAmount == 0)
        sounds()->TournamentEndNoWin->play();
    else
        (_rank == 1 ? sounds()->TournamentEndWin1Place : sounds()->TournamentEndAnyWin)->play();
}

Ref<BaseOrvixRPCObject> AceTournamentEndPopup::sendAcknowledgement()
{
    return AceTournamentPm::instance->ackTournament(_tournamentData->tournamentId);
}

void AceTournamentEndPopup::onCollectClicked()
{
    sounds()->EndPopupCollectClick->play();
    collectFrom(_collectButton);
    // The button stays on screen while the coins fly, so it must stop reacting to clicks.
    _collectButton->setResponsive(false);
    _playAgainButton->setVisible(true);
    TimeoutHelper::invokeLater({this, &AceTournamentEndPopup::offerToPlayAgain}, COINS_FLIGHT);
}

void AceTournamentEndPopup::offerToPlayAgain()
{
    // The popup may have started to close during the delay; the transition is then skipped.
    if (!isClosing())
        ClipUtils::gotoAndPlay(
            _buttonsPanel, "#TransitionToPlayAgain", GuiUtils::hideObjectFunction(_collectButton->raraClip()));
}

void AceTournamentEndPopup::beforeHidePopupAnimationStarts()
{
    // The popup can outlive the room, whose sounds are then gone.
    if (model())
        sounds()->TournamentEndedPopupOutro->play();
}
