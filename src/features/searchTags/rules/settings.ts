// Names and ids of the hosting service. Each deployment sets its own values here.

/** The platform's own players. The service for applications' tags needs the id of a player's content. */
export const ownApplications = {
  video: { name: 'Quv Video', defaultChannel: '3b7d1f02-58c4-4e9a-a6d3-0c91e7f24b58' },
  music: { name: 'Quv Music', defaultAlbum: '91c4e6a8-2f07-4d3b-b85e-6a0d7c13f942' },
} as const
