import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { type ISoundPlayer, PlaySoundAction, StopSoundAction } from '#engine/scene/actions/soundActions';
import * as kit from '../../kit';
import {
  dragonIcon,
  kiteIcon,
  Slot322CashIconsConfig,
  Slot322ConditionConstants,
  Slot322SmartFakeReelsConfig,
} from './Slot322Config';

export class Slot322IconEnumerator extends kit.SmartFakeReelsIconEnumerator {}

export class Slot322SlotParams extends kit.BigButtonsSlotParams {
  override lineCount = 4;
  override scatterIcons = [new kit.IconDescr(1)];
  override wildIcons = [2, 21, 22].map((icon) => new kit.IconDescr(icon));
  override bonusIcons = [new kit.IconDescr(kiteIcon), new kit.IconDescr(dragonIcon)];
  private readonly smartFakeReels = inject(Slot322SmartFakeReelsConfig);

  override createIconEnumerator() {
    return new Slot322IconEnumerator(this.reelCount, this.lineCount, this.smartFakeReels);
  }
}

// Landings

export class Slot322OneIconLandingCalculatorFactory extends kit.ConditionalLandingAnimator {
  override get minimumLandingIconsToWin() {
    return 1;
  }
}
export class Slot322TwoIconsLandingCalculatorFactory extends kit.ConditionalLandingAnimator {
  override get minimumLandingIconsToWin() {
    return 2;
  }
}
export class Slot322FreeSpinsConditionalLandingAnimator extends Slot322OneIconLandingCalculatorFactory {}
export class Slot322ScatterConditionalLandingAnimator extends Slot322TwoIconsLandingCalculatorFactory {}
export class Slot322FreeSpinsConditionalLandingAnimatorComponent extends kit.LandingAnimatorComponent<Slot322FreeSpinsConditionalLandingAnimator> {}
export class Slot322ScatterConditionalLandingAnimatorComponent extends kit.LandingAnimatorComponent<Slot322ScatterConditionalLandingAnimator> {}

const coinsToExpect = 4;

/** Also waits for the last coin or kite of a win. In free spins neither wins. */
export class ExtendedAnticipationController extends kit.AnticipationController {
  private readonly extended = new kit.IconLimitAnticipatorCalculator(
    new kit.IconLimitConfig(new kit.IntRange(coinsToExpect, Infinity)),
  );

  constructor(private readonly extendedIcons: readonly number[]) {
    super();
  }

  override calculateAnticipation(response: kit.SpinResponse) {
    const forScatters = super.calculateAnticipation(response);
    if (response.currentFreeSpins) return forScatters;
    const reels = this.environment.reelEngine.iconsOf(response);
    const entries = [...forScatters.entries];
    for (const entry of this.extended.calculate(this.extendedIcons, reels)) {
      if (!entries.some(({ reel }) => reel === entry.reel)) entries.push(entry);
    }
    return new kit.AnticipationResult(entries);
  }
}

// Coins

export abstract class Slot322DuplicatingCashIconsController<
  T extends kit.CashIconItem = kit.CashIconItem,
> extends kit.DuplicatingCashIconsController<T> {
  protected override readonly pricePrefix = '';
}
export class Slot322CashIconsController extends Slot322DuplicatingCashIconsController {
  protected createItem(_view: kit.IIconModel, ...values: kit.CashIconValues) {
    return new kit.DuplicatingCashIconItem(...values);
  }
}
export class Slot322CashIconsComponent extends kit.CashIconsValueComponent {
  private readonly config = inject(Slot322CashIconsConfig);

  constructor() {
    super(inject(Slot322CashIconsConfig).cashIcons);
  }

  override getIconPrice(iconId: number) {
    return this.config.multipliers[this.config.cashIcons.indexOf(iconId)]!;
  }

  override updateIcons() {
    this.cashIconsController.updateBet(this.betManager.featureValue);
  }
}

/** The coins of a win turn golden before it is shown. */
export class GoldenCoinsWorker implements kit.IWorker {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly responses = inject(kit.IResponseProvider);

