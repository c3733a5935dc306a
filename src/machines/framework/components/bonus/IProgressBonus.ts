import { service } from '#core/di/service';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import type { StartGameResponse } from '../../core/answers/StartGameResponse';

export class ProgressBonusResult {
  totalWin = 0;
  freeSpinsCount = 0;
}

/** The bonus that a full progress panel starts. */
export interface IProgressBonus {
  /** The ids of the mini-games that it plays. */
  readonly bonusIds: readonly number[];
  initializeData(data: StartGameResponse | undefined): void;
  load(data: SpinResponse): void;
  run(data: SpinResponse): Promise<ProgressBonusResult>;
  unloadBonus(): void;
}
export const IProgressBonus = service<IProgressBonus>('IProgressBonus');

export class EmptyProgressBonus implements IProgressBonus {
  bonusIds: number[] = [];

  initializeData() {}
  load() {}

  async run() {
    return new ProgressBonusResult();
  }

  unloadBonus() {}
}
