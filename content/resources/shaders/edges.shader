{"name": "Look/Edges", "depthTest": false, "depthWrite": false, "properties": {"_MainTex": "white"}}
---
// Smooths the steps of slanted edges: finds the edge's direction from four samples and averages two along it.
vec4 shade() {
  vec2 halfPixel = 0.5 / viewport.zw;
  float bottomLeft = texture(_MainTex, uv - halfPixel).g;
  float bottomRight = texture(_MainTex, uv + vec2(halfPixel.x, -halfPixel.y)).g;
  float topLeft = texture(_MainTex, uv + vec2(-halfPixel.x, halfPixel.y)).g;
  float topRight = texture(_MainTex, uv + halfPixel).g;
  vec2 way = vec2(topLeft + topRight - bottomLeft - bottomRight, bottomLeft + topLeft - bottomRight - topRight);
  way *= halfPixel * 1.3 / (max(abs(way.x), abs(way.y)) + 0.04);
  return 0.5 * (texture(_MainTex, uv + way) + texture(_MainTex, uv - way));
}
