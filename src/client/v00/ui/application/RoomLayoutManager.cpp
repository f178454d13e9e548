#include "v00/ui/application/RoomLayoutManager.h"

#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/geom/Dimension.h"
#include "common/geom/Insets.h"
#include "common/gui/StageHelper.h"
#include "data/lobby/Room.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "rpc/serialization/JSONDecoder.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/layout2/ContainerEdgeLayoutManager.h"
#include "ui/application/layout2/TestLayoutComponent.h"
#include "ui/featurebar/FeatureBarView.h"
#include "ui/featurebar/FeatureBarViewManager.h"
#include "ui/rooms/RoomSignalsBase.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/topbar/BottomBarViewHelper.h"
#include "ui/topbar/ITopBarView.h"
#include "v00/ui/application/MainStageLayoutComponent.h"
#include "v00/ui/application/SlotRoomLayoutTestHelper.h"
#include "v00/ui/application/SlotSideDummyLayoutComponent.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"

static constinit Log logger(RoomLayoutManager::record);

using Components = List<Ref<ILayoutComponent>>;

void RoomLayoutManager::privateInit() { instance = this; }

void RoomLayoutManager::init(Ref<RaraClip> mainStageClip, Ref<RoomSignalsBase> roomSignals)
{
    _mainStageClip = mainStageClip;
    _roomSignals = roomSignals;
    roomSignals->slotRoomAddedToStage()->addOnce({this, &RoomLayoutManager::onRoomAddedToStage});
}

void RoomLayoutManager::destroy()
{
    logger.info("#$# Destroying LayoutManager");
    if (auto resize = StageHelper::resize())
        resize->remove({this, &RoomLayoutManager::onResize});
    FeatureBarView::takenWidthChanged()->remove({this, &RoomLayoutManager::onSignsChanged});
    if (instance == this)
        instance = nullptr;
    _mainStageClip = nullptr;
    _roomSignals = nullptr;
}

void RoomLayoutManager::addLayoutComponent(Ref<ILayoutComponent> component)
{
    if (!_components->contains(component))
        _components->push(component);
}

void RoomLayoutManager::removeLayoutComponent(Ref<ILayoutComponent> component)
{
    if (!_components->remove(component))
        return;
    if (auto view = component->view())
        view->removeFromParent();
    _engine = nullptr;
}

Ref<Dimension> RoomLayoutManager::stageSize()
{
    return make<Dimension>(StageHelper::virtualStageWidth(), StageHelper::virtualStageHeight());
}

Ref<Dimension> RoomLayoutManager::roomContainerSize() { return stageSize()->add(0, -topBarView->getGlobalBottomY()); }

void RoomLayoutManager::onRoomAddedToStage()
{
    StageHelper::resize()->add({this, &RoomLayoutManager::onResize});
    FeatureBarView::takenWidthChanged()->add({this, &RoomLayoutManager::onSignsChanged});
    doLayout();
    _isInitialized = true;
    if (_roomSignals)
        _roomSignals->roomLayoutEnded()->dispatchInTurns();
}

void RoomLayoutManager::onResize()
{
    logger.debug("on Resize");
    doLayout();
    if (_roomSignals)
        _roomSignals->roomLayoutEnded()->dispatchInTurns();
}

void RoomLayoutManager::doLayout()
{
    if (!_mainStageClip) {
        destroy();
        return;
    }
    if (!_mainStageClip->stage())
        return;

    double top = topBarView->getGlobalBottomY();
    SharedRoomManager::instance->roomContainer()->setY(top);
    if (!_engine)
        buildLayout();
    auto stage = stageSize();
    double bottom = BottomBarViewHelper::instance ? BottomBarViewHelper::instance->getGlobalTopY() : stage->height;
    _engine->setInsets(make<Insets>(0, 0, bottom - top, stage->width));
    measureSigns();
    _engine->layoutContainer();
    if (!Platform::current->isMobile())
        raiseBottomPanels();
}

static Ref<Components> locatedAt(Ref<LayoutLocation> location, Ref<Components> components)
{
    auto found = make<Components>();
    auto choose = [&](Ref<ILayoutComponent> component) {
        auto configuration = component->layoutConfiguration();
        if (configuration && configuration->layoutLocation() == location)
            found->push(component);
    };
    // Each is a turn, here as in the engine: a script's component that fails keeps nobody out of the room.
    for (auto component : components)
        turn([&] { choose(component); });
    return found;
}

void RoomLayoutManager::buildLayout()
{
    logger.debug("Init Layout");
    addSideComponent();
    if (auto helper = SlotRoomLayoutTestHelper::getInstance())
        _components->append(*helper->readTestComponents());

    auto roomComponents = locatedAt(LayoutLocation::ContainerEdge, _components);
    applySideRule(roomComponents);
    _mainStageLayoutComponent->init(_mainStageClip, locatedAt(LayoutLocation::CenterComponentEdge, _components));
    _engine = make<ContainerEdgeLayoutManager>(SharedRoomManager::instance->roomContainer());
    for (auto component : roomComponents)
        _engine->addLayoutComponent(component);
    _engine->addLayoutComponent(_mainStageLayoutComponent);
    for (auto& place : std::exchange(_signs, {}))
        place->view()->removeFromParent();
    for (auto edge : {AnchorEdge::MIDDLE_LEFT.ref(), AnchorEdge::MIDDLE_RIGHT.ref()}) {
        auto configuration = make<ComponentLayoutConfiguration>();
        configuration->setAnchorEdge(edge);
        configuration->setAffectsWidth(true);
        _signs.push_back(make<LayoutComponent>(make<Container>(), Rectangle(), configuration));
        _engine->addLayoutComponent(_signs.back());
    }
}

