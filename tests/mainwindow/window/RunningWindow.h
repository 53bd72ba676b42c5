// RunningWindow.h
// The main window with a service that answers what the test wants, and one plug-in for objects.
#pragma once

#include "common/settings/ConfigIni.h"
#include "common/settings/ProductInfo.h"
#include "gui/plugins/VSKPluginInterface.h"
#include "gui/system/InterfaceLanguage.h"
#include "mainwindow/window/Navigator.h"
#include "mainwindow/window/settings/WindowSettings.h"
#include "protocol/messages/RedButtonMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "tests/support/ScriptedService.h"

#include <QCoreApplication>
#include <QPluginLoader>
#include <QSplashScreen>

// What it refuses with a code; 0 for an answer.
struct ServiceAnswers {
    ErrorCode greeting = Error::Success;
    bool hangs_up = false; // instead of greeting, as when it has enough clients
    ErrorCode update_mode = Error::Success;
    ErrorCode questions = Error::Success; // of every refresh
    ControlModeInfo control_mode{};
    RedButtonSettings red_button{};
};

class WindowService {
public:
    explicit WindowService(const ServiceAnswers& answers = {})
        : m_service(L"tovex", [answers](CPServerConnectionPipe& connection, const NetPacket& request) {
              return answer(answers, connection, request);
          })
    {
        while (!WaitNamedPipeW(L"\\\\.\\pipe\\tovex", NMPWAIT_WAIT_FOREVER))
            Sleep(1);
    }

private:
    static bool answer(const ServiceAnswers& answers, CPServerConnectionPipe& connection, const NetPacket& request)
    {
        const auto send = [&](ErrorCode refusal, const CPMessage& reply) {
            CPMErrorReply error;
            error.result = refusal;
            return ScriptedService::send(connection, refusal == Error::Success ? reply : error);
        };
        CPType type = MessageType::None;
        CPMessage::peek_type(request, type);
        CPMPermissionsReply permissions;
        permissions.permissions = 15;
        CPMControlModeInfoReply control_mode;
        static_cast<ControlModeInfo&>(control_mode) = answers.control_mode;
        CPMRBGetConfigReply red_button;
        red_button.settings = answers.red_button;
        switch (type) {
        case MessageType::HelloReq: return !answers.hangs_up && send(answers.greeting, CPMSuccessReply());
        case MessageType::SetParamReq: return send(answers.update_mode, CPMSuccessReply());
        case MessageType::PermissionsReq: return send(answers.questions, permissions);
        case MessageType::RBGetConfigReq: return send(answers.questions, red_button);
        case MessageType::ControlModeInfoReq: return send(answers.questions, control_mode);
        default: return send(Error::NotFound, CPMSuccessReply());
        }
    }

    ScriptedService m_service;
};

class RunningWindow {
public:
    RunningWindow()
    {
        plugin().setProperty("calls", {});
        plugin().setProperty("objects", {});
    }

    static QObject& plugin()
    {
        static QObject* const instance =
            QPluginLoader(QCoreApplication::applicationDirPath() + QStringLiteral("/plugins/object_plugin.dll")).instance();
        return *instance;
    }
    static QStringList calls() { return plugin().property("calls").toStringList(); }

    static void useLanguage(uint32_t language)
    {
        ConfigIni config;
        config.open();
        config.set_language(language);
    }

    InterfaceLanguage language{navigator_texts};
    WindowSettings settings;
    QSplashScreen splash;
    std::unique_ptr<Navigator> owner = std::make_unique<Navigator>(language, settings, splash);
    Navigator& window = *owner;
};
