{"name": "Look/Edges", "depthTest": false, "depthWrite": false, "properties": {"_MainTex": "white"}}
---
// Smooths the steps of slanted edges: finds the edge's direction from the four pixels around and averages two samples
// along it. In software a fetched pixel costs a fraction of a smooth sample.
float lightness(ivec2 pixel) { return texelFetch(_MainTex, pixel, 0).g; }

vec4 shade() {
  const ivec2 right = ivec2(1, 0), up = ivec2(0, 1);
  ivec2 pixel = clamp(ivec2(gl_FragCoord.xy - viewport.xy), ivec2(1), ivec2(viewport.zw) - 2);
  vec2 way = vec2(lightness(pixel + up) - lightness(pixel - up), lightness(pixel - right) - lightness(pixel + right));
  way *= 0.65 / viewport.zw / (max(abs(way.x), abs(way.y)) + 0.04);
  return 0.5 * (texture(_MainTex, uv + way) + texture(_MainTex, uv - way));
}
