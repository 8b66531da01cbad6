{"name": "Look/OutlineBlur", "depthTest": false, "depthWrite": false, "properties": {"_MainTex": "white"}}
---
// One pass of the blur. The blit itself averages four samples.
vec4 shade() { return texture(_MainTex, uv); }
