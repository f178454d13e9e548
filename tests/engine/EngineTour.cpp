// An introduction to the engine, which runs here without a game. The program shows a clip, asks a server for the
// player's name, and has a script write the name on the clip. EngineTourTest.cpp runs it.
//
//     EngineTour PACKAGE PICTURE     loads the package, and saves a picture of the screen

#include "Brand.h"
#include "GameProperties.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/HostVarsManager.h"
#include "gpu/GpuInitTask.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/application/sdl/SdlApplication.h"
#include "platform/clock/Timers.h"
#include "platform/clock/system/SystemClock.h"
#include "platform/display/Bitmap.h"
#include "platform/display/sdl/SdlWindow.h"
#include "platform/files/File.h"
#include "platform/http/manual/ManualHttp.h"
#include "platform/loop/Loop.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/loaders/RaraPakBytesLoadTask_CachedBytes.h"

Class::List engineClasses();

// Tells the engine where a package comes from. Here it is a file, and needs no download.
class PackageFile : public Object, public virtual IRaraPakAvailabilityHelper {
    CLASS()
public:
    explicit PackageFile(Text path) : _path(std::move(path)) {}

    Ref<ITask> createMediaDownloadToDiskTask(Text, Text) override { return make<NoOpTask>(); }
    Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text) override
    {
        return make<RaraPakBytesLoadTask_CachedBytes>(make<File>(_path)->read());
    }

private:
    Text _path;
};

class Tour : public Object {
    CLASS()
public:
    Tour(Text package, Text picture) : _package(std::move(package)), _picture(std::move(picture)) {}

    // Everything that takes time is a task. A sequence runs tasks one after the other.
    void start()
    {
        Http::install(_http);
        auto steps = make<TaskSequence>();
        steps->appendTask(make<GpuInitTask>(Window::the().nativeStage()));
        steps->appendTask(make<RaraPakAvailabilityTask>(_package, AvailabilityLevel::GPU, make<PackageFile>(_package)));
        steps->appendMethod({this, &Tour::showSign});
        steps->appendMethod({this, &Tour::askForName});
        steps->getErrorSignal()->add([] { Loop::the().quit(1); });
        steps->execute();
    }

private:
    // Art is found by the name under which the artist has exported it.
    void showSign()
    {
        auto stage = Window::the().stage();
        _sign = RaraPakLibrary::createRaraClip("com.orvanta.tour.Sign");
        _sign->setX(stage->stageWidth() / 2);
        _sign->setY(stage->stageHeight() / 2);
        stage->addChild(_sign);
    }

    // The server's answer is converted to the type of the callback's parameter.
    void askForName()
    {
        make<OrvixRPC>("playerFacade", "getName", nullptr, OrvixRPC::Callback{this, &Tour::greet})
            ->onFailure([] { Loop::the().quit(1); })
            ->call();
        // There is no server here, so the program returns an answer itself.
        _http->last()->reply(R"({"success": true, "data": {"$": "String", "value": "Mia"}})");
    }

    // Scripts and the program use each other's classes by name.
    void greet(Text name)
    {
        auto greeter = RaraUtils::createInstance("com.orvanta.tour.Greeter");
        greeter->callReflected("greet", std::vector<Value>{_sign, name});
        std::puts(as<ITextField>(_sign->fishSmartTextField("greeting"))->text().chars());
        make<File>(_picture)->write(Window::the().picture()->toPng());
        Loop::the().quit();
    }

    const Text _package, _picture;
    const Ref<ManualHttp> _http = make<ManualHttp>();
    Ref<RaraClip> _sign;
};

int main(int, char** arguments)
{
    Class::know(engineClasses());

    // The program reaches the device through services. This window needs no screen.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Clock::install(make<SystemClock>());
    Timers::install(make<Timers>());
    Loop::install(make<Loop>());
    Window::install(make<SdlWindow>("Tour", 640, 360));
    Application::install(make<SdlApplication>("com.orvanta.tour"));

    // Prepare the launch configuration, the fonts, and the types of the server's answers.
    HostVarsManager::init(make<Record>(std::initializer_list<Record::Entry>{
        {"environment", "production"}, {"platform", "ANDROID"}, {"orvixRPC_address", "https://game.example/"}}));
    Brand::init(Brand::Orvanta);
    GameProperties::init();
    GpuFonts::putFont("DejaVu Sans Bold", nullptr, 0);
    OrvixRPCObjectRepository::registerDTO(DynamicString::record().ref(), "String");

    // The platform calls the program again and again, for example for each frame. Each call is a turn. At its end,
    // unused objects are freed.
    auto tour = make<Tour>(arguments[1], arguments[2]);
    turn([&] { tour->start(); });
    Loop::the().run();
    std::fflush(nullptr);
    std::_Exit(Loop::the().exitCode());
}

#include "tests/engine/EngineTour.classes.h"
