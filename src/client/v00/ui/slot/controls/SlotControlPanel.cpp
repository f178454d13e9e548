/*
 * Connects the main stage's controls to one panel clip and switches that panel between the main
 * game and free spins. init takes the machine's own clip or creates the common one, which alone is
 * registered with the room's layout, then looks up the parts, binds the controls and selects main
 * game mode. After that the panel reacts to events: a long touch on the spin button toggles auto
 * spin, and the buy button opens the shop. On mobile devices, layoutComponent shrinks the panel
 * until its three bounds no longer overlap.
 */
#include "v00/ui/slot/controls/SlotControlPanel.h"

#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DebugUtils.h"
#include "common/utils/DestroyUtils.h"
#include "platform/log/Log.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/shop/ShopOpenerHelper.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/AutoSpinButton.h"
#include "v00/ui/slot/controls/AutoSpinButton2.h"
#include "v00/ui/slot/controls/BetControlPanel.h"
#include "v00/ui/slot/controls/DoubleUpButton.h"
#include "v00/ui/slot/controls/FastPlayButton.h"
#include "v00/ui/slot/controls/FreeSpinsMessageAreaBottom.h"
#include "v00/ui/slot/controls/MaxBetButton.h"
#include "v00/ui/slot/controls/PayTableButtonMobile.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/matches/MatchesMenuPanel.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constinit Log logger(SlotControlPanel::record);

SlotControlPanel::SlotControlPanel(
    Ref<SlotMainStage> slotMainStage, Ref<SlotMachinePm> slotPm, Ref<SlotRoomSignals> signals)
    : slotMainStage(slotMainStage), slotPm(slotPm), signals(signals)
{
}

static Ref<DisplayObject> fishAndHide(const Ref<RaraClip>& panel, Text name)
{
    // The bounds clips only mark areas for measuring. They are hidden from the player, but
    // viewBounds and the overlap test still use them. Returns null if the part is missing.
    auto part = panel->fish(name);
    if (part)
        part->setVisible(false);
    return part;
}

void SlotControlPanel::init()
{
    _component = slotMainStage->mainRaraClip()->fishRaraClip("controlPanel");
    if (!_component)
        createCommonPanel();
    mainGameControlPanel = _component->fish("mainGameControlPanel");
    freeSpinsControlPanel = _component->fish("freeSpinsControlPanel");
    innerLeftPanel = _component->fish("leftPanel");
    innerRightPanel = _component->fish("rightPanel");
    _spinPanel = _component->fish("spinPanel");
    _leftPanelBounds = fishAndHide(_component, "_leftPanelBounds");
    _centerPanelBounds = fishAndHide(_component, "_centerPanelBounds");
    _rightPanelBounds = fishAndHide(_component, "_rightPanelBounds");
    _bigWinAnimationLayer = as<RaraClip>(fishAndHide(_component, "bigWinAnimationLayer"));
    // Drops whatever the clip contains by default, so the layer starts empty.
    GuiUtils::removeAll(_bigWinAnimationLayer);

    // Has to come before the lines below, which use the spin button and switch the mode of the
    // bound controls.
    bindControls();
    _spinButton->longTouched()->add(this, &SlotControlPanel::onSpinButtonLongTouch);
    slotPm->autoSpinsUpdated()->add(_spinButton, &SlotSpinButton::onAutoSpinUpdated);
    changeControlPanelMode(true);

    _buyCoinsButton = _component->fishSmartButton("_buyCoinsButton");
    if (_buyCoinsButton) {
        _buyCoinsButton->clicked()->add(this, &SlotControlPanel::onBuyButtonClicked);
        _buyCoinsButton->mouseOver()->add(this, &SlotControlPanel::onBuyButtonOver);
    }
}

void SlotControlPanel::createCommonPanel()
{
    _component = GuiUtils::createClip("com.orvanta.room.ControlPanel");
    // The configuration is prepared before the panel is registered, so the layout finds it from
    // the start.
    prepareLayoutComponent();
    RoomLayoutManager::instance->addLayoutComponent(this);
    _bounds = fishAndHide(_component, "_controlPanelBottomBounds");
}

