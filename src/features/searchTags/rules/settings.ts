// Names and ids that belong to a deployment of the hosting service. A deployment replaces this file's values.

/** The service that asks applications in frames what search engines may read of them knows their contents by an id. */
export const ownApplications = {
  video: { name: 'Quv Video', defaultChannel: '3b7d1f02-58c4-4e9a-a6d3-0c91e7f24b58' },
  music: { name: 'Quv Music', defaultAlbum: '91c4e6a8-2f07-4d3b-b85e-6a0d7c13f942' },
} as const
