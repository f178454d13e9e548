/*
 * Starts testers' tools and forces spin results, from a window of hooks or from keys. Each row of
 * kTools joins a label, a condition for listing it and a function, and the row number also
 * identifies its hook in toolHooks. A click is matched with these hooks first; other hooks run
 * their own callback or, in a slot room, force a spin. Much of the work is passed on to
 * TesterActions, while the manager keeps the window, the texture viewer, the comment dialog and
 * the touch helper.
 */
#include "ui/application/demo/DemoHookManagerNew.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "Platform.h"
#include "common/gui/ContainerAnalyzer.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/logging/OrvantaLoggingUtils.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/DemoHook.h"
#include "platform/display/Window.h"
#include "platform/log/Log.h"
#include "pm/ClientLoggingPm.h"
#include "pm/scripts/ScriptPakPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/application/logger/RealTimeLogger.h"
#include "services/mail/MailService.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/LobbyIdleAnimationManager.h"
#include "ui/application/MobileApplicationConfiguration.h"
#include "ui/application/demo/DemoHookPopup.h"
#include "ui/application/demo/DemoHookPromptPopup.h"
#include "ui/application/demo/SlotSpinCounterPanel.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/common/ConfirmDialog.h"
#include "ui/common/InputDialog.h"
#include "ui/rooms/IRoomManager.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/topbar/LanguagePopup.h"
#include "v00/ui/slot/SlotRoomManager.h"

using Manager = DemoHookManagerNew;

// ---- The tools ----

namespace {

bool always() { return true; }
bool never() { return false; }
bool onPhones() { return Platform::current->isAndroidOrIos(); }
bool onMobile() { return Platform::current->isMobile(); }
bool inSlotRoom() { return SlotRoomManager::isActive(); }
bool inBuddyRoom() { return inSlotRoom() && Brand::Mirtaz->isActive(); }

void showTesterPopup(Manager& manager)
{
    manager.closePopup();
    RaraUtils::createInstance("com.orvanta.client.ui.utils.TheTesterPopup")->callReflected("show", {});
}

void clearCache(Manager& manager)
{
    manager.closePopup();
    TesterActions::deleteUnusedPaks();
}

// Takes a function instead of a finished text, so that the text is only asked for in a slot room.
// Elsewhere the tool runs the garbage collector instead.
void showText(Text (*text)()) { inSlotRoom() ? void(DebugMessagePopup::showBigPopup(text())) : TesterActions::runGC(); }

// F3 leads here as well. Outside a slot room it only points the tester to F4, which onKeyUp() maps
// to clearCache().
void replayResult(Manager&)
{
    inSlotRoom() ? TesterActions::replayResult() : NativeStageMessage::showNotification("F4 now clears cache :)");
}

void showSpinCounter(Manager&)
{
    if (!inSlotRoom())
        return TesterActions::runGC();
    TesterActions::withDialogs([] {
        // The room is checked again because it could have changed if withDialogs() runs this
        // later. A panel that is already active isn't initialized a second time.
        if (inSlotRoom() && !SlotSpinCounterPanel::isActive())
            SlotSpinCounterPanel::instance()->init();
    });
}

// The order of the rows matters, because the accessors in the header pass row numbers to tool():
// row 0 is THE_TESTER_POPUP and row 22 is RESET_BUDDY_DAILY_BONUS. Inserting a row in the middle
// would shift all accessors after it. isListed only controls listedTools(); a row with never still
// runs when its hook is clicked.
constexpr struct {
    const char* name;
    bool (*isListed)();
    void (*run)(Manager&);
} kTools[] = {
    {"       The Tester Popup", always, showTesterPopup},
    {"       Mini Game Test", always, [](Manager& m) { m.playMiniGameTest(); }},
    {"       Resource Viewer", always, [](Manager& m) { m.toggleTextureViewerPopup(); }},
    {"       Set User Name", always, [](Manager& m) { m.promptForUserName(); }},
    {"       Log File - Send mail", onPhones, [](Manager& m) { m.closePopup(), MailService::instance->sendLogFile(); }},
    {"       Clear Cache", always, clearCache},
    {"       Reset All Mobile Devices", onMobile, [](Manager& m) { m.resetMobileDevices(); }},
    {"[*] Change Buddy Team...", inBuddyRoom, [](Manager&) { SharedMap::invoke("Mirtaz.BuddyTeamControl"); }},
    {"[*] Change Buddy Chapter...", inBuddyRoom, [](Manager&) { SharedMap::invoke("Mirtaz.BuddyChapterControl"); }},
    {"[*] Show Possible Symbols", inSlotRoom, [](Manager&) { showText(TesterActions::possibleSymbols); }},
    {"[*] Show Last Spin Result", inSlotRoom, [](Manager&) { showText(TesterActions::visibleResult); }},
    {"[*] Replay Current Spin Result", inSlotRoom, replayResult},
    {"[*] Show Spin Counter", inSlotRoom, showSpinCounter},
    {"       Run Garbage Collector", inSlotRoom, [](Manager& m) { m.runGC(); }},
    {"       Custom...", never, [](Manager& m) { m.promptForHook(); }},
    {"       Toggle Lobby Idle", never,
        [](Manager& m) { m.closePopup(), LobbyIdleAnimationManager::instance->toggleGlobalEnabled(); }},
    {"       Toggle Log Level", never, [](Manager&) { OrvantaLoggingUtils::toggleOrvantaLoggerLevel(); }},
    {"       Log File - Mark and comment", never, [](Manager& m) { m.markLogFile(); }},
    {"       Change Language", never, [](Manager& m) { m.closePopup(), make<LanguagePopup>()->show(); }},
    {"       Jump to room", never, [](Manager& m) { m.showRoomJumperDialog(); }},
    {"       Player - Award Coins", never, [](Manager& m) { m.promptForCoins(); }},
    {"       Player - Change XP Level", never, [](Manager& m) { m.promptForXpLevel(); }},
    {"       Reset Team Daily Bonus", never,
        [](Manager&) { make<OrvixRPC>("buddyFacade", "_devHook_resetTeamDailyBonus")->ignoreErrors()->call(); }},
};
constexpr int kToolCount = int(std::size(kTools));

constinit Ref<DemoHook> toolHooks[kToolCount];

} // namespace

