{"name": "Kelvarn/Water", "queue": 2520, "blend": "alpha", "depthWrite": false,
 "properties": {"_MainTex": "white", "_Color": "#5FC8E8FF", "_Alpha": 1, "_OffsetX": 0, "_OffsetY": 0,
                "_DistanceX": 0, "_DistanceY": 0, "_WaveTimeX": 0, "_WaveTimeY": 0}}
---
// Ripples a texture. On each axis _Offset is the waves' frequency, _Distance their height and _WaveTime their phase.
vec4 shade() {
  vec2 wave = sin(uv.yx * vec2(_OffsetX, _OffsetY) + vec2(_WaveTimeX, _WaveTimeY));
  vec4 water = texture(_MainTex, uv + wave * vec2(_DistanceX, _DistanceY)) * _Color;
  return vec4(water.rgb + 0.25 * smoothstep(0.7, 0.95, wave.x * wave.y), water.a * _Alpha);
}
