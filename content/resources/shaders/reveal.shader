{"name": "Look/Reveal", "queue": 3000, "blend": "alpha", "depthWrite": false,
 "properties": {"_MainTex": "white", "_Color": "#FFFFFF", "_p": 0}}
---
// Fades in as an AlphaControl raises _p.
vec4 shade() { return texture(_MainTex, uv) * _Color * color * vec4(1.0, 1.0, 1.0, _p); }
