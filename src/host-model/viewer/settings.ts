// Names that a deployment of the hosting service gives to what the host deals with.

export const hostSettings = {
  /** Its router answers on the site's own address. */
  membersAreaId: '2c8d4f6a-91b3-4e07-a5d8-6f30b7c1e942',
} as const
