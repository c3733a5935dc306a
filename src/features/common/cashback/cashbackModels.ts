import type { CardPackageTypeInfo } from '#framework/api/album/CollectiblesApi';
import { CashbackType } from '#framework/enums/CashbackType';

/** What one variant of cashback has gathered. */
export class CashbackBalanceDto {
  constructor(
    readonly balance = 0,
    /** The balance at which the next chest is reached. */
    readonly nextCapacity = 0,
    readonly nextChest?: CardPackageTypeInfo,
    readonly totalCapacity = 0,
  ) {}
}

/** Whether a variant is on, and until when. */
export class CashbackStatusDto {
  constructor(
    readonly type = CashbackType.Unknown,
    readonly isActive = false,
    readonly balance = 0,
    readonly expirationDate = new Date(0),
    readonly nextChest?: CardPackageTypeInfo,
    readonly lastChest?: CardPackageTypeInfo,
    readonly totalCapacity = 0,
    readonly machineIds: readonly number[] = [],
  ) {}

  countsIn(machineId: number) {
    return !this.machineIds.length || this.machineIds.includes(machineId);
  }
}

/** One field for each variant that gathers coins. */
abstract class OfEachVariant<T> {
  constructor(
    public loseSpins?: T,
    public maxWin?: T,
    public xlWins?: T,
    public leprechaun?: T,
    public petWashMe?: T,
  ) {}
}
export class CashbackBalancesDto extends OfEachVariant<CashbackBalanceDto> {}
export class CashbackStatusesDto extends OfEachVariant<CashbackStatusDto> {}

/** The field of a variant. Zazo has none, since her wheel is a state of its own. */
export const cashbackFields: Readonly<Partial<Record<CashbackType, keyof CashbackStatusesDto>>> = {
  [CashbackType.LoseSpins]: 'loseSpins',
  [CashbackType.MaxWin]: 'maxWin',
  [CashbackType.XLWins]: 'xlWins',
  [CashbackType.Leprechaun]: 'leprechaun',
  [CashbackType.PetWashMe]: 'petWashMe',
};

/** The washing of the pet has ended, and what it gathered waits to be paid out. */
export class PetWashMeStatusUpdatedEvent {
  constructor(readonly status: CashbackStatusDto) {}
}
