import { JackpotPoolName } from '#app/topPanel/jackpot/jackpotPools';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

const pools = {
  [JackpotPoolName.None]: undefined,
  [JackpotPoolName.Minor]: 'minorPrizePool',
  [JackpotPoolName.Major]: 'majorPrizePool',
  [JackpotPoolName.Grand]: 'grandPrizePool',
  [JackpotPoolName.Super]: 'superPrizePool',
  [JackpotPoolName.Ultimate]: 'ultimatePrizePool',
} as const;

export type JackpotPoolsControl = { readonly rootNode: ContainerNode } & Record<
  NonNullable<(typeof pools)[JackpotPoolName]>,
  number
>;

/** Shows the prize pools on a control that it creates when the first value comes. */
export class JackpotPoolSetter {
  private control: JackpotPoolsControl | undefined;

  constructor(
    private readonly jackpotHolder: ContainerNode | undefined,
    private readonly createControl: () => JackpotPoolsControl | undefined,
  ) {}

  setJackpotPool(poolName: JackpotPoolName, value: number) {
    if (!this.jackpotHolder) return;
    if (!this.control) {
      this.control = this.createControl();
      if (!this.control) return;
      this.jackpotHolder.addChild(this.control.rootNode);
    }
    const pool = pools[poolName];
    if (pool) this.control[pool] = value;
  }
}
