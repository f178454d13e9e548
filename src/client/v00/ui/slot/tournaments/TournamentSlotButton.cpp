/*
 * Wires the button that takes the player from the slot room to the tournaments lobby, and the hint
 * beside it. The button is visible only if tournaments are offered. After a delay, askForHint()
 * asks TournamentsButtonPm whether the hint is due, and its showHint signal plays the hint.
 */
#include "v00/ui/slot/tournaments/TournamentSlotButton.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "pm/TournamentPm.h"
#include "pm/TournamentsButtonPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/lobby/LobbyHelper.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

void TournamentSlotButton::processClip(Ref<RaraClip> panel)
{
    _button = panel->fishSmartButton("tournamentsButton");
    _hint = panel->fishRaraClip("tournamentsHint");
    // Without a button nothing is registered, and component() returns null.
    if (!_button)
        return;
    bool anyOffered = TournamentPm::instance && !presentIn(TournamentPm::instance->tournamentsDefinitions()).empty();
    _button->setVisible(anyOffered);
    _button->clicked()->add(this, &TournamentSlotButton::onClicked);

    auto hints = TournamentsButtonPm::instance;
    // A negative delay turns the hint off.
    if (!anyOffered || !_hint || hints->hintDisplayDelayInSecs < 0)
        return;
    hints->showHint()->add(this, &TournamentSlotButton::showHint);
    invokeLaterInRoom({this, &TournamentSlotButton::askForHint}, toInt32(hints->hintDisplayDelayInSecs * 1000.));
}

Ref<RaraClip> TournamentSlotButton::component() { return _button ? _button->raraClip() : nullptr; }

void TournamentSlotButton::askForHint()
{
    // Checked when the delay has passed, because a contest may have started in the meantime.
    if (!ContestHelper::isContestActive())
        TournamentsButtonPm::instance->showHintIfDue();
}

void TournamentSlotButton::showHint()
{
    _hint->gotoAndPlay("#Show");
    TournamentsButtonPm::instance->onHintShown();
}

void TournamentSlotButton::onClicked()
{
    // Set before leaving, so that the lobby finds it when it opens.
    SharedLobbyVars::instance()->showTournamentsLobby = true;
    BackToLobbyHelper::goBackWithDefaultTask();
}

void TournamentSlotButton::destroy()
{
    if (_button)
        endCallbacks(this);
    _button = DestroyUtils::destroy(_button);
}
