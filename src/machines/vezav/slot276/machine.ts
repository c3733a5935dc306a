import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { registerExternalBonusGames } from '../../bonus/external/BonusGameController';
import { bonus311 } from '../../bonus/further/bonus311';
import * as kit from '../../kit';
import {
  Slot276ConditionRegistrar,
  Slot276ConditionsConstants as Keys,
  Slot276ExperienceConditionRegistrar,
} from './conditions';
import * as features from './features';
import { Slot276BatsWorker, Slot276ProgressiveBehavior, Slot276ProgressiveStateController } from './flights';
import * as panels from './panels';
import {
  featureIdByIconId,
  IFlyingFeatureConfig,
  scatterIcon,
  Slot276CharacterFeatures,
  Slot276FlyingFeatureConfig,
  Slot276ProgressSizeConfig,
  Slot276ZerithConfig,
  wildReelsConfig,
} from './Slot276Config';
import {
  Slot276LineActionProvider,
  Slot276ResetWildReelsWorker,
  Slot276RestoreWildIconsWorker,
  WildReelsCalculator,
} from './wildReels';
import { Slot276WinLineFreeSpinsWorker } from './workers';

const { STOP, SCATTER, FREE_SPIN, FREE_SPIN_RECOVERY, END_OF_FREE_SPINS, EXTRA_WIN } = kit.GameStateMachineStates;

export class Slot276ExtraWinToFreeSpinBehavior extends kit.transitionBehavior(
  EXTRA_WIN,
  kit.StopToFreeSpin,
  FREE_SPIN,
  [kit.StateMachineBehavior.Regular, kit.StateMachineBehavior.ExtraWin],
) {}

export class Slot276StartSlotPopupController extends kit.StartSlotPopupController {}

export class ResponseFreeSpinsCalculator implements kit.IFreeSpinsCalculator {
  private readonly responseProvider = inject(kit.IResponseProvider);

  getFreeSpinsQuantity() {
    return this.responseProvider.current.freeSpins.count;
  }
}

/** The frame glows in ordinary free spins, but not while a monster plays. */
export class Slot276BackgroundSwitchComponent extends kit.BackgroundSwitchComponent {
  private readonly isShown = inject(kit.IConditionProvider).getCondition(Keys.IS_FREE_SPINS_START_OR_FREE_SPINS);

  constructor() {
    super('reel_bg_0');
  }

  override showFreeSpinBackground() {
    if (this.isShown.isSatisfied()) super.showFreeSpinBackground();
  }
}

class BeforeSpinWorker extends kit.inSequence(
  features.TotalWinResetWorker,
  Slot276ResetWildReelsWorker,
  features.AutoSpinSoundStartWorker,
) {}

/** Free spins of a monster are won by its icons, and not by a scatter that lies beside them. */
export class Slot276ScatterComponent extends kit.ScatterComponent {
  private readonly features = inject(Slot276CharacterFeatures);

  protected override createScatterLines(win: kit.EngineWin, sounds: kit.IReelsSoundModel) {
    const monster = this.features.characterOf(this.currentResponse);
    if (monster === undefined) return super.createScatterLines(win, sounds);
    const scatterIcons = Object.keys(featureIdByIconId).map(Number);
    return super.createScatterLines(
      { ...win, scatterIcons: scatterIcons.filter((icon) => featureIdByIconId[icon] === monster) },
      sounds,
    );
  }
}

/** Opens the machine as it was left, and clears the reels before each spin. */
export class Slot276MonstersComponent extends kit.SlotComponentBase {
  private readonly beforeSpin = inject(BeforeSpinWorker);

  override initialize() {
    kit.settleDynamicIcons(this.machineEnvironment.reelEngine, this.currentResponse);
    this.gameStateMachine.makeRequest.entering.add(
      () => this.beforeSpin.doWorkAsync(this.machineEnvironment.cancellationTokenSource.token),
      this,
      'Could not clear the reels',
    );
  }
}

