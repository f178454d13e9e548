/*
 * Builds the tiles of the lobby's lists: a room button, a tile filled from a content package, or a
 * plain "coming soon" tile. create() picks the kind from the entry, and canShow() tells beforehand
 * which entries have something to show. The constructors of the first two kinds end with load(),
 * which registers a package with RaraPaksGC under the tile and starts a task, whose signals later
 * complete the picture. Since destroy() takes back that registration, whoever drops a tile has to
 * call it. Clicks on a room button lead to a popup or into the room through SharedSlotRoomVars,
 * which must be filled before the login request.
 */
#include "ui/lobby/worlds/swipe/LobbyListEntryView.h"

#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetDecorator.h"
#include "data/dynamiccontent/FeaturedBadgeType.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomSymbolMediaLoaderTask.h"
#include "data/lobbylist/LobbyList.h"
#include "data/matches/MatchDefinition.h"
#include "data/matches/MatchInvitation.h"
#include "data/vip/VipLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/LobbyPm.h"
#include "pm/MatchDefinitionPm.h"
#include "pm/MatchInvitationPm.h"
#include "pm/TournamentPm.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/LobbyIdleAnimationManager.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/lobby/LobbyUtils.h"
#include "ui/lobby/roomloader/RoomLoaderHoveringComponent.h"
#include "ui/rooms/RaraPaksGC.h"
#include "ui/rooms/SharedSlotRoomVars.h"

static Ref<RaraClip> createTileClip(const char* kind, const Ref<RoomSymbolType>& symbolType)
{
    // The suffix comes last, so "GameEntry" with the suffix "_Square" gives a linkage name that
    // ends in "LobbyListGameEntry_Square".
    return GuiUtils::createClip(Text("com.orvanta.lobby.LobbyList") + kind + symbolType->lobbyListFeatureSuffix());
}

// Returns null if the entry has no package of its own.
static Text pakNameOf(const LobbyListEntry& entry)
{
    if (auto* feature = dynamic_cast<const LobbyListFeatureEntry*>(&entry))
        return feature->pakUrl;
    auto* scheduled = dynamic_cast<const LobbyListDynamicAssetEntry*>(&entry);
    // A scheduled asset counts only while it is applicable. An entry without one yields null here,
    // and canShow() then rejects it.
    auto asset = scheduled ? scheduled->dynamicAsset : nullptr;
    return asset && asset->isApplicable() ? asset->url : nullptr;
}

// ---- All tiles ----

bool LobbyListEntryView::canShow(const LobbyListEntry& entry)
{
    // A game entry passes even if its room is unknown, because create() has a "coming soon" tile
    // for that case.
    return dynamic_cast<const LobbyListGameEntry*>(&entry) || pakNameOf(entry);
}

Ref<LobbyListEntryView> LobbyListEntryView::create(Ref<LobbyListEntry> entry, Ref<RoomSymbolType> symbolType)
{
    // An entry that isn't a game must have passed canShow(), because the package tile needs a
    // package name. The last case makes a tile of the base class, which never calls load() and so
    // has no package to give back.
    auto game = as<LobbyListGameEntry>(entry);
    if (!game)
        return make<LobbyListPackageEntryView>(entry, symbolType);
    if (auto room = game->getEntryRoom())
        return make<LobbyListGameEntryView>(game, room, symbolType);
    return make<LobbyListEntryView>(createTileClip("ComingSoonEntry", symbolType));
}

Rectangle LobbyListEntryView::measure(Ref<RoomSymbolType> symbolType)
{
    // Builds a room tile only to read its bounds. Package tiles are scaled to the same size, so
    // one measurement serves the whole grid.
    return LobbyUtils::boundsOf(createTileClip("GameEntry", symbolType));
}

// If a button in the content's own art were disabled while it is pressed, it would never notice the end of the touch.
// So the whole clip ignores touches instead.
void LobbyListEntryView::setResponsive(bool responsive) { _component->setTouchable(responsive); }

bool LobbyListEntryView::playIdleAnimation() { return LobbyIdleAnimationManager::playDefaultIdleAnimation(_component); }

// Connect to the task's signals before calling this, or a task that completes within execute()
// would go unnoticed. The package is registered first, so it is already held when the task starts.
void LobbyListEntryView::load(Text pakName, Ref<ITask> task)
{
    _pakName = pakName;
    _loadTask = task;
    RaraPaksGC::add(pakName, this);
    task->execute();
}