// Reads the configuration again each time, because it has a section for upright screens.
void SlotControlPanel::prepareLayoutComponent()
{
    auto configuration =
        ComponentLayoutConfiguration::fromJson(_component->getClientProperty("json_layoutConfiguration").as<MapBase>(),
            SlotRoomManager::instance->roomUniqueName());
    // Thrown during init, this ends the setup before any control is bound to the panel.
    if (!configuration)
        throw Error("The clip com.orvanta.room.ControlPanel has no json_layoutConfiguration");
    configuration->setName(LAYOUT_COMPONENT_NAME);
    _layoutConfiguration = configuration;
}

void SlotControlPanel::bindControls()
{
    _spinButton = slotMainStage->spinButton();
    _betControlPanel = slotMainStage->betControlPanel();
    _slotMessageArea = slotMainStage->slotMessageArea();
    _freeSpinsMessageArea = as<FreeSpinsMessageAreaBottom>(slotMainStage->freeSpinsMessageArea());
    _maxBetButton = slotMainStage->maxBetButton();
    _doubleUpButton = slotMainStage->doubleUpButton();
    _fastPlayButton = slotMainStage->fastPlayButton();
    _autoSpinButton2 = slotMainStage->autoSpinButton2();
    _matchesMenuPanel = slotMainStage->matchesMenuPanel();
    // The only control created here. The others come from the main stage.
    _payTableButton = make<PayTableButtonMobile>();

    _spinButton->processClip(_component);
    _betControlPanel->processClip(_component);
    _slotMessageArea->processClip(_component);
    // Receives the message area and the bet panel as partners, so it follows their own processClip
    // calls.
    _freeSpinsMessageArea->initComponent(_component, _slotMessageArea, _betControlPanel);
    _maxBetButton->processClip(_component);
    _doubleUpButton->processClip(_component);
    _fastPlayButton->processClip(_component);
    _autoSpinButton2->processClip(_component);
    _matchesMenuPanel->init(_component);
    _payTableButton->processClip(_component);
}

// Destroys just the two buttons that this class obtained itself. The controls taken from the main
// stage are not touched.
void SlotControlPanel::destroy() { DestroyUtils::destroyAll(arrayOf(_payTableButton, _buyCoinsButton)); }

// The spin button stays visible in both modes and only changes its behavior, while the max bet
// button is shown in the main game alone. Free spins also disable the bet buttons, and this method
// doesn't enable them again on the way back.
void SlotControlPanel::changeControlPanelMode(bool mainGameMode)
{
    if (notifyAspect<"SlotControlPanel.changeControlPanelMode">(this, mainGameMode))
        return;
    if (mainGameControlPanel)
        mainGameControlPanel->setVisible(mainGameMode);
    if (freeSpinsControlPanel)
        freeSpinsControlPanel->setVisible(!mainGameMode);
    _spinButton->setVisible(true);
    _spinButton->changeGameMode(mainGameMode);
    _maxBetButton->setVisible(mainGameMode);
    if (mainGameMode) {
        _freeSpinsMessageArea->onBecomesHidden();
    } else {
        _freeSpinsMessageArea->onBecomesVisible();
        _betControlPanel->disableButtons();
    }
}

void SlotControlPanel::disablePaytableButton() { _payTableButton->setEnabled(false); }

