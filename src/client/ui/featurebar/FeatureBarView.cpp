/*
 * Loads the views of feature bar entries and lays them out in columns from a corner of the screen.
 * FeatureBarView::reloadEntries() starts loading, each FeatureBarEntryView dispatches `changed`
 * when its attempt to create a view is over, and adjustSize() then places the visible entries
 * again. The area they cover is kept in virtual stage coordinates and announced through one signal
 * that all bars share.
 */
#include "ui/featurebar/FeatureBarView.h"

#include "GameSignals.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/DestroyUtils.h"
#include "data/featurebar/FeatureBar.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"

static constinit Log logger(FeatureBarView::record);

constexpr double kEntrySize = 150;
// The largest share of the screen's height that a bar may take, so that the two bars on a side don't meet.
constexpr double kLongestShare = 0.35;
// The smallest scale of the entries, because smaller ones are hard to read. If it isn't enough, another column begins.
constexpr double kSmallestShare = 0.8;

// ---- An entry ----

FeatureBarEntryView::FeatureBarEntryView(Ref<IFeatureBarEntry> entry) : _entry(entry), _place(make<Container>()) {}

void FeatureBarEntryView::load()
{
    // Makes repeated calls harmless, which matters because reloadEntries() calls this for entries
    // that are already loaded or loading.
    if (_view || _loading)
        return;
    if (_entry->canCreateView())
        return showView();
    if (!_entry->pakUrl())
        return;
    _loading = make<RaraPakAvailabilityTask>(_entry->pakUrl(), AvailabilityLevel::GPU)->retryAutomatically();
    _loading->getCompleteSignal()->addOnce(this, &FeatureBarEntryView::showView);
    // Clearing _loading lets a later load() start again.
    _loading->getErrorSignal()->addOnce(this, [this] { _loading = nullptr; });
    _loading->execute();
}

void FeatureBarEntryView::showView()
{
    try {
        _view = _entry->getOrCreateView();
    } catch (const std::exception& error) {
        logger.error("Can't create the view of a feature bar entry from {0}: {1}", _entry->pakUrl(),
            Error::from(error).message());
    }
    if (_view)
        _place->addChild(_view);
    // Dispatched even if creation failed and _view is null, so the bar lays itself out without
    // this entry.
    changed->dispatch();
}

void FeatureBarEntryView::replaceEntry(Ref<IFeatureBarEntry> entry)
{
    // Cancels the old entry's loading first, so that its art can't turn up in the new entry's
    // place. _place itself stays, and with it the position in the bar.
    clear();
    _entry = entry;
    load();
}

void FeatureBarEntryView::clear()
{
    if (auto loading = std::exchange(_loading, nullptr))
        loading->cancel();
    _view = nullptr;
    _place->removeChildren();
}

void FeatureBarEntryView::destroy()
{
    // Listeners go first, so that the bar isn't told to lay out an entry that is being taken
    // apart.
    changed->removeAll();
    clear();
    _place->removeFromParent();
}

// ---- A bar ----

static bool belongsHere(IFeatureBarEntry& entry)
{
    auto context = entry.applicationGameViewContext();
    if (context == ApplicationGameViewContext::Lobby)
        return ApplicationGameView::isLobbyShown();
    if (context == ApplicationGameViewContext::Room)
        return ApplicationGameView::currentView() == ApplicationGameView::Room;
    // Entries with another context, or none, belong on every screen.
    return true;
}

static bool comesFirst(const Ref<FeatureBarEntryView>& one, const Ref<FeatureBarEntryView>& other)
{
    // Tuples compare from left to right, and false sorts before true. Ordering 2 gives (false, 2,
    // ...) and comes before an ordering of -1, which gives (true, -1, ...). Among those with -1,
    // the negated priority puts 10 before 5.
    auto rank = [](IFeatureBarEntry& entry) {
        return std::tuple(entry.ordering() < 0, entry.ordering(), -entry.entryPriority());
    };
    return rank(*one->entry()) < rank(*other->entry());
}

FeatureBarView::FeatureBarView(Ref<FeatureBarLocation> location, Ref<RaraClip> clip) : _location(location), _clip(clip)
{
    clip->removeAll();
    GameSignals::instance->gameViewChanged->add(this, &FeatureBarView::reloadEntries);
}

void FeatureBarView::addEntry(Ref<IFeatureBarEntry> entry)
{
    auto entryView = make<FeatureBarEntryView>(entry);
    entryView->changed->add(this, &FeatureBarView::adjustSize);
    _entryViews->push(entryView);
    _entryViews->sort(comesFirst);
}

