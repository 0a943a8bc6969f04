#include "Script/Platform/StandIns/LocalSocialNetwork.h"

#include "Script/Platform/Secrets.h"
#include "Script/Platform/StandIns/Faults.h"
#include "engine/base/Secrets.h"
#include "engine/render/Texture.h"
#include "engine/render/Theme.h"

namespace Platform {

namespace {

constexpr size_t CodeBytes = 16;
constexpr size_t DigitsPerGroup = 4;

// A head and shoulders on a plain ground.
std::shared_ptr<Texture> DefaultPortrait() {
    constexpr int Size = 50;
    const auto inCircle = [](int x, int y, int middleY, int radius) {
        return std::hypot(x - Size / 2, y - middleY) < radius;
    };
    auto portrait = std::make_shared<Texture>(Size, Size);
    auto out = portrait->rgba.begin();
    for (int i = 0; i < Size * Size; ++i) {
        const int x = i % Size, y = i / Size;
        const Color colour = ColorOf(inCircle(x, y, 19, 10) || inCircle(x, y, 52, 20) ? "Ink2" : "Paper2");
        for (const float channel : {colour.r, colour.g, colour.b, 1.0f})
            *out++ = static_cast<std::byte>(std::lround(channel * 255));
    }
    return portrait;
}

}  // namespace

std::optional<std::string> LocalSocialNetwork::ReadLinkCode(std::string_view typed) {
    const std::string code = Lower(Replace(Replace(typed, "-", ""), " ", ""));
    return IsHex(code, 2 * CodeBytes) ? std::optional(code) : std::nullopt;
}

std::string LocalSocialNetwork::LinkCodeText(std::string_view code) {
    std::vector<std::string> groups;
    for (size_t i = 0; i < code.size(); i += DigitsPerGroup) groups.push_back(Upper(code.substr(i, DigitsPerGroup)));
    return Join(groups, "-");
}

Routine<> LocalSocialNetwork::Initialize() {
    if (m_initialized) co_return;
    const std::optional<Fault> fault = Faults::Take(eStandIn::SocialStart);
    if (fault && fault->silent) co_await Answer<bool>();  // which never comes
    co_await NextFrame();
    m_initialized |= !fault;
}

Routine<LocalSocialNetwork::LoginResult> LocalSocialNetwork::LogIn() {
    co_await NextFrame();
    if (!m_initialized) co_return LoginResult{.error = "The SDK has not started"};
    if (const auto fault = Faults::Take(eStandIn::SocialLogin))
        co_return LoginResult{.error = Format("Code {0}", fault->code)};
    const std::optional<SocialProfile> profile = co_await PlatformScreens::Now().AskSocialProfile(RandomHex(CodeBytes));
    if (!profile) co_return LoginResult{.cancelled = true};
    const std::optional<std::string> code = ReadLinkCode(profile->linkCode);
    if (!code) co_return LoginResult{.error = "That is no link code"};
    m_user = {profile->name, *code};
    co_return LoginResult{.userId = *code};
}

bool LocalSocialNetwork::LogOutcome(const LoginResult& result) {
    Log(!result.error.empty()   ? "[FB]Error : " + result.error
        : result.cancelled      ? "[FB]Cancel : "
        : result.userId.empty() ? "[FB]Empty"
                                : Format("[FB]Sucess : {0}", Secrets::Mask));
    return !result.userId.empty();
}

Routine<std::string> LocalSocialNetwork::FirstName() {
    co_await NextFrame();
    co_return m_user && !Faults::Take(eStandIn::SocialQuery) ? m_user->name : "";
}

Routine<std::shared_ptr<Texture>> LocalSocialNetwork::Picture(std::string userId) {
    co_await NextFrame();
    co_return ReadLinkCode(userId) && !Faults::Take(eStandIn::SocialQuery) ? DefaultPortrait() : nullptr;
}

}  // namespace Platform
