#pragma once
#include <string_view>

namespace engine {

// Whether an Ed25519 signature (64 bytes) of these bytes fits a public key in PEM form.
bool IsSignedBy(std::string_view bytes, std::string_view signature, std::string_view publicKey);

}  // namespace engine
