// What texts cost: the letters that a font draws when it is loaded, and fields that do not change against the same vertices drawn
// from buffers that were filled in advance. The two kinds of frames take turns, so that whatever else the machine does meets both.
#include <cstddef>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <string>
#include <vector>

#include "Font/Batch/TTFQuadBatchNode.h"
#include "Font/Batch/TextfieldBatchNode.h"
#include "Font/FontAtlas.h"
#include "Font/FontManager.h"
#include "Font/FontTTF.h"
#include "Font/Textfield.h"
#include "Util/FileUtils.h"
#include "measure.h"
#include "window.h"

using namespace vorlane;

namespace {

constexpr int kFields = 100, kFrames = 1000;

// --- loading

// Of all threads together, as if one core did everything.
double getCoreMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// FontManager loads a font only once; this is what it does then.
double loadFont() {
    // The pool empties after the return value is worked out, so freeing what was loaded is not
    // counted.
    const CCAutoreleasePool pool;
    const double start = getCoreMilliseconds();
    Font* font = FontTTF::create(0, FontManager::kLatinCharacters, {});
    font->getFontAtlas()->addCharacters(u"", true);  // waits for the letters of the start
    return getCoreMilliseconds() - start;
}

bool measureLoading() {
    constexpr double kLimit = 50;
    std::vector<double> times;
    for (int i = 0; i < 15; ++i) times.push_back(loadFont());
    const double time = median(times);
    std::printf("letters of the start: %.1f ms of one core (limit %.0f)\n", time, kLimit);
    return time <= kLimit;
}

// --- drawing

Textfield* makeField(int index, const TextStroke& stroke) {
    Textfield* field = Textfield::create("Clue number " + std::to_string(index), TextStyle(20), stroke);
    // Five columns, 200 apart, and twenty rows, 36 apart: field 7 lands at 100 + 2 * 200 = 500 and
    // 20 + 1 * 36 = 56, the last one at 900 and 704.
    field->setPosition(static_cast<float>(100 + index % 5 * 200), static_cast<float>(20 + index / 5 * 36));
    return field;
}

// The letters of one field in buffers of their own, where the field has them on the screen.
class PreparedText {
public:
    // Copies the quads out of the atlas into GL buffers, so the atlas is not needed afterwards;
    // draw needs just the vertex array and the count.
    explicit PreparedText(TTFTextureAtlas& letters) {
        std::vector<TextQuad> quads;
        std::vector<GLushort> indices;
        for (int i = 0; i < letters.getTotalQuads(); ++i) {
            quads.push_back(letters.editQuad(i));
            for (const int corner : {0, 1, 2, 3, 2, 1}) indices.push_back(static_cast<GLushort>(4 * i + corner));
        }
        _indexCount = static_cast<GLsizei>(indices.size());
        _vertexArray = ccGLCreateVertexArray();
        // The vertex array is bound before the rest because it records the index buffer and the
        // attribute pointers, and draw restores them by binding it alone.
        ccGLBindVertexArray(_vertexArray);
        _fill(GL_ARRAY_BUFFER, quads);
        _fill(GL_ELEMENT_ARRAY_BUFFER, indices);
        _point(kCCVertexAttribPosition, 3, GL_FLOAT, offsetof(TextVertex, x));
        _point(kCCVertexAttribColor, 4, GL_UNSIGNED_BYTE, offsetof(TextVertex, color));
        _point(kCCVertexAttribTexCoords, 2, GL_FLOAT, offsetof(TextVertex, u));
        _point(kCCVertexAttribGlyph, 4, GL_FLOAT, offsetof(TextVertex, smoothing));
        // The vertex array goes first, so that later calls cannot change it. The index buffer's
        // binding belongs to it and needs no reset, the array buffer's does.
        ccGLBindVertexArray(0);
        glBindBuffer(GL_ARRAY_BUFFER, 0);
    }
    void draw() const {
        ccGLBindVertexArray(_vertexArray);
        glDrawElements(GL_TRIANGLES, _indexCount, GL_UNSIGNED_SHORT, nullptr);
    }

private:
    // Leaves the buffer bound, since _point ties its attribute to the array buffer that is bound
    // at the time.
    template <typename Item>
    static void _fill(GLenum target, const std::vector<Item>& items) {
        GLuint buffer = 0;
        glGenBuffers(1, &buffer);
        glBindBuffer(target, buffer);
        glBufferData(target, static_cast<GLsizeiptr>(items.size() * sizeof(Item)), items.data(), GL_STATIC_DRAW);
    }
    static void _point(GLuint attribute, GLint size, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(attribute);
        // Only the colour comes in bytes, and those are normalised, 255 to 1.0. The pointer
        // argument is an offset into the bound buffer.
        glVertexAttribPointer(attribute, size, type, type == GL_UNSIGNED_BYTE, sizeof(TextVertex), reinterpret_cast<const void*>(offset));
    }

