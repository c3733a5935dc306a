/** Packed colours: signed 32-bit integers with red in the lowest byte and alpha in the highest, not premultiplied. */
export class ColorTools {
  static readonly WHITE: number = -1;
  static readonly BLACK = ColorTools.new(0, 0, 0);
  static readonly RED = ColorTools.new(255, 0, 0);
  static readonly GREEN = ColorTools.new(0, 255, 0);
  static readonly BLUE = ColorTools.new(0, 0, 255);
  static readonly YELLOW = ColorTools.new(255, 255, 0);
  static readonly TRANSPARENT: number = 0;

  /** Channels run from 0 to 255. */
  static new(red: number, green: number, blue: number, alpha = 255) {
    return (red & 255) | ((green & 255) << 8) | ((blue & 255) << 16) | (alpha << 24);
  }

  /** Takes the order in which designers write colours: 0xRRGGBB. */
  static fromRgb(rgb: number, alpha = 255) {
    return ColorTools.new(rgb >> 16, rgb >> 8, rgb, alpha);
  }

  static red(color: number) {
    return color & 255;
  }

  static green(color: number) {
    return (color >> 8) & 255;
  }

  static blue(color: number) {
    return (color >> 16) & 255;
  }

  static alpha(color: number) {
    return color >>> 24;
  }

  static withAlpha(color: number, alpha: number) {
    return (color & 0xffffff) | (alpha << 24);
  }

  /** Channel by channel; white changes nothing. */
  static multiply(a: number, b: number) {
    if (a === -1) return b;
    if (b === -1) return a;
    return ColorTools.new(
      multiplyChannel(a & 255, b & 255),
      multiplyChannel((a >> 8) & 255, (b >> 8) & 255),
      multiplyChannel((a >> 16) & 255, (b >> 16) & 255),
      multiplyChannel(a >>> 24, b >>> 24),
    );
  }

  static linearInterpolation(this: void, from: number, to: number, amount: number) {
    return ColorTools.new(
      mixChannel(from & 255, to & 255, amount),
      mixChannel((from >> 8) & 255, (to >> 8) & 255, amount),
      mixChannel((from >> 16) & 255, (to >> 16) & 255, amount),
      mixChannel(from >>> 24, to >>> 24, amount),
    );
  }

  static toCss(color: number) {
    return `rgba(${color & 255}, ${(color >> 8) & 255}, ${(color >> 16) & 255}, ${(color >>> 24) / 255})`;
  }
}

/** 258 / 65536 stands for 1 / 255, close enough that 255 keeps the other channel as it is. */
function multiplyChannel(a: number, b: number) {
  return (a * b * 258) >> 16;
}

/** Easings overshoot, and a channel must not wrap around then. */
function mixChannel(from: number, to: number, amount: number) {
  return Math.max(0, Math.min(255, Math.round(from + (to - from) * amount)));
}
