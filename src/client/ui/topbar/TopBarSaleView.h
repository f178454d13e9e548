#pragma once

#include "common/gui/Destroyable.h"

class CountdownTimer;
class ITask;
class RaraClip;
class SmartButton;
class TopBarSaleDynamicAsset;

// The banner of a sale. The top bar shows it now and then while the player is in a room; the server sets the times.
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
    // The banner's clip, its close button and its countdown. They are only set while the banner is shown.
    Ref<RaraClip> _view;
    Ref<SmartButton> _closeButton;
    Ref<CountdownTimer> _countdown;
    bool _hiding = false;

    // How long after the loading of the room the banner is first shown, and how long after that it is shown again.
    double _firstDisplayMs = 0, _displayIntervalMs = 0;
    // The time at which the banner was last shown in this room, by Clock::uptime(). NaN if it hasn't been shown yet.
    double _lastDisplayTimeInRoom = NaN;
    // The time at which the banner was last shown in any room, by the server's clock. It is saved for the next start of
    // the application.
    double _lastDisplayTimeInGame = 0;
};
