/*
 * Empties every clip on the virtual stage whose name matches one of two hint patterns, whenever a
 * game signal reports that the lobby or a room has appeared.
 */
#include "ui/lobby/PlayerJourneyGameView.h"

#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/StageHelper.h"
#include "starpak/ui/RaraClip.h"

void PlayerJourneyGameView::init()
{
    GameSignals::instance->lobbyBecameVisible->add(this, &PlayerJourneyGameView::removeHints);
    GameSignals::instance->roomAddedToStage->add(this, &PlayerJourneyGameView::removeHints);
}

void PlayerJourneyGameView::removeHints()
{
    // The holders themselves stay on the stage; only their content goes.
    for (auto* names : {"$_PlayerJourneyHintHolder_*", "$_PlayerJourneyIndicatorHolder_*"})
        for (auto holder : ContainerUtils::fishRaraClips(StageHelper::virtualStage(), names))
            holder->removeAll();
}
