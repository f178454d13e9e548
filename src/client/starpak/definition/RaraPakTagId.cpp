/*
 * Connects each kind of record with its id in package files, its name for messages and the class
 * that reads it. The facts stand in one constant table, whose rows are found by the ordinal of the
 * enum constant, while fromCode() goes the other way, from an id to the constant, through an index
 * that is built on first use. RaraPakInputStream::readStreamer() calls fromCode() first and then
 * asks the result for an object, either the shared one from singleton() or a fresh one from
 * newReader(). A new kind needs a constant in the header and a row at the same place in the table,
 * or the kinds after it get the wrong data.
 */
#include "starpak/definition/RaraPakTagId.h"

#include "starpak/definition/RecordLayouts.h"
#include "starpak/definition/starscript/ScriptLayouts.h"

// Creates the object into which a record is read.
struct Reader {
    // Returns the class description of the record. It is null for kinds that have no reader, and
    // clazz() passes this on as null.
    const Class& (*clazz)() = nullptr;
    // Creates an empty object, which the caller must fill with readFromStream(). Null means that
    // such records can't be read.
    Ref<IRaraPakSerializationObject> (*make)() = nullptr;
    // Whether readStreamer() enters the finished record into the stream's definitions by id.
    bool isMedia = false;
};
// Fills in all three fields from the type alone, so a row only has to name its class. The lambda
// captures nothing and can therefore become a plain function pointer, which a constexpr table can
// hold. Its return type is spelled out because the pointer needs the common interface, not Ref<T>.
// The last field follows from the base class: it becomes true for every T that derives from
// IRaraPakMediaDefinition.
template <class T> static constexpr Reader readerOf{T::record,
    []() -> Ref<IRaraPakSerializationObject> { return make<T>(); }, std::is_base_of_v<IRaraPakMediaDefinition, T>};
// For kinds that have an id and a name but no class to read them, such as 25, 34 and 37. They
// differ from unknown ids: fromCode() finds them, so a package that contains one fails in
// newReader() instead of having the record skipped.
constexpr Reader kNone;

struct TagRow {
    // The number in the package file. It must be unique, since fromCode() keeps one constant per
    // id, and it must not equal POOL_REFERENCE, which readStreamer() handles before it looks for a
    // kind.
    int id;
    const char* name;
    Reader reader;
    // If set, singleton() hands out the same object for each record of this kind. Code that reads
    // with useSingleton must take what it needs from the object before it reads the next record.
    // It is left out, and so false, wherever records have to live on side by side.
    bool shared = false;
};