void FeatureBarView::removeEntryByViewId(Text viewId)
{
    // Iterates over a copy, because the loop removes entries from the list.
    for (auto entryView : _entryViews->copy())
        if (entryView->entry()->viewId() == viewId) {
            _entryViews->remove(entryView);
            entryView->destroy();
        }
    adjustSize();
}

void FeatureBarView::reloadEntries()
{
    // Entries without a package URL are loaded on any screen, as they need no download. The others
    // wait until their screen is shown.
    for (auto entryView : _entryViews->copy())
        if (belongsHere(*entryView->entry()) || !entryView->entry()->pakUrl())
            entryView->load();
    adjustSize();
}

void FeatureBarView::adjustSize()
{
    if (!_clip)
        return;
    std::vector<Ref<Container>> shown;
    for (auto entryView : _entryViews) {
        auto place = entryView->place();
        // Panels that an entry opens must cover the entries below it.
        _clip->addChildAt(place, 0);
        place->setVisible(entryView->view() && belongsHere(*entryView->entry()));
        if (place->visible())
            shown.push_back(place);
    }
    // Without a stage the coordinates can't be related to the screen, so the bar counts as
    // covering nothing.
    if (shown.empty() || !_clip->stage())
        return setTakenArea({});

    // The layout is computed in the clip's own coordinates, so the corners of the virtual stage
    // are converted first.
    Point upperLeft = StageHelper::virtualToLocal(_clip, {0, 0});
    Point lowerRight = StageHelper::virtualToLocal(
        _clip, {double(StageHelper::virtualStageWidth()), double(StageHelper::virtualStageHeight())});
    double fullSize = _clip->getClientProperty("entry_size", kEntrySize).toNumber();
    double length = (lowerRight.y - upperLeft.y) * kLongestShare;
    // Both divisions below round up. With a local height of 1080, length is 378 and, at 150 per
    // entry, `most` is 378 / 120, cut to 3. Three entries make one column of size 126; four make
    // two columns of two at the full 150. The minimum of 1 prevents a division by zero on a very
    // low screen.
    int count = int(shown.size()), most = std::max(1, toInt32(length / (fullSize * kSmallestShare)));
    int columns = (count + most - 1) / most, rows = (count + columns - 1) / columns;
    double size = std::min(fullSize, length / rows);
    bool left = _location->name().endsWith("LEFT"), top = _location->name().startsWith("TOP");
    double x = left ? upperLeft.x : lowerRight.x;
    // A bar at the top starts at the clip's origin, one at the bottom at the screen's lower edge
    // less the margin.
    double y = top ? 0 : lowerRight.y - _clip->getClientProperty("bottom_margin", 0).toNumber();
    for (int i = 0; auto& place : shown) {
        // Fills a column away from the corner before starting the next; 0.5 leads to the middle of
        // the cell. With two rows of size 150, entry 3 is in column 1, row 1, so both distances
        // are 225.
        double across = (i / rows + 0.5) * size, along = (i % rows + 0.5) * size;
        GuiUtils::setLocation(place, {left ? x + across : x - across, top ? y + along : y - along});
        place->setScaleX(size / fullSize);
        place->setScaleY(size / fullSize);
        ++i;
    }
    double width = columns * size, height = rows * size;
    // For bars on the right or at the bottom, x and y are the far edges, so the size is subtracted
    // to get the upper left corner.
    Point corner = StageHelper::localToVirtual(_clip, {left ? x : x - width, top ? y : y - height});
    Point opposite = StageHelper::localToVirtual(_clip, {left ? x + width : x, top ? y + height : y});
    setTakenArea({corner.x, corner.y, opposite.x - corner.x, opposite.y - corner.y});
}

Ref<Signal<>> FeatureBarView::takenAreaChanged()
{
    static auto& signal = *new Ref(make<Signal<>>());
    return signal;
}

void FeatureBarView::setTakenArea(Rectangle area)
{
    // The new area is stored before listeners run, so they read the current value. An unchanged
    // area dispatches nothing, which keeps a listener that triggers another layout from looping.
    if (std::exchange(_takenArea, area) != area)
        takenAreaChanged()->dispatch();
}

void FeatureBarView::destroy()
{
    // Callbacks end and _clip becomes null before the entries go, so a late adjustSize() returns
    // at once.
    endCallbacks(this);
    _clip = nullptr;
    DestroyUtils::destroyAll(_entryViews->copy());
    _entryViews->clear();
}
