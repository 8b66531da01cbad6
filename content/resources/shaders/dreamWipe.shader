{"name": "Look/DreamWipe", "queue": 2000, "blend": "none", "depthTest": false, "depthWrite": false,
 "properties": {"_Tex1": "white", "_Tex2": "white", "_Color": "#FFFFFF"}}
---
// The still over the live view, as opaque as the colour.
vec4 shade() { return vec4(mix(texture(_Tex2, uv).rgb, texture(_Tex1, uv).rgb, _Color.a) * _Color.rgb, 1.0); }
