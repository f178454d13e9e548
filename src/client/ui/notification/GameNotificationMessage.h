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

// A small panel at the top bar, over the lobby, rooms and popups alike. Each object is shown once.
class GameNotificationMessage : public Object {
    CLASS()
public:
    // Brings its package to the GPU.
    virtual Ref<ITask> getLoadTask();
    // The lazy parts too.
    virtual void loadToGpu();
    // The container gives it its place and size. The signal tells when it has left the screen.
    virtual void show(Ref<Signal<>> completeSignal, Ref<Container> container);
    // Frees its textures.
    virtual void dispose();

    PROPERTY Ref<RaraClip> view() const { return _view; }

protected:
    virtual Ref<RaraPak> getLibrary();
    // Creates and fills `_view`.
    virtual void initView();
    // It leaves when the signal is dispatched; by default after the delay.
    virtual void onMessageFullyVisible(Ref<Signal<>> completeSignal);
    PROPERTY virtual int delayInMillis() { return 3000; }
    virtual void afterHidingMessage(Ref<Signal<>> completeSignal) { completeSignal->dispatch(); }

    // With the scale that the art gives it for this platform.
    void createView(Text linkage);
    void showPlayer(Text labelName, Text playerName, Text profileImageUrl);

    Ref<RaraClip> _view;
    Ref<ProfilePicturesCache> profilePicturesCache;

private:
    void onResize();
    void removeView();

    double _scale = 1;
};

// A friend asks for a match. It stays until the player answers.
class GameNotificationMessage_FriendMatchInvitation : public GameNotificationMessage {
    CLASS()
public:
    using Action = Signal<Ref<GameNotificationMessage_FriendMatchInvitation>>;

    explicit GameNotificationMessage_FriendMatchInvitation(Ref<FriendMatchInvitationInfo> invitation)
        : _invitation(invitation)
    {
    }

    PROPERTY Ref<FriendMatchInvitationInfo> invitation() const { return _invitation; }
    // Once, when it is answered.
    Ref<Action> getActionSignal() const { return _actionSignal; }
    bool isInvitationAccepted() const { return _isInvitationAccepted; }
    // At any time: one that still waits for its turn is never shown.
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

// Tells how a match has ended while the player was elsewhere, and so collects its prize.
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
