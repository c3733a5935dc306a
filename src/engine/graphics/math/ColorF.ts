import { ColorTools } from './ColorTools';
import { MathHelper } from './MathHelper';

/** A colour whose channels run from 0 to 1. */
export class ColorF {
  static readonly WHITE: Readonly<ColorF> = new ColorF(1, 1, 1, 1);
  static readonly BLACK: Readonly<ColorF> = new ColorF(0, 0, 0, 1);
  static readonly TRANSPARENT: Readonly<ColorF> = new ColorF();

  r = 0;
  g = 0;
  b = 0;
  a = 0;

  constructor(r = 0, g = 0, b = 0, a = 0) {
    this.set(r, g, b, a);
  }

  set(r: number, g: number, b: number, a: number) {
    this.r = r;
    this.g = g;
    this.b = b;
    this.a = a;
    return this;
  }

  copyFrom(other: Readonly<ColorF>) {
    return this.set(other.r, other.g, other.b, other.a);
  }

  clone() {
    return new ColorF(this.r, this.g, this.b, this.a);
  }

  equals(other: Readonly<ColorF>) {
    return this.r === other.r && this.g === other.g && this.b === other.b && this.a === other.a;
  }

  toPacked() {
    return ColorTools.new(toByte(this.r), toByte(this.g), toByte(this.b), toByte(this.a));
  }

  static fromPacked(color: number, result = new ColorF()) {
    return result.set(
      (color & 255) / 255,
      ((color >> 8) & 255) / 255,
      ((color >> 16) & 255) / 255,
      (color >>> 24) / 255,
    );
  }

  static add(x: Readonly<ColorF>, y: Readonly<ColorF>, result = new ColorF()) {
    return result.set(x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a);
  }

  static linearInterpolation(
    this: void,
    from: Readonly<ColorF>,
    to: Readonly<ColorF>,
    amount: number,
    result = new ColorF(),
  ) {
    const mix = MathHelper.linearInterpolation;
    return result.set(
      mix(from.r, to.r, amount),
      mix(from.g, to.g, amount),
      mix(from.b, to.b, amount),
      mix(from.a, to.a, amount),
    );
  }
}

function toByte(channel: number) {
  return Math.round(MathHelper.clamp(channel, 0, 1) * 255);
}