bool RoomLayoutManager::measureSigns()
{
    auto room = roomContainerSize();
    auto free = FeatureBarViewManager::instance()->besideBars(make<Insets>(0, 0, room->height, room->width));
    bool isWide = free->right - free->left > 1.6 * room->height, changed = false;
    for (auto& place : _signs) {
        auto own = as<ComponentLayoutConfiguration>(place->layoutConfiguration());
        int before = own->priority();
        bool isBesidePanel = false;
        auto yieldTo = [&](Ref<ILayoutComponent> component) {
            auto docking = component->layoutConfiguration();
            auto view = component->view();
            if (!docking || !view || !view->visible() || docking->anchorEdge() != own->anchorEdge()
                || !(docking->affectsWidth() || component.object() == _sideComponent.object()))
                return;
            isBesidePanel = true;
            own->setPriority(std::max(own->priority(), docking->priority() + 1));
        };
        for (auto component : _components)
            turn([&] { yieldTo(component); });
        double taken = own->anchorEdge()->isLeft() ? free->left : room->width - free->right;
        Rectangle bounds{0, 0, isWide && isBesidePanel ? taken : 0, 1};
        changed |= bounds.width != place->viewBounds().width || own->priority() != before;
        place->setViewBounds(bounds);
    }
    return yieldToSide(isWide) || changed;
}

// A wide screen has room for a match's panel beside the game. On others that makes way, or the panel would cover reels.
bool RoomLayoutManager::yieldToSide(bool isWide)
{
    auto side = _sideComponent ? as<ComponentLayoutConfiguration>(_sideComponent->layoutConfiguration()) : nullptr;
    if (!side || !_isSideAlone || side->anchorEdge() != AnchorEdge::MIDDLE_LEFT)
        return false;
    bool before = side->affectsWidth();
    side->setAffectsWidth(_sideTakesWidth || (!isWide && _sideComponent->view()->visible()));
    return side->affectsWidth() != before;
}

void RoomLayoutManager::onSignsChanged()
{
    if (measureSigns())
        onResize();
}

void RoomLayoutManager::addSideComponent()
{
    auto aceTournament = SlotRoomAceTournamentPm::instance;
    if (_sideComponent || SharedRoomManager::instance->room()->roomType != RoomType::SlotMachine
        || (aceTournament && aceTournament->isActive()))
        return;
    _sideComponent = make<SlotSideDummyLayoutComponent>();
    _sideComponent->initLayoutConfiguration();
    addLayoutComponent(_sideComponent);
}

// One strip on the left is enough.
void RoomLayoutManager::applySideRule(Ref<Components> roomComponents)
{
    auto side = _sideComponent ? as<ComponentLayoutConfiguration>(_sideComponent->layoutConfiguration()) : nullptr;
    auto takesLeftStrip = [](const Ref<ILayoutComponent>& component) {
        auto configuration = component->layoutConfiguration();
        return configuration->name() != SlotSideDummyLayoutComponent::CONFIGURATION_NAME
            && configuration->anchorEdge() == AnchorEdge::MIDDLE_LEFT && configuration->affectsWidth();
    };
    _isSideAlone = std::ranges::none_of(roomComponents->items(), takesLeftStrip);
    _sideTakesWidth = side && side->affectsWidth();
    if (!side || _isSideAlone)
        return;
    side->setAffectsWidth(false);
    for (auto [key, extra] : side->extraLayouts())
        extra->setAffectsWidth(false);
}

// On a large screen they stand right under the game.
void RoomLayoutManager::raiseBottomPanels()
{
    double distance = _mainStageLayoutComponent->distanceFromContainerBottomInsets();
    for (auto component : _engine->layoutComponents())
        if (component->layoutConfiguration()->anchorEdge() == AnchorEdge::BOTTOM_CENTER)
            component->view()->setY(component->view()->y() - distance);
}

// ---- The test helpers ----

Ref<Components> WebSlotRoomLayoutTestHelper::readTestComponents() { return make<Components>(); }

Ref<Components> MobileSlotRoomLayoutTestHelper::readTestComponents()
{
    if (OrvixEnvironment::current != OrvixEnvironment::LocalDev || !Platform::current->isEmulator())
        return make<Components>();
    return parseTestComponents(readString(make<File>("C:\\test-room-layout.json"), "[]"));
}

Text MobileSlotRoomLayoutTestHelper::readString(Ref<File> file, Text defaultValue)
{
    return file->exists() ? file->readText() : defaultValue;
}

Ref<Components> MobileSlotRoomLayoutTestHelper::parseTestComponents(Text json)
{
    auto components = make<Components>();
    auto decoder = make<JSONDecoder>();
    decoder->decode(json.replaceAll("\r", ""));
    for (auto element : valuesIn(JSONObjectToNativeConverter::toPlainNativeValue(decoder->getValue()))) {
        auto keys = element.to<Ref<MapBase>>();
        if (keys->valueOf("enabled") == Value(false))
            continue;
        auto text = [&](const char* key) { return keys->valueOf(key).to<Text>(); };
        auto number = [&](const char* key) { return keys->valueOf(key).toNumber(); };
        auto flag = [&](const char* key) { return keys->valueOf(key).to<bool>(); };
        components->push(make<TestLayoutComponent>(text("name"), number("width"), number("height"), text("color"),
            text("registrationPoint"), toInt32(number("priority")), LayoutLocation::fromString(text("layoutLocation")),
            ScaleOrientation::fromString(text("scaleOrientation")), number("containerScaleFactor"),
            AnchorEdge::fromString(text("anchorEdge")), flag("affectsWidth"), flag("affectsHeight"),
            flag("fitIntoScreen")));
    }
    return components;
}
