/*
 * Offers developers and test players a menu of debugging actions, through a window or through
 * keyboard shortcuts. The ModMenuPopup singleton outlives its window: it keeps the access check,
 * the selected category and the mini-game tests from the server, and it builds a category's
 * entries anew whenever they are asked for. ModMenuWindow draws its two lists from that state and
 * runs the entry that is clicked. The toggle signal and the shortcuts work once listenIfAllowed()
 * has let the player in, which on the first start waits for the application's models. A reload or
 * an application restart goes through end(), which drops the listeners and the singleton.
 */
#include "ui/modmenu/ModMenuPopup.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "common/gui/ContainerAnalyzer.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SimpleList.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/scrollpane/entry/EntryScrollPane.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/lobby/DemoHook.h"
#include "modules/ModuleClasses.h"
#include "platform/application/Application.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "pm/scripts/ModulesInitTask.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/externalCommands/ResponsiveByCommand.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/ApplicationPmBase.h"
#include "ui/application/MobileApplicationConfiguration.h"
#include "ui/application/demo/AlternateNowHelper.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/common/ConfirmDialog.h"
#include "ui/common/InputDialog.h"
#include "ui/modmenu/LogFilesPopup.h"
#include "ui/modmenu/TesterPopups.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/utils/TheTesterPopup.h"
#include "v00/ui/slot/SlotRoomManager.h"

using Entries = List<Ref<ModMenuAction>>;

// The order must match kMakers in entriesOf(), which pairs names and makers by index.
constexpr const char* kCategories[] = {"Player", "Advanced", "Mini Games", "Slot", "Spins", "System"};
constexpr auto kLastTest = "Last_Tested_Mini_Game";
constexpr bool kWithCtrl = true;
// A week is 7 * 24 * 60 * 60 * 1000 = 604,800,000 ms, which still fits into a 32-bit int.
constexpr int kBeforeEntryRunsMs = 100, kWeekMs = 604'800'000;

// Relies on the codes of the function keys being consecutive: functionKey(8) is F1 + 7, the code
// of F8.
static constexpr int functionKey(int number) { return KeyEvent::F1 + number - 1; }
static Ref<HostCookie> store() { return HostCookieManager::getAppCookie(); }

// ---- The menu ----

void ModMenuPopup::initSingleton(bool firstTime)
{
    auto menu = SharedInstance = make<ModMenuPopup>();
    ApplicationRestartHelper::onNextRestart({menu, &ModMenuPopup::end});
    // On the first start the menu waits for the models to be initialized before it checks the
    // player. After a reload() that signal has already passed, so the check is made at once.
    if (firstTime)
        GameSignals::instance->applicationModelsInitialized->addOnce(menu, &ModMenuPopup::listenIfAllowed);
    else
        menu->listenIfAllowed();
}

void ModMenuPopup::listenIfAllowed()
{
    // For other players the method ends here: no listeners are added, no tests are fetched, and
    // show() refuses to open the window.
    _isAllowed = ApplicationPm::isDevModeOrTestPlayer();
    if (!_isAllowed)
        return;
    GameSignals::instance->demoHookPopupToggle->add(this, &ModMenuPopup::toggle);
    StageHelper::stage()->addEventListener("keyUp", {this, &ModMenuPopup::onKeyUp});
    // The caption of the alternate-time entry comes from AlternateNowHelper, so an open window has
    // to be rebuilt when that state changes.
    AlternateNowHelper::changed()->add(this, &ModMenuPopup::refreshWindow);
    fetchMiniGameTests();
}

void ModMenuPopup::end()
{
    endCallbacks(this);
    _window = nullptr;
    SharedInstance = nullptr;
}