// Creates the hook on first use and returns the same object from then on. onDemoHookClicked()
// depends on this, since it compares the hook objects and not their names. The place must be from
// 0 to kToolCount - 1.
Ref<DemoHook> DemoHookManagerNew::tool(int place)
{
    if (!toolHooks[place])
        toolHooks[place] = make<DemoHook>(kTools[place].name, Rest{""});
    return toolHooks[place];
}

Ref<List<Ref<DemoHook>>> DemoHookManagerNew::listedTools()
{
    auto hooks = make<List<Ref<DemoHook>>>();
    // The conditions are evaluated on each call, so the result follows the current room. The hooks
    // keep the order of the table.
    for (int place = 0; place < kToolCount; ++place)
        if (kTools[place].isListed())
            hooks->push(tool(place));
    return hooks;
}

void DemoHookManagerNew::onDemoHookClicked(Ref<DemoHook> hook)
{
    Log(record).debug("Demo Hook Clicked: {0}", hook->name);
    // Rows whose hook hasn't been requested yet hold null and don't match. A tool returns from
    // here, so it has to close the window itself if it wants that.
    for (int place = 0; place < kToolCount; ++place)
        if (toolHooks[place] == hook)
            return kTools[place].run(*this);
    if (hook->hasCallback())
        hook->doInvoke();
    else if (inSlotRoom())
        doSpinWithDemoHook(hook);
    // Only hooks that aren't tools get here. On mobile the window closes after such a hook;
    // elsewhere it stays open for the next one.
    if (onMobile())
        closePopup();
}

void DemoHookManagerNew::doSpinWithDemoHook(Ref<DemoHook> hook) { TesterActions::spinWith(hook); }

void DemoHookManagerNew::promptForUserName() { TesterActions::promptForUserName(); }

void DemoHookManagerNew::promptForCoins()
{
    closePopup();
    TesterActions::promptForCoins();
}

void DemoHookManagerNew::promptForXpLevel()
{
    closePopup();
    TesterActions::promptForXpLevel();
}

void DemoHookManagerNew::showRoomJumperDialog()
{
    closePopup();
    TesterActions::jumpToRoom();
}

Text DemoHookManagerNew::getPossibleSymbols() { return TesterActions::possibleSymbols(); }
void DemoHookManagerNew::runGC() { TesterActions::runGC(); }

void DemoHookManagerNew::toggleTextureViewerPopup()
{
    // The result replaces the field, so that the next toggle works on the viewer that this one
    // left behind.
    _textureViewer = TesterActions::toggleTextureViewer(_textureViewer);
}

void DemoHookManagerNew::playMiniGameTest()
{
    closePopup();
    // The user name is sent with the request, so without one the game isn't started and the tester
    // is asked to set it.
    if (Text name = TesterActions::userName())
        TesterActions::playMiniGame("playMiniGameTest", make<GenericData>()->add("userName", name));
    else
        ConfirmDialog::showOkDialog("Please define a user name first");
}

void DemoHookManagerNew::resetMobileDevices()
{
    // Cleared before the call, so the local setting is off even if the server doesn't answer. The
    // dialog waits for the callback.
    MobileApplicationConfiguration::instance()->setConnectedToFacebook(false);
    make<OrvixRPC>("userFacade", "resetAllMobileDevices", nullptr, [] {
        ConfirmDialog::showOkDialog("Please restart application");
    })->call();
}

static Text logFileId() { return OrvantaLoggingUtils::logContentHolder->realTimeLogger()->logFileId(); }

void DemoHookManagerNew::markLogFile()
{
    closePopup();
    if (!logFileId())
        return NativeStageMessage::showNotification("No log file defined");
    // While the dialog is open, calling this again asks it to close instead of opening a second
    // one. The complete listener below then clears the field.
    if (_commentDialog)
        return _commentDialog->popupCloseRequest();
    // The id is read again when the comment is entered, so the comment goes to the log file that
    // is current at that moment.
    _commentDialog = InputDialog::showDialog(
        "Add a comment to this log file", "", [](Text comment) { ClientLoggingPm::markLogFile(logFileId(), comment); });
    _commentDialog->getCompleteSignal()->addOnce(this, [this] { _commentDialog = nullptr; });
}

