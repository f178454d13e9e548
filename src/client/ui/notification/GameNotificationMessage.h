#pragma once

#include "runtime/Runtime.h"

class Container;
class FriendMatchInvitationInfo;
class ITask;
class MatchData;
class ProfilePicturesCache;
class RaraClip;
class RaraPak;
class SmartButton;

// A small panel that appears at the top bar, in front of the lobby, rooms and popups. Each object is shown only once.
class GameNotificationMessage : public Object {
    CLASS()
public:
    // Returns a task that loads the panel's package.
    virtual Ref<ITask> getLoadTask();
    // Uploads the whole package to the GPU, including the images that are otherwise only uploaded when they are needed.
    virtual void loadToGpu();
    // Shows the panel at the position and scale of `container`. Dispatches `completeSignal` when the panel has left the
    // screen.
    virtual void show(Ref<Signal<>> completeSignal, Ref<Container> container);
    // Releases the package's textures.
    virtual void dispose();

    PROPERTY Ref<RaraClip> view() const { return _view; }

protected:
    virtual Ref<RaraPak> getLibrary();
    // Creates and fills `_view`.
    virtual void initView();
    // Called when the panel is fully visible. It is hidden when `completeSignal` is dispatched, by default after
    // `delayInMillis`.
    virtual void onMessageFullyVisible(Ref<Signal<>> completeSignal);
    PROPERTY virtual int delayInMillis() { return 3000; }
    virtual void afterHidingMessage(Ref<Signal<>> completeSignal) { completeSignal->dispatch(); }

    // Creates `_view` from the clip with this linkage name, in the scale that the art specifies for the platform.
    void createView(Text linkage);
    void showPlayer(Text labelName, Text playerName, Text profileImageUrl);

    Ref<RaraClip> _view;
    Ref<ProfilePicturesCache> profilePicturesCache;

private:
    void onResize();
    void removeView();

    double _scale = 1;
};

// Shows that a friend has invited the player to a match. The panel stays until the player answers.
class GameNotificationMessage_FriendMatchInvitation : public GameNotificationMessage {
    CLASS()
public:
    using Action = Signal<Ref<GameNotificationMessage_FriendMatchInvitation>>;

    explicit GameNotificationMessage_FriendMatchInvitation(Ref<FriendMatchInvitationInfo> invitation)
        : _invitation(invitation)
    {
    }

    PROPERTY Ref<FriendMatchInvitationInfo> invitation() const { return _invitation; }
    // Returns the signal that is dispatched once, when the invitation has been accepted or rejected.
    Ref<Action> getActionSignal() const { return _actionSignal; }
    bool isInvitationAccepted() const { return _isInvitationAccepted; }
    // Rejects the invitation. Can be called at any time. If the panel is still waiting for its turn, it will not be
    // shown.
    void reject() { answer(false); }

    Ref<ITask> getLoadTask() override;

protected:
    Ref<RaraPak> getLibrary() override;
    void initView() override;
    void onMessageFullyVisible(Ref<Signal<>> completeSignal) override;

private:
    void accept();
    void answer(bool accepted);

    const Ref<FriendMatchInvitationInfo> _invitation;
    const Ref<Action> _actionSignal = make<Action>();
    bool _isAnswered = false, _isInvitationAccepted = false;
    Ref<Signal<>> _hideNotificationSignal;
    Ref<SmartButton> _rejectButton, _acceptButton;
};

// Shows how a match has ended while the player was elsewhere, and collects the prize.
class GameNotificationMessage_MatchEnded : public GameNotificationMessage {
    CLASS()
public:
    explicit GameNotificationMessage_MatchEnded(Ref<MatchData> matchData) : _matchData(matchData) {}

    Ref<ITask> getLoadTask() override;

protected:
    Ref<RaraPak> getLibrary() override;
    void initView() override;
    void onMessageFullyVisible(Ref<Signal<>> completeSignal) override;

private:
    void onClose();

    const Ref<MatchData> _matchData;
    Ref<Signal<>> _completeSignal;
};
