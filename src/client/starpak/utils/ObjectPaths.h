#pragma once

#include "starpak/ui/RaraClip.h"

// What an artist's dotted path leads to from a clip: "this", "coin.icon", "@Root.fishDown(rewards)", "PakMap().bigWin".
// All members but the last are followed at once. The last is read with fetchLastMember(), or assigned by whoever has
// `reached()` and `lastPathMember()`. The error of a path that leads nowhere names the member and the clip.
class ObjectPaths : public Object {
    CLASS()
public:
    static Ref<ObjectPaths> fetchObjectByPath(Ref<RaraClip> clip, Text path);
    static Ref<ObjectPaths> fetchObjectByPathArray(Ref<RaraClip> clip, Ref<List<Text>> members);
    // The value at the path of a "${path}"; any other value as it is.
    static Value computeVelocityIfPossible(Ref<RaraClip> clip, Value value);

    // Null for a name that the object does not have.
    static Value getMember(Value object, Text memberName, Value source);
    // "child(coin)" is the function "child".
    static bool isFunction(Text member, Text functionName);
    static Text extractValueBetweenBrackets(Text member);
    static bool isComputeString(Text text);

    ObjectPaths(Value object, Ref<List<Text>> callerPath, Value source);

    // What all members but the last one lead to.
    PROPERTY_AS(object) Value reached() const { return _object; }
    PROPERTY Ref<RaraClip> raraClip() const { return _object.to<Ref<RaraClip>>(); }
    PROPERTY Ref<List<Text>> callerPath() const { return _callerPath; }
    PROPERTY Text lastPathMember() const { return _callerPath->last(); }
    // Of an empty path, the object itself.
    Value fetchLastMember();

private:
    Value _object;
    Ref<List<Text>> _callerPath;
    Value _source;
};
