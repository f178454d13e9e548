/*
 * Builds the loading screen over the lobby, plays its opening, counts the progress and plays its
 * closing. start creates the clip, fills it from its own configuration, the room and the shared
 * room variables, then runs a task sequence that ends with the lobby's removal and the complete
 * signal. The logo is either taken over from the lobby and flown to its place, or loaded anew.
 * Progress runs separately through a counter, whose updates move the bar. dispose ends the tasks,
 * tweens and sound and releases the logo's package.
 */
#include "ui/lobby/roomloader/RoomsLoaderMainStage.h"

#include "Brand.h"
#include "OrvixEnvironment.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/NumberTickupHelper.h"
#include "common/gui/StageHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/TaskSequence.h"
#include "common/tweens/EasingMethod.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomSymbolMediaLoaderTask.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "pm/TournamentPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/LobbyRaraPaks.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/lobby/LobbyUtils.h"
#include "ui/lobby/SelvinaLobbyManager.h"
#include "ui/lobby/roomloader/RoomLoaderHoveringComponent.h"
#include "ui/rooms/RaraPaksGC.h"
#include "ui/rooms/SharedSlotRoomVars.h"

static constinit Log logger(RoomsLoaderMainStage::record);

using Hovering = RoomLoaderHoveringComponent;

constexpr auto kAmbientSound = "com.orvanta.roomloader.AmbientSound";
// In pixels, between a line of text and the edges of the screen.
constexpr double kTextMargin = 10;

// ---- Showing and removing the screen ----

void RoomsLoaderMainStage::start()
{
    using Self = RoomsLoaderMainStage;
    // The order matters: configure needs the clip that install creates, and it must take the logo
    // and its position out of the lobby before the lobby is hidden and destroyed below. It also
    // sets _symbolFlies, which decides whether a flight comes first.
    install();
    configure();
    playIntroSound();

    auto lobby = SelvinaLobbyManager::instance;
    lobby->hide();
    auto tasks = make<TaskSequence>();
    // The room must be entered even if a step fails.
    tasks->setSkipsFailures(true);
    if (_symbolFlies)
        appendFlight(tasks);
    tasks->appendClipPlay(_mainClip, "#ShowLoader");
    tasks->appendMethod({this, &Self::moveCarrierIntoTarget});
    // Starts a slow count to 75 that fills the time until real progress arrives. Reports below 100
    // wait for it to end, while 100 cuts it short.
    tasks->appendMethod({this, &Self::advanceProgress}, {75, 15});
    tasks->appendMethod({lobby, &SelvinaLobbyManager::destroy});
    tasks->getCompleteSignal()->addOnce(_completeSignal->dispatcher());
    run(tasks);
}

void RoomsLoaderMainStage::run(Ref<TaskSequence> tasks)
{
    _tasks = tasks;
    tasks->execute();
}

void RoomsLoaderMainStage::install()
{
    Text linkage = "com.orvanta.roomloader.Main_";
    _mainClip = GuiUtils::createClipIfExists(linkage + StageHelper::deviceOrientation()->name().toLower());
    if (!_mainClip)
        _mainClip = GuiUtils::createClip(linkage + "landscape");
    _mainClip->setName("roomLoader");
    _mainClip->gotoAndStopFrame(0);
    _parent->addChild(_mainClip);
    StageHelper::resize()->add(this, &RoomsLoaderMainStage::layout);
    layout();
}

void RoomsLoaderMainStage::layout()
{
    auto design = StageHelper::getCurrentOrientationStageSize();
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    // The smaller ratio keeps the whole design visible. A design of 1000 by 500 on a stage of 2000
    // by 1500 gives ratios 2 and 3, so the scale is 2 before the factor from the clip's frame.
    double scale = std::min(width / design->width, height / design->height) * ClipUtils::parseScaleByFrame(_mainClip);
    LobbyUtils::place(_mainClip, {width / 2, height / 2}, scale);
    // Needs the placement above, because it maps the stage back into the clip's coordinates. In
    // the example, with a frame factor of 1, the background must cover x -500 to 500 and y -375 to
    // 375, which is taller than the design.
    LobbyUtils::cover(_mainClip->fishRaraClip("backgroundHolder"),
        _mainClip->transformationMatrix().inverted().map(Rectangle{0, 0, width, height}));
}

