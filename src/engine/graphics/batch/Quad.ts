import type { IRectangle } from '../math/RectangleBase';

/** Two opposite corners in a node's own coordinates, and the same corners in the texture, from 0 to 1. */
export interface IQuad {
  readonly x1: number;
  readonly y1: number;
  readonly x2: number;
  readonly y2: number;
  readonly u1: number;
  readonly v1: number;
  readonly u2: number;
  readonly v2: number;
}

export class Quad implements IQuad {
  x1 = 0;
  y1 = 0;
  x2 = 0;
  y2 = 0;
  u1 = 0;
  v1 = 0;
  u2 = 1;
  v2 = 1;

  setCorners(x1: number, y1: number, x2: number, y2: number) {
    this.x1 = x1;
    this.y1 = y1;
    this.x2 = x2;
    this.y2 = y2;
    return this;
  }

  setBounds({ x, y, width, height }: IRectangle) {
    return this.setCorners(x, y, x + width, y + height);
  }

  setTextureCorners(u1: number, v1: number, u2: number, v2: number) {
    this.u1 = u1;
    this.v1 = v1;
    this.u2 = u2;
    this.v2 = v2;
    return this;
  }
}