void ModMenuPopup::onKeyUp(Ref<KeyEvent> event)
{
    // F2 goes through the signal rather than calling toggle() directly, so other listeners of the
    // signal hear of it too.
    if (event->keyCode == functionKey(2))
        return GameSignals::instance->demoHookPopupToggle->dispatch();
    // The shortcuts work without an open window, since the entries are built afresh for each key.
    // The state of Ctrl must match exactly: F7 alone doesn't restart the application, but Ctrl+F7
    // does. If two entries shared a key, the one in the earlier category would run.
    for (auto* category : kCategories)
        for (auto entry : entriesOf(category))
            if (entry->keyCode == event->keyCode && entry->ctrl == event->ctrlKey)
                return entry->callback();
}

void ModMenuPopup::show()
{
    if (_window || !_isAllowed)
        return;
    auto window = _window = make<ModMenuWindow>(this);
    // The old window may complete after a new one has been opened, so the pointer is cleared only
    // if it still refers to this window.
    window->getCompleteSignal()->addOnce(this, [this, window] {
        if (_window == window)
            _window = nullptr;
    });
    window->show();
}

void ModMenuPopup::popupCloseRequest()
{
    // The pointer is cleared first, so show() can open a new window even while the old one is
    // still closing. Without a window this does nothing, which lets closing entries run from a
    // shortcut.
    if (auto window = std::exchange(_window, nullptr))
        window->popupCloseRequest();
}

void ModMenuPopup::refreshWindow()
{
    if (_window)
        _window->refresh();
}

void ModMenuPopup::reload()
{
    // The window's package is removed from the cache in the callback of the close request, so that
    // the next window can load a new copy of it.
    if (_window)
        _window->popupCloseRequest(
            [] { GameSignals::instance->deletePakFromCacheRequest->dispatch(ModMenuWindow::kPackage); });
    // The listeners must be ended before a new menu adds its own, or one signal would reach both
    // menus.
    end();
    initSingleton(false);
}

// ---- Resetting the player and the device ----

void ModMenuPopup::resetDeviceData()
{
    // The values given here are the defaults for keys that the store lacks. They are written back
    // as well, so without an earlier test the store holds -1 for it afterwards, which
    // playLastMiniGame() takes as "none played".
    std::pair<const char*, Value> kept[] = {
        {"USER_ID", -1}, {TesterActions::kUserName, nullptr}, {"preferred.language", nullptr}, {kLastTest, -1}};
    // The values have to be read before reset() empties the store. The binding is a reference, so
    // each default in the table is overwritten by the stored value.
    for (auto& [key, value] : kept)
        value = store()->read(key, value);
    store()->reset();
    for (auto& [key, value] : kept)
        store()->write(key, value);
}

void ModMenuPopup::promptForCookie(Text prompt, Text cookieName) { TesterActions::promptForCookie(prompt, cookieName); }

static void endApplication()
{
    Log(ModMenuPopup::record).info("Entire Game Reset, application context will be destroyed");
    // The end of the application removes everything from the screen, so the notice must come after it.
    ApplicationRestartHelper::onNextRestart(
        [] { NativeStageMessage::showNotificationImpl("Please restart application", 0x660000, kWeekMs); });
    ApplicationRestartHelper::destroyApplicationOnNativeThread();
}

static void resetEntireGame()
{
    // The local data is reset from the callback of the server call, not before the server has
    // answered.
    make<OrvixRPC>("userFacade", "resetEntireGame", nullptr, [] {
        ModMenuPopup::resetDeviceData();
        endApplication();
    })->call();
}

static void resetDevices(bool keepFacebookUser)
{
    auto request = make<GenericData>()->add("keepFacebookUser", keepFacebookUser);
    make<OrvixRPC>("userFacade", "resetAllMobileDevices", request, [] {
        OrvantaCommons::deleteMobileCacheOnNextAppLaunch()->dispatch();
        MobileApplicationConfiguration::instance()->setConnectedToFacebook(false);
        ModMenuPopup::resetDeviceData();
        // This must follow resetDeviceData(), whose reset would otherwise erase the flag.
        store()->write(ApplicationPmBase::FORCE_FIRST_LAUNCH, true);
        endApplication();
    })->call();
}

