#pragma once

#include "ui/lobby/ILobbyPanel.h"
#include "ui/lobby/LobbyType.h"
#include "ui/lobby/parallax/ParallaxLobbyFloorView.h"

class ITask;
class TaskSequence;

// The page of the lobby that shows one floor of a building at a time. Only the pictures of that floor are in memory.
// After a room, the player returns to the same floor.
class ParallaxLobbyView : public Object, public virtual VisualAsset, public virtual ILobbyPanel {
    CLASS()
public:
    static inline Ref<ParallaxLobbyView> instance;
    // The floor that the player saw last. It is kept while the player is in a room, but not after a restart.
    static inline Ref<ParallaxLobbyFloorView> lastFloorView;
    static void reset();

    ParallaxLobbyView();
    void processClip(Ref<RaraClip> mainContainer) override;
    // Returns the floor with this index, or null if there is none. The lobby type is always Slots.
    Ref<ParallaxLobbyFloorView> getFloorView(Ref<LobbyType> lobbyType, int index);
    // Takes the player to this floor. Does nothing while the player is already moving to another one.
    void switchFloor(Ref<ParallaxLobbyFloorView> target, bool animate);

    PROPERTY Ref<RaraClip> component() override { return _component; }
    void setVisible(bool visible) override;
    bool isVisible() override { return _isVisible; }
    PROPERTY Ref<Signal<bool>> visibilityChanged() override { return _visibilityChanged; }
    Ref<List<Ref<IdleAnimationPlayer>>> getCurrentVisibleIdleAnimations() override;
    void layOut(Rectangle area, Rectangle screen) override;
    // The area for the page and the whole screen, as the last call of layOut() has set them.
    PROPERTY Rectangle area() const { return _area; }
    PROPERTY Rectangle screen() const { return _screen; }
    void destroy() override;

private:
    void appendLoading(Ref<TaskSequence> tasks, Ref<ParallaxLobbyFloorView> target);
    void leaveFloor(Ref<ParallaxLobbyFloorView> next);
    void enterFloor(Ref<ParallaxLobbyFloorView> target);
    void onSwitchFailed();
    void placeFloor();
    void repositionFloorView();

    Ref<RaraClip> _component, _floorHolder;
    const Ref<List<Ref<ParallaxLobbyFloorView>>> _floorViews = make<List<Ref<ParallaxLobbyFloorView>>>();
    Ref<ParallaxLobbyFloorView> _current;
    Ref<ITask> _switch;
    Rectangle _area, _screen;
    bool _isVisible = false;
    Ref<Signal<bool>> _visibilityChanged = make<Signal<bool>>();
};
