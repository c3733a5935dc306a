import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { IGameSession } from '#framework/services/session/IGameSession';
import { ITestController } from '../../uitest/TestController';
import { UserCheatApi, UserStateCheatValues } from './cheatApis';

export class CheatUserInfoChange {
  newLevel: number;
  newBalance: number;

  constructor(
    readonly initialLevel: number,
    readonly initialBalance: number,
  ) {
    this.newLevel = initialLevel;
    this.newBalance = initialBalance;
  }

  get levelChanged() {
    return this.newLevel !== this.initialLevel;
  }

  get balanceChanged() {
    return this.newBalance !== this.initialBalance;
  }
}

/** Returns the value, or with a value of 0 the current one raised or lowered by a tenth. */
const changed = (current: number, increase: boolean, value: number) =>
  value || current + (increase ? 1 : -1) * Math.ceil(current / 10);

export class UserInfoCheatController {
  private readonly api = inject(UserCheatApi);
  private readonly session = inject(IGameSession);
  private readonly balance = inject(IBalanceController);
  private readonly testController = inject(ITestController);

  changeBalanceAsync(increase: boolean, value: number) {
    return this.changeAsync((change) => (change.newBalance = changed(change.initialBalance, increase, value)));
  }

  changeLevelAsync(increase: boolean, value: number) {
    return this.changeAsync((change) => (change.newLevel = Math.max(1, changed(change.initialLevel, increase, value))));
  }

  /** Resolves to true when the server has removed the player, whose sign-in the device then forgets. */
  async removeUserAsync(): Promise<boolean> {
    try {
      await this.api.removeUserAsync();
      this.testController.clearAuthContext();
      return true;
    } catch (error) {
      new Logger('UserInfoCheatController').warn('Could not remove the user', error);
      return false;
    }
  }

  private async changeAsync(edit: (change: CheatUserInfoChange) => unknown) {
    const change = new CheatUserInfoChange(this.session.currentLevel, this.session.currentCoins);
    edit(change);
    if (!change.levelChanged && !change.balanceChanged) return;
    const level = change.levelChanged ? change.newLevel : 0;
    await this.api.changeStateAsync(new UserStateCheatValues(level, change.newBalance - change.initialBalance));
    await this.balance.synchronizeUserBalanceAsync();
  }
}
export { UserInfoCheatController as IUserInfoCheatController };