static void resetEntireDevice()
{
    ConfirmDialog::showYesNoDialog("Device will be reset", [] {
        // The answer to the second question becomes keepFacebookUser: Yes sends true and No sends
        // false. Cancel has no handler here, so no request is made.
        ConfirmDialog::showYesNoCancelDialog(
            "Restore to this user on facebook re-connect?", [] { resetDevices(true); }, [] { resetDevices(false); });
    });
}

// ---- The entries ----

Ref<Entries> ModMenuPopup::entriesOf(Text category)
{
    using Self = ModMenuPopup;
    // Each maker stands at the index of its name in kCategories: "Slot" has index 3, and so has
    // slotEntries. A new category needs an element at the same place in both arrays. An unknown
    // name gives an empty list rather than null.
    static constexpr Ref<Entries> (Self::* kMakers[])() = {&Self::playerEntries, &Self::advancedEntries,
        &Self::miniGameEntries, &Self::slotEntries, &Self::spinEntries, &Self::systemEntries};
    for (size_t i = 0; i < std::size(kCategories); ++i)
        if (category == kCategories[i])
            return (this->*kMakers[i])();
    return make<Entries>();
}

// A key code of -1 stands for an entry without a shortcut. An entry made here leaves the window
// open, in contrast to closing().
static Ref<ModMenuAction> entry(Text label, Function<void()> action, int keyCode = -1, bool ctrl = false)
{
    return make<ModMenuAction>(label, action, keyCode, ctrl);
}

static Ref<Entries> listOfEntries(std::initializer_list<Ref<ModMenuAction>> entries) { return make<Entries>(entries); }

Ref<ModMenuAction> ModMenuPopup::closing(Text label, Function<void()> action, int keyCode, bool ctrl)
{
    // The window is asked to close before the action runs, so that a dialog or popup opened by the
    // action doesn't compete with the menu.
    return entry(label, {this, [this, action] { popupCloseRequest(), action(); }}, keyCode, ctrl);
}

// The popup is found by its name at run time, so the compiler won't notice if the class or its
// method is renamed.
static void changeTeam() { ModuleClasses::create("MirtazChangeTeamPopup")->callReflected("show", {}); }

static void createSnagIncident()
{
    make<OrvixRPC>("buddyFacade", "_devHook_createSnagIncident", make<GenericData>(make<Record>()))->call();
}

Ref<Entries> ModMenuPopup::playerEntries()
{
    auto entries = listOfEntries({closing("Set Coins", &TesterActions::promptForCoins),
        closing("Set XP Level", &TesterActions::promptForXpLevel)});
    if (Brand::Mirtaz->isActive())
        entries->append(
            {closing("Set Gems", [] { ModuleClasses::callStatic("MirtazGemsView", "onChangeBalanceClicked"); }),
                closing("Change Team", &changeTeam), closing("Create Snag Incident", &createSnagIncident)});
    entries->push(entry("Reset Entire Game", &resetEntireGame));
    // This entry leaves the window open. Its caption is read when the list is built, and the
    // change signal of AlternateNowHelper makes the window build it again.
    entries->push(entry(AlternateNowHelper::caption(), &AlternateNowHelper::onToggleAlternateNow));
    // The id belongs to the entry pushed just above, so nothing may be pushed between the two
    // lines.
    entries->last()->id = "alternateNow";
    return entries;
}

static void deleteFileCache()
{
    OrvantaCommons::deleteMobileCacheOnNextAppLaunch()->dispatch();
    ConfirmDialog::showOkDialog("Please restart app");
}

static void closeAllPopups()
{
    for (auto popup : BaseMessagePopup::getOpenedModalWindows())
        popup->popupCloseRequest();
}

template <class Popup> static void open() { make<Popup>()->show(); }

