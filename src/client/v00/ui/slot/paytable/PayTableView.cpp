/*
 * Builds the pay table popup from the machine's package and fills it for the current bet. showImpl
 * asks for the package and passes init as the callback; init then makes the clip, collects the
 * pages and writes the payouts. The page slider is added there or, on mobile, in popupShown. The
 * list of pages and displayedPageNo are shared by the slider, the arrows and moveToPage, and
 * onGone empties the list at the end. Many methods first call notifyAspect, and a hook that
 * answers takes over the rest of the method.
 */
#include "v00/ui/slot/paytable/PayTableView.h"

#include "GameSignals.h"
#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/nivoslider/NivoSlider.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/paytable/PayTable.h"
#include "data/slot/SymbolId.h"
#include "platform/log/Log.h"
#include "pm/KeyedCollection.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/ui/SimpleButton.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/paytable/PayTablePaylinesPageView.h"
#include "v00/ui/slot/paytable/PayTableViewMixedSymbolsHelper.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

static constinit Log logger(PayTableView::record);

static Text machineKey() { return SlotRoomManager::instance->roomServiceName().toLower(); }

PayTableView::PayTableView() { _closePopupOnBackButton = true; }

double PayTableView::totalBet()
{
    return ContestHelper::isContestActive() ? ContestHelper::TOTAL_BET_IN_MATCH : SlotMachinePm::instance->totalBet();
}

Ref<List<Ref<PayTableSymbol>>> PayTableView::entries()
{
    auto table = SlotMachinePm::instance->payTable();
    return table ? table->getSymbols() : make<List<Ref<PayTableSymbol>>>();
}

// Rounds halves up before shortening: a factor of 0.25 at a bet of 50 gives 12.5, which becomes
// 13.
Text PayTableView::payoutText(double factor, double totalBet)
{
    return NumberFormatUtils::shortenAndFormatNumber(std::floor(factor * totalBet + 0.5), -1, 1);
}

// ---- Opening and closing ----

void PayTableView::showImpl()
{
    if (notifyAspect<"PayTableView.showImpl">(this))
        return;
    // Set before the package is requested, so isOpen is also true during loading.
    _isOpen = true;
    getCompleteSignal()->addOnce(this, &PayTableView::onGone);
    GameSignals::instance->destroyRoom->addOnce(this, &PayTableView::cancel);
    initOnRaraPakInGpu(getPakName(), {this, &PayTableView::init});
}

void PayTableView::init()
{
    if (notifyAspect<"PayTableView.init">(this))
        return;
    // The order matters: getRoomFqdn checks the library for the clip's name, the steps below
    // search the popup, and the slider needs the finished list of pages for its dots.
    library = RaraPakLibrary::getLibrary(getPakName());
    popup = library->createRaraClipInstance(getRoomFqdn());
    modal = false;
    handleCloseButton();
    initPages();
    initSymbols();
    initPayTableMixedSymbols();
    initOthers();
    if (Platform::current->isCanvasOrWindows())
        initNivoSlider();
    showValidationInfo();
}

Text PayTableView::getPakName()
{
    if (auto replaced = notifyAspect<"PayTableView.getPakName", Text>(this))
        return *replaced;
    return SlotRoomManager::instance->getBasePakPath() + "paytable.starpak";
}

Text PayTableView::getRoomFqdn()
{
    if (auto replaced = notifyAspect<"PayTableView.getRoomFqdn", Text>(this))
        return *replaced;
    // The names of some machines' clips don't contain the name of their service.
    Text linkage = openMachineArtPrefix() + "PayTable";
    // The name given for the role is used only if the library is loaded and lacks the usual name.
    // While the library is null, the usual name is returned unchecked.
    Text ofRole = SlotRoomManager::instance->getClipDefinition(AssetRole::PayTablePopup);
    return ofRole && library && !library->containsLinkageItem(linkage) ? ofRole : linkage;
}

