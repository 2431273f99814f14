// The type of reference components.
export const REMOTE_REF_DEAD_COMP = 'REMOTE_REF_DEAD_COMP'
