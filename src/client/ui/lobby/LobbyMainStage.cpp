/*
 * Creates the parts of one lobby from its main clip, arranges them, switches between the pages and
 * takes everything down again. processClip must run before the layout methods, which read the main
 * clip and the parts. At most one transition between pages is held, so that it can be cancelled
 * before another starts or the parts go away. The control panel has a longer life than the other
 * parts: it is created before the clip arrives and replaced when a lobby is destroyed.
 */
#include "ui/lobby/LobbyMainStage.h"

#include "common/tasks/ITask.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "platform/log/Log.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/layout/FloatingPanel.h"
#include "ui/dynamiccontent/LobbyDynamicAssetView.h"
#include "ui/fireJackpot/FireJackpotLobbyGeneralIndicatorView.h"
#include "ui/lobby/FriendsStripePanel.h"
#include "ui/lobby/LobbyBackground.h"
#include "ui/lobby/LobbyUtils.h"
#include "ui/lobby/controlpanel/LobbyControlPanelButtons.h"
#include "ui/lobby/controlpanel/LobbyControlPanelView.h"
#include "ui/lobby/parallax/ParallaxLobbyView.h"
#include "ui/lobby/worlds/swipe/LobbyListPanel.h"

static constinit Log logger(LobbyMainStage::record);

using FloatingPanels = List<Ref<FloatingPanel>>;

// ---- Building ----

static void processGuarded(const Ref<VisualAsset>& asset, const Ref<RaraClip>& clip)
{
    // One broken part must not keep the rest of the lobby from being built, so the error is logged
    // and the next part follows.
    try {
        asset->processClip(clip);
    } catch (const std::exception& error) {
        logger.error("Failed to process asset. error={0}", Error::from(error).stackText());
    }
}

static Ref<FloatingPanels> findFloatingPanels(const Ref<RaraClip>& clip, Text name, Ref<FloatingPanelType> type)
{
    auto panels = make<FloatingPanels>();
    for (auto found : clip->fishRaraClips(name))
        panels->push(FloatingPanel::decorateComponent(found, type, false));
    return panels;
}

void LobbyMainStage::processClip(Ref<RaraClip> clip)
{
    logger.info("LobbyMainStage - Processing Main RaraClip");
    _mainContainer = clip;
    // The part is stored in its field before it is processed. After a failure the field is
    // therefore set, but the component can be null, which is why pages() checks both.
    auto build = [&]<class T>(Ref<T>& part) { processGuarded(part = make<T>(), clip); };
    build(slotsLobbyList);
    build(vipLobbyList);
    build(casinoLobbyList);
    build(arcadeLobbyList);
    build(personalLobbyList);
    build(tournamentLobbyList);
    build(parallaxLobbyView);
    // This part is not created here. It comes from the constructor of the subclass or from the
    // previous destroy().
    processGuarded(controlPanel, clip);
    leftFloatingPanels = findFloatingPanels(clip, "leftFloatingPanel", FloatingPanelType::left);
    rightFloatingPanels = findFloatingPanels(clip, "rightFloatingPanel", FloatingPanelType::right);
    build(lobbyBackground);
    turn([&] {
        challengeLobbyView = SharedMap::invoke("ChallengeLobbyView.getChallengeLobbyViewNewOrOld").as<Object>();
    });
    if (challengeLobbyView)
        processGuarded(make<ModulesVisualAsset>(challengeLobbyView), clip);
    build(_fireJackpotIndicator);
    dynamicAssetViews = LobbyDynamicAssetView::initViews();
    logger.info("Number of children tint colored in Lobby Main Stage: {0}", LobbyUtils::updateChildrenColor(clip));
}

void LobbyMainStage::destroy()
{
    // The transition's tasks work on the pages, so it has to stop before they are destroyed.
    cancelTransition();
    // A second call ends here. Otherwise it would throw away the control panel that was prepared
    // for the next lobby.
    if (!std::exchange(_mainContainer, nullptr))
        return;
    // Each field is emptied before its part is destroyed, so code that runs during the destruction
    // doesn't find a half-destroyed part there.
    auto destroyEach = [](auto&... parts) { (DestroyUtils::destroySafely(std::exchange(parts, nullptr)), ...); };
    destroyEach(slotsLobbyList, vipLobbyList, personalLobbyList, casinoLobbyList, arcadeLobbyList, tournamentLobbyList,
        parallaxLobbyView, lobbyBackground);
    leftFloatingPanels = DestroyUtils::destroyAll(leftFloatingPanels);
    rightFloatingPanels = DestroyUtils::destroyAll(rightFloatingPanels);
    destroyEach(challengeLobbyView, _fireJackpotIndicator);
    dynamicAssetViews = DestroyUtils::destroyAll(dynamicAssetViews);
    destroyEach(controlPanel);
    controlPanel = createControlPanel();
}

void LobbyMainStage::destroyByContext()
{
    instance = nullptr;
    destroy();
    // This must come after destroy(), which may just have created a new control panel.
    controlPanel = nullptr;
}

// ---- The pages ----

std::vector<Ref<ILobbyPanel>> LobbyMainStage::pages() const
{
    std::vector<Ref<ILobbyPanel>> pages{slotsLobbyList, vipLobbyList, casinoLobbyList, arcadeLobbyList,
        personalLobbyList, tournamentLobbyList, parallaxLobbyView};
    // A page can be null between two lobbies, or lack a component because there is no art. The
    // callers can use the remaining ones without checks.
    std::erase_if(pages, [](auto& page) { return !page || !page->component(); });
    return pages;
}

