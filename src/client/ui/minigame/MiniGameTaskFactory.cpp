/*
 * Turns the data of a won mini-game into a task that can be executed. createMiniGameTask() makes
 * the game itself, from a script, from a registered class or from the built-in kinds, in that
 * order. createMiniGamePopupOrTask() then wraps it in a popup or an executor, depending on the
 * feature type. Where no place for the game can be found, the prize is granted without playing,
 * and a mark in the data's `runtimeHints` keeps that from happening twice. Scripts can replace the
 * result at nearly every stage. The helpers at the end search the stage for a view and the holder
 * for a loading message.
 */
#include "ui/minigame/MiniGameTaskFactory.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/RequiredClass.h"
#include "data/minigame/MiniGameData.h"
#include "gameBase/popups/RaraClipWaitingMessage.h"
#include "platform/log/Log.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/definition/starscript/ClassInitializer.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/MiniGamePm.h"
#include "ui/minigame/MiniGamePopup.h"

static constinit Log logger(MiniGameTaskFactory::record);

// Mini-games that need no registration. The names of their classes consist of `data` and "MiniGameData", and of `task`
// and "MiniGameTask".
static constexpr struct {
    const char* data;
    // Defaults to the same name: {"Popup"} pairs PopupMiniGameData with PopupMiniGameTask, while
    // {"Julius", "JuliusFreeSpins"} pairs JuliusMiniGameData with JuliusFreeSpinsMiniGameTask.
    const char* task = data;
} kBuiltInKinds[] = {{"DoubleXp"}, {"VipBoost"}, {"TurboBonus"}, {"AllSlotsOpen"}, {"LotteryTicket"}, {"RewardClub"},
    {"Julius", "JuliusFreeSpins"}, {"ShopCoupon"}, {"HiddenObjects"}, {"PlayKeno"}, {"AceTournament"}, {"CashBack"},
    {"Popup"}};

// A key in `runtimeHints`: the prize has been granted without playing the game.
constexpr const char* kPaidUnplayed = "$_paidUnplayed";

static bool isPaidUnplayed(const MiniGameData& data)
{
    return data.runtimeHints->getValue(kPaidUnplayed, false).toBoolean();
}

static bool isOfKind(const MiniGameData& data, const Text& kind)
{
    // Subclasses of the data class match as well.
    return data.classOf().isA(requiredClass(kind + "MiniGameData"));
}

static Ref<IMiniGameTask> createBuiltIn(const Ref<MiniGameData>& data)
{
    // The first match wins, so a kind whose data class extends that of another kind must come
    // before it in the table.
    for (auto& kind : kBuiltInKinds)
        if (isOfKind(*data, kind.data))
            return as<IMiniGameTask>(requiredClass(Text(kind.task) + "MiniGameTask").newInstance({{Value(data)}}));
    // No built-in kind fits. A script may still supply a game, and otherwise the callers do
    // without one.
    return nullptr;
}

static Text summaryOf(const Text& source, MiniGameData& data)
{
    return "    .\n    Creating Mini Game Task for source:" + source + ":\n\n    MiniGameData::\n    {"
        + "\n        id              = " + data.id //
        + "\n        programName     = " + data.programName //
        + "\n        miniGameType    = " + data.miniGameType //
        + "\n        pakUrls         = " + CollectionUtils::join(data.pakUrls()) //
        + "\n        featureViewType = " + Value(data.featureViewType) //
        + "\n        onStageViewId   = " + data.onStageViewId + "\n    }";
}

// Grants the prize without playing the game, because the server has paid it in any case.
static void payInsteadOf(const Ref<IMiniGameTask>& game, const Ref<MiniGameData>& data)
{
    // Removes the game from the unstarted ones and marks it as paid before ending it. If the same
    // data comes back, createMiniGamePopupOrTask() returns a task that does nothing, and
    // payUnplayed() returns early.
    MiniGamePm::onStarted(data);
    data->runtimeHints->put(kPaidUnplayed, true);
    AbstractMiniGameTask::dismiss(game, true);
}

// ---- The popup or executor ----

