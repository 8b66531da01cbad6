{"name": "Look/Scenery", "queue": 2010, "cull": true,
 "properties": {"_Clearing": 0, "_DuskFrom": 5, "_DuskTo": 15, "_Haze": "#6B4E9EFF", "_HazeFrom": 14, "_HazeTo": 60}}
---
// Places. They cover most of the screen, so all light is worked out for each vertex and none for each pixel.
// They are lightest at x = -_Clearing and x = _Clearing. What is far away or deep below fades into the sky.

vec4 place() {
  const vec3 toMoon = vec3(-0.48, 0.72, -0.5);
  const vec3 shadow = vec3(0.5, 0.47, 0.76), moonlight = vec3(1.06, 1.0, 0.95), dusk = vec3(0.55, 0.55, 0.8);
  float lit = smoothstep(-0.25, 0.85, dot(normalize(normal), toMoon));
  float aside = smoothstep(_DuskFrom, _DuskTo, length(vec2(abs(vertex.x) - _Clearing, vertex.z)));
  vec3 light = mix(mix(shadow, moonlight, lit) * mix(vec3(1.0), dusk, aside), vec3(1.0), uv0.x);
  float far = smoothstep(_HazeFrom, _HazeTo, vertex.z);
  float deep = 0.6 * smoothstep(0.0, 6.0, -vertex.y) * step(vertex.z, _HazeFrom);
  color.rgb = mix(color.rgb * light, _Haze.rgb, min(far + deep, 0.8));
  return project(vertex);
}

vec4 shade() { return color; }
