/*
 * Holds the prize quests from the application login and opens their popup. A click on a quest
 * button and the script call "PrizeQuest.showPopup" both lead to showPopup(), which finds the
 * quest by its id.
 */
#include "pm/PrizeQuestPm.h"

#include "GameSignals.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/prizeQuest/PrizeQuest.h"
#include "pm/KeyedCollection.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "ui/prizeQuest/PrizeQuestView.h"

void PrizeQuestPm::init()
{
    // Only one login response is taken, so later changes must come through updateQuest().
    GameSignals::instance->applicationLoginResponseArrived->addOnce(this, &PrizeQuestPm::onApplicationLoginResponse);
    GameSignals::instance->prizeQuestButtonClicked->add(this, &PrizeQuestPm::showPopup);
    ViewInitRequestCommand::register_("PrizeQuestPopupButton", &PrizeQuestButton::onInitRequest);
    ViewInitRequestCommand::register_("PrizeQuestView", &PrizeQuestView::onInitRequest);
    instance = this;
    SharedMap::registerInvoke(
        "PrizeQuest.showPopup", {this, [this](Ref<Array> arguments) { showPopup(arguments->valueAt(0)); }});
}

void PrizeQuestPm::onApplicationLoginResponse(Ref<ApplicationLoginResponse> response)
{
    // The quests are in the response's appendix, under a key, and are converted to a typed list
    // here.
    _games = listOf<PrizeQuest>(response->getAppendixValue("prizeQuests"));
}

void PrizeQuestPm::showPopup(Value id) { PrizeQuestView::showInPopup(getPrizeQuest(id.toNumber())); }

Ref<PrizeQuest> PrizeQuestPm::getPrizeQuest(double id) const { return firstWith(_games, &PrizeQuest::id, id); }

Ref<PrizeQuest> PrizeQuestPm::getPrizeQuestByProgramName(Text programName) const
{
    return firstWith(_games, &PrizeQuest::programName, programName);
}

void PrizeQuestPm::updateQuest(Ref<PrizeQuest> prizeQuest)
{
    if (!prizeQuest)
        return;
    // The list is changed before the signal, so listeners that look up the quest get the new one.
    replaceOrAppend(_games, prizeQuest, &PrizeQuest::id);
    _updated->dispatch(prizeQuest);
}
