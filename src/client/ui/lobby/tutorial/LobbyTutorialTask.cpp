#include "ui/lobby/tutorial/LobbyTutorialTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/LobbyUtils.h"
#include "ui/lobby/SelvinaLobbyManager.h"
#include "ui/lobby/tutorial/LobbyHintTasks.h"

void LobbyTutorialTask::executeImpl(Ref<ExecutionContext> context)
{
    auto hints = make<TaskSequence>();
    hints->appendMethod([] { SelvinaLobbyManager::instance->showedLobbyTutorialMode = true; });
    hints->appendTask(make<ShowLobbyPeriodicBonusHintTask>());
    hints->appendTask(make<ShowLobbyVipButtonHintTask>());
    hints->appendTask(make<ShowTopBarVipButtonHintTask>());
    hints->appendTask(make<ShowLobbyMorePagesHintTask>());
    hints->appendTask(make<ShowPlayerProfileHintTask>());
    hints->appendTask(make<ShowLobbyPrizeQuestHintTask>());
    hints->getCompleteSignal()->addOnce({this, &LobbyTutorialTask::dispatchComplete});
    if (notifyAspect<"LobbyTutorialTask.executeImpl">(this, hints))
        return;
    hints->setSkipsFailures(true);
    hints->execute(context);
}

// ---- A hint ----

LobbyHintTask::LobbyHintTask(Text name, Text targetName)
    : _linkage("com.orvanta.lobby.tutorial." + name), _targetName(targetName)
{
    _closePopupOnBackButton = true;
    setDesignOrientationAsDevice();
}

static bool canBeSeen(Ref<DisplayObject> object)
{
    for (; object; object = object->parent())
        if (!object->visible())
            return false;
    return true;
}

Ref<DisplayObject> LobbyHintTask::findTarget() const
{
    for (auto found : ContainerUtils::fishComponent(StageHelper::virtualStage(), _targetName))
        if (canBeSeen(found))
            return found;
    return nullptr;
}

bool LobbyHintTask::wantsToStart(Ref<ExecutionContext>) { return RaraPakLibrary::hasLinkage(_linkage) && findTarget(); }

void LobbyHintTask::showImpl()
{
    popup = GuiUtils::createClip(_linkage);
    ContainerUtils::fishSmartButton(popup, "okButton", {this, [this] { closePopup(); }});
    BaseMessagePopup::showImpl();
}

void LobbyHintTask::afterResize()
{
    auto target = findTarget();
    auto bubble = popup->fishRaraClip("bubble"), pointer = popup->fishRaraClip("pointer");
    if (!popup->stage() || !target || !bubble || !pointer)
        return;
    // All in the popup's coordinates.
    Rectangle aim = target->getBounds(popup), drawn = LobbyUtils::boundsOf(bubble);
    double left = StageHelper::virtualToLocal(popup, {0, 0}).x;
    double right = StageHelper::virtualToLocal(popup, {double(StageHelper::virtualStageWidth()), 0}).x;
    bool isAbove = aim.y + aim.height / 2 > 0;
    Point tip{aim.x + aim.width / 2, isAbove ? aim.y : aim.bottom()};
    GuiUtils::setLocation(pointer, tip);
    pointer->setScaleY(isAbove ? 1 : -1);

    double length = LobbyUtils::boundsOf(pointer).height;
    GuiUtils::setLocationXY(bubble, std::max(left - drawn.x, std::min(tip.x, right - drawn.right())),
        isAbove ? tip.y - length - drawn.bottom() : tip.y + length - drawn.y);
}
