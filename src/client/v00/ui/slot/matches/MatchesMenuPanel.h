#pragma once

#include "ui/application/layout/VisualAsset.h"

class Container;
class DisplayObject;
class LongTouchHelper;
class MatchUser;
class SmartButton;

// "suggestButton", with "playerNameLabel" and "profileImage", in a clip "suggestion" that plays "#Show" and "#Hide". It
// shows an opponent for as long as the server says.
class MatchSuggestButton : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit MatchSuggestButton(Ref<RaraClip> contentPanel);

    // Null when the art has none.
    PROPERTY Ref<SmartButton> button() const { return _button; }
    const Ref<Signal<>> clicked = make<Signal<>>();
    PROPERTY void setEnabled(bool enabled);

    // Who is shown, or was last.
    PROPERTY Ref<MatchUser> matchUser() const { return _matchUser; }
    // Fetches the picture of the one who comes next.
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

// The buttons of a slot room that begin a match: against anybody, and against a player whom the server suggests.
class MatchesMenuPanel : public Object, public virtual Destroyable, public virtual IComponentHolder {
    CLASS()
public:
    // The first parent that has the panel counts.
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
