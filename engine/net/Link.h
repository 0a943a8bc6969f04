#pragma once
// A connection that carries frames in order, over a socket or through memory. Its transport moves the bytes in the
// background; the owner sends and takes whole frames. All times are seconds of the transport's clock.
#include <atomic>
#include <deque>
#include <memory>
#include <mutex>
#include <span>
#include <string>

#include "engine/base/Files.h"
#include "engine/reflect/Reflect.h"

namespace engine {

NAMED_ENUM(NetError, None = 0, NotFound, NotConnected, Untrusted, Silence, BrokenFrame, TooLarge, Overflow,
           ClosedByPeer, Closed)

enum class Tls { UnlessLoopback, Always, Never };

struct LinkOptions {
    double connect = 10;  // limit for the name look-up, the connect and the TLS handshake together
    double silence = 10;  // the link ends when no byte has arrived for this long
    size_t largestFrame = 4 << 20;
    size_t mostWaitingFrames = 64;       // received and not yet taken
    size_t mostBufferedBytes = 4 << 20;  // in each direction

    Tls tls = Tls::UnlessLoopback;
    std::string trustFile;                 // connecting side: PEM certificates trusted besides the system's
    std::string certificateFile, keyFile;  // accepting side: PEM
};

struct Frame {
    Bytes bytes;
    double time = 0;  // of its arrival
};

class Link;

// What a protocol adds to a link. Runs on the transport's thread, so it must not touch the game. An exception ends the
// link with BrokenFrame.
class LinkProtocol {
public:
    virtual ~LinkProtocol() = default;
    // The size of the first frame as soon as its header tells it; 0 until then. `received` is never empty.
    virtual size_t FrameSize(std::span<const std::byte> received) = 0;
    // False for a frame that the protocol has dealt with itself, such as a pong.
    virtual bool Arrived(Link&, const Frame&) { return true; }
    // Called several times a second, to send keep-alives.
    virtual void Idle(Link&) {}
};

// Connecting, then connected, then ended; never opened again. Closes when its owner drops it. Thread-safe.
class Link {
public:
    virtual ~Link() = default;

    void Send(Bytes frame);       // ignored unless connected
    bool Next(Frame& frame);      // false when none waits; frames that came before the end can still be taken
    void Close(std::string why);  // what was sent before still leaves

    bool Connected() const { return m_connected; }
    bool Ended() const { return Reason() != NetError::None; }
    NetError Reason() const;  // why it ended
    std::string Why() const;  // the same in words

    void SetSilence(double seconds);  // replaces LinkOptions::silence, counted from now
    virtual double Now() const = 0;
    double LastReceive() const { return m_lastReceive; }
    double LastSend() const { return m_lastSend; }
    double ConnectTime() const { return m_connectTime; }  // the round trip of the connect, without look-up and TLS
    std::string PeerAddress() const;                      // without the port; empty until connected

protected:
    Link(LinkOptions options, std::shared_ptr<LinkProtocol> protocol);
    static std::shared_ptr<Link> ClosingHandle(std::shared_ptr<Link> link);  // what the owner gets

    // The transport calls these, all on one thread.
    void Begin(std::string peerAddress, double connectTime);
    void Receive(std::span<const std::byte> bytes);
    void Written(size_t count) { m_unsentBytes -= count; }
    void Poll();                                  // watches the silence and lets the protocol send keep-alives
    void Fail(NetError reason, std::string why);  // ends the link at once; the first reason counts
    const LinkOptions& Options() const { return m_options; }

    enum class Unsent { Deliver, Drop };
    virtual void Write(Bytes bytes) = 0;
    virtual void Shut(Unsent unsent) = 0;  // called once

private:
    bool End(NetError reason, std::string why);  // false when it had ended before
    void CutFrames();
    bool Keep(Frame frame);  // false when too much waits

    const LinkOptions m_options;
    const std::shared_ptr<LinkProtocol> m_protocol;
    Bytes m_partial;  // received bytes that are no whole frame yet
    std::atomic<bool> m_connected = false;
    std::atomic<double> m_lastReceive = 0, m_lastSend = 0, m_connectTime = 0;
    std::atomic<size_t> m_unsentBytes = 0;

    mutable std::mutex m_lock;  // guards the rest
    std::deque<Frame> m_received;
    size_t m_receivedBytes = 0;
    double m_silence, m_silenceSetAt = 0;
    NetError m_reason = NetError::None;
    std::string m_why, m_peerAddress;
};

}  // namespace engine
