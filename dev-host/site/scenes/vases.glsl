// Three vases on a table, in the morning sun.
const vec3 eye = vec3(0.3, 1.15, 4.6), target = vec3(0.12, 0.66, 0.0);
const float lens = 3.0, aperture = 0.03;
const vec3 keyDirection = normalize(vec3(-0.9, 0.5, 0.42)), keyColor = vec3(3.4, 2.5, 1.6);
const float keySize = 0.0006;
const vec2 windowAt = vec2(0.8, 2.85), windowSize = vec2(1.3, 1.25);

const float[6] tallShape = float[6](0.22, 0.4, 0.42, 0.24, 0.09, 0.15);
const float[6] roundShape = float[6](0.2, 0.4, 0.46, 0.38, 0.18, 0.2);
const float[6] cupShape = float[6](0.14, 0.2, 0.22, 0.22, 0.23, 0.24);
const vec3 atTall = vec3(-0.45, 0, -0.2), atRound = vec3(0.5, 0, -0.25), atCup = vec3(0.1, 0, 0.55);
float tall(vec3 p) { return turned(p - atTall, 1.45, tallShape, 0.022); }
float round_(vec3 p) { return turned(p - atRound, 0.8, roundShape, 0.024); }
float cup(vec3 p) { return turned(p - atCup, 0.42, cupShape, 0.018); }

float distanceTo(vec3 p) {
  float room = min(p.y, p.z + 1.7), near = length(p - vec3(0.0, 0.6, 0.0)) - 1.25;
  return min(room, near > 0.15 ? near : min(tall(p), min(round_(p), cup(p))));
}
Material materialAt(vec3 p, vec3 n) {
  if (p.y < 0.002) return wood(p.xz);
  if (p.z < -1.69) return plaster(p.xy);
  if (tall(p) < 0.003) return glazed(p - atTall, n, vec3(0.42, 0.2, 0.11), vec3(0.1, 0.2, 0.24), 0.42);
  if (round_(p) < 0.003) return glazed(p - atRound, n, vec3(0.45, 0.23, 0.13), vec3(0.78, 0.71, 0.6), 0.2);
  return glazed(p - atCup, n, vec3(0.42, 0.2, 0.11), vec3(0.52, 0.2, 0.09), 0.12);
}
vec3 ambient(vec3 d) { return mix(vec3(0.2, 0.17, 0.16), vec3(0.55, 0.62, 0.72), smoothstep(-0.2, 1.0, -d.x)); }
