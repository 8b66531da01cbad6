{"name": "Look/Shimmer", "queue": 3000, "blend": "none", "depthTest": false, "depthWrite": false, "properties": {"_Color": "#FFE9B8FF"}}
---
// Bands of light that run up the screen, for a picture to be lit by.
vec4 shade() {
  float way = fract(uv0.x * 1.3 + uv0.y * 0.9 - time * 0.32);
  float band = smoothstep(0.0, 0.05, way) * (1.0 - smoothstep(0.05, 0.16, way));
  return vec4(_Color.rgb, 0.5 * band);
}