// In the same order as the constants. Some names look odd, but error messages contain them.
static constexpr TagRow kRows[] = {
    {0, "BinaryDataDefinition", readerOf<BinaryDataDefinition>},
    {1, "BitmapDataDefinition", readerOf<BitmapDataDefinition>},
    {2, "CallFunctionCommand", readerOf<CallFunctionCommand>},
    {3, "CodeBlockFunction", readerOf<CodeBlockFunction>},
    {4, "ConfigureEmitterCommand", readerOf<ConfigureEmitterCommand>},
    {5, "CreateEmitterCommand", readerOf<CreateEmitterCommand>},
    {6, "Cropper", readerOf<Cropper>},
    {7, "DispatchEventCommand", readerOf<DispatchEventCommand>},
    {8, "DynamicTextDefinition", readerOf<DynamicTextDefinition>},
    {9, "FontDefinition", readerOf<FontDefinition>},
    {10, "GotoFrameCommand", readerOf<GotoFrameCommand>},
    {11, "IfCommand", readerOf<IfCommand>},
    {12, "IfCommandCondition", readerOf<IfCommandCondition>},
    {13, "AnimatedBitmapDefinition", readerOf<AnimatedBitmapDefinition>},
    {14, "ImagePlacement", readerOf<ImagePlacement>},
    {15, "ImageSpriteDefinition", readerOf<ImageSpriteDefinition>},
    {16, "LogCommand", readerOf<LogCommand>},
    {17, "LogVarCommand", readerOf<LogVarCommand>},
    {18, "PauseEmitterCommand", readerOf<PauseEmitterCommand>},
    {19, "PlayCommand", readerOf<PlayCommand>},
    {20, "PlaySoundCommand", readerOf<PlaySoundCommand>},
    {21, "RectangleDefinition", readerOf<RectangleDefinition>},
    {22, "ResumeEmitterCommand", readerOf<ResumeEmitterCommand>},
    {23, "SetVariableCommand", readerOf<SetVariableCommand>},
    {24, "SimpleButtonDefinition", readerOf<SimpleButtonDefinition>},
    {25, "OrvixCommand", kNone},
    {26, "OrvixTextFieldDefinition", readerOf<OrvixTextFieldDefinition>},
    {27, "SoundDefinition", readerOf<RaraPakSoundDefinition>},
    {28, "RaraClipDefinition", readerOf<RaraClipDefinition>},
    {29, "RaraClipLabelName", readerOf<RaraClipLabelName>, true},
    {30, "RaraClipPlaceObject", readerOf<RaraClipPlaceObject>, true},
    {31, "RaraClipRemoveObject", readerOf<RaraClipRemoveObject>, true},
    {32, "RaraClipShowFrame", readerOf<RaraClipShowFrame>, true},
    {33, "RaraClipFrameCommand", readerOf<RaraClipFrameCommand>, true},
    {34, "RaraPak", kNone},
    {35, "StaticTextDefinition", readerOf<StaticTextDefinition>},
    {36, "TextureAtlasData", readerOf<TextureAtlasData>},
    {37, "RaraClipFrameFunction", kNone},
    {38, "RaraClipSharedSignalDispatchCommand", readerOf<RaraClipSharedSignalDispatchCommand>},
    {39, "TraceCommand", readerOf<TraceCommand>},
    {40, "TextureAtlasDefinition", readerOf<TextureAtlasDefinition>},
    {41, "OrvixGetterFunction", readerOf<OrvixGetterFunction>},
    {42, "VectorShapeBitmapDefinition", readerOf<VectorShapeBitmapDefinition>},
    {43, "StartEmitterCommand", readerOf<StartEmitterCommand>},
    {44, "StopEmitterCommand", readerOf<StopEmitterCommand>},
    {45, "StopCommand", readerOf<StopCommand>},
    {46, "PakInformation", readerOf<PakInformation>},
    {47, "DisposeTextureAtlasCommand", readerOf<DisposeTextureAtlasCommand>},
    {48, "UploadTextureAtlasCommand", readerOf<UploadTextureAtlasCommand>},
    {49, "PixelColor", readerOf<PixelColor>},
    {50, "RunScriptCommand", readerOf<RunScriptCommand>},
    {51, "TimelineSleepCommand", readerOf<TimelineSleepCommand>},
    {52, "Tag_AddEventListenerCommand", readerOf<AddEventListenerCommand>},
    {53, "Tag_RemoveEventListenerCommand", readerOf<RemoveEventListenerCommand>},
    {54, "Tag_StopSoundCommand", readerOf<StopSoundCommand>},
    {55, "Tag_TerminateCodeBlockCommand", readerOf<TerminateCodeBlockCommand>},
    {56, "Tag_InitVariableCommand", readerOf<InitVariableCommand>},
    {60, "Tag_SoundPlaybackData", readerOf<SoundPlaybackData>},
    {61, "Tag_PlaybackSequenceCommand", readerOf<PlaybackSequenceCommand>},
    {62, "Tag_NoOpCommand", readerOf<NoOpCommand>},
    {63, "Tag_RunNativeFunctionCommand", readerOf<RunNativeFunctionCommand>},
    {64, "Tag_LocalizedStrings", readerOf<LocalizedStrings>},
    {65, "Tag_ExternalRaraClip", readerOf<ExternalRaraClipDefinition>},
    {66, "Tag_ExternalOrvixTextFieldDefinition", readerOf<ExternalOrvixTextFieldDefinition>},
    {67, "Tag_MarqueeElement", readerOf<MarqueeElementDefinition>},
    {68, "Tag_InitSmartButtonCommand", readerOf<InitSmartButtonCommand>},
    {69, "Tag_EmbeddedRaraPak", readerOf<EmbeddedRaraPakDefinition>},
    {71, "Tag_RaraGlowFilter", readerOf<RaraGlowFilter>},
    {72, "Tag_RaraDropShadowFilter", readerOf<RaraDropShadowFilter>},
    {73, "Tag_ManagedAtlas", readerOf<ManagedAtlas>},
    {74, "Tag_VibrationCommand", readerOf<VibrationCommand>},
    {75, "Tag_SoundPackageDefinition", readerOf<SoundPackageDefinition>},
    {76, "Tag_SoundDefinition2", readerOf<RaraPakSoundDefinition2>},
    {77, "Tag_ImageClipDefinition", readerOf<ImageClipDefinition>},
    {78, "Tag_SwitchingImage", readerOf<AtlasDividedImageDefinition>},
    {1001, "SvmClass", readerOf<SvmClass>},
    {1002, "SvmField", readerOf<SvmField>},
    {1003, "SvmFunction", readerOf<SvmFunction>},
    {1004, "VarChainExpression", readerOf<VarChainExpression>},
    {1005, "ConstructorElement", readerOf<ConstructorElement>},
    {1006, "VarElement", readerOf<VarElement>},
    {1007, "GetElement", readerOf<AssociativeGetElement>},
    {1008, "InvocationElement", readerOf<FunctionInvocationElement>},
    {1009, "BooleanExpression", readerOf<BooleanExpression>},
    {1010, "ComputationalExpression", readerOf<ComputationalExpression>},
    {1011, "DoubleExpression", readerOf<DoubleExpression>},
    {1012, "NaNExpression", readerOf<NaNExpression>},
    {1013, "IntegerExpression", readerOf<IntegerExpression>},
    {1014, "StringExpression", readerOf<StringExpression>},
    {1015, "AddCommand", readerOf<AddCommand>},
    {1016, "EvaluateExpressionCommand", readerOf<EvaluateExpressionCommand>},
    {1017, "DeleteCommand", readerOf<DeleteCommand>},
    {1018, "ForLoopCommand", readerOf<ForLoopCommand>},
    {1019, "SvmIfCommand", readerOf<SvmIfCommand>},
    {1020, "SetCommand", readerOf<SetCommand>},
    {1021, "WhileLoopCommand", readerOf<WhileLoopCommand>},
    {1022, "ReturnCommand", readerOf<ReturnCommand>},
    {1023, "BreakCommand", readerOf<BreakCommand>},
    {1024, "NullExpression", readerOf<NullExpression>},
    {1025, "ThisDirective", readerOf<ThisDirectiveElement>},
    {1026, "GlobalDefinitionElement", readerOf<GlobalDefinitionElement>},
    {1027, "Tag_DynamicObjectExpression", readerOf<DynamicObjectExpression>},
    {1028, "Tag_ArrayExpression", readerOf<ArrayExpression>},
    {1029, "Tag_TryCommand", readerOf<TryCommand>},
    {1030, "Tag_ForEachCommand", readerOf<ForEachCommand>},
    {1031, "Tag_BinaryExpression", readerOf<BinaryExpression>},
    {1037, "Tag_ConditionalExpression", readerOf<ConditionalExpression>},
    {1039, "Tag_DefineFunctionCommand", readerOf<DefineFunctionCommand>},
    {1040, "Tag_InnerFunctionExpression", readerOf<InnerFunctionExpression>},
    {1041, "Tag_ThrowCommand", readerOf<ThrowCommand>},
    {1042, "Tag_SwitchCommand", readerOf<SvmSwitchCommand>},
    {1043, "Tag_SwitchCase", readerOf<SvmSwitchCase>},
    {1044, "Tag_VarExpression", readerOf<VarExpression>},
    {1045, "Tag_InvocationExpression", readerOf<InvocationExpression>},
    {1046, "Tag_AssociationExpression", readerOf<AssociationExpression>},
    {1047, "Tag_InstantiationExpression", readerOf<InstantiationExpression>},
    {1048, "Tag_UnaryExpression", readerOf<UnaryExpression>},
    {1049, "Tag_PostfixExpression", readerOf<PostfixExpression>},
    {1050, "Tag_DoWhileCommand", readerOf<DoWhileCommand>},
    {1051, "Tag_ContinueCommand", readerOf<ContinueCommand>},
    {1052, "Tag_CastExpression", readerOf<CastExpression>},
    {1053, "Tag_VectorInitExpression", readerOf<VectorInitExpression>},
    {1054, "Tag_StaticInitializer", readerOf<StaticInitializer>},
    {1055, "Tag_InstanceOfExpression", readerOf<InstanceOfExpression>},
    {1056, "Tag_ClassExpression", readerOf<ClassExpression>},
    {1057, "Tag_SuperLookupExpression", readerOf<SuperLookupExpression>},
    {1058, "Tag_VarInitCommand", readerOf<VarInitCommand>},
    {1059, "Tag_SuperConstructorCommand", readerOf<SuperConstructorCommand>},
    {1060, "Tag_SvmFunctionParameter", readerOf<SvmFunctionParameter>},
    {1061, "Tag_AssignmentCommand", readerOf<AssignmentCommand>},
    {1062, "Tag_AssociationExpressionString", readerOf<AssociationExpressionString>},
    {1063, "Tag_AssociationExpressionInteger", readerOf<AssociationExpressionInteger>},
};

