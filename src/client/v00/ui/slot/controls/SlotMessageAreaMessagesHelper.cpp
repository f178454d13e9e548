/*
 * Chooses and localizes the texts of the message area. Texts for a running spin come from
 * getNextMessage(), which steps through a fixed cycle and leaves the display to its caller, while
 * texts for events go through show(), which sets them on the area itself. Until init() was called,
 * show() only empties the area.
 */
#include "v00/ui/slot/controls/SlotMessageAreaMessagesHelper.h"

#include "starpak/definition/text/RaraPakLanguage.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/controls/LedPanelView.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

static constexpr const char* kSpinMessages[] = {
    "slot_good_luck", "slot_hold_to_auto_spin", "slot_good_luck", "slot_here_we_go", "slot_bet_more_win_more"};

SlotMessageAreaMessagesHelper::SlotMessageAreaMessagesHelper(Ref<SlotMessageArea> area, Ref<LedPanelView> ledPanel)
    : _area(area), _ledPanel(ledPanel)
{
}

void SlotMessageAreaMessagesHelper::destroy()
{
    // The area holds a Ref to its helper too, so the link is cut here.
    _area = nullptr;
    _ledPanel = nullptr;
}

Text SlotMessageAreaMessagesHelper::getNextMessage()
{
    // With five entries, calls 0 to 4 take them in order and call 5 starts again at entry 0. The
    // counter advances even if the hint is then replaced.
    Text id = kSpinMessages[_spins++ % std::size(kSpinMessages)];
    // A hint is replaced if the player can't follow it at the moment.
    auto pm = SlotMachinePm::instance;
    bool isOfNoUse = id == "slot_hold_to_auto_spin"
        ? pm->isAutoSpinActive() || !SlotRoomManager::instance->slotMainStage()->spinButton()->isLongTouchEnabled()
        : id == "slot_bet_more_win_more" && (!pm->canBetHigherCoins() || ContestHelper::isContestActive());
    return RaraPakLanguage::getCommonText(isOfNoUse ? kSpinMessages[0] : id);
}

void SlotMessageAreaMessagesHelper::show(Text id)
{
    if (!_area)
        return;
    if (_initialized)
        _area->setLocalizedText(id);
    else
        _area->setEmptyText();
}

void SlotMessageAreaMessagesHelper::showLoginToRoomMessage() { show("slot_welcome"); }
void SlotMessageAreaMessagesHelper::setNoWinMessage() { show("slot_no_win"); }
void SlotMessageAreaMessagesHelper::setFreeSpinsEndedMessage() { show("slot_free_spins_ended"); }
void SlotMessageAreaMessagesHelper::showLevelUpMessage() { show("slot_level_up"); }

void SlotMessageAreaMessagesHelper::setBonusGameMessage()
{
    show("slot_bonus_game");
    // Plays even if show() displayed no message.
    if (_ledPanel)
        _ledPanel->playBonusAnimation();
}
