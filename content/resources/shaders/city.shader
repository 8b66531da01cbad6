{"name": "Look/City", "queue": 2010, "cull": true,
 "properties": {"_BaseColor": "#FFFFFFFF", "_MainTex": "white", "_LightDelay": 0, "_LightSpeed": 0.4, "_LightTex": "white",
                "_Car": "white", "_Traffic": 0}}
---
// Houses, lamps and roads, lit for each vertex. What shines breathes; its rhythm comes from the offsets of the two light
// textures, _LightDelay and _LightSpeed. The alpha of _BaseColor dims a whole house. With _Traffic, lights run along x at
// the offset of _Car.

vec4 place() {
  const vec3 toMoon = vec3(-0.48, 0.72, -0.5);
  const vec3 shadow = vec3(0.5, 0.47, 0.76), moonlight = vec3(1.06, 1.0, 0.95), dusk = vec3(0.62, 0.6, 0.82);
  const vec3 lamp = vec3(1.0, 0.72, 0.3);
  float lit = smoothstep(-0.25, 0.85, dot(normalize(normal), toMoon));
  float phase = _MainTex_ST.w + _LightTex_ST.z + _LightTex_ST.w + 0.1 * _LightDelay;
  float breath = 0.9 + 0.1 * sin(6.2832 * (time * _LightSpeed + phase));
  float near = smoothstep(0.3, 1.0, _BaseColor.a);
  vec3 wall = color.rgb * mix(shadow, moonlight, lit) * mix(dusk, vec3(1.0), near);
  vec3 glow = color.rgb * breath * mix(0.6, 1.0, near);
  float car = _Traffic * smoothstep(0.7, 1.0, 1.0 - fract(_Car_ST.w - 0.16 * vertex.x));
  color.rgb = mix(wall, glow, uv0.x) * _BaseColor.rgb + car * lamp;
  return project(vertex);
}

vec4 shade() { return color; }
