/** How a bonus wheel has ended. */
export class GoddessWheelBonusResult {
  constructor(
    public success = false,
    public bonusAmount = 0,
    public shouldReload = false,
  ) {}
}
