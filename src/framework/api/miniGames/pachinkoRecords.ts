import { enumTools } from '../../../core/records/enumTools';
import { enumOf, list } from '../../../core/records/fields';

export enum PlayType {
  Free,
  Paid,
}
export const PlayTypeTools = enumTools('PlayType', PlayType);

export class PachinkoTubeDto {
  tubeId = 0;
  coins = 0;
}

export class PachinkoInfoDto {
  gameAvailable = false;
  type = enumOf(PlayTypeTools, PlayType.Free);
  tubes = list(PachinkoTubeDto);
  jackpot = 0;
  firstPlay = false;
}

export class PachinkoTubeResultDto {
  jackpotCoins = 0;
  totalCoins = 0;
  tubeId = 0;
  tubeCoins = 0;
}
