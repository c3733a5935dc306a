import { enumTools } from '#core/records/enumTools';
import { enumOf, int, json, list, map, record, string } from '#core/records/fields';
import { SocialJackpotDto, SocialJackpotPrizePoolDto } from '../lobby/jackpotRecords';
import { readAs } from '../rewards/readAs';

export enum SocialJackpotType {
  Unknown = 0,
  Regular = 1,
}
export const SocialJackpotTypeTools = enumTools('SocialJackpotType', SocialJackpotType);

export class SocialJackpotInfo {
  constructor(
    public jackpotType = enumOf(SocialJackpotTypeTools, SocialJackpotType.Unknown),
    public jackpotInstanceId = json(),
    public prizePools = list(SocialJackpotPrizePoolDto),
    public machineIds = list(Number),
  ) {}
}

export class SocialJackpotsInfoResponse {
  jackpots = list(SocialJackpotDto, []);
  /** A jackpot names its machines by groups. */
  machineIdsByConfigGroup = map(Number, list.of(Number), new Map());
}

/** The jackpots that run now; none without an answer. */
export class SocialJackpotsModel {
  readonly jackpots: readonly SocialJackpotInfo[];

  constructor({ jackpots, machineIdsByConfigGroup } = new SocialJackpotsInfoResponse()) {
    this.jackpots = jackpots.map(({ jackpotType, jackpotInstanceId, prizePools, configGroupIds = [] }) => {
      const type = readAs(SocialJackpotTypeTools, jackpotType);
      const machineIds = new Set(configGroupIds.flatMap((group) => machineIdsByConfigGroup.get(group) ?? []));
      return new SocialJackpotInfo(type, jackpotInstanceId, prizePools, [...machineIds]);
    });
  }
}

export class SocialJackpotWonMessage {
  static readonly KEY = 'SocialJackpot.Won';

  winnerUserId = int();
  winnerUserName = string();
  poolIndex = int();
  /** The pools below the won one are emptied too. */
  flushLowerPools = false;
  jackpotMessageInfoDto = record(SocialJackpotDto);
}