void RoomsLoaderMainStage::configure()
{
    _configuration = _mainClip->getClientProperty("json_configuration").as<MapBase>();
    if (!_configuration)
        _configuration = make<Record>();
    _progressBar = _mainClip->fishRaraClip("progressBar");
    for (auto* name : {"leftAreaHolder", "leftAreaRightBounds", "rightAreaLeftBounds", "rightAreaHolder"})
        GuiUtils::removeAll(_mainClip->fishRaraClip(name));
    tintBackground();

    _progressCounter = make<NumberTickupHelper>();
    _progressCounter->getUpdateSignal()->add(this, &RoomsLoaderMainStage::onCounted);
    _progressCounter->getCompleteSignal()->add(this, &RoomsLoaderMainStage::onCountCompleted);
    auto environment = OrvixEnvironment::current;
    ContainerUtils::setVisible(
        _mainClip, "messagePanel", environment->isForDevelopers() && environment != OrvixEnvironment::Designers);

    configureSymbol();
    configureTournament();
    configureArea("leftArea", "leftAreaHolder", "leftAreaRightBounds");
    configureArea("rightArea", "rightAreaHolder", "rightAreaLeftBounds");
    updateProgress(0);
}

void RoomsLoaderMainStage::tintBackground()
{
    auto holder = _mainClip->fishRaraClip("backgroundHolder");
    auto image = holder && holder->numChildren() > 0 ? as<Image>(holder->getChildAt(0)) : nullptr;
    if (Text color = _configuration->valueOf("backgroundColor").to<Text>(); image && color)
        image->setColor(int(GuiUtils::colorStringToInt(color)));
}

void RoomsLoaderMainStage::playIntroSound()
{
    if (notifyAspect<"RoomsLoaderMainStage.playIntroSound">(this) || Brand::Mirtaz->isActive())
        return;
    if (!_mainClip->pak()->containsLinkageItem(kAmbientSound))
        return;
    try {
        _ambientSound = make<SoundDefinition>(nullptr, kAmbientSound, 1, _mainClip->pak());
        _ambientSound->playInfinitely(0, 1);
    } catch (const std::exception&) {
        _ambientSound = nullptr;
    }
}

void RoomsLoaderMainStage::playOutro(Function<void()> completed)
{
    if (auto sound = std::exchange(_ambientSound, nullptr))
        sound->stop(1);
    // Goes straight to the counter, so a count that is still running doesn't hold this one back.
    // start must have run, since the counter and the clip are used unchecked.
    _progressCounter->tickup(100, 0.3);
    auto tasks = make<TaskSequence>();
    tasks->appendClipPlay(_mainClip, "#HideLoader");
    tasks->getCompleteSignal()->addOnce(completed);
    run(tasks);
}

// Also cleans up a half-built screen, because the handler calls it when start has thrown. The
// tasks are cancelled first, so no later step touches the clips that are cleared below.
void RoomsLoaderMainStage::dispose()
{
    if (auto tasks = std::exchange(_tasks, nullptr); tasks && tasks->isRunning())
        tasks->cancel();
    endCallbacks(this);
    _completeSignal->removeAll();
    if (_symbolCarrier)
        Playing::killTweensOf(_symbolCarrier);
    if (auto sound = std::exchange(_ambientSound, nullptr))
        sound->stop();
    RaraPakLibrary::disposeLibraryMedia(LazyFeature::RoomLoader->featureUrl()->url);
    GuiUtils::removeFromParent(_mainClip);
    _mainClip = _progressBar = _symbolTarget = _symbolCarrier = nullptr;
    _progressCounter = DestroyUtils::destroy(_progressCounter);
    _symbolLoadTask = DestroyUtils::destroy(_symbolLoadTask);
    if (Text pakName = std::exchange(_symbolPakName, nullptr))
        RaraPaksGC::remove(pakName, this);
    // Otherwise the next loader could take over this logo again.
    Hovering::clearHoveringRoomSymbol();
}

