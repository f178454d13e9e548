/*
 * Reads the settings of a wheel from an untyped map into a configuration object, and answers how
 * many slices a prize covers.
 */
#include "common/gui/prizewheel/PrizeWheelSpinConfiguration.h"

#include "common/tweens/EasingMethod.h"

Ref<PrizeWheelSpinConfiguration> PrizeWheelSpinConfiguration::fromDynamicObject(Ref<MapBase> config)
{
    auto configuration = make<PrizeWheelSpinConfiguration>();
    auto number = [&](const char* key) { return config->valueOf(key).toNumber(); };
    configuration->spinStartDuration = number("spinStartDuration");
    configuration->spinStartEasing = EasingMethod::from(config->valueOf("spinStartEasing").to<Text>());
    configuration->maxSpeed = number("maxSpeed");
    configuration->minimalSpinDuration = number("minimalSpinDuration");
    configuration->spinStopDuration = number("spinStopDuration");
    configuration->spinStopEasing = EasingMethod::from(config->valueOf("spinStopEasing").to<Text>());
    configuration->spinStopEaseParams = config->valueOf("spinStopEaseParams").to<Ref<Array>>();
    configuration->geometricalSlices = number("geometricalSlices");
    // An entry gives a prize more than one slice: with `leadingIndex` 3 and `slices` 2,
    // getSliceSize(3) returns 2.
    for (Value slice : valuesIn(config->valueOf("specialSlices"))) {
        auto special = slice.as<MapBase>();
        configuration->_specialSlices->set(
            special->valueOf("leadingIndex").toInt(), special->valueOf("slices").toInt());
    }
    // Without a name the result is null, and the wheel keeps its default, clockwise. A misspelt
    // name throws an error instead of turning the wheel the wrong way.
    if (auto direction = RotateDirection::from(config->valueOf("rotateDirection").to<Text>()))
        configuration->_rotateDirection = direction;
    return configuration;
}

int PrizeWheelSpinConfiguration::getSliceSize(int index) const
{
    // 0 stands for a prize without a special size, which covers one slice.
    int size = _specialSlices->get(index);
    return size == 0 ? 1 : size;
}