Ref<ILobbyPanel> LobbyMainStage::getLobbyPanel(Ref<LobbyType> lobbyType)
{
    if (lobbyType == LobbyType::Parallax)
        return parallaxLobbyView;
    // Without art for Slots, the parallax page takes its place. Slots and Parallax then give the
    // same page.
    if (lobbyType == LobbyType::Slots && !(slotsLobbyList && slotsLobbyList->component()))
        return parallaxLobbyView;
    for (auto& list : std::initializer_list<Ref<LobbyListPanel>>{
             slotsLobbyList, vipLobbyList, tournamentLobbyList, personalLobbyList, casinoLobbyList, arcadeLobbyList})
        if (list && list->lobbyType() == lobbyType)
            return list;
    return nullptr;
}

void LobbyMainStage::switchView(Ref<LobbyType> lobbyType)
{
    // If the type has no page, this is null and matches none, so all pages are hidden.
    auto shown = getLobbyPanel(lobbyType);
    for (auto& page : pages()) {
        bool isShown = page == shown;
        // The clip is set even if the page already reports the right state, because a cancelled
        // transition may have stopped halfway. The page itself is told only of a real change.
        ClipUtils::getVisibilityTask(page->component(), isShown, false)->execute();
        if (page->isVisible() != isShown)
            page->setVisible(isShown);
    }
}

bool LobbyMainStage::cancelTransition()
{
    // The field is emptied first, so whatever the cancelling sets off already finds no running
    // transition.
    auto transition = std::exchange(_transition, nullptr);
    if (transition)
        transition->cancel();
    return bool(transition);
}

void LobbyMainStage::runTransition(Ref<ITask> transition)
{
    _transition = transition;
    // The handler is added before the start. A transition that completes at once would otherwise
    // stay in the field and count as running.
    transition->getCompleteSignal()->addOnce(this, [this] { _transition = nullptr; });
    transition->execute();
}

// ---- The layout ----

void LobbyMainStage::layOut(Rectangle area, Rectangle screen)
{
    // If the layout doesn't place the control panel, it is in this holder at the bottom.
    if (auto holder = _mainContainer->fishRaraClip("controlPanelHolder"); holder && holder->numChildren() > 0) {
        auto bounds = holder->fish("controlPanelBounds");
        Rectangle panel = bounds ? bounds->getBounds(holder) : holder->getBounds();
        // A panel that is too wide is shrunk, but a narrow one isn't enlarged. With an area 1000
        // wide and a panel of 1250 by 100, the scale is 0.8, and the panel takes 80 from the
        // height of the area.
        double scale = panel.isEmpty() ? 1 : std::min(1., area.width / panel.width);
        // The holder's origin goes to the middle of the area, and its height is chosen so that the
        // panel's lower edge meets the area's. With the area ending at 700, a panel bottom of 50
        // and a scale of 0.8, y is 660.
        LobbyUtils::place(holder, {area.x + area.width / 2, area.bottom() - panel.bottom() * scale}, scale);
        area.height -= panel.height * scale;
    }
    // The background gets the whole screen rather than the area, so it also lies behind the bars.
    LobbyUtils::cover(_mainContainer->fishRaraClip("lobbyBackground"), screen);
    layOutPages(area, screen);
}

void LobbyMainStage::layOutPages(Rectangle area, Rectangle screen)
{
    // Hidden pages are arranged too, so they already fit when switchView shows them.
    for (auto& page : pages())
        page->layOut(area, screen);
}

static void pin(const Ref<FloatingPanels>& panels, const char* side)
{
    // A missing panel is logged and passed over, so the others still reach their edge.
    for (auto panel : panels)
        if (panel)
            panel->doLayout();
        else
            logger.error("{0} floating panel is NULL", side);
}

void LobbyMainStage::doPostLayout()
{
    pin(leftFloatingPanels, "Left");
    pin(rightFloatingPanels, "Right");
    if (!controlPanel)
        logger.error("controlPanel is null");
    else if (!controlPanel->tournamentsHistoryButton)
        logger.error("controlPanel.tournamentsHistoryButton is null");
    else
        controlPanel->tournamentsHistoryButton->doLayout();
}

// ---- Mobile and web ----

LobbyMainStageMobile::LobbyMainStageMobile() { controlPanel = createControlPanel(); }

Ref<LobbyControlPanelView> LobbyMainStageMobile::createControlPanel() { return make<LobbyControlPanelViewMobile>(); }

// The base constructor can't do this for its subclasses, because a virtual call there doesn't
// reach their overrides.
LobbyMainStageWeb::LobbyMainStageWeb() { controlPanel = createControlPanel(); }

Ref<LobbyControlPanelView> LobbyMainStageWeb::createControlPanel() { return make<LobbyControlPanelViewWeb>(); }

void LobbyMainStageWeb::processClip(Ref<RaraClip> clip)
{
    LobbyMainStage::processClip(clip);
    friendsStripePanel = make<FriendsStripePanel>();
    friendsStripePanel->processClip(clip);
}

void LobbyMainStageWeb::layOutPages(Rectangle area, Rectangle screen)
{
    LobbyMainStage::layOutPages(area, screen);
    // The area has already lost the height of the control panel, so the drawer's corner lies above
    // it.
    friendsStripePanel->layOut(area);
}

void LobbyMainStageWeb::destroy()
{
    LobbyMainStage::destroy();
    friendsStripePanel = DestroyUtils::destroy(friendsStripePanel);
}