// ---- The logo ----

void RoomsLoaderMainStage::configureSymbol()
{
    _symbolTarget = _mainClip->fishRaraClip("roomSymbolTarget");
    GuiUtils::removeAll(_symbolTarget);
    // Without the lobby's logo, the code below loads one that appears in place, so this label
    // turns the flight off.
    if (_mainClip->hasLabel("$DisableSymbolMovement"))
        Hovering::clearHoveringRoomSymbol();
    if (!_symbolTarget || Brand::Mirtaz->isActive())
        return;
    if (Hovering::hoveringRoomSymbolComponent())
        takeOverSymbol();
    else
        loadSymbol();
}

void RoomsLoaderMainStage::createCarrier(Ref<RoomSymbolType> type, Text pakName)
{
    _symbolCarrier = GuiUtils::createClip("com.orvanta.roomloader.RoomSymbolHolder" + type->roomLoaderFqdnSuffix());
    GuiUtils::addChildAbove(_symbolTarget, _symbolCarrier);
    // The logo is still shown when the lobby is unloaded.
    _symbolPakName = pakName;
    // Claims the package before the lobby gives it up, so it isn't left without a user in between.
    // dispose makes the matching remove call.
    RaraPaksGC::add(pakName, this);
    LobbyRaraPaks::remove(pakName);
}

// Multiplies by the carrier's present scale, so it must be read before the carrier is rescaled. A
// property of 0.5 on a carrier at 1.2 gives 0.6. A missing property counts as -1, so a positive
// carrier scale gives a negative result.
double RoomsLoaderMainStage::scaleOnTarget() const
{
    return _symbolCarrier->getClientProperty("scaleOnTarget", -1).toNumber() * _symbolCarrier->scaleX();
}

void RoomsLoaderMainStage::takeOverSymbol()
{
    auto symbol = Hovering::hoveringRoomSymbolComponent();
    // Measured while the logo is still in the lobby, because the move into the carrier can change
    // both values.
    Point place = symbol->localToGlobal({0, 0});
    double scale = GuiUtils::getRealScaleX(symbol);
    createCarrier(Hovering::roomSymbolType(), Hovering::roomSymbolPakName());
    GuiUtils::removeAllAndSet(_symbolCarrier->fishRaraClip("symbolHolder"), symbol);
    // Keeps the logo where it was and as large as it was. A logo with a real scale of 0.6 that
    // measures 1.2 inside an unscaled carrier gives the carrier a scale of 0.5.
    LobbyUtils::place(
        _symbolCarrier, _symbolCarrier->parent()->globalToLocal(place), scale / GuiUtils::getRealScaleX(symbol));
    _symbolFlies = true;
}

void RoomsLoaderMainStage::loadSymbol()
{
    Ref<RoomSymbolType> type = SharedSlotRoomVars::instance()->roomSymbolType;
    if (!type)
        type = RoomSymbolType::Square;
    createCarrier(type, _room->getRoomSymbolPakName(type));
    if (double scale = scaleOnTarget(); scale > 0)
        LobbyUtils::place(_symbolCarrier, GuiUtils::location(_symbolCarrier), scale);
    _symbolLoadTask = _room->getRoomSymbolMediaLoaderTask(_symbolCarrier->fishRaraClip("symbolHolder"), type);
    _symbolLoadTask->execute();
}

