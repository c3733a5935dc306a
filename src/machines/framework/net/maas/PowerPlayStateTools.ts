import type { MaasSpinResponseDto } from '../api/maasRecords';

interface PowerPlayState {
  readonly bets?: readonly unknown[];
}

export class PowerPlayStateTools {
  static isActive(state: PowerPlayState | undefined): boolean {
    return !!state?.bets?.length;
  }

  static isFinished(
    { finishedSkuReward }: Pick<MaasSpinResponseDto, 'finishedSkuReward'>,
    state: PowerPlayState | undefined,
  ): boolean {
    return finishedSkuReward?.rewardType === 'PowerPlaySpins' && !PowerPlayStateTools.isActive(state);
  }
}
