import { ColorF } from '../math/ColorF';
import { COLOR_OFFSET } from '../programs/programDefines';
import { DefaultProgramEffect } from './DefaultProgramEffect';
import type { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

/** Adds a colour to red, green and blue. */
export class ColorOffset extends DefaultProgramEffect {
  static override readonly INT_TYPE = effectKinds.colorOffsetIntType;
  static override readonly INTERFACE_MASK = effectKinds.colorOffsetInterface;

  readonly parameters = { color: new ColorF() };

  override get data() {
    return this.parameters;
  }

  setColor(color: Readonly<ColorF>) {
    this.parameters.color.copyFrom(color);
  }

  prepare() {
    return COLOR_OFFSET;
  }

  equals(other: Effect): boolean {
    if (!(other instanceof ColorOffset)) return false;
    const { r, g, b } = other.parameters.color;
    const { color } = this.parameters;
    return color.r === r && color.g === g && color.b === b;
  }
}
