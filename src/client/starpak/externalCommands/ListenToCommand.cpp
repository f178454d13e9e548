/*
 * Connects a clip with a signal, an aspect, or one of its own buttons or text fields, and moves it
 * to a matching label when that source reports something. The command parses the frame label once,
 * and chooses the source each time it is invoked. A LabelListener, stored as a client property of
 * the clip, receives the callbacks. It refers to the clip weakly, so every callback first checks
 * that the clip still exists.
 */
#include "starpak/externalCommands/ListenToCommand.h"

#include "common/gui/SmartButton.h"
#include "common/utils/ScriptingUtils.h"
#include "starpak/ui/ITextField.h"
#include "starpak/utils/RaraClipSharedSignal.h"

// Connects one clip with the signal or part that a label names. The clip keeps this object, so it doesn't add another
// one when the frame is shown again. This object doesn't keep the clip, because the signal can exist much longer.
class LabelListener : public Object {
public:
    LabelListener(Ref<RaraClip> clip, Text name) : _clip(clip), _name(std::move(name)) {}

    void onSignal(Value source)
    {
        // Nothing disconnects the listener when the clip goes away. The first signal after that
        // finds the weak reference empty, and the listener then removes itself.
        if (auto clip = _clip.get())
            play(*clip, "$_sourceClip", source, "#OnSignal_");
        else
            RaraClipSharedSignal::getSignal(_name)->remove(this, &LabelListener::onSignal);
    }
    void onAspect(Value joinPoint)
    {
        if (auto clip = _clip.get())
            play(*clip, "$AspectJoinPoint", joinPoint, "#OnAspect_");
        else
            ScriptingUtils::unregisterAspect(_name, {this, &LabelListener::onAspect});
    }
    void onClicked()
    {
        if (auto clip = _clip.get())
            clip->gotoAndPlayIfExists(_name + "_Clicked");
    }

    void listenTo(Ref<ITextField> field)
    {
        _field = field;
        field->changed()->add(this, &LabelListener::onTextChanged);
    }

    // The references to the clip and the field are weak and the name is plain text, so there is
    // nothing to report here.
    void visitReferences(ReferenceVisitor&) override {}

private:
    void play(RaraClip& clip, const char* property, const Value& value, const char* label) const
    {
        // The property is set before the jump, so that it already has the new value when the clip
        // reaches the label.
        clip.putClientProperty(property, value);
        clip.gotoAndPlayIfExists(label + _name);
    }
    void onTextChanged()
    {
        // The field can disappear before the clip does, so both weak references are checked. The
        // labels are built from the field's own name.
        auto clip = _clip.get();
        auto field = _field.get();
        if (clip && field)
            clip->gotoAndStopIfExists(field->name() + "_" + field->text(), field->name() + "_OtherText");
    }

    Weak<RaraClip> _clip;
    Text _name;
    Weak<ITextField> _field;
};

ListenToCommand::ListenToCommand(Text label) : _label(label)
{
    LabelPieces words(label);
    // Word 0 is the command itself. In "@listen_to signal bigWin always", word 1 sets the kind,
    // word 2 is the name and word 3 makes it permanent. In "@listen_to close always", word 1 is
    // already the name, so "always" is expected as word 2.
    int next = 1;
    if (words[next] == "signal" || words[next] == "aspect")
        _kind = words[next++] == "signal" ? SIGNAL : ASPECT;
    _name = words[next++];
    _once = words[next] != "always";
}

void ListenToCommand::invokeImpl(Ref<RaraClip> clip)
{
    // The key contains the whole label, so "@listen_to signal bigWin" and "@listen_to aspect
    // bigWin" on the same clip have separate listeners. When the same label is invoked again, its
    // listener is reused.
    Text key = "ListenToCommand." + _label;
    auto listener = clip->getClientProperty(key).as<LabelListener>();
    if (!listener)
        clip->putClientProperty(key, listener = make<LabelListener>(clip, _name));

    auto listen = [this](auto signal, auto callback) { _once ? signal->addOnce(callback) : signal->add(callback); };
    if (_kind == SIGNAL)
        return listen(
            RaraClipSharedSignal::getSignal(_name), Function<void(Value)>(listener, &LabelListener::onSignal));
    if (_kind == ASPECT)
        return listen(
            ScriptingUtils::getAspectSignal(_name), Function<void(Value)>(listener, &LabelListener::onAspect));

    auto component = clip->fish(_name);
    // A text field is tried first, then a button that is ready. If the name leads to neither,
    // nothing is connected.
    if (auto field = as<ITextField>(component))
        listener->listenTo(field);
    else if (auto button = as<RaraClip>(component); button && SmartButton::isSmartButtonReady(button))
        listen(SmartButton::fromClip(button)->clicked(), Function<void()>(listener, &LabelListener::onClicked));
}
