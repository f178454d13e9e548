#pragma once

#include "common/gui/scrollpane/ScrollPane.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"

class EntryScrollPaneModel;

// A list of any length. Only entries that are visible, or nearly, are on the stage. Its clip has the child "bounds",
// which marks the visible area, and the child "content" with the clips from which entries are copied. The label
// "@X_Axis" or "@Y_Axis" specifies the direction.
//
//     auto list = make<EntryScrollPane>(popup->getRaraClip("players"), model);
//     list->refreshContent(); // Now, and whenever the number of entries or their sizes change.
class EntryScrollPane : public ScrollPane {
    CLASS()
public:
    EntryScrollPane(Ref<RaraClip> clip, Ref<EntryScrollPaneModel> model);

    // Updates the list, and moves it to the initial position unless that is NaN.
    void refreshContent(double initialPosition = NaN);
    // Updates the list after entries were added at its beginning. itemAddedToBottomOrRight() does the same for its end.
    // The entries on the screen stay where they are.
    void itemAddedToTopOrLeft(int numItems);
    void itemAddedToBottomOrRight(int numItems);
    void removeAllIEntries();

    int getEntryCount();
    double computeContentHeightOrWidth();
    // Returns where the entry begins in the content.
    double getIndexPosition(int index);
    void scrollToIndex(int index);
    // Returns true if the beginning of the entry is visible.
    bool isIndexVisible(int index);
    // Returns the clips of the entries that are on the stage, in no particular order.
    Ref<List<Ref<RaraClip>>> getVisibleEntries();

    // The clips in the art from which entries are created, by name. They are children of the clip "content".
    PROPERTY Ref<Map<Text, Ref<RaraClipDefinition>>> entryRaraClipDefinitions() const
    {
        return _entryRaraClipDefinitions;
    }
    Ref<RaraClipDefinition> getEntryRaraClipDefinition(Text name);
    // Returns the size of entries that are created from the clip with this name in the art. Its child "bounds"
    // determines the size; without it, the result is null.
    Ref<Dimension> getEntryRaraClipSize(Text name);

    // The list's scroll bar. It is null if the art has none, and on platforms without a mouse.
    PROPERTY Ref<ScrollBar> scrollBar() const { return _scrollBar; }
    // Dispatched whenever the list is moved or updated while it shows its beginning. `bottomViewReached` is dispatched
    // while it shows its end.
    PROPERTY Ref<Signal<>> topViewReached() const { return _topViewReached; }
    PROPERTY Ref<Signal<>> bottomViewReached() const { return _bottomViewReached; }

    // Destroys the list, but not its scroll bar. The model isn't notified of the entries that disappear.
    void destroy() override;

private:
    void findPatterns(const Ref<RaraClip>& content);
    // Returns the positions at which the entries begin, followed by the end of the list.
    Ref<List<double>> offsets();
    void updateEntries();
    void showEntry(int index, double place);
    void hideEntry(int index);

    Ref<EntryScrollPaneModel> _model;
    // The entries that are in the content, by index.
    std::map<int, Ref<RaraClip>> _visibleEntries;
    // Count how often the entries were updated or all removed, and how often they were all removed. This shows whether
    // the model has done so while it was told about an entry.
    int _updates = 0, _refreshes = 0;
    // The last result of offsets(); null if the entries may have changed since then.
    Ref<List<double>> _offsets;
    Ref<Map<Text, Ref<RaraClipDefinition>>> _entryRaraClipDefinitions = make<Map<Text, Ref<RaraClipDefinition>>>();
    Ref<ScrollBar> _scrollBar;
    Ref<Signal<>> _topViewReached = make<Signal<>>();
    Ref<Signal<>> _bottomViewReached = make<Signal<>>();
};