Ref<Entries> ModMenuPopup::advancedEntries()
{
    // Actions that should leave the menu on the screen use entry(), the others closing(). A
    // shortcut takes effect through the key code passed here, while a key named in a label is just
    // text.
    return listOfEntries({
        closing("Send Log Files (F9)", &LogFilesPopup::toggle),
        entry("Reset Entire Device", &resetEntireDevice),
        closing("Asset Patcher", &open<AssetPatchListPopup>),
        closing("Enable all buttons", &ResponsiveByCommand::enableResponsiveMain),
        closing("Delete Unused PAKs (F4)", &TesterActions::deleteUnusedPaks, functionKey(4)),
        closing("Delete Entire File Cache", &deleteFileCache),
        entry("Toggle Mute Sound", &TesterActions::toggleMute, 'M', kWithCtrl),
        closing("The Tester Popup", &open<TheTesterPopup>, 'P', kWithCtrl),
        closing("Change Currency", &open<ChangeCurrencyPopup>),
        entry("Close app popups", &closeAllPopups),
        closing("Toggle Network Disabled", &ModulesRetryHelper::toggleNetworkDisable, 'N', kWithCtrl),
        closing("Toggle Force Asset Download", &ModulesRetryHelper::toggleForceDownload, 'F', kWithCtrl),
        closing("Toggle Retry Feature Active", &ModulesRetryHelper::toggleRetryFeatureActive, 'R', kWithCtrl),
        entry("Take me to buddy...", [] {}),
        closing("Show Facebook like popup", &open<FacebookLikePopup>, 'Q', kWithCtrl),
    });
}

Ref<Entries> ModMenuPopup::miniGameEntries()
{
    auto entries = make<Entries>();
    // The server's tests come first, in the order in which they arrived. The fixed entries below
    // are there even if no test has been fetched, so the list can still be reloaded.
    for (auto& test : _miniGameTests)
        entries->push(closing(test.name, {this, &ModMenuPopup::startMiniGameTest, test.id}));
    entries->append({entry("Change Tester Name", [] { TesterActions::promptForUserName(); }),
        entry("Play Last Mini Game", {this, &ModMenuPopup::playLastMiniGame}, 'T', kWithCtrl),
        entry("Reload Mini Games", {this, &ModMenuPopup::reloadMiniGames})});
    return entries;
}

static void showPossibleSymbols()
{
    if (SlotRoomManager::isActive())
        DebugMessagePopup::showBigPopup(TesterActions::possibleSymbols());
    else
        TesterActions::runGC();
}

Ref<Entries> ModMenuPopup::slotEntries()
{
    // The replay entry is also reachable by F3 from anywhere, so it checks for a slot room itself
    // and does nothing outside one.
    return listOfEntries({closing("Jump to room", &TesterActions::jumpToRoom, functionKey(8)),
        entry("Show Possible Symbols", &showPossibleSymbols),
        entry(
            "Replay last result", [] { SlotRoomManager::isActive() ? TesterActions::replayResult() : void(); },
            functionKey(3))});
}

static void promptForStopSpeed()
{
    InputDialog::showDialog("Stop Speed: 0-Regular; 1-Turbo; 2-Slow; 3-Very Slow", "", [](Text speed) {
        // The property is set by name through reflection, and it gets the text as typed, not a
        // number.
        ModuleClasses::find("MirtazSpinProperties")->setReflectedProperty("HOOKED_STOP_SPEED", speed);
    });
}

Ref<Entries> ModMenuPopup::spinEntries()
{
    auto entries = make<Entries>();
    if (Brand::Mirtaz->isActive() && SharedRoomManager::isActive())
        entries->push(closing("Set Spin Stop Speed", &promptForStopSpeed));
    // The hooks depend on the current room, which is one reason why entries are built on demand
    // instead of being kept.
    for (auto hook : TesterActions::hooksOfRoom())
        entries->push(closing(hook->name.trim(), {hook, [hook] {
                                                      // The room is checked again when the entry runs,
                                                      // because the player may have left it since the list
                                                      // was built.
                                                      if (SlotRoomManager::isActive())
                                                          TesterActions::spinWith(hook);
                                                  }}));
    return entries;
}

