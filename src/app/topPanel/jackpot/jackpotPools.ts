import { enumTools } from '#core/records/enumTools';

export enum JackpotPoolName {
  None,
  Minor,
  Major,
  Grand,
  Super,
  Ultimate,
}
export const JackpotPoolNameTools = enumTools('JackpotPoolName', JackpotPoolName);

export enum PoolStatus {
  Active,
  Inactive,
}
export const PoolStatusTools = enumTools('PoolStatus', PoolStatus);

/** The bet from which a pool can be won, and the level from which that bet can be made. */
export class JackpotPoolBetInfo {
  isAvailable = false;
  availableFromLevel = 0;

  constructor(
    public poolName = JackpotPoolName.None,
    public bet = 0,
  ) {}
}

export class JackpotPoolState {
  constructor(
    public name = JackpotPoolName.None,
    public status = PoolStatus.Active,
    public prize = 0,
  ) {}
}
