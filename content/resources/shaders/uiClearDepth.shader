{"name": "Look/UiClearDepth", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": true, "properties": {"_FullScreen": 0}}
---
// Writes the depth of the far plane over its quad, or over the whole screen.
vec4 place() {
  vec4 at = _FullScreen > 0.5 ? vec4(uv0 * 2.0 - 1.0, 0, 1) : project(vertex);
  return vec4(at.xy, at.w * 0.99999, at.w);
}
vec4 shade() { return vec4(0); }