Ref<Entries> ModMenuPopup::systemEntries()
{
    return listOfEntries({
        entry(
            "Restart Application", [] { ApplicationRestartHelper::requestRestartOnNativeThread("Demo Hook"); },
            functionKey(7), kWithCtrl),
        closing("Resource Viewer", {this, &ModMenuPopup::toggleTextureViewer}, functionKey(6)),
        entry("Print Localization", &PrintLocalizations::printLocalizations),
        closing("Reload Modules", &ModulesInitTask::performReload),
        closing("Run GC", &TesterActions::runGC, functionKey(1)),
        entry("Toggle Auto GC", &AutoGc::toggle),
    });
}

void ModMenuPopup::toggleTextureViewer()
{
    make<ContainerAnalyzer>()->analyzeDisplayObject(StageHelper::stage());
    // The viewer returned here is passed in at the next call, which is how the helper can tell
    // whether one is already there.
    _textureViewer = TesterActions::toggleTextureViewer(_textureViewer);
}

// ---- The server's mini-game tests ----

void ModMenuPopup::fetchMiniGameTests(Function<void()> onFetched)
{
    // Without a tester name there is nothing to ask the server for, and onFetched isn't called.
    // reloadMiniGames() therefore checks the name itself before it announces a reload.
    Text name = TesterActions::userName();
    if (!name)
        return;
    auto take = [this, onFetched](Ref<Array> tests) {
        // The old tests are dropped only when the answer is there, so the menu can go on showing
        // them in the meantime.
        _miniGameTests.clear();
        for (Value test : tests) {
            Text text = test.toText();
            // Each test arrives as an id, "=" and a name: "12=Bonus Wheel" becomes the id 12 and
            // the name "Bonus Wheel".
            _miniGameTests.push_back({toInt32(leadingInteger(text.view())), text.substring(text.indexOf("=") + 1)});
        }
        // The answer may come while the window is open, closed or still loading. refreshWindow()
        // and refresh() do nothing in the latter two cases.
        refreshWindow();
        if (onFetched)
            onFetched();
    };
    make<OrvixRPC>("miniGameFacade", "getMiniGameTests", make<GenericData>()->add("userName", name))
        ->addCallback({this, take})
        ->call();
}

void ModMenuPopup::startMiniGameTest(int id)
{
    // Without a name the tester is asked for one, and the test has to be chosen again afterwards.
    if (!TesterActions::userName())
        return TesterActions::promptForUserName();
    // The id is stored before the game starts, so Ctrl+T can repeat the test even after a restart
    // of the application.
    store()->write(kLastTest, id);
    TesterActions::playMiniGame("playMiniGameTest2", make<GenericData>()->add("id", id));
}

void ModMenuPopup::playLastMiniGame()
{
    if (!_isAllowed)
        return;
    popupCloseRequest();
    // The stored id may belong to a test that isn't in the current list, for example because the
    // server has dropped it or the list hasn't arrived yet. It is then reported instead of being
    // started.
    int id = store()->read(kLastTest, -1).toInt();
    if (id == -1)
        ConfirmDialog::showOkDialog("You haven't played any mini game, yet.");
    else if (std::ranges::count(_miniGameTests, id, &MiniGameTest::id) == 0)
        ConfirmDialog::showOkDialog(Text("Unknown Mini Game Test - ") + id);
    else
        startMiniGameTest(id);
}

void ModMenuPopup::reloadMiniGames()
{
    Text name = TesterActions::userName();
    if (!name)
        return TesterActions::promptForUserName();
    popupCloseRequest();
    NativeStageMessage::showNotification("Reloading mini games for " + name, 0x660000, 1000);
    // The second notice is tied to the callback of the fetch, so it appears after the new list has
    // been taken over.
    fetchMiniGameTests(
        {this, [name] { NativeStageMessage::showNotification("Mini Games list reloaded for " + name); }});
}

// ---- The window ----

ModMenuWindow::ModMenuWindow(Ref<ModMenuPopup> menu) : _menu(menu)
{
    _closePopupOnBackButton = true;
    _isDisposingRaraPakMedia = false;
}

void ModMenuWindow::showImpl() { initOnRaraPakInGpu(kPackage, {this, &ModMenuWindow::init}); }