  async doWorkAsync(token: CancellationToken) {
    const { reelEngine, game } = this.environment;
    const icons = kit.settleDynamicIcons(reelEngine, this.responses.current);
    if (!icons.length) return;
    const turning = kit.StickyWildEntityManager.getIconsAnimation(reelEngine, icons, 'transition');
    await ActionExtensions.startActionAsync(game.framePulse, turning, token);
  }
}
export class GoldenCoinsRecoveryComponent extends kit.SlotComponentBase {
  slotStarted() {
    kit.settleDynamicIcons(this.machineEnvironment.reelEngine, this.currentResponse);
  }
}

// Free spins

export class Slot322ConditionRegistrar extends kit.conditionRegistrar({
  [Slot322ConditionConstants.IS_FREE_SPINS]: ({ freeSpins, currentFreeSpins }) =>
    freeSpins.count > 0 || currentFreeSpins > 0,
}) {}

export class Slot322FooterController extends kit.SlotFooterController {
  private readonly isInFreeSpins = inject(kit.IConditionProvider).getCondition(Slot322ConditionConstants.IS_FREE_SPINS);

  override setFreeSpinMode(isOn: boolean) {
    super.setFreeSpinMode(isOn && this.isInFreeSpins.isSatisfied());
  }
}
export class Slot322FreeSpinsBackgroundComponent extends kit.FreeSpinsSceneSwitcher {
  private readonly isInFreeSpins = inject(kit.IConditionProvider).getCondition(Slot322ConditionConstants.IS_FREE_SPINS);

  override showFreeSpinsBg() {
    if (this.isInFreeSpins.isSatisfied()) super.showFreeSpinsBg();
  }
}

/** The popup at their end tells what free spins have won. */
export class Slot322WinMessageSender extends kit.WinMessageComponent {
  private readonly freeSpins = new kit.FreeSpinsActivityEngineDetector();

  protected override isSilent(current: kit.SpinResponse, previous?: kit.SpinResponse) {
    return this.freeSpins.isLastFreeSpin(current, previous);
  }
}

export class Slot322FreeSpinsCountProvider {
  private readonly responses = inject(kit.IResponseProvider);

  getFreeSpinsCount() {
    return kit.SpinResponseFeatureExtensions.getCountFeature(this.responses.current)?.count ?? 0;
  }
}
export class Slot322FreeSpinsCalculator implements kit.IFreeSpinsCalculator {
  private readonly count = inject(Slot322FreeSpinsCountProvider);

  getFreeSpinsQuantity() {
    return this.count.getFreeSpinsCount();
  }
}

export class Slot322StartSlotPopupComponent extends kit.StartSlotPopupComponent {
  override slotStarted() {
    if (!this.startGameResponse.hasBonus) super.slotStarted();
  }
}

// Wins

export class Slot322BonusLineAnimation extends kit.BonusLinesAnimation {}
export class Slot322BonusAnimationComponent extends kit.BonusComponent {
  protected override createBonusAnimation(response: kit.SpinResponse) {
    const winSound = this.machineEnvironment.regularSpinSoundModel.getWinSound();
    return this.overWins(response, (win) => new Slot322BonusLineAnimation({ ...win, winSound }));
  }
}

/** The wilds of a free spin have a sound of their own, as long as they play. */
export class Slot322WildFreeSpinNoWinLineAction extends kit.WildFreeSpinNoWinLineAction {
  constructor(
    private readonly wildSound: ISoundPlayer | undefined,
    ...values: ConstructorParameters<typeof kit.WildFreeSpinNoWinLineAction>
  ) {
    super(...values);
  }

  protected override build() {
    if (!this.hasWild) return super.build();
    const playing = new ParallelInterval([this.buildWildAnimation(), new PlaySoundAction(this.wildSound)]);
    return new SequenceInterval([kit.withLowMusic(this.fsSound, playing), new StopSoundAction(this.wildSound)]);
  }
}
export class Slot322FreeSpinsComponent extends kit.FreeSpinsComponent {
  private readonly playedNonWilds: number[] = [];

  protected override createFreeSpinAnimation(response: kit.SpinResponse) {
    const { gameConfig, freeSpinSoundModel, soundsScene } = this.machineEnvironment;
    const wildSound = soundsScene.findById('wild_sound')?.extractSound();
    const config = gameConfig.freeSpinConfig;
    return this.overWins(response, (win) => {
      const shown = { ...win, config, winSound: freeSpinSoundModel.getWinSound() };
      return new Slot322WildFreeSpinNoWinLineAction(wildSound, shown, this.fsSound, this.playedNonWilds);
    });
  }
}
