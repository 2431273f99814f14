// Follows light through a scene, one ray for each pixel and pass. A scene says what stands where (distanceTo),
// what it is made of (materialAt), how it is lit (key, ambient), and from where it is seen (eye, target, lens).
struct Material { vec3 color; float gloss; vec3 glow; };
float distanceTo(vec3 p);
Material materialAt(vec3 p, vec3 normal);
vec3 ambient(vec3 direction);

/** For films the glow is drawn in five parts around the middle, so that each can flicker for itself. Together they are all of it. */
float shareOf(vec3 p) {
  if (part < 0) return 1.0;
  float away = abs(mod(atan(p.x, p.y - 0.4) * 0.79577 - float(part) + 2.5, 5.0) - 2.5);
  return max(0.0, 1.0 - away);
}

/** A vessel as it comes off the wheel: six radii from its foot to its rim, and the strength of its wall. */
float turned(vec3 p, float height, float[6] radii, float strength) {
  float at = clamp(p.y / height, 0.0, 1.0) * 5.0;
  int i = min(int(at), 4);
  float t = at - float(i), a = radii[max(i - 1, 0)], b = radii[i], c = radii[i + 1], d = radii[min(i + 2, 5)];
  float radius = b + 0.5 * t * (c - a + t * (2.0 * a - 5.0 * b + 4.0 * c - d + t * (3.0 * (b - c) + d - a)));
  float slope = 2.5 * (c - a + t * (4.0 * a - 10.0 * b + 8.0 * c - 2.0 * d + t * 3.0 * (3.0 * (b - c) + d - a))) / height;
  float aside = (length(p.xz) - radius) / sqrt(1.0 + slope * slope);
  float side = length(vec2(aside, p.y - clamp(p.y, strength, height))) - strength;
  float foot = length(max(vec2(length(p.xz) - radii[0], abs(p.y - strength) - strength * 0.5), 0.0)) - strength * 0.5;
  return min(side, foot) * 0.72;
}
/** Bent clay, from the side of a vessel and back to it. */
float handle(vec3 p, vec2 size, float strength) {
  return length(vec2((length(p.xy / size) - 1.0) * min(size.x, size.y), p.z * 0.7)) - strength;
}

/** Glaze over bare clay: the vessel was dipped, so the edge wavers, and iron in the clay comes through as specks. The inside is always covered. */
Material glazed(vec3 p, vec3 n, vec3 clay, vec3 coat, float edge) {
  float turn = atan(p.z, p.x);
  if (dot(n.xz, p.xz) < 0.0 || n.y > 0.6) edge = -1.0;
  float covered = smoothstep(-0.005, 0.005, p.y - edge - 0.03 * sin(turn * 2.0) - 0.06 * (clouds(vec2(turn * 2.5, 1.0)) - 0.5));
  vec2 cell = vec2(turn * 34.0, p.y * 70.0);
  float speck = step(0.93, hash(floor(cell))) * smoothstep(0.42, 0.2, length(fract(cell) - 0.5)) * 0.6 * covered * step(0.12, length(p.xz));
  vec3 color = mix(clay * (0.8 + 0.35 * clouds(vec2(turn, p.y * 40.0))), coat * (0.82 + 0.36 * clouds(p.xy * 4.0)), covered);
  return Material(color * (1.0 - speck), covered, vec3(0));
}
Material wood(vec2 p) {
  float grain = clouds(vec2(p.x * 0.9, p.y * 18.0)) + 0.3 * clouds(vec2(p.x * 7.0, p.y * 80.0));
  float gap = smoothstep(0.006, 0.0, abs(fract(p.y * 0.9 + 0.3) - 0.5));
  return Material(mix(vec3(0.17, 0.085, 0.045), vec3(0.42, 0.25, 0.14), grain) * (1.0 - 0.7 * gap), 0.45, vec3(0));
}
Material plaster(vec2 p) { return Material(vec3(0.66, 0.59, 0.5) * (0.8 + 0.3 * clouds(p * 1.6) + 0.08 * noise(p * 40.0)), 0.0, vec3(0)); }

/** The sun comes through a window of four panes in the wall on the left. */
float openTo(vec3 from, vec3 direction) {
  vec2 at = (from + direction * ((-4.0 - from.x) / direction.x)).zy - windowAt;
  vec2 inside = step(abs(at), windowSize) * step(vec2(0.07), abs(at));
  return inside.x * inside.y;
}

float march(vec3 from, vec3 direction, float far) {
  float way = 0.002;
  for (int i = 0; i < 110; i++) {
    float gap = distanceTo(from + direction * way);
    if (gap < 0.0004 * way + 0.0002) return way;
    way += gap * 0.9;
    if (way > far) break;
  }
  return -1.0;
}
vec3 normalAt(vec3 p) {
  vec2 e = vec2(0.0007, -0.0007);
  return normalize(e.xyy * distanceTo(p + e.xyy) + e.yyx * distanceTo(p + e.yyx) + e.yxy * distanceTo(p + e.yxy) + e.xxx * distanceTo(p + e.xxx));
}
vec3 around(vec3 axis, float spread) {
  float angle = 6.28318 * random(), height = 1.0 - random() * spread, radius = sqrt(max(0.0, 1.0 - height * height));
  vec3 side = normalize(cross(axis, abs(axis.y) < 0.9 ? vec3(0, 1, 0) : vec3(1, 0, 0)));
  return normalize(axis * height + (side * cos(angle) + cross(axis, side) * sin(angle)) * radius);
}

vec3 lightAlong(vec3 from, vec3 direction) {
  vec3 sum = vec3(0), share = vec3(1);
  bool isMirrored = false;
  for (int bounce = 0; bounce < 4; bounce++) {
    float way = march(from, direction, 30.0);
    if (way < 0.0) {
      float glint = isMirrored && dot(direction, keyDirection) > 0.997 ? openTo(from, direction) : 0.0;
      return part > 0 ? sum : sum + share * (ambient(direction) + keyColor * glint * 2.0);
    }
    vec3 p = from + direction * way, n = normalAt(p);
    Material m = materialAt(p, n);
    sum += share * m.glow * shareOf(p);
    from = p + n * 0.002;
    isMirrored = random() < m.gloss * (0.04 + 0.96 * pow(1.0 - max(0.0, -dot(direction, n)), 5.0));
    if (isMirrored) {
      direction = around(reflect(direction, n), 0.0025);
      continue;
    }
    share *= m.color;
    vec3 toKey = around(keyDirection, keySize);
    float facing = dot(n, toKey) * openTo(from, toKey);
    if (facing > 0.0 && march(from, toKey, (-4.0 - from.x) / toKey.x) < 0.0) sum += share * keyColor * facing;
    direction = normalize(n + around(n, 2.0) * 0.999);
  }
  return sum;
}

vec3 look(vec2 at) {
  vec3 ahead = normalize(target - eye), right = normalize(cross(ahead, vec3(0, 1, 0))), up = cross(right, ahead);
  vec3 sharp = eye + normalize(ahead * lens + right * at.x + up * at.y) * (length(target - eye) / dot(normalize(ahead * lens + right * at.x + up * at.y), ahead));
  float angle = 6.28318 * random(), radius = sqrt(random()) * aperture;
  vec3 from = eye + (right * cos(angle) + up * sin(angle)) * radius;
  return lightAlong(from, normalize(sharp - from));
}
