/*
 * Builds a scrolling list of demo hooks and a set of tool buttons beside the game. Once the
 * feature has loaded, init() creates the clip, collects the hooks, makes a row for each and
 * connects the buttons. A click on a row travels through the row's clicked signal to the
 * DemoHookManagerNew. While the popup is open, hooks and rows refer to each other, and
 * popupHidden() undoes these links together with the listener on AlternateNowHelper.
 */
#include "ui/application/demo/DemoHookPopup.h"

#include "ApplicationRestartHelper.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/DemoHook.h"
#include "pm/scripts/ModulesInitTask.h"
#include "starpak/definition/starscript/ScriptVerbose.h"
#include "ui/application/demo/AlternateNowHelper.h"
#include "ui/application/demo/DemoHookManagerNew.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/application/lazy/LazyFeature.h"

DemoHookEntry::DemoHookEntry(Ref<DemoHook> hook)
    : component(GuiUtils::createClip("com.orvanta.demo.DemoHookEntry")), _button(component->fishSmartButton("button"))
{
    ContainerUtils::updateSmartTextField(component, "label", hook->name.trim());
    _button->clicked()->add(this, [this, hook] { clicked->dispatch(hook); });
}

void DemoHookEntry::destroy()
{
    _button = DestroyUtils::destroy(_button);
    clicked->removeAll();
}

DemoHookPopup::DemoHookPopup(Ref<DemoHookManagerNew> manager) : _manager(manager)
{
    disableAnimation = true;
    modal = false;
}

void DemoHookPopup::showImpl()
{
    setDesignOrientationAsDevice();
    initOnFeatureLoaded(LazyFeature::DemoHookPopup, {this, &DemoHookPopup::init}, false);
}

void DemoHookPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.demo.DemoHookView");
    // The order matters: buildList() reads demoHooks, and both it and connectButtons() look for
    // their parts in popup.
    buildDemoHooksModel();
    buildList();
    connectButtons();
    AlternateNowHelper::changed()->add(this, &DemoHookPopup::showAlternateNow);
    // The signal tells only of later changes, so the first caption is set here.
    showAlternateNow();
}

void DemoHookPopup::buildDemoHooksModel()
{
    // hooksOfRoom() returns a new list, so appending the tools leaves the room's own lists as they
    // are.
    demoHooks = TesterActions::hooksOfRoom();
    demoHooks->append(*DemoHookManagerNew::listedTools());
    // Must come before buildList(), since a hook that is added to demoHooks later gets no row.
    notifyAspect<"DemoHookPopup.buildDemoHooksModel">(this);
}

void DemoHookPopup::buildList()
{
    // This child of the clip only marks the size and place of the scroll pane. It is hidden but
    // stays, because addChildAbove() needs it as an anchor.
    auto place = popup->fish("scrollPaneBounds");
    place->setVisible(false);
    auto content = GuiUtils::empty();
    content->setName("DemoHook_MainWindow");
    for (auto hook : demoHooks) {
        auto entry = make<DemoHookEntry>(hook);
        entry->clicked->add(_manager, &DemoHookManagerNew::onDemoHookClicked);
        // The row is pushed to _entries further down, so the size is still its index here: the
        // third row lies at 2 * 84 = 168.
        GuiUtils::addChildAtLocation(
            content, entry->component, {0, double(_entries.size()) * DemoHookEntry::getHeight()});
        hook->extra = entry;
        _entries.push_back(entry);
    }
    _scrollPane = make<ScrollPane>(content, Rectangle{0, 0, place->width(), place->height()}, ScrollAxis::Y);
    GuiUtils::setLocation(_scrollPane->component(), GuiUtils::location(place));
    GuiUtils::addChildAbove(place, _scrollPane->component());
}

static void toggleScriptVerbose()
{
    ScriptVerbose::verbose = !ScriptVerbose::verbose;
    DebugMessagePopup::showSmallPopup(Text("Script Verbose is now ") + (ScriptVerbose::verbose ? "on" : "off"));
}

void DemoHookPopup::connectButtons()
{
    using Manager = DemoHookManagerNew;
    const std::pair<const char*, Function<void()>> buttons[] = {
        {"closeButton", {_manager, &Manager::closePopup}},
        {"roomJumperButton", {_manager, &Manager::showRoomJumperDialog}},
        {"balanceButton", {_manager, &Manager::promptForCoins}},
        {"xpButton", {_manager, &Manager::promptForXpLevel}},
        {"logFileButton", {_manager, &Manager::markLogFile}},
        {"restartAppButton", [] { ApplicationRestartHelper::requestRestartOnNativeThread("Demo Hook"); }},
        {"reloadModulesButton", {this, [this] { _manager->closePopup(), ModulesInitTask::performReload(); }}},
        {"toggleAlternateNow", &AlternateNowHelper::onToggleAlternateNow},
    };
    // A button that the clip does not have is skipped.
    for (auto& [name, action] : buttons)
        if (auto button = popup->fishSmartButton(name))
            button->clicked()->add(action);
    // This button has two commands: a click marks the log file, and a long touch switches
    // ScriptVerbose.
    if (auto button = popup->fishSmartButton("logFileButton"))
        button->longTouchHelper()->longTouched()->add(&toggleScriptVerbose);
}

void DemoHookPopup::showAlternateNow()
{
    if (auto button = popup->fishRaraClip("toggleAlternateNow"))
        ContainerUtils::updateSmartTextField(button, "captionLabel", AlternateNowHelper::caption());
}

void DemoHookPopup::scrollBy(double distance)
{
    // There is no pane before init() has run or after the popup was hidden.
    if (_scrollPane)
        _scrollPane->changeContentPosition(_scrollPane->contentPos() + distance);
}

void DemoHookPopup::popupHidden()
{
    AlternateNowHelper::changed()->remove(this, &DemoHookPopup::showAlternateNow);
    // The list is still null if the popup is hidden before init() has run.
    if (auto hooks = std::exchange(demoHooks, nullptr))
        for (auto hook : hooks)
            hook->setCallback(nullptr)->extra = nullptr;
    _scrollPane = DestroyUtils::destroy(_scrollPane);
    for (auto& entry : std::exchange(_entries, {}))
        entry->destroy();
}
