// What the scene graph adds to plain GL and how it compares with SDL's own renderer. Each pair draws the same moving sprites in
// turns, frame by frame, so that whatever else the machine does meets both alike.
//
//     bench_draw [side of a sprite in pixels, 16 by default]

#include <SDL.h>

#include <algorithm>
#include <cstddef>
#include <cstdio>
#include <cstdlib>
#include <vector>

#include "allocations.h"
#include "measure.h"
#include "window.h"

using namespace cocos2d;

namespace {

constexpr int kFrames = 300;
int spriteSide = 16;

// Where a sprite is in a frame: the same for all subjects.
CCPoint placeOf(int sprite, int frame) {
    // Sprites move by 1 to 3 pixels a frame to the right and by 1 up, and wrap at the edges.
    // Sprite 30 in frame 10: x = (1110 + 10) % 1024 = 96, y = (2730 + 10) % 768 = 436.
    return {static_cast<float>((sprite * 37 + frame * (1 + sprite % 3)) % kWidth), static_cast<float>((sprite * 91 + frame) % kHeight)};
}

CCTexture2D* makeTexture() {
    // Made once and shared, so that the subjects in GL draw from the same texture. The reference
    // from new is kept, so no pool takes it away.
    static CCTexture2D* const texture = [] {
        auto* made = new CCTexture2D;
        const std::vector<ccColor4B> pixels(static_cast<std::size_t>(spriteSide * spriteSide), ccColor4B{200, 100, 50, 200});
        const CCSize size(static_cast<float>(spriteSide), static_cast<float>(spriteSide));
        made->initWithData(pixels.data(), kCCPixelFormatRGBA8888, spriteSide, spriteSide, size);
        return made;
    }();
    return texture;
}

// --- the scene graph

class Nodes {
public:
    // The root is held by the RefPtr, the sprites by the root; the plain pointers in _sprites last
    // as long as that.
    Nodes(CCNode* root, int count) : _root(root) {
        for (int i = 0; i < count; ++i) {
            CCSprite* sprite = CCSprite::createWithTexture(makeTexture());
            root->addChild(sprite);
            _sprites.push_back(sprite);
        }
    }
    void move(int frame) {
        for (std::size_t i = 0; i < _sprites.size(); ++i) _sprites[i]->setPosition(placeOf(static_cast<int>(i), frame));
    }
    void draw() {
        beginFrame();
        _root->visit();
        // Waits until the drawing is done, so that its time falls into this turn and not into the
        // other subject's.
        glFinish();
    }

private:
    RefPtr<CCNode> _root;
    std::vector<CCSprite*> _sprites;
};

// --- the same vertices and calls without it

class PlainGL {
public:
    explicit PlainGL(int count) : _quads(static_cast<std::size_t>(count)) {
        const ccColor4B white{255, 255, 255, 255};
        const float half = static_cast<float>(spriteSide) / 2;
        ccSpriteQuad quad;
        // Corners around the origin, which drawOneByOne uses as they are; drawAtOnce needs move
        // first. White leaves the texture's colours unchanged.
        quad.tl = {-half, half, 0, white, 0, 0};
        quad.bl = {-half, -half, 0, white, 0, 1};
        quad.tr = {half, half, 0, white, 1, 0};
        quad.br = {half, -half, 0, white, 1, 1};
        std::fill(_quads.begin(), _quads.end(), quad);
        for (int i = 0; i < count; ++i) {
            // Two triangles per quad, counting tl, bl, tr, br as 0 to 3: quad 1 gets 4, 5, 6, 7,
            // 6, 5. A GLushort reaches 65535, enough for 16384 quads; 10000 quads end at 39999.
            for (int corner : {0, 1, 2, 3, 2, 1}) _indices.push_back(static_cast<GLushort>(i * 4 + corner));
        }
    }
    void move(int frame) {
        const float half = static_cast<float>(spriteSide) / 2;
        for (std::size_t i = 0; i < _quads.size(); ++i) {
            const CCPoint place = placeOf(static_cast<int>(i), frame);
            ccSpriteQuad& quad = _quads[i];
            quad.tl.x = quad.bl.x = place.x - half;
            quad.tr.x = quad.br.x = place.x + half;
            quad.bl.y = quad.br.y = place.y - half;
            quad.tl.y = quad.tr.y = place.y + half;
        }
    }
    void drawAtOnce() {
        _begin();
        _setMatrix(CCPointZero);
        _setPointers(_quads[0]);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(_indices.size()), GL_UNSIGNED_SHORT, _indices.data());
        glFinish();
    }
    // Quads that stay where they are, moved by the matrix.
    void drawOneByOne(int frame) {
        _begin();
        for (std::size_t i = 0; i < _quads.size(); ++i) {
            _setMatrix(placeOf(static_cast<int>(i), frame));
            _setPointers(_quads[i]);
            glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
        }
        glFinish();
    }

private:
    void _begin() {
        beginFrame();
        CCGLProgram* program = CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor);
        // Until this is looked up _matrix is -1, for which GL silently ignores glUniformMatrix4fv;
        // so _begin comes before _setMatrix.
        _matrix = program->getUniformLocationForName("CC_MVPMatrix");
        ccGLUseProgram(program->getProgram());
        ccGLBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
        ccGLBindTexture2D(makeTexture()->getName());
        ccGLEnableVertexAttribs(kCCVertexAttribFlagPosColorTex);
    }
    void _setMatrix(const CCPoint& place) const {
        const float x = 2.0f / kWidth, y = 2.0f / kHeight;
        // Stored column by column, with the shift in the last four. Pixel 512 of 1024 becomes 2 /
        // 1024 * 512 - 1 = 0, the middle; pixel 0 becomes -1.
        const float matrix[16] = {x, 0, 0, 0, 0, y, 0, 0, 0, 0, 1, 0, x * place.x - 1, y * place.y - 1, 0, 1};
        glUniformMatrix4fv(_matrix, 1, GL_FALSE, matrix);
    }
    // The stride is one vertex and the quads lie one after another, so pointers into the first
    // quad serve the whole vector. Colour bytes are normalised, 255 to 1.0.
    static void _setPointers(const ccSpriteQuad& first) {
        constexpr GLsizei kStride = sizeof(ccSpriteVertex);
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, kStride, &first.tl.x);
        glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, kStride, &first.tl.color);
        glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, kStride, &first.tl.u);
    }

    std::vector<ccSpriteQuad> _quads;
    std::vector<GLushort> _indices;
    GLint _matrix = -1;
};

