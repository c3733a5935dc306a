/** Keeps what the player has chosen while the lobby was still loading. */
export class VipCenterDuringLoginActionKeeper {
  private run: (() => unknown) | undefined;

  get hasUserChoice() {
    return this.run !== undefined;
  }

  setUserChoice(run: (() => unknown) | undefined) {
    this.run = run;
  }

  /** Carries the choice out, once. */
  activate() {
    const { run } = this;
    this.setUserChoice(undefined);
    return run?.();
  }
}
export { VipCenterDuringLoginActionKeeper as IVipCenterDuringLoginActionKeeper };
