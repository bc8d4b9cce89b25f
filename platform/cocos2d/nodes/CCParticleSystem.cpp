/*
 * Runs particles on the CPU and draws them as one batch of textured quads. Each update() ages and
 * moves the living, drops those past their life and then lets _emit() bear new ones, whose values
 * _addParticle() draws once at birth. draw() turns every particle into a quad by blending its
 * start and end values by age. Without a texture from setTexture() or setDisplayFrame() nothing
 * shows, though the particles still run.
 */
#include "cocos2d/nodes/CCParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <random>

#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/nodes/CCQuads.h"
#include "cocos2d/textures/CCSpriteFrame.h"

namespace cocos2d {

namespace {

constexpr float kRadians = static_cast<float>(M_PI / 180);

// One engine serves all systems, so a further draw anywhere shifts the values of all later
// particles. Base 60 with variation 20 gives 40 to 80.
float vary(float base, float variation) {
    static std::minstd_rand engine;  // the same motes in every run
    return base + variation * std::uniform_real_distribution<float>(-1, 1)(engine);
}

// Clamped because toByte() needs 0 to 1: 1.2 would become 306, which no byte holds.
ccColor4F vary(const ccColor4F& base, const ccColor4F& variation) {
    const auto channel = [](float value, float range) { return std::clamp(vary(value, range), 0.0f, 1.0f); };
    return {channel(base.r, variation.r), channel(base.g, variation.g), channel(base.b, variation.b), channel(base.a, variation.a)};
}

float between(float start, float end, float share) { return start + (end - start) * share; }

GLubyte toByte(float channel) { return static_cast<GLubyte>(channel * 255); }

}  // namespace

CCParticleSystemQuad* CCParticleSystemQuad::create(const std::string& propertyList) {
    CCParticleSystemQuad* system = createWithTotalParticles(60);
    system->setEmissionRate(20);
    system->setLife(1);
    system->setLifeVar(0.3f);
    system->setAngleVar(180);
    system->setSpeed(60);
    system->setSpeedVar(20);
    system->setStartSize(40);
    system->setStartSizeVar(10);
    system->setEndSize(8);
    system->setEndColor({1, 1, 1, 0});
    system->setBlendAdditive(true);
    return system;
}

CCParticleSystemQuad* CCParticleSystemQuad::createWithTotalParticles(int count) {
    auto* system = autoreleased(new CCParticleSystemQuad);
    system->setTotalParticles(count);
    return system;
}

CCParticleSystemQuad::CCParticleSystemQuad() {
    // White leaves the texture's colours as they are; the zeros of Varied would make the particles
    // invisible.
    _startColor.base = _endColor.base = {1, 1, 1, 1};
    CCNode::setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
}

CCParticleSystemQuad::~CCParticleSystemQuad() = default;

void CCParticleSystemQuad::setTexture(CCTexture2D* texture) {
    if (texture) setDisplayFrame(CCSpriteFrame::createWithTexture(texture, CCRect(CCPointZero, texture->getContentSize())));
}

void CCParticleSystemQuad::setDisplayFrame(CCSpriteFrame* frame) {
    if (!frame || !frame->getTexture()) return;
    _texture = frame->getTexture();
    // Only texture coordinates are set here; _getQuad() copies this quad and fills in places and
    // colours.
    ccSetQuadPicture(_picture, *_texture, frame->getRect(), frame->isRotated());
}

void CCParticleSystemQuad::resetSystem() {
    _particles.clear();
    _emits = true;
    _elapsed = _due = 0;
}

void CCParticleSystemQuad::stopSystem() { _emits = false; }

void CCParticleSystemQuad::onEnter() {
    CCNode::onEnter();
    scheduleUpdate();
}

void CCParticleSystemQuad::update(float dt) {
    for (Particle& particle : _particles) {
        particle.age += dt;
        particle.speed += _gravity * dt;
        particle.position += particle.speed * dt;
    }
    const auto isDead = [](const Particle& particle) { return particle.age >= particle.life; };
    _particles.erase(std::remove_if(_particles.begin(), _particles.end(), isDead), _particles.end());
    // Births follow the moves, so a newborn is first drawn at its source with age 0.
    if (_emits) _emit(dt);
    // Comes last, since leaving the parent may release the last reference to this system.
    if (!_emits && _particles.empty() && _removesItself) removeFromParent();
}

void CCParticleSystemQuad::_emit(float dt) {
    // Keeps fractions between frames: rate 20 at 60 frames a second adds a third each time, so
    // about every third frame bears one.
    _due += _emissionRate * dt;
    for (; _due >= 1 && static_cast<int>(_particles.size()) < _totalParticles; --_due) _addParticle();
    // When 20 are due and 5 places are free, 5 are born and the other 15 shrink to 1, so no burst
    // follows once places come free.
    _due = std::min(_due, 1.0f);  // those without a place are never born
    _elapsed += dt;
    if (_duration >= 0 && _elapsed >= _duration) stopSystem();
}

void CCParticleSystemQuad::_addParticle() {
    const auto draw = [](const auto& value) { return vary(value.base, value.variation); };
    const float angle = draw(_angle) * kRadians, speed = draw(_speed);
    Particle particle;
    particle.position = {vary(_sourcePosition.x, _positionVariation.x), vary(_sourcePosition.y, _positionVariation.y)};
    particle.speed = CCPoint(std::cos(angle), std::sin(angle)) * speed;
    particle.age = 0;
    // A variation larger than the base could draw zero or less; the floor keeps the division by
    // life in _getQuad() valid.
    particle.life = std::max(draw(_life), 0.001f);
    particle.startSize = draw(_startSize);
    particle.endSize = draw(_endSize);
    particle.startSpin = draw(_startSpin);
    particle.endSpin = draw(_endSpin);
    particle.startColor = draw(_startColor);
    particle.endColor = draw(_endColor);
    _particles.push_back(particle);
}

void CCParticleSystemQuad::draw() {
    _quads.clear();
    for (const Particle& particle : _particles) _quads.push_back(_getQuad(particle));
    ccBlendFunc blend = ccGetBlendFuncOf(_texture);
    // Only the target factor changes: the source stays weighted by alpha, and overlaps add up to
    // brighter spots.
    if (_additive) blend.dst = GL_ONE;
    ccDrawQuads(_quads.data(), static_cast<int>(_quads.size()), getShaderProgram(), _texture, blend);
}

ccSpriteQuad CCParticleSystemQuad::_getQuad(const Particle& particle) const {
    const float share = std::min(particle.age / particle.life, 1.0f);
    // Variation can push a size below zero, which would mirror the picture. Halfway from 40 to 8
    // the size is 24 and half is 12.
    const float half = std::max(between(particle.startSize, particle.endSize, share), 0.0f) / 2;
    const float spin = between(particle.startSpin, particle.endSpin, share) * kRadians;
    // The minus makes positive spin turn clockwise: at 90 degrees right becomes (0, -half) and up
    // (half, 0).
    const CCPoint right = CCPoint(std::cos(spin), -std::sin(spin)) * half, up(-right.y, right.x);

    ccSpriteQuad quad = _picture;
    const auto place = [&](ccSpriteVertex& corner, const CCPoint& offset) {
        corner.x = particle.position.x + offset.x;
        corner.y = particle.position.y + offset.y;
    };
    place(quad.tl, up - right);
    place(quad.bl, -up - right);
    place(quad.tr, up + right);
    place(quad.br, right - up);

    const ccColor4F &start = particle.startColor, &end = particle.endColor;
    const auto channel = [share](float from, float to) { return toByte(between(from, to, share)); };
    const ccColor3B color{channel(start.r, end.r), channel(start.g, end.g), channel(start.b, end.b)};
    ccSetQuadColor(quad, ccGetVertexColor(color, channel(start.a, end.a), _texture));
    return quad;
}

// Everything is born in the first frame.
CCParticleExplosion* CCParticleExplosion::createWithTotalParticles(int count) {
    auto* explosion = autoreleased(new CCParticleExplosion);
    explosion->setTotalParticles(count);
    // A frame of 1/60 second owes over 16 times count, so at usual frame lengths the first update
    // fills every place. None die during the 0.1 seconds of emission, as life is 1 without
    // variation; a life below that would let places be filled again.
    explosion->setEmissionRate(static_cast<float>(count) * 1000);
    explosion->setDuration(0.1f);
    explosion->setLife(1);
    explosion->setAngleVar(180);
    explosion->setSpeed(70);
    explosion->setSpeedVar(40);
    explosion->setStartSize(15);
    explosion->setEndSize(15);
    return explosion;
}

CCParticleBatchNode* CCParticleBatchNode::createWithTexture(CCTexture2D* texture, int capacity) {
    auto* batch = autoreleased(new CCParticleBatchNode);
    batch->_texture = texture;
    return batch;
}

CCParticleBatchNode::~CCParticleBatchNode() = default;

}  // namespace cocos2d
