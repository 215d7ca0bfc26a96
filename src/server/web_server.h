// The service as HTTP: packets, the few plain requests, files and pages.
#pragma once

#include <memory>

#include "server/service.h"

namespace server {

class BoundedServer;

class WebServer {
public:
    explicit WebServer(const Address& listen);  // port 0: any that is free. Raises an error if it can't listen there.
    ~WebServer();

    int Port() const;
    void Serve(Service& service, int told_to_end);  // until there is something to read

private:
    std::unique_ptr<BoundedServer> http;
};

}  // namespace server
