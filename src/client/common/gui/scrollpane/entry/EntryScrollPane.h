#pragma once

#include "common/gui/scrollpane/ScrollPane.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"

class EntryScrollPaneModel;

// A list of any length, which holds only the entries that are visible, or nearly so. Its art is a clip with the
// children "bounds", as large as what is visible, and "content", in which artists leave patterns for the entries; the
// label "@X_Axis" or "@Y_Axis" tells which way it goes.
//
//     auto list = make<EntryScrollPane>(popup->getRaraClip("players"), model);
//     list->refreshContent(); // Now, and whenever the number of entries or their sizes change.
class EntryScrollPane : public ScrollPane {
    CLASS()
public:
    EntryScrollPane(Ref<RaraClip> clip, Ref<EntryScrollPaneModel> model);

    // Without a position the content stays where it is.
    void refreshContent(double initialPosition = NaN);
    // So many entries are new at that end; what is on the screen stays there.
    void itemAddedToTopOrLeft(int numItems);
    void itemAddedToBottomOrRight(int numItems);
    void removeAllIEntries();

    int getEntryCount();
    double computeContentHeightOrWidth();
    // Where the entry begins in the content.
    double getIndexPosition(int index);
    void scrollToIndex(int index);
    // Whether its beginning is.
    bool isIndexVisible(int index);
    // In no order.
    Ref<List<Ref<RaraClip>>> getVisibleEntries();

    // The patterns that the art had in "content", by name.
    PROPERTY Ref<Map<Text, Ref<RaraClipDefinition>>> entryRaraClipDefinitions() const
    {
        return _entryRaraClipDefinitions;
    }
    Ref<RaraClipDefinition> getEntryRaraClipDefinition(Text name);
    // Of the child "bounds" of the pattern; null when it has none.
    Ref<Dimension> getEntryRaraClipSize(Text name);

    // Null without a mouse.
    PROPERTY Ref<ScrollBar> scrollBar() const { return _scrollBar; }
    // Told as long as that end is visible, each time that the position is set.
    PROPERTY Ref<Signal<>> topViewReached() const { return _topViewReached; }
    PROPERTY Ref<Signal<>> bottomViewReached() const { return _bottomViewReached; }

    // The entries are not given back to the model any more, and the bar stays.
    void destroy() override;

private:
    void findPatterns(const Ref<RaraClip>& content);
    // Where each entry begins, and behind the last one the end of the list.
    Ref<List<double>> offsets();
    void updateEntries();
    // Puts the entry into the content, unless the model refreshes the list when it is told of the entry.
    void showEntry(int index, double place);
    void hideEntries(int from, int to);

    Ref<EntryScrollPaneModel> _model;
    // Those that are in the content, by index.
    std::map<int, Ref<RaraClip>> _visibleEntries;
    // Counts how often the list was refreshed.
    int _refreshes = 0;
    // As measured last; null when the entries may have changed since.
    Ref<List<double>> _offsets;
    Ref<Map<Text, Ref<RaraClipDefinition>>> _entryRaraClipDefinitions = make<Map<Text, Ref<RaraClipDefinition>>>();
    Ref<ScrollBar> _scrollBar;
    Ref<Signal<>> _topViewReached = make<Signal<>>();
    Ref<Signal<>> _bottomViewReached = make<Signal<>>();
};