    GLuint _vertexArray = 0;
    GLsizei _indexCount = 0;
};

// Builds each field in a batch of its own, lets that lay out the text and copies its vertices;
// draw then repeats the GL calls without visiting nodes.
class PreparedScreen {
public:
    explicit PreparedScreen(const TextStroke& stroke) : _stroke(stroke) {
        for (int i = 0; i < kFields; ++i) {
            TextfieldBatchNode* batch =
                stroke.size > 0 ? TextfieldBatchNode::createWithStroke(0, stroke.color, stroke.opacity) : TextfieldBatchNode::create(0);
            batch->addChild(makeField(i, stroke));
            batch->visit();  // lays the text out
            // Each round overwrites these two, and draw binds them once for all texts, so it
            // counts on the batches sharing one program and one texture.
            _program = batch->getShaderProgram();
            _texture = batch->getGlyphBatch(0)->getTexture();
            _texts.emplace_back(*batch->getGlyphBatch(0)->getAtlas());
        }
    }
    void draw() const {
        beginFrame();
        _program->use();
        const ccColor3B& color = _stroke.color;
        _program->setUniformLocationWith4f(_program->getUniformLocationForName("u_strokeColor"), color.r / 255.0f, color.g / 255.0f, color.b / 255.0f,
                                           _stroke.opacity / 255.0f);
        ccGLBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
        ccGLBindTexture2D(_texture->getName());
        for (const PreparedText& text : _texts) {
            _program->setUniformsForBuiltins();  // each text has a place of its own
            text.draw();
        }
        ccGLBindVertexArray(0);
        glFinish();
    }

private:
    TextStroke _stroke;
    RefPtr<CCGLProgram> _program;
    RefPtr<CCTexture2D> _texture;
    std::vector<PreparedText> _texts;
};

std::vector<ccColor4B> readPicture() {
    std::vector<ccColor4B> pixels(kWidth * kHeight);
    glReadPixels(0, 0, kWidth, kHeight, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return pixels;
}

// How many pixels differ by more than rounding.
long countDifferences(const std::vector<ccColor4B>& a, const std::vector<ccColor4B>& b) {
    long count = 0;
    // Red stands for the whole pixel: 100 against 108 passes, 109 counts. The bytes become ints
    // before the subtraction, so a negative difference survives until abs.
    for (std::size_t i = 0; i < a.size(); ++i) count += std::abs(a[i].r - b[i].r) > 8;
    return count;
}

// First compares one picture of each kind, so that the times belong to the same output, then lets
// them take turns. Fails on a single differing pixel as well as on being over 5 percent slower.
bool compareDrawing(const char* title, const TextStroke& stroke) {
    CCNode* screen = CCNode::create();
    for (int i = 0; i < kFields; ++i) screen->addChild(makeField(i, stroke));
    const auto drawFields = [screen] {
        beginFrame();
        screen->visit();
        glFinish();
    };
    const PreparedScreen prepared(stroke);

    drawFields();
    // The picture is read before prepared draws, as that clears the frame.
    const std::vector<ccColor4B> picture = readPicture();
    prepared.draw();
    const long differences = countDifferences(picture, readPicture());
    if (differences > 0) std::printf("%s: %ld pixels differ\n", title, differences);
    const bool fast = compare(
        title, 1.05, kFrames, [&](int) { drawFields(); }, [&](int) { prepared.draw(); });
    return fast && differences == 0;
}

}  // namespace

int main() {
    if (!openWindow()) return 1;
    const CCAutoreleasePool pool;

    if (!FileUtils::isDirectory(FontManager::getFontFolder())) {
        std::puts("There are no fonts: build the target `content` first");
        return 1;
    }
    bool fast = measureLoading();
    // measureLoading goes past the FontManager, so the manager has to load the font before fields
    // are made.
    FontManager::getInstance()->loadFont(0, FontManager::kLatinCharacters, {});
    fast &= compareDrawing("100 plain texts", TextStroke::none);
    fast &= compareDrawing("100 texts with an outline", TextStroke());
    return fast ? 0 : 1;
}
