import { service } from '#core/di/service';
import type { ColoringLine } from './ColoringLine';

export interface ILinesRenderer {
  /** Drawn in every frame; emptying the list takes them off the screen. */
  readonly drawableLines: ColoringLine[];
  /** Of the lines, from 0 to 1. Lit cells do not blink with them. */
  linesOpacity: number;
}
export const ILinesRenderer = service<ILinesRenderer>('ILinesRenderer');