void LobbyListEntryView::destroy()
{
    // The task and the clip go first, so the package stays registered until the tile has stopped
    // using it. The name is null for a tile that never called load().
    _loadTask = DestroyUtils::destroy(_loadTask);
    _component->removeFromParent();
    if (_pakName)
        RaraPaksGC::remove(_pakName, this);
}

// ---- A room ----

// Returns null if the entry offers no match, or one that the login response doesn't contain.
static Ref<MatchDefinition> matchOf(const LobbyListGameEntry& entry)
{
    // A tournament of either kind takes precedence over a match. An entry with both a match and an
    // ace tournament therefore counts as no match here, and a click on it enters the room
    // directly.
    bool isMatch =
        entry.hasMatchDefinition() && !entry.hasTournamentDefinition() && !entry.hasAceTournamentDefinition();
    return isMatch ? MatchDefinitionPm::instance->getMatchDefinition(entry.matchDefinitionId) : nullptr;
}

LobbyListGameEntryView::LobbyListGameEntryView(
    Ref<LobbyListGameEntry> entry, Ref<Room> room, Ref<RoomSymbolType> symbolType)
    : LobbyListEntryView(createTileClip("GameEntry", symbolType)), _entry(entry), _room(room), _symbolType(symbolType)
{
    _component->setName("room_" + room->uniqueName);
    _button = SmartButton::fromClip(_component);
    _button->clicked()->add(this, &LobbyListGameEntryView::onClicked);
    _button->mouseOver()->add(this, &LobbyListGameEntryView::onMouseOver);
    LobbyIdleAnimationManager::fishAndInitIdleAnimation(_component);
    // The name is set before loadSymbol() runs, so there is something to read until the logo
    // arrives. onSymbolShown() hides it then.
    ContainerUtils::updateSmartTextField(_component, "nameLabel", room->uiDisplayName);
    showBadge();
    showTournament();
    updateLock();
    // The lock depends on the player's level and VIP level, so it is worked out again whenever one
    // of these signals fires. destroy() has to end these callbacks, since the signals belong to
    // objects that outlive the tile.
    LobbyPm::instance->openAllSlotsRequest->add(this, &LobbyListGameEntryView::updateLock);
    GameSignals::instance->vipLevelChanged->add(this, &LobbyListGameEntryView::updateLock);
    GameSignals::instance->leveledUp->add(this, &LobbyListGameEntryView::updateLock);
    loadSymbol();
}

void LobbyListGameEntryView::showBadge()
{
    auto badge = _component->fishRaraClip("badge");
    if (!badge)
        return;
    auto type = _entry->featuredBadgeType;
    // The clip's art may show a badge by default, so it is hidden explicitly if the entry has no
    // type.
    badge->setVisible(bool(type));
    if (!type)
        return;
    badge->gotoAndStopIfExists("#" + type->name());
    ContainerUtils::updateSmartTextField(badge, "label", type->displayName().toUpper());
}

void LobbyListGameEntryView::showTournament()
{
    // If the entry names a tournament whose definition isn't found, matchOf() returns null as
    // well. Prize and fee are then 0, and the panel stays hidden.
    auto definition = _entry->hasTournamentDefinition()
        ? TournamentPm::instance->getTournamentDefinition(_entry->tournamentDefinitionId)
        : nullptr;
    auto match = matchOf(*_entry);
    double prize = definition ? definition->topPrize() : match ? match->prize() : 0;
    // A tournament shows the panel even with a prize of 0, but a match needs a prize. A match with
    // a prize of 500 and no fee shows the panel with "freeEntry"; a plain room has a prize of 0
    // and shows no panel.
    ContainerUtils::setVisible(_component, "tournamentPanel", definition || prize > 0);
    ContainerUtils::updateSmartTextFieldWithSingleParam(_component, "topPrizeLabel", prize);
    double entryFee = definition ? definition->entryFee() : match ? match->entryFee() : 0;
    ContainerUtils::setVisible(_component, "entryFee", entryFee > 0);
    ContainerUtils::setVisible(_component, "freeEntry", !(entryFee > 0));
    ContainerUtils::updateSmartTextFieldWithSingleParam(_component, "entryFeeLabel", entryFee);
}

void LobbyListGameEntryView::loadSymbol()
{
    _symbolHolder = _component->fishRaraClip("symbolHolder");
    auto task = _room->getRoomSymbolMediaLoaderTask(_symbolHolder, _symbolType);
    task->getCompleteSignal()->addOnce(this, &LobbyListGameEntryView::onSymbolShown);
    load(task->pakName(), task);
}

