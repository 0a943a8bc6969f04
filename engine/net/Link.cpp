#include "engine/net/Link.h"

#include "engine/base/Text.h"

namespace engine {

Link::Link(LinkOptions options, std::shared_ptr<LinkProtocol> protocol)
    : m_options(std::move(options)), m_protocol(std::move(protocol)), m_silence(m_options.silence) {}

std::shared_ptr<Link> Link::ClosingHandle(std::shared_ptr<Link> link) {
    Link* raw = link.get();
    return {raw, [link = std::move(link)](Link*) { link->Close("nobody holds the connection any more"); }};
}

void Link::Send(Bytes frame) {
    if (!m_connected) return;
    if ((m_unsentBytes += frame.size()) > m_options.mostBufferedBytes)
        return Fail(NetError::Overflow, "the other side does not take what is sent");
    m_lastSend = Now();
    Write(std::move(frame));
}

bool Link::Next(Frame& frame) {
    std::lock_guard lock(m_lock);
    if (m_received.empty()) return false;
    frame = std::move(m_received.front());
    m_received.pop_front();
    m_receivedBytes -= frame.bytes.size();
    return true;
}

void Link::Close(std::string why) {
    if (End(NetError::Closed, std::move(why))) Shut(Unsent::Deliver);
}

NetError Link::Reason() const {
    std::lock_guard lock(m_lock);
    return m_reason;
}

std::string Link::Why() const {
    std::lock_guard lock(m_lock);
    return m_why;
}

void Link::SetSilence(double seconds) {
    std::lock_guard lock(m_lock);
    m_silence = seconds;
    m_silenceSetAt = Now();
}

std::string Link::PeerAddress() const {
    std::lock_guard lock(m_lock);
    return m_peerAddress;
}

void Link::Begin(std::string peerAddress, double connectTime) {
    std::lock_guard lock(m_lock);
    m_peerAddress = std::move(peerAddress);
    m_connectTime = connectTime;
    m_lastReceive = m_lastSend = Now();
    m_connected = m_reason == NetError::None;
}

void Link::Receive(std::span<const std::byte> bytes) {
    if (!m_connected) return;
    m_lastReceive = Now();
    m_partial.insert(m_partial.end(), bytes.begin(), bytes.end());
    try {
        CutFrames();
    } catch (const std::exception& e) {
        Fail(NetError::BrokenFrame, e.what());
    }
}

void Link::CutFrames() {
    std::span<const std::byte> left = m_partial;
    while (m_connected && !left.empty()) {
        const size_t size = m_protocol->FrameSize(left);
        if ((size ? size : left.size()) > m_options.largestFrame)
            return Fail(NetError::TooLarge, Format("a frame of more than {0} bytes came", m_options.largestFrame));
        if (size == 0 || size > left.size()) break;

        Frame frame{Bytes(left.begin(), left.begin() + static_cast<std::ptrdiff_t>(size)), m_lastReceive};
        left = left.subspan(size);
        if (m_protocol->Arrived(*this, frame) && !Keep(std::move(frame)))
            return Fail(NetError::Overflow, "the other side sends faster than its frames are taken");
    }
    m_partial.erase(m_partial.begin(), m_partial.end() - static_cast<std::ptrdiff_t>(left.size()));
}

bool Link::Keep(Frame frame) {
    std::lock_guard lock(m_lock);
    if (m_received.size() >= m_options.mostWaitingFrames ||
        m_receivedBytes + frame.bytes.size() > m_options.mostBufferedBytes)
        return false;
    m_receivedBytes += frame.bytes.size();
    m_received.push_back(std::move(frame));
    return true;
}

void Link::Poll() {
    if (!m_connected) return;
    std::unique_lock lock(m_lock);
    const double limit = m_silence, since = std::max<double>(m_lastReceive, m_silenceSetAt);
    lock.unlock();
    if (Now() - since > limit) return Fail(NetError::Silence, Format("nothing came for {0} s", limit));
    try {
        m_protocol->Idle(*this);
    } catch (const std::exception& e) {
        Fail(NetError::BrokenFrame, e.what());
    }
}

void Link::Fail(NetError reason, std::string why) {
    if (End(reason, std::move(why))) Shut(Unsent::Drop);
}

bool Link::End(NetError reason, std::string why) {
    std::lock_guard lock(m_lock);
    if (m_reason != NetError::None) return false;
    m_connected = false;
    m_reason = reason;
    m_why = std::move(why);
    return true;
}

}  // namespace engine
