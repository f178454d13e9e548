#pragma once

#include "gameBase/IocBean.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "ui/common/ClipView.h"
#include "ui/rooms/load/RemoteAsset.h"

class DynamicAsset;
class FeatureBarLocation;
class FeatureSign;
class PaymentSuccessMessage;

// A sale in which each offer is a piece of a puzzle. The server adds the prize to the purchase of the last piece.
class PuzzleSale : public BaseOrvixRPCObject {
    CLASS()
public:
    // Lets the sale of each login know what the player buys, whether or not the player is in a room by then.
    static void install();

    RECEIVED Text roomPakUrl;
    // Whether the room opens without waiting for the package with the sale's art.
    RECEIVED bool roomPakLazyLoading = false;
    RECEIVED Ref<FeatureBarLocation> roomFeatureBarLocation;
    RECEIVED double endTime = 0;
    RECEIVED double prize = 0;
    // The popup that sells the pieces. Its offers are in the order of the pieces.
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    RECEIVED Ref<List<double>> boughtOfferIds = make<List<double>>();

    Ref<List<double>> pieceOfferIds() const;
    int piecesOwned() const;
    bool isCompleted() const { return piecesOwned() >= pieceOfferIds()->size(); }
    // Dispatched when the player has bought another piece.
    const Ref<Signal<>> pieceBought = make<Signal<>>();

private:
    void onPaymentSuccess(Ref<PaymentSuccessMessage> message);
};

// The button of a puzzle sale, in a feature bar at the side of the room. It is the clip
// "com.orvanta.puzzleSale.Indicator" with "piecesLabel", a "timer", and a "button" that opens the sale's popup. In the
// popup, "piece0", "piece1" ... are visible if the player has bought them.
class PuzzleSaleIndicatorView : public ClipView {
    CLASS()
public:
    explicit PuzzleSaleIndicatorView(Ref<PuzzleSale> sale) : _sale(std::move(sale)) {}
    // Adds the button to the room when the sale's package has been loaded. It is removed when the sale is over.
    void init();
    void destroy() override;

private:
    bool isOn() const;
    void putUp();
    void refresh() override;
    void openPopup();
    void onPieceBought();

    const Ref<PuzzleSale> _sale;
    Ref<ITask> _loading;
    Ref<FeatureSign> _sign;
};

// Shows the current puzzle sale in slot rooms, if the server has announced one at the login.
class PuzzleSaleViewManager : public Object, public virtual IocBean {
    CLASS()
public:
    // The shared instance, or null if the player isn't in a slot room.
    static inline Ref<PuzzleSaleViewManager> instance;

    void iocInit() override;
    void iocDestroy() override;
    void processClip(Ref<RaraClip> mainClip);

    // The current sale and its button in the room. Both are null if there is no sale.
    PROPERTY Ref<PuzzleSale> puzzleSale() const { return _puzzleSale; }
    PROPERTY Ref<PuzzleSaleIndicatorView> indicator() const { return _indicator; }
    // Dispatched when the player has bought the last piece.
    PROPERTY Ref<Signal<>> puzzleCompletedSignal() const { return _puzzleCompletedSignal; }

private:
    void addRoomFeatures(Ref<RemoteAssets> assets);

    Ref<PuzzleSaleIndicatorView> _indicator;
    Ref<PuzzleSale> _puzzleSale;
    const Ref<Signal<>> _puzzleCompletedSignal = make<Signal<>>();
};
