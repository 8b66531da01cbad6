{"name": "Look/Rays", "queue": 2000, "properties": {"_Color": "#FF8A3DFF", "_Dark": "#251F4AFF"}}
---
// The backdrop of a cut-in: a glow with rays that turn, and streaks that rush outwards.
vec4 shade() {
  vec2 point = (uv0 - 0.5) * vec2(2.4, 1.0);
  float reach = length(point), angle = atan(point.y, point.x);
  float rays = smoothstep(-0.03, 0.03, sin(angle * 12.0 + time * 2.0));
  float lane = angle * 28.648;  // 180 around the circle
  float chance = fract(sin(floor(lane) * 78.233) * 43758.5);
  float streak = step(0.72, chance) * smoothstep(0.6, 1.0, fract(reach * 1.2 - time * 2.5 + chance * 17.0)) *
                 (1.0 - smoothstep(0.1, 0.3, abs(fract(lane) - 0.5))) * smoothstep(0.2, 0.5, reach);
  float glow = 1.0 - smoothstep(0.0, 0.85, reach);
  vec3 sky = mix(_Dark.rgb, _Color.rgb, glow * glow * (0.8 + 0.2 * rays) + 0.1 * rays);
  return vec4(sky + vec3(1.0, 0.9, 0.6) * (0.7 * pow(glow, 12.0) + 0.5 * streak), 1.0);
}