Text PayTableView::getPaylinesPageFqdn()
{
    if (auto replaced = notifyAspect<"PayTableView.getPaylinesPageFqdn", Text>(this))
        return *replaced;
    // If the machine has no page of its own, the name is built from that of the table's clip:
    // "a.b.FooPayTable" keeps "a.b." and gives "a.b.paytable.PaylinesPage".
    Text table = getRoomFqdn(), page = "paytable.PaylinesPage", linkage = openMachineArtPrefix() + page;
    return library->containsLinkageItem(linkage) ? linkage : table.substring(0, table.lastIndexOf(".") + 1) + page;
}

void PayTableView::handleCloseButton()
{
    if (notifyAspect<"PayTableView.handleCloseButton">(this))
        return;
    auto button = popup->fish("smartCloseButton");
    if (!button)
        button = popup->fish("closeButton");
    Function<void()> close{this, [this] { popupCloseRequest(); }};
    if (auto clip = as<RaraClip>(button))
        SmartButton::fromClip(clip)->clicked()->addOnce(close);
    else if (auto simple = as<SimpleButton>(button))
        simple->clicked()->addOnce(close);
}

void PayTableView::initOthers()
{
    if (!notifyAspect<"PayTableView.initOthers">(this))
        ContainerUtils::hideObject(popup, "nivoSliderPosition");
}

void PayTableView::popupShown()
{
    if (!notifyAspect<"PayTableView.popupShown">(this) && Platform::current->isMobile())
        initNivoSlider();
}

void PayTableView::popupHidden()
{
    // Until init has run there is no library, and so nothing to dispose of.
    if (!notifyAspect<"PayTableView.popupHidden">(this) && library)
        RaraPakLibrary::disposeLibraryMedia(library->name());
}

// The pages must be emptied, because initPages uses the size of the list as the next page number
// and would otherwise begin its search at the wrong one.
void PayTableView::onGone()
{
    _isOpen = false;
    GameSignals::instance->destroyRoom->remove(this, &PayTableView::cancel);
    nivoSlider = DestroyUtils::destroy(nivoSlider);
    symbolNameToSymbolViews = nullptr;
    pages->clear();
}

// Positions were converted to the popup's coordinates for the old layout, so the slider and arrows
// are removed and made again. displayedPageNo survives this and keeps the player on the same page.
void PayTableView::afterResize()
{
    if (!nivoSlider || !Platform::current->isMobile())
        return;
    // On a phone, the dots and arrows are at the edges of the screen.
    for (auto clip : {Ref<DisplayObject>(nivoSlider->component()), popup->getChildByName("previousPageButton"),
             popup->getChildByName("nextPageButton")})
        GuiUtils::removeFromParent(clip);
    nivoSlider->destroy();
    initNivoSlider();
}

double PayTableView::processScaleFactor(double scale)
{
    if (auto replaced = notifyAspect<"PayTableView.processScaleFactor", double>(this, scale))
        return *replaced;
    // On mobile, a frame scale of 1 sets popupScale to 1.3, and other values leave it alone. This
    // happens before the base class calculates the result.
    if (Platform::current->isMobile() && ClipUtils::parseScaleByFrame(popup) == 1)
        popupScale = DEFAULT_MOBILE_SCALE;
    return BaseMessagePopup::processScaleFactor(scale);
}

double PayTableView::getDimmerAlpha()
{
    if (auto replaced = notifyAspect<"PayTableView.getDimmerAlpha", double>(this))
        return *replaced;
    return Platform::current->isMobile() ? 0.85 : BaseMessagePopup::getDimmerAlpha();
}

Ref<PayTableView> PayTableView::onScreen()
{
    auto payTable = SlotRoomManager::instance ? SlotRoomManager::instance->payTableView() : nullptr;
    return payTable && payTable->popupVisible() ? payTable : nullptr;
}

// ---- Its pages ----

void PayTableView::initPages()
{
    if (notifyAspect<"PayTableView.initPages">(this))
        return;
    // The size of the list is also the next number to search for, so pages must be numbered
    // without gaps: with page0, page1 and page3, the search ends at page2 and page3 isn't
    // collected.
    while (auto page = popup->fish(Text("page") + pages->size()))
        pages->push(page);
    initPaylinesPages();
    moveToPage(0);
}