// Returns a linear easing if there is no easing with this name.
static Easing easingNamed(const Text& name)
{
    for (auto method : constantsOf<EasingMethod>())
        if (method->name() == name)
            return {method->tweenFunction()};
    return {Ref<EasingMethod>(EasingMethod::None)->tweenFunction()};
}

void RoomsLoaderMainStage::appendFlight(Ref<TaskSequence> tasks)
{
    Point from = GuiUtils::location(_symbolCarrier), to = GuiUtils::location(_symbolTarget);
    double scale = scaleOnTarget() > 0 ? scaleOnTarget() : _symbolCarrier->scaleX();
    double speed = _configuration->valueOf("symbolMoveTweenPixelsPerSecond").toNumber();
    // Written as a negation so that NaN also lands here. The logo then jumps to its place and no
    // flight is appended.
    if (!(speed > 0)) {
        LobbyUtils::place(_symbolCarrier, to, scale);
        return;
    }
    // The time follows from the distance: from (100, 100) to (400, 500) is 500 pixels, which takes
    // 0.5 seconds at a speed of 1000. The tween is paused, so it waits for its turn after
    // "#MovingStart".
    auto flight = Tween::to(_symbolCarrier, GuiUtils::computeDistance(from.x, from.y, to.x, to.y) / speed,
        {{"x", to.x}, {"y", to.y}, {"scaleX", scale}, {"scaleY", scale}},
        easingNamed(_configuration->valueOf("easingMethod").to<Text>()));
    tasks->appendClipPlay(_symbolCarrier, "#MovingStart");
    tasks->appendTween(flight->paused());
    tasks->appendClipPlay(_symbolCarrier, "#MovingEnd");
}

void RoomsLoaderMainStage::moveCarrierIntoTarget()
{
    if (_symbolCarrier)
        DisplayObjectMover::createWith(_symbolCarrier)->moveTo(_symbolTarget);
}

// ---- Texts ----

void RoomsLoaderMainStage::updateText(Text text)
{
    if (_mainClip)
        ContainerUtils::updateSmartTextField(_mainClip, "messageLabel", text);
}

void RoomsLoaderMainStage::configureTournament()
{
    double id = SharedSlotRoomVars::instance()->tournamentId;
    auto definition = id != -1 ? TournamentPm::instance->getTournamentDefinitionByTournamentId(id) : nullptr;
    ContainerUtils::setVisible(_mainClip, "tournamentPanel", bool(definition));
    if (!definition)
        return;
    auto show = [&](const char* label, double number) {
        ContainerUtils::updateSmartTextField(_mainClip, label, NumberFormatUtils::formatNumber(number));
    };
    show("spinsLabel", definition->totalSpins);
    show("maxPlayersLabel", definition->playersCount());
    show("entryFeeLabel", definition->entryFee());
    show("topPrizeLabel", definition->topPrize());
}

// Shrinks the text until it is between these two x coordinates of the virtual stage.
static void shrinkToFit(const Ref<TextField>& field, double leftmost, double rightmost)
{
    // Truncating keeps whole sizes: 30 becomes 28, then 26, then 24. The loop ends at size 2 or
    // less even if the text is still too wide.
    while (field->fontSize() > 2) {
        // Takes the text as centred in its field. A field 400 wide with text 300 wide is checked
        // at 50 and 350.
        double middle = field->width() / 2, half = field->textBounds().width / 2;
        if (StageHelper::localToVirtual(field, {middle - half, 0}).x > leftmost
            && StageHelper::localToVirtual(field, {middle + half, 0}).x < rightmost)
            return;
        field->setFontSize(std::trunc(field->fontSize() * 0.95));
    }
}

