/*
 * Assigns values to variables, map entries and properties that are reached by a path from a clip.
 * Labels are turned into commands whose value is wrapped in "evaluate(...)", so they take the same
 * way through computeValue as stored commands. The value is computed first, and the kind of object
 * that owns the last path member then decides how it is stored. Commands made from labels report
 * errors instead of throwing them.
 */
#include "starpak/definition/starclip/commands/SetVariableCommand.h"

#include "common/CommonSignals.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/NumberUtils.h"
#include "platform/log/Log.h"
#include "starpak/definition/starclip/commands/FunctionCommands.h"
#include "starpak/utils/ObjectPaths.h"

static constinit Log logger(SetVariableCommand::record);

static Ref<SetVariableCommand> failSafeCommand(Ref<List<Text>> path, Text value)
{
    auto command = make<SetVariableCommand>();
    command->path = path;
    command->value = value;
    command->failSafe = true;
    return command;
}

Ref<OrvixCommand> SetVariableCommand::fromSetDirective(Text text)
{
    int blank = text.indexOf(" ");
    // The search starts at the blank, so an equals sign in the first word doesn't count. "word a.b
    // = 5" gives the path "a", "b" and the value "evaluate(5)".
    int equals = blank < 0 ? -1 : text.indexOf("=", blank);
    if (equals < 0)
        return make<NoOpCommand>();
    Text path = text.substring(blank, equals).trim().replaceAll(" ", "");
    return failSafeCommand(make<List<Text>>(path.split(".")), "evaluate(" + text.substring(equals + 1).trim() + ")");
}

Ref<OrvixCommand> SetVariableCommand::fromSetClipNameDirective(Text label)
{
    // The clip is stored in the PakMap() under the text after the equals sign, or under the whole
    // label if there is none.
    Text name = label.substring(label.indexOf("=") + 1);
    return failSafeCommand(make<List<Text>>(std::vector<Text>{"PakMap()", name}), "evaluate(this)");
}

void SetVariableCommand::invoke(Ref<RaraClip> clip)
{
    if (!failSafe)
        return set(clip);
    // The error is dispatched and not passed on, so the commands after this one can still run.
    try {
        set(clip);
    } catch (const std::exception& error) {
        CommonSignals::notifyError->dispatch(Error::from(error).stackText());
    }
}

void SetVariableCommand::set(Ref<RaraClip> clip) const
{
    auto place = ObjectPaths::fetchObjectByPathArray(clip, path);
    Value target = place->reached();
    Text key = place->lastPathMember();
    // The value is computed even if the target turns out to be null, because the message below
    // shows it.
    Value result = computeValue(clip);
    // A null target is reported without an exception, also for commands that aren't fail-safe.
    if (target.isNull()) {
        Text text = "Could not set " + CollectionUtils::join(path, ".") + " with " + result + " - target is null \n"
            + currentStackText();
        logger.debug("{0}", text);
        CommonSignals::notifyError->dispatch(text);
    } else if (auto map = target.as<MapBase>()) {
        // Maps are tested before reflected properties, so a key that is also the name of a
        // property of the map still becomes an entry.
        map->setValueOf(key, result);
    } else if (auto map = target.as<HashMap>()) {
        map->put(key, result);
    } else if (auto object = target.toObject(); object->hasReflectedProperty(key)) {
        object->setReflectedProperty(key, result);
    } else {
        // A clip gets a client property only if it has no reflected property with this name.
        target.to<Ref<RaraClip>>()->putClientProperty(key, result);
    }
}

Value SetVariableCommand::computeValue(Ref<RaraClip> clip) const
{
    if (!value.isText())
        return value;
    // Placeholders are expanded before the text is checked for "evaluate(", so they can supply
    // part or all of the expression.
    Value expanded = ObjectPaths::computeVelocityIfPossible(clip, value);
    Text text = expanded.isNull() ? "" : expanded.toText().trim();
    // Plain text stays text: "5" gives the text "5", while "evaluate(5)" gives the number 5.
    if (!text.startsWith("evaluate(") || !text.endsWith(")"))
        return text;
    // Cutting at the first opening and the last closing parenthesis keeps inner ones:
    // "evaluate(PakMap().level)" gives "PakMap().level".
    return evaluate(clip, text.substring(text.indexOf("(") + 1, text.lastIndexOf(")")).trim());
}

Value SetVariableCommand::evaluate(Ref<RaraClip> clip, Text expression)
{
    // Literals are tried before paths, so a member named "true" can't be read by that name alone.
    if (NumberUtils::isNumber(expression))
        return leadingNumber(expression.view());
    if (expression == "true" || expression == "false")
        return expression == "true";
    // The length check keeps a single quotation mark from counting as both the opening and the
    // closing one.
    if (expression.length() > 1 && expression.startsWith("\"") && expression.endsWith("\""))
        return expression.substring(1, expression.length() - 1);
    return ObjectPaths::fetchObjectByPath(clip, expression)->fetchLastMember();
}

void SetVariableCommand::destroy()
{
    path = nullptr;
    value = nullptr;
}

void InitVariableCommand::invoke(Ref<RaraClip> clip)
{
    // An existing value is kept, so a clip that shows this frame again doesn't lose changes made
    // since. The value isn't even computed in that case.
    if (!clip->containsClientProperty(variable))
        clip->putClientProperty(variable, ObjectPaths::computeVelocityIfPossible(clip, value));
}
