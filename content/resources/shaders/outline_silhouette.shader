{"name": "Look/OutlineSilhouette", "depthTest": false, "depthWrite": false, "properties": {}}
---
// OutlineCam draws everything that gets a halo in white.
vec4 shade() { return vec4(1.0); }