void PayTableView::initPaylinesPages()
{
    auto lines = SlotMachinePm::instance->defaultBetLines();
    if (notifyAspect<"PayTableView.initPaylinesPages">(this) || !lines)
        return;
    if (pages->isEmpty())
        throw Error("The pay table " + getRoomFqdn() + " has no page0, beside which the pages of lines would go");
    // A single line needs no picture.
    for (int offset = 0; lines->size() > 1 && offset < lines->size();) {
        // Each page tells how many lines it has room for. With 20 lines and 9 places, the offsets
        // are 0, 9 and 18, and the last page shows 2 lines and hides 7 places.
        auto page = make<PayTablePaylinesPageView>(lines, offset, library, getPaylinesPageFqdn());
        // This happens if the library lacks the page's clip or the clip has no places. Without the
        // return, the offset would stay the same and the loop would never end.
        if (page->linesCount() == 0)
            return;
        pages->first()->parent()->addChild(page->component());
        pages->push(page->component());
        offset += page->linesCount();
    }
}

// Serves as the slider's callback and as the target of the arrows. The number is recorded even
// without a slider, because initNivoSlider selects it afterwards. It must lie within the list, or
// every page is hidden.
void PayTableView::moveToPage(int pageNo)
{
    if (notifyAspect<"PayTableView.moveToPage">(this, pageNo))
        return;
    displayedPageNo = pageNo;
    if (nivoSlider)
        nivoSlider->setSelectedIndex(pageNo);
    for (int i = 0; i < pages->size(); ++i)
        (*pages)[i]->setVisible(i == pageNo);
}

void PayTableView::onLeftClick()
{
    if (!notifyAspect<"PayTableView.onLeftClick">(this))
        moveToPage(NivoSlider::getNeighbour(displayedPageNo, -1, pages->size(), true));
}

void PayTableView::onRightClick()
{
    if (!notifyAspect<"PayTableView.onRightClick">(this))
        moveToPage(NivoSlider::getNeighbour(displayedPageNo, 1, pages->size(), true));
}

// Chooses the slider's clip in one of three ways. Mobile hides the popup's own clip and puts a
// generated one near the bottom of the stage; elsewhere, a "nivoSliderPosition" placeholder gets a
// generated one at its location; otherwise the popup's "nivoSlider" is used, without generated
// dots. The pages must be complete by now, because the generated dots are counted from their list.
void PayTableView::initNivoSlider()
{
    if (notifyAspect<"PayTableView.initNivoSlider">(this))
        return;
    auto clip = popup->fishRaraClip("nivoSlider");
    auto holder = popup->fish("nivoSliderPosition");
    if (clip && holder)
        DebugMessagePopup::showSmallPopup(
            "PayTable has nivoSliderPosition and nivoSlider together. Only one of them is allowed!");
    ContainerUtils::hideObject(popup, "nivoSliderPosition");

    const bool isMobile = Platform::current->isMobile();
    if (isMobile) {
        ContainerUtils::hideObject(popup, "nivoSlider");
        clip = GuiUtils::createClip("com.orvanta.paytable.NivoSlider");
        addAtVirtualPoint(
            clip, {StageHelper::virtualStageWidth() / 2., StageHelper::virtualStageHeight() - clip->height()});
        // The clip is placed one height above the bottom and then raised by 40 plus the offset
        // from the popup's properties: an offset of 15 lifts it by 55.
        clip->setY(clip->y() - 40 - popup->getClientProperty("mobile_pagination_y_extra_offset", 0).toInt());
    } else if (holder) {
        clip = GuiUtils::createClip("com.orvanta.paytable.NivoSlider");
        GuiUtils::addChildAtLocation(holder->parent(), clip, GuiUtils::location(holder));
    }

    nivoSlider = make<NivoSlider>(clip, Function<void(int)>(this, &PayTableView::moveToPage), nullptr, true);
    // Mobile passes no arrows here, because initGenericPaginationButtons puts its own at the sides
    // of the stage.
    if (isMobile || holder)
        nivoSlider->configureDynamicPoints("com.orvanta.paytable.NivoSliderPoint", pages->size(),
            isMobile ? nullptr : "com.orvanta.paytable.PaginationLeftButton",
            isMobile ? nullptr : "com.orvanta.paytable.PaginationRightButton");
    nivoSlider->init();
    nivoSlider->setSelectedIndex(displayedPageNo);
    if (isMobile)
        initGenericPaginationButtons();
}

