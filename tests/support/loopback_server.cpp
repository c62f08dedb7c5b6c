/*
 * Runs a small HTTP or HTTPS server on this machine for tests, and makes the certificates that it
 * shows. Start opens the port and a thread, which takes one client at a time, reads its request,
 * records it, and sends what the handler returns. The test's thread shares the recorded requests
 * and the end of the server with that thread, under one mutex. StepInRealTimeUntil keeps the
 * engine going meanwhile, since the replies come in real time.
 */
#include "loopback_server.h"

#include <arpa/inet.h>
#include <fmt/format.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <mutex>
#include <thread>

#include "engine/device/device.h"
#include "types/errors.h"
#include "types/text.h"
#include "web/owned.h"

using web::Owned;

struct ServerIdentity::Keys {
  Owned<EVP_PKEY, EVP_PKEY_free> key;
  Owned<X509, X509_free> certificate;
};

namespace {

void Require(bool holds, const char* what) {
  if (!holds) throw types::Error(std::string("[LoopbackServer] Cannot ") + what);
}

// Without an issuer it signs itself.
ServerIdentity MakeIdentity(const char* commonName, int extensionId, const std::string& extension,
                            const ServerIdentity::Keys* issuer) {
  auto keys = std::make_shared<ServerIdentity::Keys>();
  keys->key.reset(EVP_PKEY_Q_keygen(nullptr, nullptr, "EC", "P-256"));
  keys->certificate.reset(X509_new());
  X509* const made = keys->certificate.get();
  // From here both kinds are made alike: a certificate without an issuer takes its name and key
  // from itself.
  if (!issuer) issuer = keys.get();

  X509_set_version(made, X509_VERSION_3);
  ASN1_INTEGER_set(X509_get_serialNumber(made), 1);
  // Valid from an hour ago until an hour from now, so an identity has to be used within an hour of
  // its making.
  X509_gmtime_adj(X509_getm_notBefore(made), -3600);
  X509_gmtime_adj(X509_getm_notAfter(made), 3600);
  X509_NAME_add_entry_by_txt(X509_get_subject_name(made), "CN", MBSTRING_ASC,
                             reinterpret_cast<const unsigned char*>(commonName), -1, -1, 0);
  // Has to come after the subject's name is set, because a self-signed certificate copies its own.
  X509_set_issuer_name(made, X509_get_subject_name(issuer->certificate.get()));
  X509_set_pubkey(made, keys->key.get());
  const Owned<X509_EXTENSION, X509_EXTENSION_free> added(
      X509V3_EXT_conf_nid(nullptr, nullptr, extensionId, extension.c_str()));
  // The signature covers all that was set before, so signing comes last.
  Require(added && X509_add_ext(made, added.get(), -1) && X509_sign(made, issuer->key.get(), EVP_sha256()),
          "make a certificate");

  // The first call only tells the length. The second writes the bytes and moves the pointer that
  // it is given past them, hence the separate variable.
  std::vector<std::uint8_t> data(i2d_X509(made, nullptr));
  unsigned char* end = data.data();
  i2d_X509(made, &end);
  return {web::Certificate(data), keys};
}

// False when the client has gone.
bool ReadMore(BIO* connection, std::string& text) {
  char bytes[4096];
  const int count = BIO_read(connection, bytes, sizeof bytes);
  if (count > 0) text.append(bytes, count);
  return count > 0;
}

std::optional<LoopbackServer::Request> ReadRequest(BIO* connection) {
  std::string text;
  // The head may arrive in pieces, so reading goes on until the blank line that ends it.
  while (text.find("\r\n\r\n") == std::string::npos) {
    if (!ReadMore(connection, text)) return std::nullopt;
  }
  LoopbackServer::Request request;
  // The 4 keeps the blank line in the head. What was read beyond it is the start of the body: "GET
  // / HTTP/1.1", the blank line and "ab" give a head of 18 characters and the body "ab".
  request.head = text.substr(0, text.find("\r\n\r\n") + 4);
  request.body = text.substr(request.head.size());
  const auto words = types::Split(request.head, ' ');
  request.method = words.at(0);
  request.path = words.at(1);

  constexpr std::string_view LengthHeader = "\r\nContent-Length:";
  const std::size_t header = request.head.find(LengthHeader);
  // Without the header there is no body to wait for. The number is read past the space before it
  // and up to the line's end.
  const std::size_t length =
      header == std::string::npos ? 0 : std::stoul(request.head.substr(header + LengthHeader.size()));
  while (request.body.size() < length) {
    if (!ReadMore(connection, request.body)) return std::nullopt;
  }
  return request;
}

}  // namespace

TestAuthority::TestAuthority()
    : own_(MakeIdentity("Test authority", NID_basic_constraints, "critical,CA:TRUE", nullptr)) {
  // Closed when the constructor ends, so the file is complete by the time the authority can be
  // used.
  const Owned<BIO, BIO_free> written(BIO_new_file(file().c_str(), "w"));
  Require(written && PEM_write_bio_X509(written.get(), own_.keys->certificate.get()), "write a certificate");
}

// The name goes to OpenSSL as it stands, so it needs its kind in front, as in "DNS:localhost".
ServerIdentity TestAuthority::Issue(const std::string& name) const {
  return MakeIdentity("Test server", NID_subject_alt_name, name, own_.keys.get());
}