void LobbyListGameEntryView::onSymbolShown()
{
    // A logo that had to be loaded is inside another container.
    auto pak = RaraPakLibrary::getLibrary(_room->getRoomSymbolPakName(_symbolType));
    // Follows the first child at each level until it meets a clip from the logo's own package. The
    // search ends without a result at an empty container or at a child that isn't a container.
    // Then _symbol stays null, the name remains visible, and enterRoom() has no logo to hand over.
    Ref<Container> inner = _symbolHolder;
    while (inner && !_symbol && inner->numChildren() > 0) {
        inner = as<Container>(inner->getChildAt(0));
        if (auto clip = as<RaraClip>(inner); clip && clip->pak() == pak)
            _symbol = clip;
    }
    ContainerUtils::setVisible(_component, "nameLabel", !_symbol);
}

bool LobbyListGameEntryView::lacksXpLevel() const
{
    return !UserPm::instance->canEnterMinLevelNumber(_entry->minimumXpLevelNumber);
}

bool LobbyListGameEntryView::lacksVipLevel() const
{
    auto level = VipLevelPm::instance->getUserCurrentVipLevel();
    // A player without a VIP level counts as level 1, so a minimum of 1 leaves the room open and a
    // minimum of 2 locks it.
    return _entry->minimumVipLevelNumber > (level ? level->levelNumber : 1);
}

void LobbyListGameEntryView::updateLock()
{
    auto lock = _component->fishRaraClip("lock");
    if (!lock)
        return;
    lock->setVisible(isLocked());
    if (!lock->visible())
        return;
    // Also takes the lock out of the "#Refuse" animation if a click has started it.
    lock->gotoAndStop("#Locked");
    // Only one requirement is shown, and the XP level comes first. A player who lacks both level
    // 30 and VIP level 3 sees 30. After reaching level 30, leveledUp brings this method back, and
    // the label changes to 3.
    ContainerUtils::setVisible(lock, "levelLabel", lacksXpLevel());
    ContainerUtils::setVisible(lock, "vipLevelLabel", !lacksXpLevel());
    ContainerUtils::updateSmartTextFieldWithSingleParam(lock, "levelLabel", _entry->minimumXpLevelNumber);
    ContainerUtils::updateSmartTextFieldWithSingleParam(lock, "vipLevelLabel", _entry->minimumVipLevelNumber);
}

void LobbyListGameEntryView::setResponsive(bool responsive)
{
    // Unlike the base class, this switches the button and leaves the clip touchable. A button that
    // was pressed when the list began to move is put back to its normal look.
    _button->setResponsive(responsive);
    if (!responsive)
        _button->setButtonState(ButtonState::Up);
}

// Returns false for a locked room without starting anything, so locked tiles stay still.
bool LobbyListGameEntryView::playIdleAnimation() { return !isLocked() && LobbyListEntryView::playIdleAnimation(); }

void LobbyListGameEntryView::onMouseOver()
{
    LobbySoundPlayer::instance()->playSound(
        isLocked() ? LobbySoundRole::RoomButtonLockedOver : LobbySoundRole::RoomButtonOver);
}

void LobbyListGameEntryView::onClicked()
{
    // The player has already entered another room with another finger.
    if (!ApplicationGameView::isLobbyShown())
        return;
    if (isLocked()) {
        LobbySoundPlayer::instance()->playSound(LobbySoundRole::RoomButtonLockedOver);
        ClipUtils::fishAndPlay(_component, "lock", "#Refuse");
        return;
    }
    LobbySoundPlayer::instance()->playSound(LobbySoundRole::RoomButtonClick);
    // A tournament or a match only opens a popup here, and the shared room variables stay
    // untouched. Ace tournaments reach enterRoom(), which passes on their id.
    if (_entry->hasTournamentDefinition())
        TournamentPm::instance->showTournamentJoinPopup(_entry->tournamentDefinitionId);
    else if (auto match = matchOf(*_entry))
        MatchInvitationPm::instance->openMatchInvitationPopup(
            nullptr, make<MatchInvitationInfo>(_room->id, match->entryFee(), false, false));
    else
        enterRoom();
}