void PayTableView::initGenericPaginationButtons()
{
    if (notifyAspect<"PayTableView.initGenericPaginationButtons">(this))
        return;
    for (bool isRight : {false, true}) {
        auto arrow = GuiUtils::createClip("com.orvanta.paytable.PaginationButton");
        // afterResize finds the arrows by these names to remove them, so both places must agree.
        arrow->setName(isRight ? "nextPageButton" : "previousPageButton");
        arrow->setScaleX(isRight ? -1 : 1);
        addAtVirtualPoint(
            arrow, {isRight ? double(StageHelper::virtualStageWidth()) : 0, StageHelper::virtualStageHeight() / 2.});
        SmartButton::fromClip(arrow)->clicked()->add(
            this, isRight ? &PayTableView::onRightClick : &PayTableView::onLeftClick);
    }
}

void PayTableView::addAtVirtualPoint(Ref<RaraClip> clip, Point point)
{
    GuiUtils::addChildAtLocation(popup, clip, StageHelper::virtualToLocal(popup, point));
}

// ---- Symbols and what they pay ----

void PayTableView::initSymbols()
{
    if (notifyAspect<"PayTableView.initSymbols">(this))
        return;
    // The views must be sorted by name before the loop can look them up. If a hook leaves the map
    // null, each symbol counts as having no view.
    createSymbolNameToSymbolViews();
    for (auto definition : SymbolBitmapRepository::getInstance()->getAllSymbols()) {
        Text key = removeMatrixPunctuation(definition->symbolId->symbolName);
        auto views = symbolNameToSymbolViews ? symbolNameToSymbolViews->get(key) : nullptr;
        if (!views) {
            logger.trace("There is no symbolView in the PayTable for the following symbolName: {0}", key);
            continue;
        }
        for (auto view : views)
            if (auto container = as<Container>(view))
                fillSymbolView(container, definition, key);
        initExtraSymbols();
    }
}

void PayTableView::createSymbolNameToSymbolViews()
{
    if (notifyAspect<"PayTableView.createSymbolNameToSymbolViews">(this))
        return;
    symbolNameToSymbolViews = make<Map<Text, Ref<List<Ref<DisplayObject>>>>>();
    // Several clips may show the same symbol, so each name gets a list. The pattern also matches
    // the clips of mixed symbols: "symbol_m_bar" is filed under "m_bar".
    for (auto view : ContainerUtils::fishComponent(popup, "symbol_*")) {
        Text key = view->name().substring(Text("symbol_").length());
        if (!symbolNameToSymbolViews->has(key))
            symbolNameToSymbolViews->set(key, make<List<Ref<DisplayObject>>>());
        symbolNameToSymbolViews->get(key)->push(view);
    }
}

// Turns "fruit.red:2" into "fruit_red_2", the form used in the names of clips. Names that differ
// only in these characters share one key and so the same views.
Text PayTableView::removeMatrixPunctuation(Text symbolName)
{
    if (auto replaced = notifyAspect<"PayTableView.removeMatrixPunctuation", Text>(this, symbolName))
        return *replaced;
    return symbolName.replaceAll(".", "_").replaceAll(":", "_");
}

// Puts the symbol's picture in the holder and its payouts in the labels. Without an entry in the
// table, the picture still appears and the labels keep the text they have.
void PayTableView::fillSymbolView(Ref<Container> view, Ref<ReelSymbolDefinition> definition, Text key)
{
    // Searches for all labels at once, before the picture is added and would be searched, too.
    auto labels = ContainerUtils::fishComponent(view, "payFactor*");
    if (auto holder = as<Container>(ContainerUtils::fish(view, "imageHolder")))
        GuiUtils::removeAllAndSet(holder, getDisplayObjectFromReelSymbol(definition, view->name()));
    auto entry = getPayTableSymbol(definition);
    if (!entry)
        return logger.warn("PayTableSymbol is null for symbolName: {0}", key);
    for (auto label : labels) {
        // Cutting 9 letters from "payFactor3AppearancesLabel" leaves "3AppearancesLabel", whose
        // leading integer is 3.
        int appearances = toInt32(leadingInteger(label->name().view().substr(std::strlen("payFactor"))));
        auto field = as<ITextField>(TextFieldWrapper::wrap(label));
        // The comparison with the full name rejects labels that only begin alike:
        // "payFactor3Extra" also gives 3 but isn't filled. Counts outside 1 to 15 are skipped.
        if (field && appearances >= 1 && appearances <= 15 && label->name() == payoutLabelName(appearances))
            field->setText(payoutText(entry->getPayFactorForAppearances(appearances), totalBet()));
    }
}