void ModMenuWindow::init()
{
    popup = GuiUtils::createClip("Demo_Hooks_Popup");
    popup->gotoAndStop("#Full");
    showFacts();
    buildLists();

    auto close = popup->fishSmartButton("closeButton");
    // The click goes to the menu rather than straight to the window, so that the menu forgets the
    // window at once. A long touch on the same button reloads the whole menu.
    close->clicked()->add(_menu, &ModMenuPopup::popupCloseRequest);
    close->longTouchHelper()->longTouched()->add(_menu, &ModMenuPopup::reload);
    // The button is optional in the clip. The current frame label serves as the state, so no
    // separate flag has to be kept in step with it.
    if (auto minimize = popup->fishSmartButton("minimizeButton"))
        minimize->clicked()->add(
            this, [this] { popup->gotoAndStop(popup->currentLabel() == "#Full" ? "#Minimized" : "#Full"); });
}

void ModMenuWindow::showFacts()
{
    // One of the twenty possible values picks the other title, so it turns up in about one opening
    // out of twenty.
    ContainerUtils::updateSmartTextField(
        popup, "titleLabel", CollectionUtils::randomIndex(20) == 2 ? "your mod menu" : "the mod menu");
    // Dots replace the commas between groups of digits, so 1,234,567 is shown as 1.234.567. The
    // copy button below takes the plain number, 1234567.
    ContainerUtils::updateSmartTextField(popup, "playerIdLabel",
        "Player Id: " + NumberFormatUtils::formatNumber(UserPm::instance->user->id).replaceAll(",", "."));
    ContainerUtils::updateSmartTextField(popup, "versionLabel", "Version: " + HostVarsManager::getApplicationVersion());
    popup->fishSmartButton("copyIdButton")->clicked()->add([] {
        Application::the().setClipboard(Text::of(UserPm::instance->user->id));
    });
}

void ModMenuWindow::buildLists()
{
    auto names = make<List<Text>>(std::vector<Text>(std::begin(kCategories), std::end(kCategories)));
    _categories = make<SimpleList>(popup->fishRaraClip("categoryList"), names);
    // The highlight is derived from the menu's selectedCategory each time a row is drawn. As the
    // menu holds that value, a window opened later starts with the same category.
    _categories->setRenderer({this, [this](Ref<RaraClip> row, Value category) {
                                  ContainerUtils::updateSmartTextField(row, "label", category.toText());
                                  row->fishRaraClip("background")
                                      ->gotoAndStop(
                                          category.toText() == _menu->selectedCategory ? "#Selected" : "#Unselected");
                              }});
    _categories->selected->add(
        this, [this](Ref<SimpleListSelectionEvent> event) { selectCategory(event->item.toText()); });

    _entries = make<SimpleList>(popup->fishRaraClip("itemList"), nullptr)->displayNameProperty("displayName");
    _entries->selected->add([](Ref<SimpleListSelectionEvent> event) {
        // The callback runs after the click has been handled, because a closing entry takes down
        // the window and with it the list that is sending this event.
        TimeoutHelper::invokeLater(event->item.as<ModMenuAction>()->callback, kBeforeEntryRunsMs);
    });
    refresh();
}

void ModMenuWindow::refresh()
{
    // The menu may ask for a refresh while the package is still loading or after the window has
    // been hidden. The entry list is created after the category list, so testing it covers both.
    if (!_entries)
        return;
    _categories->refresh();
    _entries->setItems(_menu->entriesOf(_menu->selectedCategory));
}

void ModMenuWindow::selectCategory(Text category)
{
    _menu->selectedCategory = category;
    refresh();
    // The new category may have fewer entries than the old one, so the list starts again from its
    // top.
    _entries->entryScrollPane()->changeContentPosition(0);
}

void ModMenuWindow::popupHidden()
{
    // Both fields take the result of destroy(), so the test in refresh() turns away calls that
    // come after this.
    _categories = DestroyUtils::destroy(_categories);
    _entries = DestroyUtils::destroy(_entries);
}