void SlotControlPanel::onSpinButtonLongTouch()
{
    if (notifyAspect<"SlotControlPanel.onSpinButtonLongTouch">([this] { return arrayOf(Ref(this)); }))
        return;
    // The readiness test applies to stopping as well as starting: a long touch while the game
    // isn't ready to spin leaves auto spin as it is.
    if (!_spinButton->isLongTouchEnabled() || !SharedMap::getValue("AutoSpin.AutoSpinAllowed").toBoolean()
        || !SlotRoomManager::instance->gameState()->isReadyToSpin())
        return;
    _doubleUpButton->hide();
    if (slotPm->isAutoSpinActive()) {
        slotPm->stopAutoSpin();
    } else if (_spinButton->isAutoSpinEnabled()) {
        // The count is set before the request is dispatched, so that listeners already find auto
        // spin set up when they handle the first spin.
        slotPm->setAutoSpinsLeft(AutoSpinButton::UNLIMITED_SPINS);
        signals->spinRequest()->dispatch();
    }
}

void SlotControlPanel::onBuyButtonOver() { notifyAspect<"SlotControlPanel.onBuyButtonOver">(); }

void SlotControlPanel::onBuyButtonClicked()
{
    if (notifyAspect<"SlotControlPanel.onBuyButtonClicked">([this] { return arrayOf(Ref(this)); }))
        return;
    ShopOpenerHelper::create()->openShop(true);
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::BetUp);
}

Ref<DisplayObject> SlotControlPanel::view() { return _component; }
// The common panel is measured by its marker clip, which excludes parts that reach beyond it.
// Without a marker, the real bounds of the clip are used.
Rectangle SlotControlPanel::viewBounds() { return _bounds ? GuiUtils::bounds(_bounds) : _component->getBounds(); }

void SlotControlPanel::layoutComponent(Ref<Dimension>, Ref<Insets>)
{
    if (!Platform::current->isMobile())
        return;
    // Read once before the loop, because each attempt overwrites the clip's scale.
    const double startScale = _component->scaleX();
    for (int attempt = 1; attempt <= 100; ++attempt) {
        // The first attempt keeps the current scale, the second uses 97.5% of it and the third
        // about 95.1%. If even the hundredth, at about 8%, doesn't fit, the panel keeps that last
        // scale.
        double scale = startScale * std::pow(0.975, attempt - 1);
        bool fits = tryToLayoutWithScale(scale);
        logger.debug("tryToLayoutWithScale:: tryCount={0}, targetScale={1}, success={2}", attempt, scale, fits);
        if (fits)
            return;
    }
}

static void dock(const Ref<DisplayObject>& side, double virtualX)
{
    // The target is given in virtual stage coordinates and must be converted to those of the
    // part's parent, in which x is set.
    if (side)
        side->setX(StageHelper::virtualToLocal(side->parent(), {virtualX, 0}).x);
}

static bool overlap(const Ref<DisplayObject>& left, const Ref<DisplayObject>& right)
{
    return LayoutHelper::doLeftRightAssetsOverride(
        SimpleLayoutableAsset::fromDisplayObject(left), SimpleLayoutableAsset::fromDisplayObject(right));
}

bool SlotControlPanel::tryToLayoutWithScale(double scale)
{
    // Scaling comes before docking, because the conversion in dock depends on the panel's scale.
    // Docked first, the sides would move away from the screen edges.
    _component->setScaleX(scale);
    _component->setScaleY(scale);
    if (logger.isDebugEnabled()) {
        logger.debug("ControlPanel:: bounds height={0}, targetScale={1}", viewBounds().height, scale);
        DebugUtils::printDisplayObjectProps(_component, "ControlPanel", &logger);
    }
    dock(innerLeftPanel, 0);
    double width = StageHelper::virtualStageWidth();
    dock(innerRightPanel, width);
    // A stage 600 wide and 1000 high puts the spin panel at 300. One 1000 wide and 600 high puts
    // it at 1000, the right edge.
    dock(_spinPanel, StageHelper::virtualStageHeight() > width ? width / 2 : width);
    // Without all three markers there is nothing to compare, so the first scale is accepted and
    // the loop ends after one attempt.
    if (!_leftPanelBounds || !_centerPanelBounds || !_rightPanelBounds)
        return true;
    return !overlap(_leftPanelBounds, _centerPanelBounds) && !overlap(_centerPanelBounds, _rightPanelBounds);
}