Ref<DisplayObject> PayTableView::getDisplayObjectFromReelSymbol(Ref<ReelSymbolDefinition> definition, Text viewName)
{
    if (auto replaced =
            notifyAspect<"PayTableView.getDisplayObjectFromReelSymbol", Ref<DisplayObject>>(this, definition, viewName))
        return *replaced;
    return definition->asBitmap(true);
}

Ref<PayTableSymbol> PayTableView::getPayTableSymbol(Ref<ReelSymbolDefinition> definition)
{
    if (auto replaced = notifyAspect<"PayTableView.getPayTableSymbol", Ref<PayTableSymbol>>(this, definition))
        return *replaced;
    // Searches by payTableIdentifier, while the clips are found by symbolName, so the two names
    // may differ.
    return firstWith(entries(), &PayTableSymbol::symbolName, definition->symbolId->payTableIdentifier);
}

void PayTableView::initExtraSymbols() { notifyAspect<"PayTableView.initExtraSymbols">(this); }

// ---- Mixed symbols ----

void PayTableView::initPayTableMixedSymbols()
{
    if (notifyAspect<"PayTableView.initPayTableMixedSymbols">(this))
        return;
    // The list comes from the first source that gives one: "mixedSymbols" in the popup's
    // properties, then getMixedSymbols, then the names in the pay table. An empty list in the
    // properties counts as given, so nothing is filled in.
    auto properties = popup->getClientProperty("json_properties").as<MapBase>();
    Ref<List<Text>> names;
    if (auto listed = properties ? properties->valueOf("mixedSymbols").as<ListBase>() : nullptr) {
        names = make<List<Text>>();
        for (Value name : valuesIn(listed))
            names->push(name.toText());
    } else {
        names = getMixedSymbols();
    }
    make<PayTableViewMixedSymbolsHelper>(names ? names : createMixSymbolsFromModel(), popup)->init();
}

Ref<List<Text>> PayTableView::getMixedSymbols()
{
    return notifyAspect<"PayTableView.getMixedSymbols", Ref<List<Text>>>(this).value_or(nullptr);
}

Ref<List<Text>> PayTableView::createMixSymbolsFromModel()
{
    if (auto replaced = notifyAspect<"PayTableView.createMixSymbolsFromModel", Ref<List<Text>>>(this))
        return *replaced;
    // Takes the names from the whole table, mixed or not, because the helper passes over names
    // without a matching clip.
    auto names = make<List<Text>>();
    for (auto& entry : presentIn(entries()))
        names->push(entry->symbolName);
    return names;
}

// ---- For the artist ----

void PayTableView::showValidationInfo()
{
    if (notifyAspect<"PayTableView.showValidationInfo">(this))
        return;
    Text invalid;
    for (Text linkage : library->allLinkageNames())
        if (isInvalidLinkage(linkage))
            invalid = invalid ? invalid + " \n " + linkage : linkage;
    if (invalid)
        DebugMessagePopup::showBigPopup(
            "You must delete these linkage(s) from " + machineKey() + "-paytable.txt: \n" + invalid);
}

// Returns true if the name belongs neither to the room nor to its page with the lines.
bool PayTableView::isInvalidLinkage(Text linkage)
{
    if (auto replaced = notifyAspect<"PayTableView.isInvalidLinkage", bool>(this, linkage))
        return *replaced;
    return !linkage.contains(getRoomFqdn()) && !linkage.contains(getPaylinesPageFqdn());
}
