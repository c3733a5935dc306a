import { CashbackCategoryTypes } from '#framework/enums/CashbackCategoryTypes';

/** A spin has brought the player nearer to a cashback. The cashback feature knows the forms of goal and spin. */
export class CashBackGoalProgressedEvent<Goal = unknown, Spin = unknown> {
  constructor(
    readonly goal: Goal,
    readonly userState: { readonly lastSpin: Spin },
    readonly categoryType = CashbackCategoryTypes.LoseSpin,
  ) {}
}
