#pragma once

#include <nlohmann/json.hpp>
#include <random>

// What is in the sticker pack that a player opens next. Only the server knows beforehand.
namespace stickerPacks {

// Five different stickers of the cases in the pack's city whose pages are open. The game takes them over, and recycles doubles.
nlohmann::json open(const nlohmann::json& gameState, std::mt19937& chance);

}  // namespace stickerPacks