// --- SDL's renderer, in a window of its own

class SDLSprites {
public:
    explicit SDLSprites(int count) : _places(static_cast<std::size_t>(count)) {
        // Creating the renderer makes another context current, so the old window and context are
        // remembered and restored at the end.
        _oldWindow = SDL_GL_GetCurrentWindow();
        _oldContext = SDL_GL_GetCurrentContext();
        // SDL reads this hint when a texture is created, so it has to be set before.
        SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
        _window = SDL_CreateWindow("SDL", 0, 0, kWidth, kHeight, SDL_WINDOW_OPENGL);
        _renderer = SDL_CreateRenderer(_window, -1, 0);
        SDL_RendererInfo info;
        SDL_GetRendererInfo(_renderer, &info);
        std::printf("SDL draws with \"%s\"\n", info.name);
        const std::vector<ccColor4B> pixels(static_cast<std::size_t>(spriteSide * spriteSide), ccColor4B{200, 100, 50, 200});
        // On a little-endian machine ABGR8888 means the bytes R, G, B, A in memory, the order of
        // ccColor4B.
        _texture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, spriteSide, spriteSide);
        SDL_UpdateTexture(_texture, nullptr, pixels.data(), spriteSide * 4);
        SDL_SetTextureBlendMode(_texture, SDL_BLENDMODE_BLEND);
        SDL_GL_MakeCurrent(_oldWindow, _oldContext);
    }
    void move(int frame) {
        const float side = static_cast<float>(spriteSide);
        for (std::size_t i = 0; i < _places.size(); ++i) {
            const CCPoint place = placeOf(static_cast<int>(i), frame);
            // SDL counts y downwards from the top and places a sprite by its corner: with side 16,
            // a centre at y = 100 gives 768 - 100 - 8 = 660.
            _places[i] = {place.x - side / 2, kHeight - place.y - side / 2, side, side};
        }
    }
    void draw() {
        SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 255);
        SDL_RenderClear(_renderer);
        for (const SDL_FRect& place : _places) SDL_RenderCopyF(_renderer, _texture, nullptr, &place);
        // SDL collects its calls; without the flush glFinish would have nothing to wait for.
        SDL_RenderFlush(_renderer);
        glFinish();
    }
    // The next frame of the scene graph draws with GL directly and needs its own context current
    // again.
    void leave() const { SDL_GL_MakeCurrent(_oldWindow, _oldContext); }

private:
    SDL_Window *_oldWindow, *_window;
    SDL_GLContext _oldContext;
    SDL_Renderer* _renderer;
    SDL_Texture* _texture;
    std::vector<SDL_FRect> _places;
};

}  // namespace

int main(int argc, char** argv) {
    if (argc > 1) spriteSide = std::atoi(argv[1]);
    if (!openWindow()) return 1;
    CCAutoreleasePool pool;

    Nodes batch(CCSpriteBatchNode::createWithTexture(makeTexture(), 8192), 10000);
    PlainGL plainBatch(10000);
    const auto drawBatch = [&](int frame) {
        batch.move(frame);
        batch.draw();
    };
    bool fast = compare("10000 sprites in a batch : plain GL", 1.3, kFrames, drawBatch, [&](int frame) {
        plainBatch.move(frame);
        plainBatch.drawAtOnce();
    });

    Nodes single(CCNode::create(), 1000);
    PlainGL plainSingle(1000);
    const auto drawSingle = [&](int frame) {
        single.move(frame);
        single.draw();
    };
    fast &= compare("1000 sprites one by one : plain GL", 1.5, kFrames, drawSingle, [&](int frame) { plainSingle.drawOneByOne(frame); });

    SDLSprites sdl(10000);
    fast &= compare("10000 sprites in a batch : SDL's renderer", 1.1, kFrames, drawBatch, [&](int frame) {
        sdl.move(frame);
        sdl.draw();
        sdl.leave();
    });

    const long before = allocations;
    // No move comes before these, and the frames above have warmed both up, so a single allocation
    // makes the benchmark fail.
    batch.draw();
    single.draw();
    std::printf("allocations in two frames that change nothing: %ld\n", allocations - before);
    return fast && allocations == before ? 0 : 1;
}
