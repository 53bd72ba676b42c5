// How long the main window takes to open, to refresh and to select something, with many encrypted objects of one kind
// or of both.
#include "gui/system/InterfaceLanguage.h"
#include "mainwindow/window/Navigator.h"
#include "mainwindow/window/service/PeriodicRefresh.h"
#include "mainwindow/window/settings/WindowSettings.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/RedButtonMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "tests/support/ScriptedService.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QSplashScreen>
#include <atomic>
#include <cstdio>

namespace {

constexpr int rounds = 20;

CPCryptoObjectInfo object(uint8_t kind, uint32_t id)
{
    CPCryptoObjectInfo info;
    info.kind = kind;
    info.object_id = id;
    info.state = ObjectFullInfo::Closed;
    info.location = L"C:\\data\\" + std::to_wstring(id) + L".ovk";
    info.data_size = 1 << 30;
    info.algorithm_name = L"AES";
    return info;
}

// As many containers and disks as it is told.
class ServiceOfMany {
public:
    ServiceOfMany() : m_service(L"tovex", [this](CPServerConnectionPipe& pipe, const NetPacket& request) { return answer(pipe, request); }) {}

    std::atomic<uint32_t> containers = 0, disks = 0;

private:
    template <class Request> static CPMCryptoObjectListReply page(const NetPacket& packet, uint8_t kind, uint32_t total)
    {
        Request request;
        request.read_packet(packet);
        CPMCryptoObjectListReply reply;
        reply.total = total;
        for (uint32_t i = request.start; i < std::min(request.start + request.count, total); ++i)
            reply.items.push_back(object(kind, i + 1));
        return reply;
    }

    template <class Request> static CPMCryptoObjectInfoReply description(const NetPacket& packet, uint8_t kind)
    {
        Request request;
        request.read_packet(packet);
        CPMCryptoObjectInfoReply reply;
        reply.info = object(kind, request.object_id);
        return reply;
    }

    bool answer(CPServerConnectionPipe& pipe, const NetPacket& request) const
    {
        CPType type = MessageType::None;
        CPMessage::peek_type(request, type);
        CPMPermissionsReply permissions;
        permissions.permissions = 15;
        switch (type) {
        case MessageType::PermissionsReq: return ScriptedService::send(pipe, permissions);
        case MessageType::RBGetConfigReq: return ScriptedService::send(pipe, CPMRBGetConfigReply());
        case MessageType::ControlModeInfoReq: return ScriptedService::send(pipe, CPMControlModeInfoReply());
        case MessageType::ContainerListReq:
            return ScriptedService::send(pipe, page<CPMContainerListReq>(request, ObjectFullInfo::Container, containers));
        case MessageType::DiskListReq:
            return ScriptedService::send(pipe, page<CPMDiskListReq>(request, ObjectFullInfo::Disk, disks));
        case MessageType::ContainerInfoReq:
            return ScriptedService::send(pipe, description<CPMContainerInfoReq>(request, ObjectFullInfo::Container));
        case MessageType::DiskInfoReq: return ScriptedService::send(pipe, description<CPMDiskInfoReq>(request, ObjectFullInfo::Disk));
        default: return ScriptedService::send(pipe, CPMSuccessReply());
        }
    }

    ScriptedService m_service;
};

void measure(ServiceOfMany& service, uint32_t containers, uint32_t disks)
{
    service.containers = containers;
    service.disks = disks;
    InterfaceLanguage language(navigator_texts);
    WindowSettings settings;
    QSplashScreen splash;
    QElapsedTimer clock;
    clock.start();
    Navigator window(language, settings, splash);
    if (window.connectToService() != Error::Success)
        throw std::runtime_error("the main window does not connect");
    window.slotStart(false);
    window.showObjectList();
    QCoreApplication::processEvents();
    const qint64 opening = clock.elapsed();
    const QList<ObjectWidget*> tiles = window.findChildren<ObjectWidget*>();
    if (uint32_t(tiles.size()) != containers + disks)
        throw std::runtime_error("not all objects are shown");

    clock.start();
    for (int i = 0; i < rounds; ++i)
        window.findChild<PeriodicRefresh*>()->slotUpdateInformation();
    const double refreshing = double(clock.nsecsElapsed()) / 1e6 / rounds;
    clock.start();
    for (int i = 0; i < rounds; ++i) {
        tiles[(i + 1) * 7 % tiles.size()]->selectObject();
        QCoreApplication::processEvents();
    }
    const double selecting = double(clock.nsecsElapsed()) / 1e6 / rounds;
    std::printf("%u containers and %u disks: opening %lld ms, refreshing %.1f ms, selecting %.1f ms\n", containers, disks,
                opening, refreshing, selecting);
    std::fflush(stdout);
}

}

int main(int argument_count, char** arguments)
{
    QApplication application(argument_count, arguments);
    ServiceOfMany service;
    measure(service, 1, 1); // to get warm
    measure(service, 200, 0);
    measure(service, 0, 200);
    measure(service, 100, 100);
}
