// Account texts in a file that only the user can read.
#pragma once

#include <string>

#include "platform/secret_store.h"
#include "platform/stored_texts.h"

namespace host {

class SecretFile : public platform::SecretStore {
public:
    explicit SecretFile(const std::string& path) : texts_(path) {}
    std::string get(const std::string& key) override { return texts_.get(key).value_or(""); }
    bool put(const std::string& key, const std::string& text) override
    {
        return text.empty() ? texts_.remove(key) : texts_.set(key, text);
    }

private:
    platform::StoredTexts texts_;
};

}  // namespace host
