/*
 * Offers a button per bet level and carries a join through to the room's tournament view. A click
 * sends the request and starts an animation, and the two may end in either order. closeIfJoined is
 * called after both, and closes the popup once the data is there and the animation is over, then
 * passes the data to AceTournamentViewManager. A refusal makes the buttons usable again, unless
 * the popup is closing, and shows AceTournamentRejectedPopup.
 */
#include "v00/ui/slot/acetournament/AceTournamentJoinPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "data/acetournament/AceTournamentMessages.h"
#include "v00/ui/slot/acetournament/AceTournamentPopups.h"
#include "v00/ui/slot/acetournament/AceTournamentSounds.h"
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"

static Ref<SlotRoomAceTournamentPm> model() { return SlotRoomAceTournamentPm::instance; }
static Ref<AceTournamentSounds> sounds() { return AceTournamentSounds::instance(); }

AceTournamentJoinPopup::AceTournamentJoinPopup(bool onRoomLogin)
    : _definition(model()->tournamentDefinition()), onRoomLogin(onRoomLogin)
{
    // A player who hasn't joined must not spin in this room, so the only other way is out.
    _shouldClosePopupOnCloseKey = false;
}

void AceTournamentJoinPopup::showImpl()
{
    initOnRaraPakInGpu(_definition->joinPopupPakUrl, {this, &AceTournamentJoinPopup::init});
}

void AceTournamentJoinPopup::init()
{
    createPopup("com.orvanta.acetournament.AceTournamentJoinPopup");
    leaveRoomOn("closeButton");
    ContainerUtils::updateSmartTextFieldWithSingleParam(popup, "playersCountLabel", _definition->maxPlayers);

    auto levels = presentIn(_definition->betLevels);
    for (int i = 0; i < std::min(int(levels.size()), 10); ++i) {
        auto button = popup->fishSmartButton(Text("joinButton") + i);
        // Null is stored too, so that an index means the same in this list, in the bet levels and
        // in the label "#JoinButton" + index.
        _joinButtons->push(button);
        if (!button)
            continue;
        auto level = levels[size_t(i)];
        button->clicked()->add(this, &AceTournamentJoinPopup::onJoinClicked, i, level);
        ContainerUtils::updateSmartTextFieldWithSingleParam(button->raraClip(), "joinBetLabel", level->joinBet);
        ContainerUtils::updateSmartTextFieldWithSingleParam(
            button->raraClip(), "firstPrizeLabel", level->firstPlacePrize);
    }
    showFreeEntries();
}

void AceTournamentJoinPopup::showFreeEntries()
{
    auto levels = presentIn(_definition->betLevels);
    // Runs again after a refusal, so hasFreeEntry is read afresh. The buttons were made from these
    // levels, at most ten, which keeps the index in range.
    for (int i = 0; i < _joinButtons->size(); ++i)
        if (auto button = _joinButtons[i])
            ContainerUtils::setVisible(button->raraClip(), "freeEntryMC", levels[size_t(i)]->hasFreeEntry);
}

void AceTournamentJoinPopup::beforeShowPopup()
{
    if (onRoomLogin)
        sounds()->Welcome->play();
}

void AceTournamentJoinPopup::setJoinButtonsResponsive(bool responsive)
{
    for (auto& button : presentIn(_joinButtons))
        button->setResponsive(responsive);
}

void AceTournamentJoinPopup::onJoinClicked(int index, Ref<AceTournamentBetLevelDefinition> level)
{
    sounds()->JoinClick->play();
    // If the model doesn't accept the request, the popup stays as it is and the player can click
    // again.
    if (!model()->joinTournament(level, {this, &AceTournamentJoinPopup::onJoinResponse}))
        return;
    // Keeps a second click from sending another request while this one is open.
    setJoinButtonsResponsive(false);
    joinAnimationRunning = true;
    ClipUtils::gotoAndPlay(popup, Text("#JoinButton") + index, {this, &AceTournamentJoinPopup::onJoinAnimationEnded});
}

void AceTournamentJoinPopup::onJoinAnimationEnded()
{
    joinAnimationRunning = false;
    closeIfJoined();
}

void AceTournamentJoinPopup::onJoinResponse(Ref<AceTournamentJoinResponse> response)
{
    if (response->tournamentData) {
        joinedTournament = true;
        _joinedData = response->tournamentData;
        return closeIfJoined();
    }
    if (!isClosing()) {
        popup->gotoAndStopIfExists("#Init");
        // The jump to "#Init" leaves the join animation, so its flag is reset here instead of in
        // onJoinAnimationEnded.
        joinAnimationRunning = false;
        setJoinButtonsResponsive(true);
        showFreeEntries();
    }
    make<AceTournamentRejectedPopup>()->show();
}

void AceTournamentJoinPopup::closeIfJoined()
{
    if (!_joinedData || joinAnimationRunning)
        return;
    // The field is emptied before closing, because popupHidden calls this method again and would
    // otherwise hand over the same data twice.
    auto data = std::exchange(_joinedData, nullptr);
    closeThen(nullptr);
    if (auto manager = AceTournamentViewManager::instance)
        manager->onJoinedTournament(data);
}

void AceTournamentJoinPopup::popupHidden()
{
    ContestPopup::popupHidden();
    // If all popups are closed, the animation never ends, but the bet is paid.
    onJoinAnimationEnded();
}
