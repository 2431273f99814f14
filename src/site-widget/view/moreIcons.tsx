// Drawings that the closed chat doesn't need.
import { icon, stroke } from './icons'

/**
 * Holds further drawings made with the same maker as the basic icons. Their default sizes are
 * plain numbers, so width and height are equal. Paths that spread the stroke settings are
 * outlines; the others are filled. In the camera, the even-odd rule cuts the circle of radius 3.3
 * out of the body and fills the one of radius 2 inside it again.
 */
export const moreIcons = {
  NotificationX: icon('24 24', 24, () => <path {...stroke} d="m7 7 10 10M17 7 7 17" />),
  cameraIcon: icon('17 17', 17, () => (
    <path
      fill-rule="evenodd"
      d="M6 2.5h5l1.2 2H15A1.5 1.5 0 0 1 16.5 6v7A1.5 1.5 0 0 1 15 14.5H2A1.5 1.5 0 0 1 .5 13V6A1.5 1.5 0 0 1 2 4.5h2.8L6 2.5Zm2.5 3.7a3.3 3.3 0 1 0 0 6.6 3.3 3.3 0 0 0 0-6.6Zm0 1.3a2 2 0 1 1 0 4 2 2 0 0 1 0-4Z"
    />
  )),
  fileIcon: icon('20 20', 20, () => (
    <path
      {...stroke}
      stroke-width="1.3"
      transform="rotate(45 10 10)"
      d="M13.5 6v8a3.5 3.5 0 0 1-7 0V4.5a2.3 2.3 0 0 1 4.6 0v9a1.1 1.1 0 0 1-2.2 0V6"
    />
  )),
  smile: icon('20 20', 20, () => (
    <>
      <circle {...stroke} stroke-width="1.3" cx="10" cy="10" r="8" />
      <path {...stroke} stroke-width="1.3" d="M6.5 12a4 4 0 0 0 7 0" />
      <circle cx="7.2" cy="8" r="1" />
      <circle cx="12.8" cy="8" r="1" />
    </>
  )),
  send: icon('20 20', 20, () => (
    <path d="M2 3.2v5.3l9 1.5-9 1.5v5.3c0 .6.6 1 1.1.7l14.2-6.8a.8.8 0 0 0 0-1.4L3.1 2.5A.8.8 0 0 0 2 3.2Z" />
  )),
  download: icon('20 20', 20, () => (
    <path {...stroke} stroke-width="1.4" d="M10 3v9m-3.5-3.5L10 12l3.5-3.5M4 16.5h12" />
  )),
} as const