// The ordinal is the index of the row, not the id. They agree up to 56, but the ids then have
// gaps: id 60 has the ordinal 57, and id 1001 has 75. There is no range check, so each constant
// needs its row.
static const TagRow& rowOf(const RaraPakTagId& tag) { return kRows[tag.ordinal()]; }

Ref<RaraPakTagId> RaraPakTagId::fromCode(int tagId)
{
    // Built once, by the first call, which needs the enum constants to exist already. The list is
    // never deleted, so it remains usable even while static objects are destroyed at exit.
    static const auto& byId = *[] {
        // The size comes from the last row, which must therefore have the highest id: 1063 gives
        // 1064 places. A higher id further up would be written past the end. Places without a
        // kind, such as 57 to 59, stay null.
        auto* all = new std::vector<RaraPakTagId*>(size_t(std::end(kRows)[-1].id) + 1);
        for (auto tag : constantsOf<RaraPakTagId>())
            (*all)[size_t(tag->id())] = tag.get();
        return all;
    }();
    // The test for a negative id must come before the cast, which would turn -1 into a huge
    // number. The result is null for -1, for 1064 and for a gap such as 57, and readStreamer()
    // then skips the record.
    return tagId >= 0 && size_t(tagId) < byId.size() ? byId[size_t(tagId)] : nullptr;
}

