import { Logger } from '#core/logging/Logger';
import type { ISize } from '../../graphics/math/Size';
import { isNative } from '../../platform/hostSettings';

const log = new Logger('HtmlVideoPlayer');
const videoId = 'alt_adaptive_bitrate_video_streaming';
const canvasId = 'alt_adaptive_bitrate_video_streaming_canvas';

export enum AltVideoDrawMode {
  NONE,
  VIDEO,
  CANVAS,
}

export const isElement = <Tag extends 'video' | 'canvas'>(
  element: Element | null | undefined,
  tag: Tag,
): element is HTMLElementTagNameMap[Tag] => element?.localName === tag;

/** The elements that the page offers for a stream whose picture cannot become a texture. */
export class AltVideoOutput {
  altMode = AltVideoDrawMode.NONE;
  readonly altVideo: HTMLVideoElement | undefined;
  readonly altVideoParent: HTMLElement | undefined;
  private readonly altCanvas: HTMLCanvasElement | undefined;
  private readonly altCanvasContext: CanvasRenderingContext2D | undefined;
  private hide: (() => void) | undefined;

  constructor(given?: HTMLElement) {
    this.altVideo = isElement(given, 'video') ? given : tryGetAltVideo();
    this.altVideoParent = this.altVideo && containerOf(this.altVideo);
    if (this.altVideo) log.info('Found altarnative video-element for display a stream');
    this.altCanvas = isElement(given, 'canvas') ? given : tryGetAltCanvas();
    if (!this.altCanvas) return;
    log.info('Found altarnative canvas-element for display a stream');
    this.altCanvasContext = this.altCanvas.getContext('2d') ?? undefined;
    if (this.altCanvasContext) return;
    log.warn(
      `Cannot get 2d-context from alternative canvas element '${canvasId}'. Posibly webgl-context was got from this canvas earlier.`,
    );
  }

  /** Shows the output that there is, and says whether there is one. */
  applyAltMode(): boolean {
    const output = this.altVideo ?? (this.altCanvasContext && this.altCanvas);
    if (!output) return false;
    this.altMode = this.altVideo ? AltVideoDrawMode.VIDEO : AltVideoDrawMode.CANVAS;
    const shown = [output, this.altVideoParent ?? output].filter(({ style }) => style.display === 'none');
    for (const { style } of shown) style.display = '';
    this.hide ??= () => shown.forEach(({ style }) => (style.display = 'none'));
    return true;
  }

  resize({ width, height }: ISize) {
    const output = this.altVideo ?? this.altCanvas;
    if (output) Object.assign(output, { width, height });
  }

  /** The video output plays the stream itself; only the canvas needs to be drawn on. */
  draw(element: HTMLVideoElement) {
    if (this.altMode !== AltVideoDrawMode.CANVAS) return;
    this.altCanvasContext!.drawImage(element, 0, 0, this.altCanvas!.width, this.altCanvas!.height);
  }

  dispose() {
    this.hide?.();
  }
}

function find<Tag extends 'video' | 'canvas'>(id: string, tag: Tag) {
  const element = isNative() ? undefined : document.getElementById(id);
  return isElement(element, tag) ? element : undefined;
}
const tryGetAltVideo = () => find(videoId, 'video');
const tryGetAltCanvas = () => find(canvasId, 'canvas');

/** An element that a streaming player has taken over stands in that player's own wrapper. */
function containerOf(video: HTMLVideoElement) {
  const isUntouched = video.id === videoId && !('player' in video) && !('playerId' in video);
  return (isUntouched ? video.parentElement : video.parentElement?.parentElement) ?? undefined;
}
