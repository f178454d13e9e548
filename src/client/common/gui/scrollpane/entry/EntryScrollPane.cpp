/*
 * Shows a long list by keeping only the clips near the visible area in the content. When the
 * content moves, updateEntries() finds the entries in reach from their offsets, has showEntry()
 * request missing clips from the model and has hideEntry() take out the others. refreshContent()
 * discards offsets and clips, and must follow a change in sizes, since offsets() notices only a
 * changed count. Model calls may scroll or refresh the list, so _updates and _refreshes let an
 * outer loop notice that a nested call has replaced its work.
 */
#include "common/gui/scrollpane/entry/EntryScrollPane.h"

#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/entry/EntryScrollPaneModel.h"
#include "starpak/ui/RaraClip.h"

// Entries are in the content while they are less than this many pixels outside of the visible area.
static constexpr double kReach = 200;

EntryScrollPane::EntryScrollPane(Ref<RaraClip> clip, Ref<EntryScrollPaneModel> model)
    : ScrollPane(nullptr, std::nullopt, nullptr)
{
    auto bounds = clip->getChildByName("bounds");
    if (!bounds)
        throw Error("EntryScrollPane - missing child 'bounds' in main RaraClip");
    bounds->setVisible(false);
    auto content = as<RaraClip>(clip->getChildByName("content"));
    if (!content)
        throw Error("EntryScrollPane - 'content' child is missing in main RaraClip");
    if (!GuiUtils::isAtScale1(content))
        throw Error("EntryScrollPane - 'content' child must be in scale 1");
    // The patterns must be read before removeAll() empties the content.
    findPatterns(content);
    content->removeAll();
    // The base class gets its content and size only here, because they have to be found in the
    // clip first.
    ctorInit(content, {0, 0, bounds->width(), bounds->height()}, ScrollAxis::from(Axis::nameFor(clip)), true, clip);

    if (Platform::current->isCanvasOrWindows() && clip->hasLabel("@WebMouseDisabled"))
        setDisableMouseMovement(true);
    _scrollBar = installScrollBar();
    contentLocationChanged()->add(this, &EntryScrollPane::updateEntries);
    _model = model;
    model->attachScrollPane(this);
}

void EntryScrollPane::destroy()
{
    ScrollPane::destroy();
    // Stops an updateEntries() loop that is still running, which would otherwise go on with a null
    // model.
    ++_updates;
    _visibleEntries.clear();
    _model = nullptr;
    _topViewReached->removeAll();
    _bottomViewReached->removeAll();
}

// ---- Patterns ----

void EntryScrollPane::findPatterns(const Ref<RaraClip>& content)
{
    for (auto& child : content->children()) {
        auto pattern = as<RaraClip>(child);
        if (!pattern || pattern->name().isEmpty() || pattern->name().trim().isEmpty())
            continue;
        if (!GuiUtils::isAtScale1(pattern))
            throw Error("EntryScrollPane - 'content' > '" + pattern->name() + "' must be in scale 1");
        _entryRaraClipDefinitions->set(pattern->name(), pattern->definition());
    }
}

Ref<RaraClipDefinition> EntryScrollPane::getEntryRaraClipDefinition(Text name)
{
    return _entryRaraClipDefinitions->get(name);
}

Ref<Dimension> EntryScrollPane::getEntryRaraClipSize(Text name)
{
    return ContainerUtils::fishAndHideDimension(getEntryRaraClipDefinition(name)->createRaraClip());
}

// ---- The list as a whole ----

int EntryScrollPane::getEntryCount() { return _model ? _model->getEntryCount() : 0; }

// Adds up sizes from the model instead of using offsets(), so it is correct even before a refresh
// has discarded the old offsets. An index beyond the end gives the length of the list, a negative
// one 0.
double EntryScrollPane::getIndexPosition(int index)
{
    double position = 0;
    for (int i = 0, end = std::min(index, getEntryCount()); i < end; ++i)
        position += scrollAxis()->extentOf(_model->getEntrySize(i));
    return position;
}

double EntryScrollPane::computeContentHeightOrWidth() { return getIndexPosition(getEntryCount()); }

void EntryScrollPane::refreshContent(double initialPosition)
{
    setContentHeightOrWidth(computeContentHeightOrWidth());
    removeAllIEntries();
    if (std::isnan(initialPosition))
        refresh();
    else
        changeContentPosition(initialPosition);
}

