// Remembers where an exception was thrown: where it is caught, that stack is gone.
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdlib>
#include <string>
#include <typeinfo>

namespace {
constexpr int Deepest = 32;
thread_local void* t_frames[Deepest];
thread_local int t_depth = 0;
}  // namespace

extern "C" void __cxa_throw(void* object, std::type_info* type, void (*destroy)(void*)) {
    t_depth = backtrace(t_frames, Deepest);
    using Throw = void (*)(void*, std::type_info*, void (*)(void*));
    static const auto next = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
    next(object, type, destroy);
    std::abort();
}

namespace engine {

std::string StackOfThrow() {
    std::string text;
    for (int i = 1; i < t_depth; ++i) {
        Dl_info info{};
        if (!dladdr(t_frames[i], &info) || !info.dli_sname) continue;
        int status = 0;
        char* plain = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &status);
        text += "    at " + std::string(status == 0 ? plain : info.dli_sname) + "\n";
        std::free(plain);
    }
    t_depth = 0;
    return text;
}

}  // namespace engine
