/*
 * Gives each Thing a slot and an id, so that a reference can tell whether its target is still
 * there. The constructor takes a slot and writes the id to Link::ids; Forget writes 0 there and
 * frees the slot. A link is alive while its id matches the one in its slot, so slots can be used
 * again without reviving old references.
 */
#include "engine/core/ref.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdlib>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/life.h"

namespace engine {

namespace {

// Never given back: references are read until the very end of the program.
struct Slots {
    // Counting starts at 1 because slot 0 belongs to empty links and is never handed out.
    std::uint32_t size = 1, capacity = 1 << 18;  // enough for a long game: growing takes milliseconds, in whatever frame
    std::vector<std::uint32_t> free;
    std::vector<Thing*> things{1};
    std::uint64_t last_id = 0;

    Slots() {
        Link::ids = static_cast<std::uint64_t*>(std::calloc(capacity, sizeof(std::uint64_t)));
        things.reserve(capacity);
    }
    std::uint32_t Take() {
        if (!free.empty()) {
            const std::uint32_t slot = free.back();
            free.pop_back();
            return slot;
        }
        if (size == capacity) {
            capacity *= 2;
            // The added half is not zeroed. Thing's constructor writes the slot's id right after
            // Take, before a link can name it.
            Link::ids = static_cast<std::uint64_t*>(std::realloc(Link::ids, capacity * sizeof(std::uint64_t)));
        }
        things.push_back(nullptr);
        return size++;
    }
};
Slots& TheSlots() {
    static Slots* const slots = new Slots;
    return *slots;
}

}  // namespace

std::uint64_t* Link::ids = nullptr;

Thing::Thing() {
    Slots& slots = TheSlots();
    slot = slots.Take();
    id = ++slots.last_id;
    Link::ids[slot] = id;
    slots.things[slot] = this;
}
Thing::~Thing() { Forget(); }

void Thing::Forget() {
    // The destructor comes here again after an early Forget. If id 7 has left slot 3 and id 8 has
    // moved in, the slot must be neither wiped nor freed twice.
    if (Link::ids[slot] != id) return;
    Link::ids[slot] = 0;
    TheSlots().free.push_back(slot);
}

// things keeps the old pointer after Forget, so Alive has to be asked first.
Thing* ThingOf(const Link& link) { return link.Alive() ? TheSlots().things[link.slot] : nullptr; }

std::string ReadableName(const char* mangled) {
    int status = 0;
    char* text = abi::__cxa_demangle(mangled, nullptr, nullptr, &status);
    std::string name = status == 0 && text ? text : mangled;
    std::free(text);
    return name;
}

void RaiseEmptyReference(const std::type_info& type) {
    // The place is the innermost function with a name, outside of references themselves.
    std::string place = "code without a name";
    void* callers[16];
    const int count = backtrace(callers, 16);
    // Frame 0 is this function itself. If none of the others qualifies, the default text stays.
    for (int i = 1; i < count; ++i) {
        Dl_info info{};
        if (!dladdr(callers[i], &info) || !info.dli_sname) continue;
        const std::string name = ReadableName(info.dli_sname);
        if (name.starts_with("engine::Ref<") || name.starts_with("engine::RaiseEmptyReference")) continue;
        place = name;
        break;
    }
    throw std::runtime_error("An empty reference to " + ReadableName(type.name()) + " was used in " + place);
}

}  // namespace engine
