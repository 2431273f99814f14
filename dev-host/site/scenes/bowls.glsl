// A blue bowl beside a stack, seen from above.
const vec3 eye = vec3(0.5, 2.5, 3.3), target = vec3(0.05, 0.16, 0.05);
const float lens = 3.1, aperture = 0.035;
const vec3 keyDirection = normalize(vec3(-0.9, 0.62, -0.25)), keyColor = vec3(3.1, 2.4, 1.65);
const float keySize = 0.0008;
const vec2 windowAt = vec2(-0.95, 2.9), windowSize = vec2(1.15, 1.1);

const float[6] wide = float[6](0.2, 0.42, 0.56, 0.63, 0.67, 0.7);
const float[6] deep = float[6](0.16, 0.34, 0.42, 0.46, 0.48, 0.49);
const vec3 atWide = vec3(-0.42, 0, 0.3), atStack = vec3(0.72, 0, -0.35), atSmall = vec3(0.62, 0, 0.72);
float wideBowl(vec3 p) { return turned(p - atWide, 0.34, wide, 0.02); }
float stack(vec3 p) {
  p -= atStack;
  return min(turned(p, 0.34, deep, 0.018), min(turned(p - vec3(0.012, 0.115, 0.01), 0.34, deep, 0.018), turned(p - vec3(-0.01, 0.23, 0), 0.34, deep, 0.018)));
}
float dish(vec3 p) { return turned((p - atSmall) / 0.5, 0.34, wide, 0.03) * 0.5; }

float distanceTo(vec3 p) {
  return p.y > 0.9 ? p.y - 0.75 : min(p.y, min(wideBowl(p), min(stack(p), dish(p))));
}
Material materialAt(vec3 p, vec3 n) {
  if (p.y < 0.002) return wood(p.zx + 0.35);
  if (wideBowl(p) < 0.003) {
    vec3 q = p - atWide;
    Material m = glazed(q, n, vec3(0.42, 0.2, 0.11), mix(vec3(0.03, 0.13, 0.18), vec3(0.2, 0.38, 0.4), smoothstep(0.1, 0.65, length(q.xz) + 0.12 * clouds(q.xz * 9.0))), 0.02);
    m.gloss = 1.0;
    return m;
  }
  if (stack(p) < 0.003) return glazed(p - atStack, n, vec3(0.42, 0.2, 0.11), vec3(0.76, 0.69, 0.58), 0.06);
  return glazed(p - atSmall, n, vec3(0.42, 0.2, 0.11), vec3(0.55, 0.22, 0.09), 0.02);
}
vec3 ambient(vec3 d) { return mix(vec3(0.2, 0.17, 0.16), vec3(0.6, 0.66, 0.75), smoothstep(-0.2, 1.0, -d.x)); }
