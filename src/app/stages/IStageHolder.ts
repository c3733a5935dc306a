import { service } from '#core/di/service';
import type { IStage } from './IStage';

/** Serves those who only ask where the player is. */
export interface IStageHolder {
  readonly currentStage: IStage;
}
export const IStageHolder = service<IStageHolder>('IStageHolder');
