{"name": "Tintloom/SaturationSeg", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": false,
 "properties": {"_MainTex": "white", "_AlphaTex": "white", "_Color": "#FFFFFF"}}
---
vec4 shade() {
  vec4 shown = texture(_MainTex, uv) * _Color * color;
  return vec4(vec3(dot(shown.rgb, vec3(0.299, 0.587, 0.114))), shown.a * texture(_AlphaTex, uv).r);
}
