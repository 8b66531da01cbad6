{"name": "Look/OutlineComposite", "blend": "alpha", "depthTest": false, "depthWrite": false,
 "properties": {"_MainTex": "white", "_Color": "#FFD35CFF"}}
---
// Lays the halo over the picture.
vec4 shade() { return vec4(_Color.rgb, _Color.a * min(3.0 * texture(_MainTex, uv).r, 1.0)); }
