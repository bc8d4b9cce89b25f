/*
 * Declares the names of the layer's classes, structs and boxed values, so that a header can use
 * pointers and references to them without including their definitions. Code that creates such an
 * object, calls its methods or holds it by value still needs the real header.
 */
#pragma once

#include <cstdint>

// Forward declarations of the whole layer, for headers that only need pointers.
namespace cocos2d {

template <class T>
class RefPtr;
template <class T>
class WeakPtr;
// The boxed values are aliases of one template, so they can't be announced as "class CCBool;":
// that would clash with the alias. Repeating an alias elsewhere in this namespace is legal as long
// as it names the same type.
template <class Value>
class CCBoxedValue;
using CCInteger = CCBoxedValue<int32_t>;
using CCLong = CCBoxedValue<int64_t>;
using CCFloat = CCBoxedValue<float>;
using CCDouble = CCBoxedValue<double>;
using CCBool = CCBoxedValue<bool>;
class CCObject;
class CCArray;
class CCDictionary;
class CCSet;
class CCString;
class CCNull;
class CCDataVisitor;
class CCArrayForObjectSorting;
class CCSortableObject;

struct CCPoint;
struct CCSize;
struct CCRect;
struct CCAffineTransform;
struct ccColor3B;
struct ccColor4B;
struct ccColor4F;
struct ccBlendFunc;
struct ccSpriteQuad;

class CCNode;
class CCRGBAProtocol;
class CCNodeRGBA;
class CCLayer;
class CCLayerColor;
class CCScene;
class CCSprite;
class CCSpriteBatchNode;
class CCScale9Sprite;
class CCClippingNode;
class CCRenderTexture;
class CCProgressTimer;
class CCParticleSystemQuad;
class CCParticleExplosion;
class CCParticleBatchNode;

class CCAction;
class CCActionInterval;
class CCScheduler;
class CCDirector;
class CCEGLView;
class CCApplication;
class CCTouch;
class CCEvent;
class CCTouchDelegate;
class CCTouchDispatcher;
class CCControl;
class CCControlButton;

class CCImage;
class CCTexture2D;
class CCTextureProtocol;
class CCTextureCache;
class CCSpriteFrame;
class CCSpriteFrameCache;
class CCGLProgram;
class CCShaderCache;
class CCFileUtils;
class CCUserDefault;

class GAFAsset;
class GAFAnimatedObject;
class GAFAnimationPlaybackDelegate;
class CCJSONObject;
class CCJSONArray;

}  // namespace cocos2d