int RaraPakTagId::id() const { return rowOf(*this).id; }
Text RaraPakTagId::name() const { return rowOf(*this).name; }
bool RaraPakTagId::isMediaDefinition() const { return rowOf(*this).reader.isMedia; }

Ref<Class> RaraPakTagId::clazz() const
{
    auto record = rowOf(*this).reader.clazz;
    // The class description is constant, but Ref<Class> needs a pointer that isn't, hence the
    // cast. Callers must not change the class through it.
    return record ? const_cast<Class*>(&record()) : nullptr;
}

Ref<IRaraPakSerializationObject> RaraPakTagId::singleton() const
{
    // Creates the object at the first request and keeps it in the constant itself, so all streams
    // share it. The member is mutable because this method is const.
    if (!_singleton && rowOf(*this).shared)
        _singleton = newReader();
    // Still null for kinds that aren't shared. readStreamer() takes this as the sign to call
    // newReader().
    return _singleton;
}

Ref<IRaraPakSerializationObject> RaraPakTagId::newReader() const
{
    auto make = rowOf(*this).reader.make;
    // The message can leave out the kind, because readStreamer() catches the error and adds the id
    // and the name.
    if (!make)
        throw Error("Records of this type can't be read");
    // Calls the function pointer from the table, since the local variable hides the make()
    // template here. Each call gives a separate object.
    return make();
}
