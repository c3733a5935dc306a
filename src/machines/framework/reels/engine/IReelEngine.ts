import { service } from '#core/di/service';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import type { ReelEngine } from './ReelEngine';

/** Injected, it stands for the machine's main engine, and may be used once the environment has that. */
export type IReelEngine = Pick<ReelEngine, keyof ReelEngine>;
export const IReelEngine = service<IReelEngine>('IReelEngine');

export interface IMultiReelEngine {
  /** They stand in the order of the engine indexes. */
  readonly reelEngines: readonly IReelEngine[];
}
export const IMultiReelEngine = service<IMultiReelEngine>('IMultiReelEngine');

export interface IReelOffsetCalculator {
  calculateOffset(symbolSize: IPoint, lineCount: number, columnHeight: number): IPoint;
}

/** An engine whose reels differ in height. */
export interface IRhombusReelEngine extends IReelEngine {
  readonly reelsColumnsHeight: readonly number[];
  readonly offsetCalculator: IReelOffsetCalculator;
}
export const IRhombusReelEngine = service<IRhombusReelEngine>('IRhombusReelEngine');
