// Texts that only this app may read: account names and passwords.
#pragma once

#include <string>

namespace platform {

class SecretStore {
public:
    virtual ~SecretStore() = default;
    // "" when there is none.
    virtual std::string get(const std::string& key) = 0;
    // An empty text removes the key. False when it couldn't be stored.
    virtual bool put(const std::string& key, const std::string& text) = 0;
};

// Forgets everything at the end of the program until a real one is set.
void setSecretStore(SecretStore* store);
SecretStore& secretStore();

}  // namespace platform
