import { Strings } from './Strings';

export class MachineBonusKey {
  constructor(
    private readonly machineId = 0,
    readonly bonusId = 0,
  ) {}

  equalsUntyped(other: unknown): boolean {
    return other instanceof MachineBonusKey && other.machineId === this.machineId && other.bonusId === this.bonusId;
  }

  getHashCode(): number {
    return Strings.getHashCode(`${this.machineId}${this.bonusId}`);
  }
}
