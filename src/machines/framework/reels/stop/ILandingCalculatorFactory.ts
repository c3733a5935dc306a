import { service } from '#core/di/service';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { IReelEngine } from '../engine/IReelEngine';

/** The landing animations of one engine in one spin. */
export interface ILandingCalculator {
  /** Returns the milliseconds that the reel's landing animation takes, or 0 when it has none. */
  getLandingDelay(reel: number): number;
  /** Is called when the reel has stopped. */
  land(reel: number, wasStopPressed: boolean): void;
}

/** A landing animator. Stop actions get all that a machine registers. */
export interface ILandingCalculatorFactory {
  /** Returns nothing when the animator has no part in this stop. */
  createLandingCalculator(
    engineIndex: number,
    engine: IReelEngine,
    viewReels: ReelIcons,
  ): ILandingCalculator | undefined;
}
export const ILandingCalculatorFactory = service<ILandingCalculatorFactory>('ILandingCalculatorFactory');
