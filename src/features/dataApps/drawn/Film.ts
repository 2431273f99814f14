// A film of an outside service: its picture with a button. The player loads when the visitor presses it, and nothing of
// that service before.
import { Component, type VNode } from 'preact'
import { hideWhileMissing } from '../../../componentsCore/decoration'
import { element } from '../../../componentsCore/element'
import { safeFrameAddress } from '../../../helpers/addresses/safeAddress'
import { playerAddress, playerTitle } from '../../../helpers/videoPlayers'
import type { Film as FilmData } from '../markup'

interface Props {
  film: FilmData
  className: string
  buttonClass: string
  /** Whether the page may load the film's picture, which comes from the service too. */
  hasPicture: boolean
  playLabel: string
  /** The address of all players, if they don't come from the services. */
  playersUrl?: string | undefined
}

export class Film extends Component<Props, { isPlaying?: boolean }> {
  private readonly play = (): void => this.setState({ isPlaying: true })

  /** Visitors who use the keyboard go on in the player. The button that they pressed is gone. */
  private readonly focus = (frame: HTMLElement | null): void => frame?.focus({ preventScroll: true })

  private player(): VNode {
    const { film, playersUrl } = this.props
    const place = { isPlayingAllowed: true, size: {}, playersUrl }
    const title = playerTitle(film)
    return element('iframe', {
      ref: this.focus,
      src: safeFrameAddress(playerAddress(film, { autoplay: true, showControls: 'temp_show' }, place)),
      title,
      allow: 'autoplay; encrypted-media; picture-in-picture',
      allowFullScreen: true,
    })
  }

  override render(): VNode {
    const { film, className, buttonClass, hasPicture, playLabel } = this.props
    const look = { src: film.imageSrc, alt: '', loading: 'lazy', ref: hideWhileMissing }
    const picture = hasPicture && film.imageSrc && element('img', look)
    const button = element(
      'button',
      { type: 'button', class: buttonClass, onClick: this.play, 'aria-label': playLabel },
      picture,
    )
    // A film stands in a paragraph, where browsers allow no `div`: the server's markup would be split there.
    return element('span', { class: className }, this.state.isPlaying ? this.player() : button)
  }
}