export class Slot276Module extends kit.StandardSlotModule {
  readonly machineId = 276;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot276FlyingFeatureConfig, IFlyingFeatureConfig);
    this.section(builder, Slot276ZerithConfig);
    builder.registerType(Slot276CharacterFeatures);
    this.section(builder, Slot276ProgressSizeConfig);
    builder.registerType(Slot276ConditionRegistrar).as(kit.IConditionRegistrar);
    builder.registerType(Slot276ExperienceConditionRegistrar).as(kit.IConditionRegistrar);
    builder.registerType(WildReelsCalculator, wildReelsConfig);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
    builder.registerType(Slot276BackgroundSwitchComponent).as(kit.BackgroundSwitchComponent);
    builder.registerType(Slot276ScatterComponent).as(kit.ScatterComponent);
    builder.registerType(Slot276StartSlotPopupController).as(kit.IStartSlotPopupController);
  }

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, Slot276ProgressiveBehavior, Slot276ExtraWinToFreeSpinBehavior);
    builder.registerType(Slot276ProgressiveStateController).as(kit.IStateMachineStateController);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    builder.register(kit.ILandingIconsConfig, (scope) => {
      const Bonus = [...scope.resolve(IFlyingFeatureConfig).featureIdByIconId.keys()];
      return { landingIcons: { Scatter: [scatterIcon], Bonus } };
    });
    kit.registerLandingIcons(builder, ['Scatter', 'Bonus']);
  }

  protected override registerBonus(builder: ContainerBuilder) {
    builder.registerModule(new kit.ExternalBonusGameModule(bonus311.type));
    registerExternalBonusGames(builder, bonus311);
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.FreeSpinPopupsCommonModule());
    builder.registerModule(new kit.SeparateFreeSpinPopupsModule());
    builder.registerType(ResponseFreeSpinsCalculator).as(kit.IFreeSpinsCalculator);
    builder.register(
      panels.DynamicPayoutCharacterMessageViewController,
      (scope) =>
        new panels.DynamicPayoutCharacterMessageViewController(scope.resolve(panels.CharacterMessageViewController)),
    );
    builder.register(
      panels.MultiplierShuffleCharacterMessageViewController,
      (scope) =>
        new panels.MultiplierShuffleCharacterMessageViewController(
          scope.resolve(panels.DynamicPayoutCharacterMessageViewController),
        ),
    );
    this.registerWinLines(builder);
  }

  protected registerWinLines(builder: ContainerBuilder) {
    const way = kit.TransitionIndex.create(STOP, FREE_SPIN, kit.StopToFreeSpin);
    this.worker(builder, 'WIN_LINES_FREE_SPINS', Slot276WinLineFreeSpinsWorker, way);
    builder.registerType(Slot276LineActionProvider).asSelf().as(kit.IWinLineActionProvider);
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    const isMonster = Keys.IS_MULTIPLE_FEATURE_SERIES;
    const playFreeSpins = kit.inSequence(
      panels.GravestonePanelsDisableWorker,
      panels.ProgressPanelsFreeSpinsDisableWorker,
      features.FreeSpinBgSoundStartWorker,
    );
    const startFreeSpins = kit.inSequence(features.Slot276FreeSpinStartPopupWorker, playFreeSpins);
    const endOfMonster = kit.inSequence(
      features.Slot276FeatureWinFooterWorker,
      features.Slot276FeatureWinBalanceWorker,
      features.Slot276MonsterEndWorker,
    );
    kit.showInStates(builder, {
      [STOP]: [
        features.AutoSpinSoundStopWorker,
        features.ScatterFlagWorker,
        kit.onCondition(Keys.IS_ANY_MULTIPLE_FEATURE_SPIN, features.Slot276MonsterSpinWorker),
        features.Slot276RegularSpinWinWorker,
      ],
      [SCATTER]: [
        panels.Slot276FeatureBadgeWorker,
        kit.onCondition(isMonster, features.Slot276MonsterStartWorker, startFreeSpins),
        panels.Slot276BadgeResetWorker,
        features.ScatterModeOffWorker,
      ],
      [FREE_SPIN_RECOVERY]: [
        kit.onCondition(
          isMonster,
          kit.inSequence(features.Slot276MonsterStartWorker, Slot276BatsWorker),
          playFreeSpins,
        ),
      ],
      [END_OF_FREE_SPINS]: [
        kit.onCondition(isMonster, endOfMonster),
        kit.FreeSpinsEndPopupWorker,
        features.FreeSpinBgSoundStopWorker,
        Slot276RestoreWildIconsWorker,
        panels.GravestonePanelsEnableWorker,
        panels.ProgressPanelsEnableWorker,
        panels.ProgressiveByBetWorker,
      ],
    });
  }
}

export class Slot276Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .removeComponent(kit.FreeSpinsStartPopupComponent)
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .addComponents(
        Slot276MonstersComponent,
        panels.Slot276BetProgressComponent,
        kit.RandomWinSoundComponent,
        panels.Slot276AverageBetIndicatorComponent,
        kit.TooltipButtonComponent,
        kit.StartSlotPopupComponent,
        kit.BackgroundSwitchComponent,
      );
  }
}

export const machine: kit.Machine = { module: Slot276Module, bootstrapper: Slot276Bootstrapper };
