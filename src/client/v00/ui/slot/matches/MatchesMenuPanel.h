#pragma once

#include "ui/application/layout/VisualAsset.h"

class Container;
class DisplayObject;
class LongTouchHelper;
class MatchUser;
class SmartButton;

// Shows a suggested opponent for as long as the server says. Uses the clip "suggestion", which plays "#Show" and
// "#Hide" and contains "suggestButton", "playerNameLabel" and "profileImage".
class MatchSuggestButton : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit MatchSuggestButton(Ref<RaraClip> contentPanel);

    // The button that accepts the suggestion. Null if the clip has no such button.
    PROPERTY Ref<SmartButton> button() const { return _button; }
    const Ref<Signal<>> clicked = make<Signal<>>();
    PROPERTY void setEnabled(bool enabled);

    // The player who is shown or was shown last.
    PROPERTY Ref<MatchUser> matchUser() const { return _matchUser; }
    // Downloads the picture of the player who will be suggested next.
    void loadNewPlayer();
    void showNewSuggestion();
    void hideSuggestion();
    void destroy() override;

private:
    Ref<RaraClip> _suggestion;
    Ref<SmartButton> _button;
    Ref<MatchUser> _matchUser;
    bool _isShown = false;
    unsigned _hideTimeout = 0;
};

// The buttons in a slot room that start a match against any player, or against a player whom the server suggests.
class MatchesMenuPanel : public Object, public virtual Destroyable, public virtual IComponentHolder {
    CLASS()
public:
    // Connects the panel to its clip in `parent`, if there is one. Does nothing if a clip was found earlier.
    void init(Ref<Container> parent);
    void setEnabled(bool enabled);
    PROPERTY void setVisible(bool visible);
    PROPERTY Ref<RaraClip> component() override { return _component; }
    void destroy() override;

    bool isRoomSupportMatches() const;
    bool isCollidingMetaFeaturesActive() const;

private:
    bool isPlayable() const { return isRoomSupportMatches() && !isCollidingMetaFeaturesActive(); }
    void chooseMode();
    void makePlayable();
    void removeButtons();
    void onPlayClicked();
    void onSuggestClicked();

    Ref<RaraClip> _component, _contentPanel;
    Ref<MatchSuggestButton> _suggestButton;
    Ref<SmartButton> _playButton;
    Ref<LongTouchHelper> _longTouchHelper;
    Ref<DisplayObject> matchNotSupportedMc;
};
