#pragma once

#include <string>

/// Who wants game data, and which. Keys are the SHA-1 of the bytes that they name, in small hexadecimal
/// digits: the same key always names the same bytes.
namespace QARVO::Tolvar {

/// One build of the game.
struct ClientIdentifier {
    std::string Game;
    std::string Version;
    std::string Platform;  // "android", "ios" or "standalone"
    std::string Secret;    // a part of the service's addresses: never shown
    std::string Variant = "default";

    bool IsVariant() const { return Variant != "default"; }
    ClientIdentifier WithVariant(std::string variant) const {
        return {Game, Version, Platform, Secret, std::move(variant)};
    }
    ClientIdentifier WithoutVariant() const { return WithVariant("default"); }
    std::string ToString() const { return Game + "/" + Version + "/" + Platform + " (" + Variant + ")"; }
    friend bool operator==(const ClientIdentifier&, const ClientIdentifier&) = default;
};

/// One set of game data.
struct GamedataIdentifier {
    std::string Game;
    std::string Key;  // of the set's manifest, or a name that the service knows it by

    bool IsEmpty() const { return Game.empty() && Key.empty(); }
    std::string ToString() const { return Game + "/" + Key; }
    friend bool operator==(const GamedataIdentifier&, const GamedataIdentifier&) = default;
};

/// One object of a set.
struct GamedataObjectIdentifier {
    std::string Game;
    std::string Set;   // the set's key
    std::string Name;  // "products"
    std::string File;  // "products.json"
    std::string Hash;  // the object's key

    std::string ToString() const { return File + "@" + Hash; }
    friend bool operator==(const GamedataObjectIdentifier&, const GamedataObjectIdentifier&) = default;
};

/// Addresses of the service. Names are put in as they are.
struct URL {
    static std::string ForClientManifest(const std::string& host, const ClientIdentifier& client);
    static std::string ForClientManifestVariant(const std::string& host, const ClientIdentifier& client);
    static std::string ForGamedataManifest(const std::string& host, const GamedataIdentifier& set);
    static std::string ForGamedataObject(const std::string& host, const GamedataObjectIdentifier& object);
    static std::string ForGamedataReference(const std::string& host, const GamedataIdentifier& reference);
};

}  // namespace QARVO::Tolvar
