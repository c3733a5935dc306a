import { enumTools } from '#core/records/enumTools';
import { enumOf, list } from '#core/records/fields';
import { SkuReward } from '../rewards/SkuReward';

export enum PlayType {
  Free = 0,
  Paid = 1,
}
export const PlayTypeTools = enumTools('PlayType', PlayType);

export class PachinkoTubeDto {
  tubeId = 0;
  coinsAmount = 0;
  /** What it pays beside the coins: a chest, a crafting box. */
  rewards = list(SkuReward, []);
}

export class PachinkoInfoDto {
  gameAvailable = false;
  type = enumOf(PlayTypeTools, PlayType.Free);
  tubes = list(PachinkoTubeDto);
  jackpot = 0;
  firstPlay = false;

  get gameType() {
    return this.type;
  }
}

export class PachinkoTubeResultDto {
  jackpotCoins = 0;
  totalCoins = 0;
  tubeId = 0;
  tubeCoins = 0;
}
