#pragma once

#include <httplib.h>

namespace server {

// An HTTP server that takes one request a connection, and hangs up on one whose head has no end or that comes too slowly. The library
// would keep a head of any length in memory, and lend a thread for ever to whoever sends a byte now and then.
class BoundedServer : public httplib::Server {
    bool process_and_close_socket(socket_t socket) override;
};

}  // namespace server
