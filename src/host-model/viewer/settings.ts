// Ids that belong to one deployment of the hosting service.
export const hostSettings = {
  /** The application for members. Its router answers under the site's own address. */
  membersAreaId: '2c8d4f6a-91b3-4e07-a5d8-6f30b7c1e942',
} as const