Ref<TextField> RoomsLoaderMainStage::createLine(Ref<MapBase> line)
{
    auto holder = GuiUtils::createClip("com.orvanta.roomloader.TextFieldHolder");
    auto field = as<TextField>(holder->fish("textField"));
    field->setWordWrap(false);
    field->setText(line->valueOf("text").to<Text>().toUpper());
    if (Text font = line->valueOf("fontName").to<Text>())
        field->setFontName(font);
    if (double size = line->valueOf("fontSize").toNumber(); size > 0)
        field->setFontSize(size);
    if (Text color = line->valueOf("fontColor").to<Text>(); color && GuiUtils::colorStringToInt(color) > 0)
        field->setColor(int(GuiUtils::colorStringToInt(color)));
    return field;
}

void RoomsLoaderMainStage::configureArea(Text key, Text holderName, Text markerName)
{
    auto holder = _mainClip->fishRaraClip(holderName);
    auto area = _room->loaderBehaviour ? _room->loaderBehaviour->valueOf(key).as<MapBase>() : nullptr;
    // The area texts are left out for a room with a tournament id above 0.
    if (!holder || !area || SharedSlotRoomVars::instance()->tournamentId > 0)
        return;
    double leftmost = kTextMargin, rightmost = StageHelper::virtualStageWidth() - kTextMargin;
    // The marker is the inner edge of the area. On a stage 1000 wide, a marker at 300 limits the
    // left texts to 10 to 300, and one at 700 limits the right texts to 700 to 990.
    if (auto marker = _mainClip->fishRaraClip(markerName)) {
        double x = StageHelper::localToVirtual(marker, {0, 0}).x;
        if (key == "leftArea")
            rightmost = std::min(rightmost, x);
        else
            leftmost = std::max(leftmost, x);
    }
    try {
        auto lines = GuiUtils::empty();
        holder->addChild(lines);
        double height = 0;
        for (Value line : area->valueOf("lines").to<Ref<Array>>()) {
            auto field = createLine(line.as<MapBase>());
            GuiUtils::addChildAtLocation(lines, field, {-field->width() / 2, height});
            // The field must already be in the holder, because its edges are converted to stage
            // coordinates. The height is added after shrinking, so the next line closes up.
            shrinkToFit(field, leftmost, rightmost);
            height += field->textBounds().height;
            // Centres the block on the holder: lines of 30 and 20 sit at 0 and 30, and the block
            // moves to -25. Done after each line, so the finished lines stay centred if a later
            // one fails.
            lines->setY(-height / 2);
        }
    } catch (const std::exception& error) {
        logger.error("Failed configuring {0} {1}", key, Error::from(error).stackText());
    }
}

// ---- Progress ----

void RoomsLoaderMainStage::advanceProgress(int progress, double durationSeconds)
{
    if (!_progressCounter)
        return;
    // While the opening count to 75 runs, reports of 30, 60 and 80 overwrite each other in
    // _nextProgress, and 80 is counted once 75 is reached. A lone 60 would be dropped then,
    // because the bar is already past it.
    if (progress >= 100)
        _progressCounter->tickup(progress, 0.2);
    else if (_progressCounter->isTickupRunning())
        _nextProgress = progress;
    else
        _progressCounter->tickup(progress, durationSeconds);
}

void RoomsLoaderMainStage::onCounted() { updateProgress(toInt32(_progressCounter->value())); }

// The delay lets the counter stop first. Called at once, advanceProgress would just store the
// value again. The delayed call reads _nextProgress when it runs, so a newer report counts.
void RoomsLoaderMainStage::onCountCompleted()
{
    // The counter is still running while it dispatches this signal.
    if (_nextProgress > _currentProgress)
        TimeoutHelper::invokeLater({this, [this] { advanceProgress(_nextProgress); }}, 0);
}

void RoomsLoaderMainStage::updateProgress(int progress)
{
    if (!_progressBar || progress <= _currentProgress)
        return;
    _currentProgress = progress;
    _progressBar->gotoAndStopFrame(progress);
    ContainerUtils::updateSmartTextField(_mainClip, "progressLabel", Text::of(progress) + "%");
}
