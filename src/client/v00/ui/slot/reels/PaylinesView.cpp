/*
 * Builds each bet line from small clips laid end to end and shows the wanted lines in a chosen
 * colour. The builder walks through the cells of a line, adds an edge piece, one connecting piece
 * for each step to the next reel and another edge piece, and places them in the coordinates of the
 * reels. The finished lines become children of the machine's clip and are also listed in the view,
 * which finds them by index. They start inside a hidden container.
 */
#include "v00/ui/slot/reels/PaylinesView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "data/lobby/Room.h"
#include "data/slot/BetLine.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"

static constinit Log logger(DefaultPaylinesViewBuilder::record);

void PaylineView::addPart(Ref<RaraClip> part)
{
    // Counts from "#Color0" up to the first gap: a clip with the colours 0, 1 and 3 has two.
    int colours = 0;
    while (part->hasLabel(Text(COLOR) + colours))
        ++colours;
    // The part with the fewest colours decides, so that show() never picks a frame that one of the
    // parts lacks.
    _maxColorIndex = std::min(_maxColorIndex, colours);
    // Otherwise the clip would play through its colours while it is invisible.
    if (colours > 0)
        part->stop();
    _parts->push(part);
    addChild(part);
}

void PaylineView::show(int lineIndex)
{
    Text colour = Text(COLOR) + (_maxColorIndex > 0 ? lineIndex % _maxColorIndex : 0);
    for (auto part : _parts)
        part->gotoAndStop(colour);
    setVisible(true);
}

// ---- DefaultPaylinesView ----

DefaultPaylinesView::DefaultPaylinesView(Ref<RaraClip> paylines) : _clip(std::move(paylines)) {}

void DefaultPaylinesView::addPayline(Ref<IPaylineView> paylineView)
{
    if (_clip)
        _paylines->push(paylineView);
}

void DefaultPaylinesView::setVisible(bool visible)
{
    if (!_clip)
        return;
    if (!visible)
        for (auto payline : _paylines)
            payline->hide();
    _clip->setVisible(visible);
}

Ref<IPaylineView> DefaultPaylinesView::getPaylineByBetLineNumber(int betLineNumber)
{
    // The index is the position in which addPayline() received the line, which can differ from the
    // number given to setBetLineNumber().
    return betLineNumber >= 0 && betLineNumber < _paylines->size() ? _paylines[betLineNumber] : nullptr;
}

// ---- DefaultPaylinesViewBuilder ----

DefaultPaylinesViewBuilder::DefaultPaylinesViewBuilder(Ref<SlotMachinePm> slotPm)
    : _slotPm(slotPm), _linkagePrefix(machineArtPrefix(slotPm->room()) + "paylines.")
{
}

Ref<IPaylinesView> DefaultPaylinesViewBuilder::build(
    Ref<RaraClip> paylines, Ref<SlotReelViewLayoutDefinition> definition, Ref<ISlotReelView> slotReelView)
{
    paylines->removeChildren();
    auto view = make<DefaultPaylinesView>(paylines);
    try {
        for (auto betLine : _slotPm->defaultBetLines()) {
            auto payline = buildPayline(betLine, definition);
            // The line's origin is put on that of the reels, so its parts can use reel coordinates
            // although their parent is another clip.
            GuiUtils::addChildAtLocation(
                paylines, payline, GuiUtils::convertPoint(slotReelView->component(), paylines));
            view->addPayline(payline);
        }
    } catch (const Error& error) {
        logger.error("Can't build Paylines View: {0}", error.message());
        // The lines built before the error are already children of the clip, so the clip is
        // hidden.
        view->setVisible(false);
        return nullptr;
    }
    view->setVisible(false);
    return view;
}

Ref<PaylineView> DefaultPaylinesViewBuilder::buildPayline(
    const Ref<BetLine>& betLine, const Ref<SlotReelViewLayoutDefinition>& definition)
{
    auto payline = make<PaylineView>();
    payline->setBetLineNumber(betLine->betLineSequence);
    auto addPart = [&](const Text& name, double x, int line) {
        auto part = GuiUtils::createClip(_linkagePrefix + name);
        GuiUtils::setLocationXY(part, x, (line + 0.5) * definition->symbolHeight);
        payline->addPart(part);
        return part;
    };
    auto middleOf = [&](int reel) { return definition->getReelX(reel) + definition->symbolWidth / 2; };

    auto cells = betLine->getSymbolLocations();
    if (auto dot = ContainerUtils::fish(addPart("EdgeLine", 0, cells->first()->line), "leftDot"))
        dot->setVisible(false);
    for (int i = 1; i < cells->size(); ++i) {
        int rise = cells[i - 1]->line - cells[i]->line;
        Text direction = rise > 0 ? "Up" : rise < 0 ? "Down" : "";
        // The piece starts in the middle of the reel before this cell, at the height of the
        // previous cell. The two fit together only if the cells follow reel by reel.
        addPart(Text("LineDiff") + std::abs(rise) + direction, middleOf(cells[i]->reel - 1), cells[i - 1]->line);
    }
    // The closing piece begins in the middle of the last reel, where the last connecting piece
    // ends.
    addPart("EdgeLine", middleOf(cells->last()->reel), cells->last()->line);
    return payline;
}