Ref<ITask> MiniGameTaskFactory::createMiniGamePopupOrTask(
    Text source, Ref<MiniGameData> miniGameData, Ref<RaraClip> waitingPopupHolder)
{
    if (auto replaced =
            notifyAspect<"MiniGameTaskFactory.createMiniGamePopupOrTask", Ref<ITask>>(source, miniGameData)) {
        // The replacement counts as the start, because the popup or executor that would normally
        // report it is never created.
        MiniGamePm::onStarted(miniGameData);
        return *replaced;
    }
    miniGameData->source = source;
    miniGameData->putAppendix("source", source);
    // Stored in the data before the popup is created, because the popup's constructor reads it
    // from there.
    miniGameData->popupWaitingMessage =
        WaitingMessageHelper::fishMiniGameWaitingMessage(source, miniGameData, waitingPopupHolder);
    logger.info("{0}", summaryOf(source, *miniGameData));

    // A prize that was paid without playing must not be won again by playing the game now.
    auto game = isPaidUnplayed(*miniGameData) ? nullptr : createMiniGameTask(source, miniGameData);
    if (!game)
        return make<NoOpTask>();
    auto type = getFeatureType(miniGameData);
    if (type == FeatureViewType::PakPopup) {
        auto popup = make<MiniGamePopup>(game);
        // A script can put another task in the popup's place. The same holds for the executors
        // below.
        return notifyAspect<"MiniGameTaskFactory.popupCreated", Ref<ITask>>(source, popup).value_or(popup);
    }
    if (type == FeatureViewType::NoArt) {
        auto executor = make<MiniGameExecutor>(game, false);
        return notifyAspect<"MiniGameTaskFactory.executorCreated", Ref<ITask>>(source, executor).value_or(executor);
    }
    if (type != FeatureViewType::OnStageHolder && type != FeatureViewType::OnStageView) {
        // The prize is granted before the error is thrown, so the player has it even though the
        // game can't be shown.
        payInsteadOf(game, miniGameData);
        throw Error(Text("Unknown FeatureViewType: ") + Value(type));
    }
    // Both remaining types need a clip on the stage: OnStageHolder uses it as the container of a
    // popup, and OnStageView plays the game on the clip itself.
    auto clip = fishView(miniGameData);
    if (!clip) {
        payInsteadOf(game, miniGameData);
        return make<NoOpTask>();
    }
    return type == FeatureViewType::OnStageHolder ? createInHolder(source, game, clip)
                                                  : createOnView(source, game, clip);
}

Ref<ITask> MiniGameTaskFactory::createInHolder(Text source, Ref<IMiniGameTask> game, Ref<RaraClip> holder)
{
    auto popup = make<MiniGamePopup>(game);
    // The popup must know its container before it is shown, since this also decides whether the
    // screen is dimmed.
    popup->prepareOnStageHolder(holder);
    return notifyAspect<"MiniGameTaskFactory.onStageViewExecutor.Holder", Ref<ITask>>(source, popup).value_or(popup);
}

Ref<ITask> MiniGameTaskFactory::createOnView(Text source, Ref<IMiniGameTask> game, Ref<RaraClip> view)
{
    auto executor = make<MiniGameExecutor>(game, true);
    // The game plays on a copy that takes over the position and alpha and lies directly above the
    // original, which stays as it is. The executor removes only such a copy after the game.
    if (view->getClientProperty("clone_on_parent", false).toBoolean()) {
        auto copy = view->definition()->createRaraClip();
        copy->setTransformationMatrix(view->transformationMatrix());
        copy->setAlpha(view->alpha());
        GuiUtils::addChildAbove(view, copy);
        view = copy;
        executor->ownsView = true;
    }
    // The executor reads the main view when it runs, so the view has to be set before the task is
    // handed out.
    game->setMainView(view);
    return notifyAspect<"MiniGameTaskFactory.onStageViewExecutor.View", Ref<ITask>>(source, executor)
        .value_or(executor);
}

Ref<FeatureViewType> MiniGameTaskFactory::getFeatureType(Ref<MiniGameData> miniGameData)
{
    if (auto replaced = notifyAspect<"MiniGameTaskFactory.getFeatureType", Ref<FeatureViewType>>(miniGameData))
        return *replaced;
    // Hidden objects are shown in the scenery, and need no popup.
    if (miniGameData->featureViewType == FeatureViewType::PakPopup && isOfKind(*miniGameData, "HiddenObjects"))
        return FeatureViewType::NoArt;
    return miniGameData->featureViewType;
}

