/*
 * Holds the commands behind the testers' tools, mostly as independent static methods. Those for
 * the player ask for a value and send it to the server, whose answer updates the balance or level.
 * Those for the open room collect its hooks, write the visible reels as text and request a spin
 * with a chosen hook. The rest act on the program: packages, sound, memory and the network
 * switches.
 */
#include "ui/application/demo/TesterActions.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "GameSignals.h"
#include "common/gui/ContainerAnalyzer.h"
#include "common/gui/StageHelper.h"
#include "common/persistent/HostCookieManager.h"
#include "common/retry/RetryManager.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/MemoryHistoryTracker.h"
#include "common/utils/TimeoutHelper.h"
#include "data/lobby/DemoHook.h"
#include "data/minigame/MiniGameData.h"
#include "data/slot/SymbolId.h"
#include "gameBase/GameGlobalVolume.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/LocalizedStrings.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/demo/RoomJumper.h"
#include "ui/application/monitor/TextureViewerPopup.h"
#include "ui/common/InputDialog.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"

static constinit Log logger(TesterActions::record);

// ---- The player ----

void TesterActions::promptForCoins()
{
    InputDialog::showDialogNumeric(
        "How many coins would you like?", "5000000000000",
        [](Text typed) { awardCoins(leadingNumber(typed.orEmpty())); }, nullptr, "0");
}

void TesterActions::awardCoins(double coins)
{
    // Text that gives no finite number sends nothing.
    if (!std::isfinite(coins))
        return;
    make<OrvixRPC>("userFacade", "awardCoins", make<GenericData>()->add("coins", coins), [](Ref<GenericData> answer) {
        if (Value balance = answer->data->get("userBalance"); balance.isNumber())
            CoinLedger::takeBalance(balance.toNumber(), answer);
    })->call();
}

static void changeXpLevel(Text typed)
{
    // Only levels from 1 upwards are sent.
    int level = toInt32(leadingInteger(typed.orEmpty()));
    if (level <= 0)
        return;
    auto request = make<GenericData>()->add("xpLevel", level);
    make<OrvixRPC>("userFacade", "changeXpLevel", request, [](Ref<GenericData> answer) {
        // -1 stands for a value that the answer lacks. A missing balance must skip balanceAfter(),
        // so that updateUserData() still receives -1.
        double balance = answer->data->get("userBalance", -1).toNumber();
        if (balance != -1)
            balance = CoinLedger::balanceAfter(balance, answer);
        UserPm::instance->updateUserData(answer->data->get("userScore", -1).toNumber(), balance, true, true);
    })->call();
}

void TesterActions::promptForXpLevel()
{
    InputDialog::showDialog("Enter new XP Level", Text::of(UserPm::instance->levelNumber()), &changeXpLevel);
}

Text TesterActions::userName()
{
    // An empty name is returned as a null Text, so both mean that no name is set.
    Text name = HostCookieManager::getAppCookie()->read(kUserName).to<Text>();
    return name ? name : Text();
}

void TesterActions::promptForUserName(Function<void()> onChanged)
{
    promptForCookie("Enter your full name", kUserName, onChanged);
}

void TesterActions::promptForCookie(Text prompt, Text cookieName, Function<void()> onChanged)
{
    // The dialog starts with the stored value. An empty input is stored as a null Text, and
    // onChanged runs after the write, so it can read the new value.
    auto store = HostCookieManager::getAppCookie();
    InputDialog::showDialog(
        prompt, store->read(cookieName, "").toText(), {store, [store, cookieName, onChanged](Text typed) {
                                                           store->write(cookieName, typed ? typed : Text());
                                                           if (onChanged)
                                                               onChanged();
                                                       }});
}

void TesterActions::playMiniGame(Text method, Ref<OrvixRPCObject> request)
{
    // The answer describes the game, which then starts as a popup or a task.
    make<OrvixRPC>("miniGameFacade", method, request, [](Ref<MiniGameData> game) {
        MiniGameTaskFactory::createMiniGamePopupOrTask("MiniGameTest", game)->execute();
    })->call();
}

void TesterActions::deleteAllRoomStates()
{
    make<OrvixRPC>("roomFacade", "deleteAllRoomStates", make<GenericData>(make<Record>()), [] {
        NativeStageMessage::showNotification("All Room States deleted!", ColorKeys::green);
    })->call();
}

// ---- The open room ----

Ref<List<Ref<DemoHook>>> TesterActions::hooksOfRoom()
{
    auto hooks = make<List<Ref<DemoHook>>>();
    // Outside a slot room the first source is absent, and outside a shared room the second, so the
    // list may be empty. It is always a new list, which callers may extend.
    auto machine = SlotRoomManager::instance;
    if (auto prepared = machine ? machine->getSlotMachineDemoHooks() : nullptr)
        hooks->append(*prepared);
    if (auto own = SharedRoomManager::isActive() ? SharedRoomManager::instance->getDemoHooks() : nullptr)
        hooks->append(*own);
    return hooks;
}

void TesterActions::spinWith(Ref<DemoHook> hook)
{
    // The room may still be loading.
    if (!SlotRoomManager::instance->getVisibleReels())
        return;
    // The hook must be in place before the spin is requested.
    DemoHook::currentHook = hook;
    SlotRoomManager::instance->signals()->spinRequest()->dispatch();
}

// If the reels are not there yet, the text is empty, but spinWith() then returns without using the
// hook.
void TesterActions::replayResult() { spinWith(make<DemoHook>("Last Result", Rest{visibleResult()})); }

Text TesterActions::visibleResult() { return toDemoHookString(SlotRoomManager::instance->getVisibleReels()); }