void LobbyListGameEntryView::enterRoom()
{
    // These variables are shared by all rooms and must be complete before requestLoginToRoom(),
    // because the lobby can already be gone when that call returns.
    auto vars = SharedSlotRoomVars::instance();
    vars->roomSymbolType = _symbolType;
    vars->vipRoom = _symbolType == RoomSymbolType::VIP || _room->roomGroup == RoomGroup::VIP;
    if (_entry->hasAceTournamentDefinition())
        vars->aceTournamentDefinitionId = _entry->aceTournamentDefinitionId;
    if (_symbol)
        RoomLoaderHoveringComponent::setHoveringRoomSymbol(
            _symbol, _room->getRoomSymbolPakName(_symbolType), _symbolType);
    LobbyPm::instance->requestLoginToRoom(_room);

    // A script has rejected the request, so the next room must not use these values.
    if (ApplicationGameView::isLobbyShown()) {
        vars->reset();
        RoomLoaderHoveringComponent::clearHoveringRoomSymbol();
    }
}

void LobbyListGameEntryView::destroy()
{
    // Callbacks end first, so no signal can reach the tile while its button and clip are being
    // taken apart.
    endCallbacks(this);
    _button = DestroyUtils::destroy(_button);
    LobbyListEntryView::destroy();
}

// ---- A package of its own ----

LobbyListPackageEntryView::LobbyListPackageEntryView(Ref<LobbyListEntry> entry, Ref<RoomSymbolType> symbolType)
    : LobbyListEntryView(GuiUtils::empty()), _entry(entry), _symbolType(symbolType)
{
    // The empty container remains the tile's component for good, and only its child is exchanged.
    // The place and scale that the screen gives it therefore survive the change from the loading
    // clip to the content.
    _component->addChild(GuiUtils::createClip("com.orvanta.lobby.LobbyListLoadingEntry"));
    auto task = make<RaraPakAvailabilityTask>(pakNameOf(*entry), AvailabilityLevel::GPU)->retryAutomatically();
    task->getCompleteSignal()->addOnce(this, &LobbyListPackageEntryView::showContent);
    task->getErrorSignal()->addOnce(this, &LobbyListPackageEntryView::showComingSoon);
    load(task->pakName(), task);
}

void LobbyListPackageEntryView::showContent()
{
    auto pak = RaraPakLibrary::getLibrary(pakNameOf(*_entry));
    Text linkage = "LobbyListEntry";
    if (!pak)
        return showComingSoon();
    // A clip made for the list's shape is preferred, such as "LobbyListEntry_Square". The plain
    // name is the fallback, and a package with neither shows "coming soon".
    if (Text shaped = linkage + _symbolType->lobbyListFeatureSuffix(); pak->containsLinkageItem(shaped))
        linkage = shaped;
    else if (!pak->containsLinkageItem(linkage))
        return showComingSoon();

    auto scheduled = as<LobbyListDynamicAssetEntry>(_entry);
    auto content = scheduled ? scheduled->dynamicAsset->createRaraClip(linkage) : pak->createRaraClipInstance(linkage);
    // Set before the content enters the tile, so code that reacts to its being added already finds
    // the entry.
    content->putClientProperty("lobbyListEntry", _entry);
    // The smaller ratio keeps the proportions and lets both sides fit. With a tile of 200 by 300,
    // content of 400 by 400 gets min(0.5, 0.75) = 0.5, and content of 100 by 100 is enlarged to 2.
    // Empty bounds are skipped, since they would mean dividing by zero.
    Rectangle tile = measure(_symbolType), drawn = LobbyUtils::boundsOf(content);
    if (!drawn.isEmpty())
        LobbyUtils::place(content, {}, std::min(tile.width / drawn.width, tile.height / drawn.height));
    GuiUtils::removeAllAndSet(_component, content);
    if (scheduled)
        StageHelper::onAddedToStage(content, {this, &LobbyListPackageEntryView::reportSeen});
}

void LobbyListPackageEntryView::showComingSoon()
{
    // Replaces whatever the tile holds, so it serves both the task's error signal and a package
    // without a usable clip.
    GuiUtils::removeAllAndSet(_component, createTileClip("ComingSoonEntry", _symbolType));
}

void LobbyListPackageEntryView::reportSeen()
{
    // The flag is kept in the entry, not in the tile. Tiles are destroyed and made again as the
    // player swipes, and the entry is still reported once. The cast can't fail, because only
    // scheduled entries connect this method.
    if (std::exchange(as<LobbyListDynamicAssetEntry>(_entry)->userSawReported, true))
        return;
    if (auto decorator = DynamicAssetDecorator::fromClip(_component->getRaraClipAt(0)))
        decorator->purchaseSession()->logPlayerSaw(ApplicationAssetActivityType::UserSaw);
}
