import { inject } from '#core/di/inject';
import { QlmStatusTypeTools } from '#framework/enums/QlmStatusType';
import { IGameSession } from '#framework/services/session/IGameSession';
import { IQlmController } from '../services/IQlmController';

/** Tells the phone shell the player's level and loyalty tier, which it adds to the report of a crash. */
export class CrashContextReporter {
  private readonly session = inject(IGameSession);
  private readonly loyalty = inject.optional(IQlmController);

  constructor() {
    if (typeof document === 'undefined') return; // a headless client that calls itself a phone
    this.session.levelChanged.add(this.report, this);
    this.loyalty?.statusUpdate.add(this.report, this);
  }

  dispose() {
    this.session.levelChanged.remove(this.report, this);
    this.loyalty?.statusUpdate.remove(this.report, this);
  }

  private report() {
    const tier = this.loyalty?.currentStatus;
    const detail = {
      userLevel: this.session.currentLevel,
      userTierName: tier ? QlmStatusTypeTools.toString(tier) : '',
    };
    document.dispatchEvent(new CustomEvent('crashContextUpdated', { detail }));
  }
}
