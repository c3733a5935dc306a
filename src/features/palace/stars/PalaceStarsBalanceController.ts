import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { AutoCloseTooltipController } from '#app/ui/tooltips/AutoCloseTooltipController';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, withCancellation } from '#core/tasks/tasks';
import { Animator } from '#engine/scene/actions/Animator';
import { BoosterIndicatorType } from '#framework/enums/BoosterIndicatorType';
import { SkuId } from '#framework/enums/SkuId';
import { BoosterExpiredEvent, IFeatureBoostersManager } from '../../common/boost/IFeatureBoostersManager';
import { StarsMultiplierReceivedEvent } from '../../common/quests/questEvents';
import { IRewardPlaces } from '../../common/rewards/collecting/RewardPlaces';
import { PalaceExceptionHandler } from '../data/PalaceExceptionHandler';
import { PalaceDoubleStarsTooltipUiControl } from '../leaves/leavesControls';
import { GoldiesButtonPart } from './GoldiesButtonPart';
import { PalaceGoldiesIndicationUiControl, PalaceStarsBalanceBarUiControl } from './starsControls';

/** The player's stars, with the booster that doubles them and the way to buy more. */
export class PalaceStarsBalanceController extends GoldiesButtonPart<PalaceStarsBalanceBarUiControl> {
  override readonly handle = handles(
    this,
    on(BoosterExpiredEvent, this.onBoosterExpired, 'Could not take back the doubled stars'),
    on(
      StarsMultiplierReceivedEvent,
      ({ multiplier }) => this.showDoubleStarsAsync(multiplier),
      'Could not show the doubled stars',
    ),
  );
  private readonly places = inject(IRewardPlaces);
  private readonly controllers = inject(IControllerFactory);
  private readonly featureBoostersManager = inject.optional(IFeatureBoostersManager);
  private readonly doubleStarsChange = new AsyncSemaphore(1);
  private animator!: Animator;
  private tooltip!: AutoCloseTooltipController;
  private isLoading = true;
  private doubleStarsBoosterActivated = false;
  private isDimmed = false;
  private shownBalance = 0;

  constructor() {
    super({ view: PalaceStarsBalanceBarUiControl, errors: PalaceExceptionHandler });
  }

  protected override async onInitializeAsync() {
    const { view, disposeToken: token } = this;
    this.animator = this.owns(new Animator(view.framePulse));
    this.owns(this.places.keep(view.rootNode, SkuId.PalaceGoldies));
    const indication = await this.controls.createAndInitializeAsync(PalaceGoldiesIndicationUiControl, { token });
    view.setGoldieIndicationControl(indication);
    this.tooltip = await this.controllers
      .createEx(AutoCloseTooltipController, PalaceDoubleStarsTooltipUiControl)
      .withCanvas(view.tooltipHolder)
      .buildAsync(token);
    this.addController(this.tooltip);
    view.onDoubleStarsClicked.add(() => this.tooltip.show(), this);
    await this.initializeButtonAsync(indication.onPaymentPageClicked);
    const update = () => this.updateBalanceAsync();
    this.owns(this.palaceStarsBalanceDataService.changed.add(update, this, 'Could not show the stars'));
    await this.updateBalanceAsync();
    // The palace does without it.
    await guardAsync(this.log, 'Could not read the booster of the stars', () => this.readBoosterAsync());
  }

  async updateBalanceAsync() {
    const { balance } = await this.palaceStarsBalanceDataService.getStarsBalanceAsync(this.disposeToken);
    await this.refreshDisableState();
    this.setBalanceColor();
    const from = this.isLoading ? balance : this.shownBalance;
    this.isLoading = false;
    this.shownBalance = balance;
    if (from === balance) this.view.showBalance(balance);
    else await this.animateStarsBalanceAsync(from, balance, this.disposeToken);
  }

  setBalanceColor() {
    const { view, isDimmed, isMaxedOut, doubleStarsBoosterActivated } = this;
    if (isDimmed) return view.amountStars_Dimmed();
    if (isMaxedOut) return view.setMaxedOutState();
    view.maxedOutMode_Default();
    if (doubleStarsBoosterActivated) view.amountStars_StarBooster();
    else view.amountStars_ValueText();
  }

  async animateStarsBalanceAsync(from: number, to: number, token: CancellationToken) {
    const { view, isMaxedOut, doubleStarsBoosterActivated: isBoosted } = this;
    const duration = view.animateAmount(isMaxedOut ? 'MAXED_OUT' : isBoosted ? 'STAR_BOOSTER' : 'PLAIN');
    const show = (balance: number) => view.showBalance(Math.round(balance));
    await withCancellation(this.animator.linearInterpolationAsync(duration, from, to, show), token);
    // Another change may have begun meanwhile.
    view.showBalance(this.shownBalance);
    this.setBalanceColor();
  }

  tryEnableStarsPpButton() {
    this.unBlockUi();
  }

  protected showButton(isEnabled: boolean) {
    this.view.showStarsPpButton(isEnabled);
  }

  override dimComponent() {
    this.isDimmed = true;
    super.dimComponent();
    this.setBalanceColor();
  }

  override undimComponent() {
    this.isDimmed = false;
    super.undimComponent();
    this.setBalanceColor();
  }

  // The booster.

  private async readBoosterAsync() {
    const booster = await this.featureBoostersManager?.getBoosterModel(BoosterIndicatorType.PalaceStars);
    if (booster && booster.endDate.getTime() > Date.now()) await this.showDoubleStarsAsync(booster.value);
  }

  private async showDoubleStarsAsync(multiplier: number) {
    using _ = await this.doubleStarsChange.lockAsync(this.disposeToken);
    this.doubleStarsBoosterActivated = true;
    this.view.showStarMultiplier(multiplier);
    this.setBalanceColor();
  }

  private async onBoosterExpired({ type }: BoosterExpiredEvent) {
    if (type !== BoosterIndicatorType.PalaceStars) return;
    using _ = await this.doubleStarsChange.lockAsync(this.disposeToken);
    this.doubleStarsBoosterActivated = false;
    this.setBalanceColor();
    this.tooltip.hide();
    this.view.starMultiplier_Hide();
  }
}
