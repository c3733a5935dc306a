import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import { Slot344AnticipationSpinConfig, Slot344Config } from './Slot344Config';

const States = kit.GameStateMachineStates;

export class Slot344SlotParams extends kit.StandardSlotParams {
  override isCustomFreeSpinsCounter = true;
}

/** Its landing animators read each answer before the reels stop. */
export class Slot344RegularSpinComponent extends kit.RegularSpinComponent {}

export class Slot344FreeSpinsCounterObjectProvider implements kit.IFreeSpinsCounterObjectProvider {
  private readonly slotSceneProvider = inject(kit.ISlotSceneProvider);

  getCounterObject() {
    return kit.requiredNode(this.slotSceneProvider.slotScene, ControlNode, 'fs_count');
  }
}

export class Slot344FreeSpinsCounterShowWorker implements kit.IWorker {
  private readonly counterController = inject(kit.Slot286FreeSpinsCounterController);

  async doWorkAsync() {
    this.counterController.setStartFreeSpins();
    this.counterController.setShowState();
  }
}
export class Slot344FreeSpinsCounterUpdateWorker extends kit.workerOn(
  kit.Slot286FreeSpinsCounterController,
  (counter) => counter.updateCurrentFreeSpins(),
) {}

export class Slot344FreeSpinsEndWorker implements kit.IWorker {
  private readonly freeSpinsEndController = inject(kit.IFreeSpinsEndPopupController);
  private readonly counterController = inject(kit.Slot286FreeSpinsCounterController);

  async doWorkAsync(token: CancellationToken) {
    await this.freeSpinsEndController.showPopupAsync(token);
    this.counterController.setDefaultState();
  }
}

/** The coins show what they pay in the free spins, and keep it until the reels start anew. */
export class Slot344CoinsComponent extends kit.SlotComponentBase {
  private readonly coins = inject(kit.CashIconsValueComponent);

  override subscribe() {
    this.machineEnvironment.slotState.startFreeSpins.add(() => this.coins.updateIcons(), this);
    this.gameStateMachine.makeRequest.entering.add(() => this.coins.updateIcons(), this);
  }
}

export class Slot344Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot344SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(kit.MaxLinesBetManager).as(kit.GameFeatureManager);
    this.section(builder, Slot344Config);
    this.section(builder, Slot344AnticipationSpinConfig);
    builder.register(kit.IAnticipationSpinConfig, (scope) => scope.resolve(Slot344AnticipationSpinConfig));
    builder.register(kit.ILandingIconsConfig, (scope) => scope.resolve(Slot344Config));
    builder.registerType(kit.Slot307ConditionRegistrar).as(kit.IConditionRegistrar);
    builder.registerType(Slot344RegularSpinComponent).as(kit.RegularSpinComponent);
  }

  protected override registerCashComponent(builder: ContainerBuilder) {
    builder.register(kit.ICashIconsMultipliersConfig, (scope) => scope.resolve(Slot344Config).cashIcons);
    builder.registerType(kit.Slot307CashIconsValueComponent).as(kit.CashIconsValueComponent);
    builder.registerType(kit.Slot307CashIconsController).as(kit.ICashIconsController);
  }

  protected override registerLanding(builder: ContainerBuilder) {
    const idsOf = kit.distinctLandingIcons;
    builder.registerType(kit.LandingAnimatorsComponent);
    builder.register(
      kit.IconAnimationsComponent,
      (scope) =>
        new kit.IconAnimationsComponent(idsOf(scope.resolve(kit.ILandingIconsConfig)), 'anim', ['anticipation']),
    );
    builder.register(kit.ILandingCalculatorFactory, (scope) => {
      const ids = idsOf(scope.resolve(kit.ILandingIconsConfig));
      return new kit.BaseLandingAnimatorComponent(kit.BaseLandingAnimator, false, ids);
    });
    builder.registerModule(new kit.AnticipationModule());
    builder.register(kit.IAnticipatorCalculator, (scope) => {
      const { anticipationCalculatorConfig } = scope.resolve(Slot344AnticipationSpinConfig);
      return new kit.IconLimitAnticipatorCalculator(anticipationCalculatorConfig);
    });
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule());
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    builder.registerModule(new kit.FreeSpinPopupsCommonModule());
    builder.registerModule(new kit.SeparateFreeSpinPopupsModule());
    builder.registerType(Slot344FreeSpinsCounterObjectProvider).as(kit.IFreeSpinsCounterObjectProvider);
    const start = kit.inSequence(kit.FreeSpinsStartPopupWorker, Slot344FreeSpinsCounterShowWorker);
    kit.showInStates(builder, {
      [States.SCATTER]: [kit.onCondition(kit.ConditionConstants.IS_FREE_SPINS, start)],
      [States.FREE_SPIN_RECOVERY]: [Slot344FreeSpinsCounterShowWorker],
      [States.FREE_SPIN]: [Slot344FreeSpinsCounterUpdateWorker],
      [States.END_OF_FREE_SPINS]: [Slot344FreeSpinsEndWorker],
    });
  }
}

export class Slot344Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .insertChain(kit.AspectRatioScaleComponent, kit.IconAnimationsComponent, kit.LandingAnimatorsComponent)
      .removeComponent(kit.WildActivatorComponent)
      .removeComponent(kit.InGameBonusComponent)
      .addComponents(
        kit.FreeSpinSoundSwitcher,
        kit.StartSlotPopupComponent,
        kit.AnticipationComponent,
        kit.TooltipButtonComponent,
        kit.RandomWinSoundComponent,
        kit.CashIconsValueComponent,
        kit.Slot307TotalWinComponent,
        Slot344CoinsComponent,
        kit.FreeSpinsSceneSwitcher,
      );
    kit.SlotComponentsExtensions.addDefaultJackpotComponents(this.bootstrapper);
  }
}

export const machine: kit.Machine = { module: Slot344Module, bootstrapper: Slot344Bootstrapper };
