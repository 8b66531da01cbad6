{"name": "Look/Soft", "queue": 2600, "blend": "alpha", "depthWrite": false, "properties": {"_Opacity": 1}}
---
// Shadows and veils: the colours of the vertices, blended.
vec4 shade() { return vec4(color.rgb, color.a * _Opacity); }
