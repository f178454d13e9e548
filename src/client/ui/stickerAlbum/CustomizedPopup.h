#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class SmartButton;

// What one step of a CustomizedPopup does with a part of the popup, for example show a text in it.
class InstanceInitType : public Enum {
    CLASS()
public:
    static Constant<InstanceInitType> Label, NumericLabel, RaraClipGoto, WinAmount, CloseButton,
        CloseButtonWithoutPopupComplete, CollectButton, RaraClipView;
};

// A step with which a CustomizedPopup prepares one part of its clip, for example a text or a button.
class InstanceInitData : public Object {
    CLASS()
public:
    InstanceInitData(Text instanceName, Ref<InstanceInitType> type, Value value = nullptr, Value value2 = nullptr)
        : instanceName(instanceName), type(type), value(value), value2(value2)
    {
    }
    // The name of the part that this step prepares. Null and "this" stand for the clip of the popup itself.
    const Text instanceName;
    const Ref<InstanceInitType> type;
    const Value value, value2;
};

// A popup that needs no class of its own. Its functions add steps, which fill the texts of the popup's clip and say
// what the buttons do. Steps for parts that the clip doesn't have are ignored.
//
//     make<CustomizedPopup>("gpu/core/gift.starpak", "com.orvanta.GiftPopup")
//         ->label("title", "For you")
//         ->winAmount(500)
//         ->collectButton()
//         ->show();
class CustomizedPopup : public BaseMessagePopup {
    CLASS()
public:
    // Creates a popup from the clip with the full name `fqdn`. `pak` is its package, or the path of the package. If it
    // is null, the clip can be from any package that is loaded.
    CustomizedPopup(Value pak, Text fqdn);

    // ---- Steps. They run in the order of these calls, when the clip has been created ----
    Ref<CustomizedPopup> label(Text instanceName, Text text);
    // Shows the number in the text field with this name, in the format that the art specifies for it.
    Ref<CustomizedPopup> numericLabel(Text instanceName, double number);
    Ref<CustomizedPopup> raraClipGoto(Text instanceName, Text frameLabel);
    // Sets the coins that the collect button pays. If the popup has such a button, they are also paid if the popup is
    // closed in another way.
    Ref<CustomizedPopup> winAmount(double amount, Text instanceName = "winAmountLabel");
    Ref<CustomizedPopup> collectButton();
    // Adds a button that closes the popup. The device's Back key closes it too. `callback` is called when the popup has
    // closed.
    Ref<CustomizedPopup> closeButton(Text instanceName = "closeButton", Function<void()> callback = nullptr);
    // Adds a button that closes the popup without dispatching its complete signal. `callback` receives that signal, and
    // can dispatch it later.
    Ref<CustomizedPopup> closeButtonWithoutPopupComplete(Text instanceName, Function<void(Ref<Signal<>>)> callback);
    // Calls `function` with the part of the popup that has this name and, if the function has two parameters, also with
    // `extraData`.
    Ref<CustomizedPopup> processRaraClip(Text instanceName, AnyFunction function, Value extraData = nullptr);

    // ---- Other settings ----
    // Adds a task that must be completed before the clip is created.
    Ref<CustomizedPopup> addLoadTask(Ref<ITask> task);
    Ref<CustomizedPopup> doNotDisposePakMedia();
    Ref<CustomizedPopup> beforeShowPopupCallback(Function<void()> callback);
    // Sets a function that is called when the clip of the popup has been prepared, just before it is shown.
    Ref<CustomizedPopup> postInit(Function<void(Ref<CustomizedPopup>)> callback);
    Ref<CustomizedPopup> onComplete(Function<void()> callback);
    // Ignores the photo, which can't be shown, and returns the popup.
    Ref<CustomizedPopup> profilePhoto(Value, Text) { return this; }

    PROPERTY Ref<List<Ref<InstanceInitData>>> initList() const { return _initList; }
    PROPERTY const Text& pakUrl() const { return _pakUrl; }
    PROPERTY const Text& fqdn() const { return _fqdn; }
    // A name that callers can give the popup for their own use.
    PROPERTY const Text& name() const { return _name; }
    PROPERTY_AS(name) void assignName(Text name) { _name = name; }
    Ref<CustomizedPopup> setName(Text name);

protected:
    void showImpl() override;
    void beforeShowPopup() override;
    void dispatchComplete() override;

private:
    Ref<CustomizedPopup> add(
        Text instanceName, Constant<InstanceInitType>& type, Value value = nullptr, Value value2 = nullptr);
    void build();
    Ref<Object> targetOf(const InstanceInitData& step) const;
    void apply(const InstanceInitData& step, const Ref<Object>& target);
    void closeThen(Function<void()> callback);
    void closeUnheard(Function<void(Ref<Signal<>>)> callback);
    void collect();
    bool payOut();

    const Text _pakUrl, _fqdn;
    Text _name;
    const Ref<List<Ref<InstanceInitData>>> _initList = make<List<Ref<InstanceInitData>>>();
    const Ref<List<Ref<ITask>>> _loadTasks = make<List<Ref<ITask>>>();
    double _winAmount = 0;
    bool _paysOut = false;
    Ref<SmartButton> _collectButton;
    Function<void()> _beforeShowPopupCallback;
    Function<void(Ref<CustomizedPopup>)> _postInit;
};
