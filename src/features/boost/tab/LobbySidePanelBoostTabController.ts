import { HOUR } from '#core/dates';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { FeatureType } from '#framework/enums/FeatureType';
import { TransactionSource } from '#framework/enums/TransactionSource';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { BoostableFeatureControllerBase } from '../../common/boost/BoostableFeatureControllerBase';
import { BoostFeatureStatus, BoostType, type UserBoostState, UserBoostStatus } from '../../common/boost/boostRecords';
import type { ILobbySidePanelBoostTabController } from '../../common/boost/IBoostTab';
import type { SidePanelTabButtonUiControl } from '../../common/boost/SidePanelTabButtonUiControl';
import { BuyBoostControllerParams } from '../BoostLauncher';

export enum BoostIndicationState {
  Default,
  Boosted,
  NotBoosted,
  Locked,
}
const RED_TIMER_REVEAL_GAP = 4 * HOUR;
const HINT_TIME = 3000;

/** Shows on a tab whether the player is boosted, may buy the boost, or has not reached its level. */
export class LobbySidePanelBoostTabController
  extends BoostableFeatureControllerBase
  implements ILobbySidePanelBoostTabController
{
  readonly showBoostMode = new Signal();
  readonly closeSidePanelClicked = new Signal();
  availableLevel = 0;
  indicationState = BoostIndicationState.Default;
  private readonly featuresChecker = inject(IFeaturesChecker);
  private readonly countdown = this.owned.add(new CountdownWrapper());
  private readonly hintTimer = this.owned.add(new CountdownWrapper());
  private hookAction: (() => unknown) | undefined;
  private isRevealed = false;

  constructor(
    readonly boostTabButton: SidePanelTabButtonUiControl,
    private readonly buyAsync: (parameters: BuyBoostControllerParams) => Promise<boolean>,
  ) {
    super();
    this.owned.add(boostTabButton.clickEvent.add(this.onBuyButtonClicked, this, 'Could not offer the boost'));
  }

  async initializeStateAsync() {
    await this.initializeInternalAsync();
  }

  async setBoostedStateAsync() {
    const { boostTabButton: tab } = this;
    this.hookAction = undefined;
    this.indicationState = BoostIndicationState.Boosted;
    if (this.boostType === BoostType.None) return;
    tab.textStates_TopText();
    tab.lightningStates_LightningShow();
    tab.setLockedState(false);
  }

  async setNonBoostedStateAsync() {
    this.showPlain(false);
    this.hookAction = () => this.purchaseAsync();
    this.indicationState = BoostIndicationState.NotBoosted;
  }

  async setLockedStateAsync(level: number) {
    this.showPlain(true);
    this.hookAction = () => this.showHint(`Opens at level ${level}`);
    this.indicationState = BoostIndicationState.Locked;
  }

  override dispose() {
    super.dispose();
    this.showBoostMode.clear();
    this.closeSidePanelClicked.clear();
  }

  protected async setInitialStateAsync() {
    this.showPlain(true);
    this.hookAction = () => this.showHint('Back soon');
    this.indicationState = BoostIndicationState.Default;
  }

  protected async initializeUiInternalAsync(status: BoostFeatureStatus, active: UserBoostState) {
    const { enabledLevel } = this.lastApiResult!.userBoostersSettings.featureSettings;
    if (active.status === UserBoostStatus.Boosted) await this.setBoostedStateAsync();
    else if (status !== BoostFeatureStatus.On) await this.setInitialStateAsync();
    else if (this.gameSession.currentLevel < enabledLevel) await this.setLockedStateAsync(enabledLevel);
    else await this.setNonBoostedStateAsync();
  }

  /** A boost that was made longer counts as no change, so the time is taken from every reading. */
  protected override async initializeInternalAsync() {
    const result = await super.initializeInternalAsync();
    const active = result?.userBoostersSettings.activeUserBoostSettings;
    if (active?.status === UserBoostStatus.Boosted && !this.isDisposed) {
      this.countdown.initialize(
        (left) => this.updateTime(left),
        active.endDate,
        () => this.initializeInternalAsync(),
      );
    }
    this.revealWhenTeased(active);
    return result;
  }

  protected override async onLevelChanged(level: number) {
    // The level is no part of the boost state, so a locked tab must forget its reading to be drawn anew.
    if (this.indicationState === BoostIndicationState.Locked) this.lastApiResult = undefined;
    // The server switches boost mode on with a level.
    if (!this.isRevealed && level >= this.availableLevel) {
      await this.featuresChecker.getFeatureStatusesAsync([
        FeatureType.Boost,
        FeatureType.BoostSoftMode,
        FeatureType.BoostMaintenanceMode,
      ]);
    }
    await super.onLevelChanged(level);
  }

  /** The tab is there from the level that teases the boost, and earlier only for somebody who has one. */
  private revealWhenTeased(active: UserBoostState | undefined) {
    const teaserLevel = this.lastApiResult?.userBoostersSettings.featureSettings.teaserLevel ?? 0;
    const isTeased = this.gameSession.currentLevel >= Math.max(teaserLevel, this.availableLevel);
    const isOn = this.boostProvider.getBoostFeatureStatus() !== BoostFeatureStatus.Off;
    if (this.isRevealed || !isOn || !(isTeased || active?.status === UserBoostStatus.Boosted)) return;
    this.isRevealed = true;
    this.showBoostMode.emit();
  }

  /** After a failed reading the press tries again. */
  private async onBuyButtonClicked() {
    if (!this.lastApiResult) await this.initializeInternalAsync();
    await this.hookAction?.();
  }

  private async purchaseAsync() {
    this.closeSidePanelClicked.emit();
    if (!(await this.buyAsync(new BuyBoostControllerParams(TransactionSource.BoostLobby, this.boostMessageType)))) {
      return;
    }
    // The push that tells of the boost may be late or lost.
    await this.boostProvider.getBoostInfoAsync();
    await this.initializeInternalAsync();
  }

  private updateTime(timeLeft: number) {
    this.boostTabButton.updateTime(timeLeft);
    this.boostTabButton.setTimerUrgent(timeLeft <= RED_TIMER_REVEAL_GAP);
  }

  private showPlain(isLocked: boolean) {
    const { boostTabButton: tab } = this;
    this.countdown.dispose();
    tab.lightningStates_Default();
    tab.textStates_Default();
    tab.timerStates_Default();
    tab.setLockedState(isLocked);
  }

  private showHint(text: string) {
    const { boostTabButton: tab } = this;
    tab.nodes.hintText.text = text;
    tab.hintStates_Show();
    this.hintTimer.initialize(undefined, HINT_TIME, () => tab.hintStates_Hide());
  }
}
