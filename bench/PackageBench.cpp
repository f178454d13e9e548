#include "starpak/RaraPakLibrary.h"
#include "tools/starpak/PackageWriter.h"

#include <benchmark/benchmark.h>

#include <random>
#include <zlib.h>

// Compares reading a package with unpacking and copying the same number of bytes. Also adds and removes packages in a
// large library.

// Returns a package with 20 MB of pictures and 2,000 clips, similar to those of a slot machine. Of ten clips, seven
// have a single frame, two have five frames, and one moves its three children in forty frames.
static const Ref<Bytes>& largePackage()
{
    static auto& file = *new Ref([] {
        PackageWriter writer;
        std::mt19937 chance(7);
        for (int picture = 0; picture < 40; ++picture) {
            std::vector<uint8_t> bytes(500'000);
            for (auto& byte : bytes)
                byte = uint8_t(chance());
            writer.addBytes(make<Bytes>(std::move(bytes)));
            auto bitmap = make<BitmapDataDefinition>();
            bitmap->setLinkageName(Text("com.orvanta.fish.Picture") + picture);
            writer.add(bitmap);
        }
        for (int number = 0; number < 2000; ++number) {
            auto clip = make<ClipRecord>();
            clip->setLinkageName(Text("com.orvanta.fish.Clip") + number);
            int frames = number % 10 < 7 ? 1 : number % 10 < 9 ? 5 : 40;
            for (int frame = 0; frame < frames; ++frame) {
                if (frame % 10 == 0) {
                    auto label = make<RaraClipLabelName>();
                    label->label = Text("#Frame") + frame;
                    clip->timeline.push_back(label);
                }
                for (int depth = 0; depth < 3; ++depth) {
                    auto place = make<RaraClipPlaceObject>();
                    place->depth = depth;
                    if (frame == 0) {
                        place->objectDefinitionId = 1 + int(chance() % 80);
                        place->instanceName = Text("child") + depth;
                    }
                    place->matrix = Matrix{1, 0, 0, 1, double(frame), double(depth)};
                    clip->timeline.push_back(place);
                }
                clip->timeline.push_back(make<RaraClipShowFrame>());
            }
            writer.add(clip);
        }
        return writer.write();
    }());
    return file;
}

static void InflateAndCopy(benchmark::State& state)
{
    auto& file = largePackage()->data;
    std::vector<uint8_t> packed(compressBound(file.size()));
    uLongf packedSize = packed.size();
    compress(packed.data(), &packedSize, file.data(), file.size());
    for (auto _ : state) {
        std::vector<uint8_t> unpacked(file.size());
        uLongf size = unpacked.size();
        uncompress(unpacked.data(), &size, packed.data(), packedSize);
        std::vector<uint8_t> copy = unpacked;
        benchmark::DoNotOptimize(copy.data());
    }
    state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(file.size()));
}
BENCHMARK(InflateAndCopy)->Unit(benchmark::kMillisecond);

static void ReadPackage(benchmark::State& state)
{
    auto file = largePackage();
    for (auto _ : state)
        turn([&] {
            auto pak = RaraPak::readPak(file, PakReadLevel::Full);
            pak->setName("fish.starpak");
            pak->init();
            benchmark::DoNotOptimize(pak);
            // Freeing the package isn't measured. A large block makes malloc tidy up now instead of during the next
            // measurement.
            state.PauseTiming();
            pak = nullptr;
            Lives::freeUnheld();
            std::free(std::malloc(1 << 20));
            state.ResumeTiming();
        });
    state.SetBytesProcessed(int64_t(state.iterations()) * file->size());
}
BENCHMARK(ReadPackage)->Unit(benchmark::kMillisecond);

static Ref<RaraPak> packageWith(int names, int number)
{
    PackageWriter writer;
    for (int i = 0; i < names; ++i) {
        auto bitmap = make<BitmapDataDefinition>();
        bitmap->setLinkageName(Text("com.orvanta.Picture") + number + "_" + i);
        writer.add(bitmap);
    }
    auto pak = RaraPak::readPak(writer.write(), PakReadLevel::Full);
    pak->setName(Text("package") + number);
    pak->init();
    return pak;
}

// Registers a package and removes it again, while the library contains no or 200 other packages with 500 names each.
static void RegisterAndDrop(benchmark::State& state)
{
    RaraPakLibrary::init();
    for (int i = 0; i < state.range(0); ++i)
        RaraPakLibrary::registerLibrary(packageWith(500, i + 1));
    auto pak = packageWith(500, 0);
    for (auto _ : state) {
        RaraPakLibrary::registerLibrary(pak);
        benchmark::DoNotOptimize(RaraPakLibrary::hasLinkage("com.orvanta.Picture0_7"));
        RaraPakLibrary::unregisterLibrary("package0");
    }
    RaraPakLibrary::clearLibrary();
}
BENCHMARK(RegisterAndDrop)->Arg(0)->Arg(200)->Unit(benchmark::kMicrosecond);