ServerIdentity TestAuthority::SelfSigned(const std::string& name) {
  return MakeIdentity("Test server", NID_subject_alt_name, name, nullptr);
}

struct LoopbackServer::State {
  // Ends the thread wherever it waits: shutting down the listener wakes accept, and shutting down
  // the client wakes a read. The listener is closed after the join, as its number could otherwise
  // be given to another socket while the thread still uses it. There is no thread to join when
  // Start has thrown early.
  ~State() {
    {
      const std::scoped_lock lock(mutex);
      isEnding = true;
      shutdown(listener, SHUT_RDWR);
      if (client >= 0) shutdown(client, SHUT_RDWR);
    }
    if (thread.joinable()) thread.join();
    close(listener);
  }

  void Run() {
    // Writing to a client that has gone must not end the test program.
    sigset_t brokenPipe;
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);
    // Ends when accept fails, which the destructor brings about. Clients are served one after
    // another, so a silent reply holds up those behind it.
    for (int accepted; (accepted = accept(listener, nullptr, nullptr)) >= 0; close(accepted)) {
      if (SetClient(accepted)) Serve(accepted);
      // Forgets the client before the loop closes it, or the destructor might shut down another
      // socket that has got the same number.
      SetClient(-1);
    }
  }

  // False when the server is ending.
  bool SetClient(int socket) {
    // Storing the socket and reading the flag under one lock leaves no gap: either the destructor
    // sees this client and shuts it down, or the client is turned away here.
    const std::scoped_lock lock(mutex);
    client = socket;
    return !isEnding;
  }

  void Serve(int socket) {
    BIO* const plain = BIO_new_socket(socket, BIO_NOCLOSE);
    // The 0 makes this the server's side of TLS. Freeing the chain leaves the socket open, since
    // Run closes it.
    const Owned<BIO, BIO_free_all> connection(tls ? BIO_push(BIO_new_ssl(tls.get(), 0), plain) : plain);
    const std::optional<Request> request = ReadRequest(connection.get());
    if (!request) return;
    {
      // Recorded before the handler runs, so that requests with a silent reply are listed too. The
      // lock is let go first, so the handler may itself ask for the requests.
      const std::scoped_lock lock(mutex);
      requests.push_back(*request);
    }
    const Reply reply = handler(*request);
    if (reply.isSilent) {
      // Keeps the connection open without an answer until the client leaves or the server ends.
      for (std::string ignored; ReadMore(connection.get(), ignored);) continue;
      return;
    }
    // Each line in the reply's headers must bring its own line end, as only the blank line after
    // them is added here.
    const std::string text =
        fmt::format("HTTP/1.1 {} Reply\r\nConnection: close\r\nContent-Length: {}\r\n{}\r\n{}", reply.status,
                    reply.body.size(), reply.headers, reply.body);
    BIO_write(connection.get(), text.data(), static_cast<int>(text.size()));
  }

  // Called on the server's thread, so what it shares with the test needs its own protection.
  Handler handler;
  Owned<SSL_CTX, SSL_CTX_free> tls;
  int listener = socket(AF_INET, SOCK_STREAM, 0);
  int port = 0;
  std::thread thread;

  // Guards the fields below it, which both threads use.
  std::mutex mutex;
  std::vector<Request> requests;
  int client = -1;
  bool isEnding = false;
};

LoopbackServer::LoopbackServer(const Reply& always, const std::optional<ServerIdentity>& identity) {
  Start([always](const Request&) { return always; }, identity);
}

void LoopbackServer::Start(Handler handler, const std::optional<ServerIdentity>& identity) {
  state_ = std::make_shared<State>();
  state_->handler = std::move(handler);
  if (identity) {
    state_->tls.reset(SSL_CTX_new(TLS_server_method()));
    Require(SSL_CTX_use_certificate(state_->tls.get(), identity->keys->certificate.get()) == 1 &&
                SSL_CTX_use_PrivateKey(state_->tls.get(), identity->keys->key.get()) == 1,
            "use the certificate");
  }
  // The port is left at 0, so the system picks a free one, and getsockname then tells which.
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  auto* const any = reinterpret_cast<sockaddr*>(&address);
  Require(bind(state_->listener, any, size) == 0 && listen(state_->listener, SOMAXCONN) == 0 &&
              getsockname(state_->listener, any, &size) == 0,
          "listen");
  state_->port = ntohs(address.sin_port);
  // Started last, because the thread reads the handler, the TLS context and the listener without a
  // lock. The plain pointer stays valid, as the state joins the thread before it goes.
  state_->thread = std::thread(&State::Run, state_.get());
}

std::string LoopbackServer::url() const {
  return fmt::format("{}://127.0.0.1:{}", state_->tls ? "https" : "http", state_->port);
}

// Gives a copy, since the thread may add to the list at any time.
std::vector<LoopbackServer::Request> LoopbackServer::requests() const {
  const std::scoped_lock lock(state_->mutex);
  return state_->requests;
}

// Checks before the first step, so a condition that already holds costs none. The short sleep lets
// other threads work, and after 10 seconds of real time it gives up and returns false.
bool StepInRealTimeUntil(const std::function<bool()>& condition) {
  using namespace std::chrono;
  const auto end = steady_clock::now() + 10s;
  while (!condition()) {
    if (steady_clock::now() > end) return false;
    engine::Device::Current().Step();
    std::this_thread::sleep_for(1ms);
  }
  return true;
}