void DemoHookManagerNew::promptForHook()
{
    TesterActions::withDialogs(
        {this, [this] {
             if (!inSlotRoom())
                 return NativeStageMessage::showNotification("This only works in a slot room");
             // Each room remembers its own last input: a room with the unique name "abc" uses the
             // key "last_hook_abc". The key is captured here, so the input is stored for this room
             // even if the tester has left it before the prompt completes.
             Text key = "last_hook_" + SharedRoomManager::instance->roomUniqueName();
             auto prompt = make<DemoHookPromptPopup>(
                 HostCookieManager::getAppCookie()->read(key, "").toText(), TesterActions::visibleResult());
             prompt->getCompleteSignal()->addOnce(this, [this, key, prompt] { handleResult(key, prompt->written()); });
             prompt->show();
         }});
}

void DemoHookManagerNew::handleResult(Text storeKey, Text written)
{
    // An empty input spins nothing and leaves the stored one as it was.
    if (!written)
        return;
    // The split below only looks for "\n", so "a\rb" has to become "a\nb" to give two lines.
    written = written.replaceAll("\r", "\n");
    HostCookieManager::getAppCookie()->write(storeKey, written);
    auto lines = make<Array>();
    for (auto& line : written.split("\n"))
        lines->push(line);
    // This new hook isn't in toolHooks, so it can't start a tool and is handled as a result to
    // spin with, which needs a slot room.
    onDemoHookClicked(make<DemoHook>("Custom", Rest{Value(lines)}));
}

// ---- The window ----

void DemoHookManagerNew::addStatsDisplayTouchForDemoHook(Ref<DisplayObject> sprite)
{
    sprite->setTouchable(true);
    // Removes the helper of an earlier call, so that only the latest display toggles the window.
    DestroyUtils::destroy(_statsTouch);
    _statsTouch = LongTouchHelper::install(sprite, [] { Window::the().toggleStatistics(); });
    _statsTouch->clicked()->add(this, &Manager::toggleShowHideDemoHookWindow);
}

void DemoHookManagerNew::toggleShowHideDemoHookWindow()
{
    if (_window)
        return closePopup();
    auto window = _window = make<DemoHookPopup>(this);
    // The window can also close with all other popups, or fail to load.
    window->getCompleteSignal()->addOnce(this, [this, window] {
        // closePopup() empties _window before the old window completes, and a new one may be open
        // by then. Without this check, the late signal of the old window would make the manager
        // forget the new one.
        if (_window == window)
            _window = nullptr;
    });
    // Comes after the listener is added, so that a window which completes during show() is noticed
    // too.
    window->show();
}

void DemoHookManagerNew::closePopup()
{
    // The field is emptied before the request, so a nested or repeated call finds no window and
    // does nothing.
    if (auto window = std::exchange(_window, nullptr))
        window->popupCloseRequest();
}

void DemoHookManagerNew::destroyByContext()
{
    _statsTouch = DestroyUtils::destroy(_statsTouch);
    // Comes last, because this could drop the last reference to the object.
    instance = nullptr;
}

void DemoHookManagerNew::onKeyUp(Ref<KeyEvent> event)
{
    // The codes of the function keys are consecutive, so F1 + 1 is F2 and F1 + 7 is F8.
    constexpr int F1 = KeyEvent::F1;
    switch (event->keyCode) {
    case F1: return runGC();
    case F1 + 1: return toggleShowHideDemoHookWindow();
    case F1 + 2: return replayResult(*this);
    case F1 + 3: return clearCache(*this);
    case F1 + 5:
        // The stage is analyzed before the toggle, so a viewer that opens now isn't part of the
        // analysis.
        make<ContainerAnalyzer>()->analyzeDisplayObject(StageHelper::stage());
        return toggleTextureViewerPopup();
    case F1 + 7: ScriptPakPm::instance()->checkRuntimeScripts(); return showRoomJumperDialog();
    case KeyEvent::Up: return _window ? _window->scrollUp() : void();
    case KeyEvent::Down: return _window ? _window->scrollDown() : void();
    }
    // Without Ctrl the value is 0, which matches no case. F1 + 6 is F7, so a restart needs
    // Ctrl+F7. The keys of the first switch have already returned, so Ctrl makes no difference to
    // them.
    switch (event->ctrlKey ? event->keyCode : 0) {
    case F1 + 6: return ApplicationRestartHelper::requestRestartOnNativeThread("Demo Hook");
    case 'M': return TesterActions::toggleMute();
    case 'T': return playMiniGameTest();
    case 'P': return showTesterPopup(*this);
    // While a modal window is open, Ctrl+Enter does nothing, so the prompt doesn't open on top of
    // it.
    case KeyEvent::Enter: return BaseMessagePopup::hasOpenModalWindow() ? void() : promptForHook();
    }
}
