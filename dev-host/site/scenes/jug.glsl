// A water jug and its beakers, in low evening light.
const vec3 eye = vec3(-0.35, 1.0, 4.4), target = vec3(0.05, 0.62, 0.0);
const float lens = 3.1, aperture = 0.04;
const vec3 keyDirection = normalize(vec3(-0.95, 0.3, 0.55)), keyColor = vec3(3.8, 2.3, 1.15);
const float keySize = 0.0008;
const vec2 windowAt = vec2(1.6, 2.05), windowSize = vec2(1.5, 1.0);

const float[6] body = float[6](0.24, 0.38, 0.4, 0.32, 0.22, 0.27);
const float[6] cup = float[6](0.14, 0.18, 0.2, 0.205, 0.21, 0.22);
const vec3 atJug = vec3(-0.3, 0, 0), atFirst = vec3(0.52, 0, 0.12), atSecond = vec3(0.86, 0, -0.38);
float jug(vec3 p) {
  p -= atJug;
  vec3 bent = p;
  bent.x += 0.16 * smoothstep(0.85, 1.2, p.y) * smoothstep(0.25, 0.0, abs(p.z)) * step(p.x, 0.0);
  float grip = max(handle(p - vec3(0.33, 0.72, 0), vec2(0.22, 0.32), 0.035) * 0.55, 0.26 - length(p.xz));
  return min(turned(bent, 1.16, body, 0.022) * 0.85, grip);
}
float first(vec3 p) { return turned(p - atFirst, 0.42, cup, 0.016); }
float second(vec3 p) { return turned(p - atSecond, 0.42, cup, 0.016); }
float distanceTo(vec3 p) {
  float room = min(p.y, p.z + 1.3), near = length(p - vec3(0.2, 0.5, 0.0)) - 1.2;
  return min(room, near > 0.15 ? near : min(jug(p), min(first(p), second(p))));
}
Material materialAt(vec3 p, vec3 n) {
  vec3 clay = vec3(0.42, 0.2, 0.11);
  if (p.y < 0.002) return wood(p.xz + 0.15);
  if (p.z < -1.29) return plaster(p.xy + 7.0);
  if (jug(p) < 0.003) return glazed(p - atJug, n, clay, vec3(0.76, 0.69, 0.58), 0.3);
  if (first(p) < 0.003) return glazed(p - atFirst, n, clay, vec3(0.09, 0.19, 0.22), 0.13);
  return glazed(p - atSecond, n, clay, vec3(0.3, 0.34, 0.2), 0.15);
}
vec3 ambient(vec3 d) { return mix(vec3(0.17, 0.14, 0.15), vec3(0.46, 0.5, 0.62), smoothstep(-0.2, 1.0, -d.x)); }
