// ObjectRequests.h
// What the requests that disks and containers share are called for one of the two kinds, and what the service's
// refusals mean then. The bodies of such messages are the same for both.
#pragma once

#include "client/requests/CodeTexts.h"
#include "protocol/messages/CPType.h"

struct ObjectRequests {
    struct Request {
        CPType type = MessageType::None;
        CodeTexts refusals = {};
    };

    Request list = {};
    Request info = {};
    Request certificates = {};
    Request scripts = {};
    Request mount_with_server_cert = {};
    Request mount_by_key_material = {};
    Request unmount = {};
    Request remove_from_list = {};
    Request remove = {};
    Request remove_and_destroy = {};
    Request change_protection = {};
    Request set_key_containers = {};
    Request get_key_containers = {};
    CPType key_containers_reply = MessageType::None;

    // Why a task failed that such a request has started.
    CodeTexts create_task = {}, open_task = {}, close_task = {}, remove_task = {};
};