Ref<RaraClip> MiniGameTaskFactory::fishView(Ref<MiniGameData> miniGameData)
{
    // An id of "chest" looks for a clip with the frame label "@OnStageView=chest".
    Text label = "@OnStageView=" + miniGameData->onStageViewId;
    auto clip = MiniGameUtils::findRaraClipWithFrameLabel(StageHelper::stage(), label);
    if (clip)
        logger.info("Found OnStageView {0}", clip->toStringSpecial());
    else
        DebugMessagePopup::showSmallPopup("Could not find Mini Game for " + label);
    // The caller gets null and pays the prize instead.
    return clip;
}

// ---- The mini-game ----

Ref<IMiniGameTask> MiniGameTaskFactory::createMiniGameTask(Text source, Ref<MiniGameData> miniGameData)
{
    // A script's answer is final: neither the registry nor the "created" notification below is
    // used for it.
    if (auto replaced = notifyAspect<"MiniGameTaskFactory.create", Ref<IMiniGameTask>>(
            named("source", source, "miniGameData", miniGameData)))
        return *replaced;
    Ref<IMiniGameTask> game;
    // Registered classes are looked up by the exact class name of the data, and take precedence
    // over the built-in kinds. The registry is null until the first registration.
    if (auto initializer = _registry ? _registry->get(RaraUtils::getFqdnOfInstance(miniGameData)) : nullptr) {
        auto registered = Value(initializer->newInstance()).to<Ref<AbstractMiniGameTask>>();
        // Built-in tasks get their data through the constructor, but registered ones are created
        // without arguments and need it set here.
        registered->setMiniGameData(miniGameData);
        game = registered;
    } else {
        game = createBuiltIn(miniGameData);
    }
    // Sent even if no game was found, so a script can still provide one.
    return notifyAspect<"MiniGameTaskFactory.created", Ref<IMiniGameTask>>(
        named("source", source, "miniGameTask", game))
        .value_or(game);
}

void MiniGameTaskFactory::payUnplayed(Ref<MiniGameData> miniGameData)
{
    if (isPaidUnplayed(*miniGameData))
        return;
    // If no task can be created, nothing is marked as paid.
    if (auto game = createMiniGameTask("MiniGamePopup.prizedMiniGameData", miniGameData))
        payInsteadOf(game, miniGameData);
}

void MiniGameTaskFactory::registerMiniGameTask(Text fqdn, Ref<ClassInitializer> classInitializer)
{
    if (!_registry)
        _registry = make<Map<Text, Ref<ClassInitializer>>>();
    // Registering the same name again replaces the earlier class.
    _registry->set(fqdn, classInitializer);
}

// ---- Helpers ----

Ref<RaraClip> MiniGameUtils::findRaraClipWithFrameLabel(Ref<DisplayObject> root, Text label)
{
    // Searches depth first and checks a clip before its children. If both a parent and its child
    // have the label, the parent is returned, and among siblings the first branch with a match
    // wins.
    auto container = as<Container>(root);
    if (!container)
        return nullptr;
    if (auto clip = as<RaraClip>(container); clip && clip->hasLabel(label))
        return clip;
    for (auto& child : container->children())
        if (auto clip = findRaraClipWithFrameLabel(child, label))
            return clip;
    return nullptr;
}

Ref<IWaitingMessage> WaitingMessageHelper::fishMiniGameWaitingMessage(
    Text, Ref<MiniGameData> miniGameData, Ref<RaraClip> holder)
{
    if (!holder)
        return nullptr;
    Text id = miniGameData->loadingMessageId;
    // The candidates are tried in order: the holder itself, the clip that the game data names, and
    // then the one called "waitingMessage". A clip that exists but isn't a waiting message is
    // passed over.
    for (auto& clip : {holder, id ? holder->fishRaraClip(id) : nullptr, holder->fishRaraClip("waitingMessage")})
        if (clip && RaraClipWaitingMessage::isWaitingMessage(clip))
            return make<RaraClipWaitingMessage>(clip);
    return nullptr;
}