// Writes one line for each row and one column for each reel. Names are padded to 8 characters, so
// "A" and "B" give "A", nine spaces, a comma, two spaces and "B".
Text TesterActions::toDemoHookString(Ref<List<Ref<List<Text>>>> reels)
{
    if (!reels)
        return "";
    constexpr int kColumn = 8;
    int rows = 0;
    // Reels can differ in height. The tallest sets the number of lines, and shorter ones get blank
    // cells.
    for (auto reel : reels)
        rows = std::max(rows, reel->size());
    Text grid = "";
    for (int row = 0; row < rows; ++row) {
        Text line;
        for (auto reel : reels) {
            Text name = row < reel->size() ? (*reel)[row].orEmpty() : "";
            // A name longer than the column gets no padding and is not cut.
            name += Text(std::string(size_t(std::max(kColumn - name.length(), 0)), ' '));
            // A null line marks the first reel, which gets no separator before it.
            line = line.isNull() ? name : line + "  ,  " + name;
        }
        grid += (row > 0 ? "\n" : "") + line.trim();
    }
    return grid;
}

Text TesterActions::possibleSymbols()
{
    Text names = "";
    for (auto symbol : SymbolBitmapRepository::getInstance()->getAllSymbols())
        if (symbol->symbolId != SymbolId::MatchBooster)
            names += symbol->symbolId->symbolName + "  ";
    return names;
}

// ---- The program ----

void TesterActions::jumpToRoom() { Brand::Mirtaz->isActive() ? RoomJumper::gotoMirtaz() : RoomJumper::toggle(); }

// The marker takes the place of the package url in this request.
void TesterActions::deleteUnusedPaks() { GameSignals::instance->deletePakFromCacheRequest->dispatch("<Unused>"); }

void TesterActions::toggleMute()
{
    // The former volume is not kept: 0.3 becomes 0, and the next call sets 1.
    GameGlobalVolume::setGlobalSoundVolume(GameGlobalVolume::globalSoundVolume() > 0 ? 0 : 1);
}

void TesterActions::runGC()
{
    logger.debug("Calling GC");
    MemoryHistoryTracker::getInstance()->addEvent("Garbage Collection Requested");
    Lives::collectSoon();
    // collectSoon() only asks for a collection. The report comes after a fixed second and not at a
    // signal that it has ended, so the event's "Completed" is in quotes.
    auto report = [] {
        MemoryHistoryTracker::getInstance()->addEvent("Garbage Collection 'Completed'");
        MemoryHistoryTracker::getInstance()->printReport();
    };
    TimeoutHelper::invokeLater(report, 1000);
}

static void logSeparator()
{
    for (int i = 0; i < 3; ++i)
        logger.debug("{0}", std::string(77, '*'));
}

Ref<BaseMessagePopup> TesterActions::toggleTextureViewer(Ref<BaseMessagePopup> viewer)
{
    // The caller keeps the returned viewer and passes it in the next time: an open one is closed
    // and null returned, and null opens a new one.
    if (viewer) {
        viewer->popupCloseRequest();
        return nullptr;
    }
    // The listings go through all packages and the whole stage, so they are made only if they will
    // be logged.
    if (logger.isDebugEnabled()) {
        logger.debug("{0}", RaraPakLibrary::printLoadedPaksWithLinkages());
        logSeparator();
        logger.debug("{0}", RaraPakLibrary::printLoadedPaks());
        logSeparator();
        make<ContainerAnalyzer>()->analyzeDisplayObject(StageHelper::stage());
        logSeparator();
    }
    viewer = make<TextureViewerPopup>();
    viewer->show();
    return viewer;
}

void TesterActions::withDialogs(Function<void()> use)
{
    // The action runs only once the package is ready. If loading fails, the tester sees the reason
    // and the action is not run.
    auto loading = make<RaraPakAvailabilityTask>(kDialogsPackage, AvailabilityLevel::GPU);
    loading->getCompleteSignal()->addOnce(use);
    loading->getErrorSignal()->addOnce([](Text reason) { NativeStageMessage::showNotification(reason); });
    loading->execute();
}

// ---- Switches ----

static void flip(bool& flag, Text name)
{
    // Changes the caller's variable through the reference, then shows the new state.
    flag = !flag;
    NativeStageMessage::showNotification(name + ": " + (flag ? "on" : "off"));
}

void ModulesRetryHelper::toggleNetworkDisable() { flip(RetryManager::networkDisabled, "Network disabled"); }
void ModulesRetryHelper::toggleForceDownload() { flip(RetryManager::forceDownload, "Force download"); }
void ModulesRetryHelper::toggleRetryFeatureActive() { flip(RetryManager::featureActive, "Retries"); }

void AutoGc::toggle()
{
    // A timer id other than 0 means that the switch is on. flip() turns the local copy into the
    // wanted state, which the lines below carry out.
    bool isOn = _timer != 0;
    flip(isOn, "Auto GC");
    // Cancels the pending round, whose id is replaced by 0.
    TimeoutHelper::clearTimeoutById(std::exchange(_timer, 0));
    if (!isOn)
        return;
    collect();
    ApplicationRestartHelper::onNextRestart([] { _timer = 0; });
}

void AutoGc::collect()
{
    Lives::collectSoon();
    // Each round plans the next one 5 seconds later and stores its id, so toggle() can always
    // cancel the latest.
    _timer = TimeoutHelper::invokeLater([] { collect(); }, 5000);
}

void PrintLocalizations::printLocalizations()
{
    // The texts are gathered into one string and logged as a single entry, one line for each text
    // with its two keys.
    std::string all = "Localized texts:";
    for (auto [outer, translations] : LocalizedStrings::Master()->strings())
        for (auto [inner, text] : translations)
            all += ("\n" + outer + " / " + inner + " = " + text).view();
    Log(record).info("{0}", all);
}
