#pragma once

#include <httplib.h>

// Answers one request a connection, within a limited time: a thread that waits for somebody slow is missing elsewhere. Sends at most
// one range of a file, since each one asked for would be copied.
class BoundedServer : public httplib::Server {
private:
    bool process_and_close_socket(socket_t socket) override;
};
