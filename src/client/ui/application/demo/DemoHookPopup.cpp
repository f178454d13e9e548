// The window of the demo hooks, and what it opens.

#include "ui/application/demo/DemoHookPopup.h"

#include "ApplicationRestartHelper.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/DemoHook.h"
#include "platform/data/DateFields.h"
#include "platform/display/InputField.h"
#include "pm/scripts/ModulesInitTask.h"
#include "starpak/definition/starscript/ScriptVerbose.h"
#include "starpak/ui/InputTextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/demo/DemoHookManagerNew.h"
#include "ui/application/demo/KV_DateTimeChooser.h"
#include "ui/application/demo/SlotSpinCounterPanel.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/application/lazy/LazyFeature.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"

// ---- The window ----

DemoHookEntry::DemoHookEntry(Ref<DemoHook> hook)
    : component(GuiUtils::createClip("com.orvanta.demo.DemoHookEntry")), _button(component->fishSmartButton("button"))
{
    ContainerUtils::updateSmartTextField(component, "label", hook->name.trim());
    _button->clicked()->add({this, [this, hook] { clicked->dispatch(hook); }});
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
    buildDemoHooksModel();
    buildList();
    connectButtons();
    AlternateNowHelper::changed()->add({this, &DemoHookPopup::showAlternateNow});
    showAlternateNow();
}

void DemoHookPopup::buildDemoHooksModel()
{
    demoHooks = TesterActions::hooksOfRoom();
    demoHooks->append(*DemoHookManagerNew::listedTools());
    notifyAspect<"DemoHookPopup.buildDemoHooksModel">(this);
}

void DemoHookPopup::buildList()
{
    auto place = ContainerUtils::fish(popup, "scrollPaneBounds");
    place->setVisible(false);
    auto content = GuiUtils::empty();
    content->setName("DemoHook_MainWindow");
    for (auto hook : demoHooks) {
        auto entry = make<DemoHookEntry>(hook);
        entry->clicked->add({_manager, &DemoHookManagerNew::onDemoHookClicked});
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
    for (auto& [name, action] : buttons)
        if (auto button = popup->fishSmartButton(name))
            button->clicked()->add(action);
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
    if (_scrollPane)
        _scrollPane->changeContentPosition(_scrollPane->contentPos() + distance);
}

void DemoHookPopup::popupHidden()
{
    AlternateNowHelper::changed()->remove({this, &DemoHookPopup::showAlternateNow});
    if (auto hooks = std::exchange(demoHooks, nullptr))
        for (auto hook : hooks)
            hook->setCallback(nullptr)->extra = nullptr;
    _scrollPane = DestroyUtils::destroy(_scrollPane);
    for (auto& entry : std::exchange(_entries, {}))
        entry->destroy();
}

// ---- The prompt ----

DemoHookPromptPopup::DemoHookPromptPopup(Text lastText, Text currentResult) : _currentResult(currentResult)
{
    using Self = DemoHookPromptPopup;
    popup = GuiUtils::createClip("com.orvanta.commons.HookPopup");
    txtHook = as<InputTextField>(ContainerUtils::fish(popup, "txtHook"));
    txtHook->setMultiline(true);
    txtHook->setText(lastText);
    ContainerUtils::fish(popup, "okButton")->addEventListener("click", {this, &Self::confirm});
    ContainerUtils::fish(popup, "currentResultButton")->addEventListener("click", {this, &Self::takeCurrentResult});
    addPopupClosingListener(ContainerUtils::fish(popup, "cancelButton"));
}

void DemoHookPromptPopup::popupShown()
{
    txtHook->install();
    txtHook->nativeTextField()->addEventListener("keyDown", {this, &DemoHookPromptPopup::onKeyDown}, false, 1);
    txtHook->requestFocus();
}

void DemoHookPromptPopup::beforeClosePopup()
{
    txtHook->setText(_written);
    txtHook->removeFromStage();
}

void DemoHookPromptPopup::onKeyDown(Ref<KeyEvent> event)
{
    if (event->keyCode != KeyEvent::Enter || !(event->ctrlKey || event->shiftKey))
        return;
    event->preventDefault();
    event->ctrlKey ? confirm() : takeCurrentResult();
}

void DemoHookPromptPopup::takeCurrentResult()
{
    txtHook->setText(_currentResult);
    txtHook->requestFocus();
}

void DemoHookPromptPopup::confirm()
{
    auto close = [this] {
        if (isClosing())
            return;
        _written = txtHook->text();
        closePopup();
    };
    invokeLaterInRoom({this, close}, 50);
}

// ---- The date ----

static constexpr struct {
    const char* name;
    int DateFields::* value;
} kFields[] = {{"year", &DateFields::year}, {"month", &DateFields::month}, {"day", &DateFields::day},
    {"hour", &DateFields::hours}, {"minute", &DateFields::minutes}};

KV_DateTimeChooser::KV_DateTimeChooser(Ref<RaraClip> clip, double time) : date(time)
{
    popup = clip;
    for (int field = 0; field < int(std::size(kFields)); ++field)
        for (auto [way, by] : {std::pair{"Up", 1}, {"Down", -1}})
            clip->fishSmartButton(Text(kFields[field].name) + way)
                ->clicked()
                ->add({this, &KV_DateTimeChooser::step, field, by});
    clip->fishSmartButton("applyButton")->clicked()->addOnce({this, &KV_DateTimeChooser::end, true});
    clip->fishSmartButton("closeButton")->clicked()->addOnce({this, &KV_DateTimeChooser::end, false});
    showFields();
}

void KV_DateTimeChooser::step(int field, int by)
{
    auto fields = DateFields::local(date);
    fields.*kFields[field].value += by;
    date = fields.fromLocal();
    showFields();
}

void KV_DateTimeChooser::showFields()
{
    for (auto& field : kFields)
        ContainerUtils::setText(popup, field.name, Text::of(DateFields::local(date).*field.value));
}

void KV_DateTimeChooser::end(bool isApproved)
{
    approved = isApproved;
    closePopup();
}

// ---- The spin counter ----

Ref<SlotSpinCounterPanel> SlotSpinCounterPanel::instance()
{
    if (!_instance)
        _instance = make<SlotSpinCounterPanel>();
    return _instance;
}

void SlotSpinCounterPanel::init()
{
    auto room = SlotRoomManager::instance;
    room->signals()->roomDestroying()->addOnce({this, &SlotSpinCounterPanel::remove});
    _clip = GuiUtils::createClip("com.orvanta.SpinCounterPanel");
    StageHelper::addChild(_clip, StageLayer::TopBar);
    place();
    StageHelper::resize()->add({this, &SlotSpinCounterPanel::place});
    _button = _clip->fishSmartButton("counterPanelButton");
    _button->clicked()->add({this, &SlotSpinCounterPanel::setCount, 0});
    _button->longTouchHelper()->longTouched()->add({this, &SlotSpinCounterPanel::remove});
    room->slotReelsManager()->spinStarted()->add({this, [this] { setCount(_count + 1); }});
    setCount(0);
}

void SlotSpinCounterPanel::place() { _clip->setX(StageHelper::virtualStageWidth() - _clip->width()); }

void SlotSpinCounterPanel::setCount(int count)
{
    _count = count;
    ContainerUtils::updateSmartTextField(_button->raraClip(), "countLabel", Text::of(count));
}

void SlotSpinCounterPanel::remove()
{
    endCallbacks(this);
    GuiUtils::removeFromParent(_clip);
    _button = DestroyUtils::destroy(_button);
    _instance = nullptr;
}