void EntryScrollPane::itemAddedToTopOrLeft(int numItems)
{
    // The model may report new entries after the list was closed.
    if (!content())
        return;
    // The model must already include the new entries. Three new ones of 50 move the content from
    // -200 to -350, so the old ones keep their place on the screen.
    scrollAxis()->move(content(), contentPos() - getIndexPosition(numItems));
    refreshContent();
}

void EntryScrollPane::itemAddedToBottomOrRight(int) { refreshContent(); }

void EntryScrollPane::scrollToIndex(int index) { changeContentPosition(-getIndexPosition(index)); }

bool EntryScrollPane::isIndexVisible(int index)
{
    double place = getIndexPosition(index) + contentPos();
    return place >= 0 && place <= viewPortSize();
}

// ---- The entries in view ----

Ref<List<double>> EntryScrollPane::offsets()
{
    int count = getEntryCount();
    if (_offsets && _offsets->size() == count + 1)
        return _offsets;
    _offsets = make<List<double>>(std::vector<double>{0});
    for (int i = 0; i < count; ++i)
        _offsets->push(_offsets->last() + scrollAxis()->extentOf(_model->getEntrySize(i)));
    return _offsets;
}

void EntryScrollPane::updateEntries()
{
    auto offsets = this->offsets();
    double first = -contentMaskedTopOrLeftLimit();
    // In a long list with entries of 100, a visible area of 300, `first` 0 and the content at
    // -500, the area reaches from 300 to 1000. Entry 2 ends at 300 and entry 10 begins at 1000, so
    // `from` is 2 and `to` is 11.
    double begin = -contentPos() - kReach - first, end = begin + viewPortSize() + 2 * kReach;
    auto& places = offsets->items();
    // Find the first and the last entry within that area.
    int from = int(std::lower_bound(places.begin() + 1, places.end(), begin) - places.begin()) - 1;
    // In an empty list both searches cover nothing, so `from` and `to` are 0 and no entry is
    // shown.
    int to = int(std::upper_bound(places.begin(), places.end() - 1, end) - places.begin());

    // Include the entries that are in the content now, because some of them must leave it.
    int lowest = from, highest = to - 1;
    if (!_visibleEntries.empty()) {
        lowest = std::min(lowest, _visibleEntries.begin()->first);
        highest = std::max(highest, _visibleEntries.rbegin()->first);
    }
    // The model may scroll or refresh the list while it is told about an entry. Then the entries are already up to
    // date.
    int update = ++_updates;
    for (int i = lowest; i <= highest && update == _updates; ++i)
        if (i >= from && i < to)
            showEntry(i, first + (*offsets)[i]);
        else
            hideEntry(i);
    if (update != _updates)
        return;

    if (contentPos() == 0)
        _topViewReached->dispatch();
    else if (contentPos() == contentMaskedBottomOrRightLimit())
        _bottomViewReached->dispatch();
}

void EntryScrollPane::showEntry(int index, double place)
{
    if (_visibleEntries.contains(index))
        return;
    int update = _updates;
    auto clip = _model->getEntryRaraClip(index);
    if (update != _updates)
        return;
    // Recorded before the model is told, so that a nested update can hide the entry again. The
    // clip goes into the content only if it is still the one recorded for this index.
    _visibleEntries[index] = clip;
    GuiUtils::setLocation(clip, scrollAxis()->pointAt(place));
    _model->beforeEntryAddedToView(index, clip);
    if (auto entry = _visibleEntries.find(index); entry != _visibleEntries.end() && entry->second == clip)
        content()->addChild(clip);
}

void EntryScrollPane::hideEntry(int index)
{
    // Taken out before the model is told, so a nested call can't report the same entry twice.
    auto entry = _visibleEntries.extract(index);
    if (!entry)
        return;
    auto clip = entry.mapped();
    _model->onEntryRemovedFromView(index, clip);
    // The model may have shown the same clip again.
    if (std::ranges::none_of(_visibleEntries, [&](auto& other) { return other.second == clip; }))
        clip->removeFromParent();
}

void EntryScrollPane::removeAllIEntries()
{
    _offsets = nullptr;
    ++_updates;
    // A nested call of this method raises the count and ends the loop below, which runs over a
    // copy because hideEntry() changes the map.
    int refresh = ++_refreshes;
    // If the model only scrolls the list meanwhile, the other old entries must still go.
    for (auto& [index, clip] : std::map(_visibleEntries))
        if (refresh == _refreshes)
            hideEntry(index);
}

Ref<List<Ref<RaraClip>>> EntryScrollPane::getVisibleEntries()
{
    auto clips = make<List<Ref<RaraClip>>>();
    for (auto& [index, clip] : _visibleEntries)
        clips->push(clip);
    return clips;
}
