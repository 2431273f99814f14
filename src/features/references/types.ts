// Under this name pages ask for it.
export const REMOTE_REF_DEAD_COMP = 'REMOTE_REF_DEAD_COMP'
