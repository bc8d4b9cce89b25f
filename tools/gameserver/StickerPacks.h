#pragma once

#include <nlohmann/json.hpp>
#include <random>

// What is in the sticker pack that a player opens next. Only the server knows beforehand.
namespace stickerPacks {

// Five different stickers of the pack's case and those before it in its city. The game takes them over, and recycles doubles.
nlohmann::json open(const nlohmann::json& gameState, std::mt19937& chance);

}  // namespace stickerPacks
