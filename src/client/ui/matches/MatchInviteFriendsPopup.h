/*
 * Declares a popup that is also the model of its own scroll pane. The pane pulls the rows from it
 * one index at a time, and the hooks for attaching and recycling rows are empty because nothing is
 * tracked per row.
 */
#pragma once

#include "common/gui/scrollpane/entry/EntryScrollPaneModel.h"
#include "gameBase/popups/BaseMessagePopup.h"

class BasicUser;
class MatchBetControlPanel;
class RaraClipsImageCache;

// Lists the player's friends by name. Each row has a button that invites the friend to a match.
class MatchInviteFriendsPopup : public BaseMessagePopup, public virtual EntryScrollPaneModel {
    CLASS()
public:
    explicit MatchInviteFriendsPopup(double betAmount);

    void attachScrollPane(Ref<EntryScrollPane>) override {}
    // Valid only after init() has set _friends, which happens before the pane is created.
    int getEntryCount() override { return _friends->size(); }
    Ref<Dimension> getEntrySize(int index) override;
    Ref<RaraClip> getEntryRaraClip(int index) override;
    void onEntryRemovedFromView(int, Ref<RaraClip>) override {}
    void beforeEntryAddedToView(int, Ref<RaraClip>) override {}

protected:
    void showImpl() override;
    void beforeClosePopup() override;
    void popupHidden() override;

private:
    void init();
    void invite(Ref<BasicUser> user);

    const double _betAmount;
    Ref<List<Ref<BasicUser>>> _friends;
    // The same for every index.
    Ref<Dimension> _rowSize;
    Ref<EntryScrollPane> _list;
    Ref<MatchBetControlPanel> _betPanel;
    Ref<RaraClipsImageCache> _pictures;
};
