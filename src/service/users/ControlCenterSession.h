// ControlCenterSession.h
// A user's connection with central management, which is a product of its own, and what it may ask of the service.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <string>
#include <vector>

class SecurityPolicy;
struct DevicePolicy;
struct LogMessage;
struct UserIdentity;

class ControlCenterSession {
public:
    // Who the user is and where, and the user's settings.
    class SysUtilsInterface {
    public:
        virtual const UserIdentity& user_identity() const = 0;
        virtual std::wstring group_name() const = 0;
        virtual std::wstring computer_name() const = 0; // fully qualified; empty when the system cannot tell
        virtual ErrorCode set_security_policy(const SecurityPolicy& policy) = 0;
        virtual ErrorCode set_red_button_settings(const std::vector<uint8_t>& record, bool from_central) = 0;
        virtual ErrorCode set_ldap_directories(const std::vector<uint8_t>& directories) = 0;

    protected:
        ~SysUtilsInterface() = default;
    };

    class PermissionDeviceInterface {
    public:
        virtual void set_device_policy(const DevicePolicy& policy) = 0;

    protected:
        ~PermissionDeviceInterface() = default;
    };

    virtual ~ControlCenterSession() = default;

    virtual uint32_t state() const = 0; // 0 to 5
    virtual void write_log(const LogMessage& message) = 0;
};
