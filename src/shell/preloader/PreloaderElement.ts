import type { PreloaderImage } from './SpritePainter';

export const DESIGN_HEIGHT = 640;

/** In design units, with y counted up from the bottom edge. */
export interface Area {
  readonly left: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** One picture of the preloader. `x` is its centre, counted from that of the screen; `y` is its bottom edge. */
export class PreloaderElement {
  readonly url: string;
  image: PreloaderImage | undefined;
  /** Where it was last drawn. */
  area: Area | undefined;
  isPressed = false;

  constructor(
    file: string,
    readonly height = DESIGN_HEIGHT,
    readonly x = 0,
    readonly y = 0,
  ) {
    this.url = `public/assets/images/${file}`;
  }

  /** Edges included. What was never drawn is never hit. */
  contains(x: number, y: number): boolean {
    const { area } = this;
    return !!area && x >= area.left && x <= area.left + area.width && y >= area.y && y <= area.y + area.height;
  }
}
