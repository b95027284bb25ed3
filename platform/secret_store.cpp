/*
 * Hands out the store that was set, or one in memory that is there from the start, so
 * secretStore() always has something to refer to.
 */
#include "platform/secret_store.h"

#include <map>

namespace platform {

namespace {

class MemoryStore : public SecretStore {
    std::string get(const std::string& key) override
    {
        const auto it = texts_.find(key);
        return it == texts_.end() ? std::string() : it->second;
    }

    bool put(const std::string& key, const std::string& text) override
    {
        // get() gives "" for a missing key too, so an empty text needs no entry.
        if (text.empty())
            texts_.erase(key);
        else
            texts_[key] = text;
        return true;
    }

    std::map<std::string, std::string> texts_;
};

MemoryStore g_memory;
SecretStore* g_store = &g_memory;

}  // namespace

void setSecretStore(SecretStore* store)
{
    g_store = store ? store : &g_memory;
}

SecretStore& secretStore()
{
    return *g_store;
}

}  // namespace platform
