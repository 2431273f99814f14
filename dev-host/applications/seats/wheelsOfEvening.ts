export const WHEELS = 8
/** The others always sit at the same wheels. */
export const isFree = (wheel: number, free: number): boolean => (wheel * 5) % WHEELS < free
