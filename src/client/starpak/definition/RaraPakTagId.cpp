#include "starpak/definition/RaraPakTagId.h"

#include "starpak/definition/RecordLayouts.h"

// Makes the objects that records are read into.
struct Reader {
    const Class& (*clazz)() = nullptr;
    Ref<IRaraPakSerializationObject> (*make)() = nullptr;
    bool isMedia = false;
};
template <class T> static constexpr Reader readerOf{T::record,
    []() -> Ref<IRaraPakSerializationObject> { return make<T>(); }, std::is_base_of_v<IRaraPakMediaDefinition, T>};
constexpr Reader kNone;

struct Row {
    int id;
    const char* name;
    Reader reader;
    bool shared = false;
};

// In the order of the constants. The odd names belong to the error texts.
static constexpr Row kRows[] = {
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
    // The script engine puts its readers in here.
    {1001, "SvmClass", kNone},
    {1002, "SvmField", kNone},
    {1003, "SvmFunction", kNone},
    {1004, "VarChainExpression", kNone},
    {1005, "ConstructorElement", kNone},
    {1006, "VarElement", kNone},
    {1007, "GetElement", kNone},
    {1008, "InvocationElement", kNone},
    {1009, "BooleanExpression", kNone},
    {1010, "ComputationalExpression", kNone},
    {1011, "DoubleExpression", kNone},
    {1012, "NaNExpression", kNone},
    {1013, "IntegerExpression", kNone},
    {1014, "StringExpression", kNone},
    {1015, "AddCommand", kNone},
    {1016, "EvaluateExpressionCommand", kNone},
    {1017, "DeleteCommand", kNone},
    {1018, "ForLoopCommand", kNone},
    {1019, "SvmIfCommand", kNone},
    {1020, "SetCommand", kNone},
    {1021, "WhileLoopCommand", kNone},
    {1022, "ReturnCommand", kNone},
    {1023, "BreakCommand", kNone},
    {1024, "NullExpression", kNone},
    {1025, "ThisDirective", kNone},
    {1026, "GlobalDefinitionElement", kNone},
    {1027, "Tag_DynamicObjectExpression", kNone},
    {1028, "Tag_ArrayExpression", kNone},
    {1029, "Tag_TryCommand", kNone},
    {1030, "Tag_ForEachCommand", kNone},
    {1031, "Tag_BinaryExpression", kNone},
    {1037, "Tag_ConditionalExpression", kNone},
    {1039, "Tag_DefineFunctionCommand", kNone},
    {1040, "Tag_InnerFunctionExpression", kNone},
    {1041, "Tag_ThrowCommand", kNone},
    {1042, "Tag_SwitchCommand", kNone},
    {1043, "Tag_SwitchCase", kNone},
    {1044, "Tag_VarExpression", kNone},
    {1045, "Tag_InvocationExpression", kNone},
    {1046, "Tag_AssociationExpression", kNone},
    {1047, "Tag_InstantiationExpression", kNone},
    {1048, "Tag_UnaryExpression", kNone},
    {1049, "Tag_PostfixExpression", kNone},
    {1050, "Tag_DoWhileCommand", kNone},
    {1051, "Tag_ContinueCommand", kNone},
    {1052, "Tag_CastExpression", kNone},
    {1053, "Tag_VectorInitExpression", kNone},
    {1054, "Tag_StaticInitializer", kNone},
    {1055, "Tag_InstanceOfExpression", kNone},
    {1056, "Tag_ClassExpression", kNone},
    {1057, "Tag_SuperLookupExpression", kNone},
    {1058, "Tag_VarInitCommand", kNone},
    {1059, "Tag_SuperConstructorCommand", kNone},
    {1060, "Tag_SvmFunctionParameter", kNone},
    {1061, "Tag_AssignmentCommand", kNone},
    {1062, "Tag_AssociationExpressionString", kNone},
    {1063, "Tag_AssociationExpressionInteger", kNone},
};

static const Row& rowOf(const RaraPakTagId& tag) { return kRows[tag.ordinal()]; }

Ref<RaraPakTagId> RaraPakTagId::fromCode(int tagId)
{
    static const auto& byId = *[] {
        auto* all = new std::vector<RaraPakTagId*>(size_t(std::end(kRows)[-1].id) + 1);
        for (auto tag : constantsOf<RaraPakTagId>())
            (*all)[size_t(tag->id())] = tag.get();
        return all;
    }();
    return tagId >= 0 && size_t(tagId) < byId.size() ? byId[size_t(tagId)] : nullptr;
}

int RaraPakTagId::id() const { return rowOf(*this).id; }
Text RaraPakTagId::name() const { return rowOf(*this).name; }
bool RaraPakTagId::isMediaDefinition() const { return rowOf(*this).reader.isMedia; }

Ref<Class> RaraPakTagId::clazz() const
{
    auto record = rowOf(*this).reader.clazz;
    return record ? const_cast<Class*>(&record()) : nullptr;
}

Ref<IRaraPakSerializationObject> RaraPakTagId::singleton() const
{
    if (!_singleton && rowOf(*this).shared)
        _singleton = newReader();
    return _singleton;
}

Ref<IRaraPakSerializationObject> RaraPakTagId::newReader() const
{
    auto make = rowOf(*this).reader.make;
    if (!make)
        throw Error("Nothing can read a record of this kind");
    return make();
}
