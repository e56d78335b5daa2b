#include "engine/draw/UnseenRenderer.h"

#include <SDL_rect.h>

namespace engine {

void UnseenRenderer::Take(const void* bytes, size_t size) {
    if (size == 0) return;  // an empty picture has no bytes to point to
    mTaken.resize(std::max(mTaken.size(), size));
    std::memcpy(mTaken.data(), bytes, size);
}

void UnseenRenderer::Take(Texture& texture) {
    constexpr int kCard = -1;
    if (!texture.HasCopy(kCard)) texture.SetCopy(nullptr, kCard);
    if (!texture.MakeReady()) return;
    texture.RenewCopy([this](const SDL_Rect& rows, const void* pixels, int pitch) {
        const char* row = static_cast<const char*>(pixels);
        for (int left = rows.h; left > 0; --left, row += pitch) Take(row, static_cast<size_t>(rows.w) * 4);
    });
}

void UnseenRenderer::Draw(const DrawList& list) {
    for (const DrawList::Batch& batch : list.Batches())
        if (batch.texture) Take(*batch.texture);
    Take(list.Vertices().data(), list.Vertices().size() * sizeof(DrawList::Vertex));
}

}  // namespace engine
