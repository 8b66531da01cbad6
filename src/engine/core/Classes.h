// The classes that headers of the game name without their members.
#pragma once

namespace engine {

// Declares engine types without defining them, so that a header can name them in pointers,
// references and function signatures without including their headers. Code that creates such an
// object, uses its members or needs its size must include the full definition, as must a class
// that derives from one.
class Animator;
struct AssetSource;
class Atlas;
class AudioClip;
class BasicSprite;
class Blackboard;
class Body;
class Bundle;
struct BundleManifest;
class Button;
class Camera;
class CenterOnChild;
class Collider;
class Font;
class GraphOwner;
class Grid;
class HttpRequest;
struct Image;
class Label;
class LineRenderer;
class Lua;
class Material;
struct Mesh;
class MeshRenderer;
class Node;
class Panel;
class ParticleSystem;
class PopupList;
class ProgressBar;
struct RawAsset;
class RenderTexture;
class Renderer;
class ScrollBar;
class ScrollView;
class Shader;
class SkinnedMeshRenderer;
class Slider;
class Sprite;
class Table;
class TextInput;
class Texture;
class TextureWidget;
class Toggle;
struct Touch;
class TrailRenderer;
struct TweenColor;
class TypeRegistry;
class UiRoot;
class UiTween;
class ViewModel;
class Widget;
class World;
class WrapList;

}  // namespace engine
