{"name": "Kelvarn2/Model", "queue": 2020, "cull": true, "blend": "alpha",
 "properties": {"_Color": [1, 1, 1, 1], "_TintColor": [0.5, 0.5, 0.5, 0.5], "_Outline": 0.0015, "_Swell": 0,
                "_EffectAmount": 0, "_Brightness": 1}}
---
// Figures: two tones, a warm rim and an ink outline. The battle greys the shaders of this name in a pause.
// They come after the scenery, so that a dying one fades into the ground behind it.
// uv0.x is how much a point shines by itself; uv0.y is 1 on the outline's inside-out copy of a shape.

// The outline swells by the same width on the screen at any distance, and steps back so that it never covers its shape.
// _Swell, measured like _Outline, widens both: a see-through copy that is drawn over the figure smooths its edges.
vec4 place() {
  if (uv0.y > 0.5 && _Outline <= 0.0) return vec4(2, 2, 2, 1);
  vec3 away = position - eye;
  float back = max(0.015, 0.0007 * length(away));  // large figures far off, as on the map, need more
  vec3 outwards = normalize(normal) * project(vertex).w;
  vec3 outline = outwards * _Outline + normalize(away) * back;
  return toScreen * vec4(position + uv0.y * outline + outwards * _Swell, 1.0);
}

vec4 shade() {
  const vec3 toMoon = vec3(-0.48, 0.62, -0.62), toDusk = vec3(0.72, 0.5, 0.48);
  const vec3 shadow = vec3(0.72, 0.64, 0.86), rimLight = vec3(0.3, 0.22, 0.14);
  vec3 outwards = normalize(normal);
  float lit = max(smoothstep(0.08, 0.2, dot(outwards, toMoon) + uv0.x * 0.8), step(0.9, uv0.x));
  float rim = smoothstep(0.66, 0.74, dot(outwards, toDusk)) * (1.0 - uv0.y);
  vec4 tint = 2.0 * _TintColor * _Color;
  vec3 shaded = tint.rgb * color.rgb * mix(shadow, vec3(1.0), lit) + rim * rimLight;
  float grey = dot(shaded, vec3(0.299, 0.587, 0.114));
  return vec4(mix(shaded, vec3(grey), _EffectAmount) * _Brightness, tint.a);
}
