{"name": "Look/OutlineCutoff", "blend": "alpha", "depthTest": false, "depthWrite": false, "properties": {"_MainTex": "white"}}
---
// Paints the sharp silhouette black in the blurred one.
vec4 shade() { return vec4(0.0, 0.0, 0.0, texture(_MainTex, uv).r); }
