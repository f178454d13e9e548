#pragma once

#include "common/gui/Destroyable.h"

class CountdownTimer;
class ITask;
class RaraClip;
class SmartButton;
class TopBarSaleDynamicAsset;

// The banner of a sale, which the top bar shows now and then while the player is in a room. The server says when.
class TopBarSaleView : public Object, public virtual Destroyable {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> topBar);
    void destroy() override;

private:
    void start();
    void resetForNextRoom();
    void listenToTick(bool listen);
    void onTickWhenHidden();
    void updateLastDisplayTimes();
    Text storeKey() const;

    void showSale();
    void onMediaLoaded();
    void createView();
    void hideSale();
    void onSaleViewHidden();
    void takeDown();

    Ref<RaraClip> _holder, _contentHolder;
    Ref<TopBarSaleDynamicAsset> _asset;
    Ref<ITask> _mediaTask;
    // While it is shown.
    Ref<RaraClip> _view;
    Ref<SmartButton> _closeButton;
    Ref<CountdownTimer> _countdown;
    bool _hiding = false;

    // Milliseconds from the room's being loaded to the first showing, and from one to the next.
    double _firstDisplayMs = 0, _displayIntervalMs = 0;
    // Of Clock::uptime(); NaN while this room has seen none.
    double _lastDisplayTimeInRoom = NaN;
    // Of the server's clock; it is kept for the next start.
    double _lastDisplayTimeInGame = 0;
};
