import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';

const REPLACE_FREE_SPINS_WILDS = 'REPLACE_FREE_SPINS_WILDS';

export class Slot279ConditionRegistrar extends kit.conditionRegistrar({
  [REPLACE_FREE_SPINS_WILDS]: ({ currentFreeSpins }) => currentFreeSpins > 0,
}) {}

/** In free spins wilds fly to the reels when these have stopped. */
export class Slot279FreeSpinWildsWorker implements kit.IWorker {
  private readonly randomWildController = inject(kit.WildPlacementController);
  private readonly replacesWilds = kit.ConditionExtensions.wrapWithProvider(
    inject(kit.IConditionProvider).getCondition(REPLACE_FREE_SPINS_WILDS),
    inject(kit.IResponseProvider),
  );

  async doWorkAsync(token: CancellationToken) {
    if (this.replacesWilds.isSatisfied()) await this.randomWildController.placeWildsAsync(token);
  }
}

/** The wilds that have flown in take part in the wins, also when the machine is opened again. */
export class Slot279SettledWildsComponent extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  override initialize() {
    kit.settleDynamicIcons(this.machineEnvironment.reelEngine, this.currentResponse);
  }

  async run() {
    this.initialize();
  }
}

export class Slot279Module extends kit.StandardSlotModule {
  readonly machineId = 279;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(Slot279ConditionRegistrar).as(kit.IConditionRegistrar);
    builder.registerType(kit.FlyingWildsController).as(kit.IParticlesController);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    kit.showInState(builder, kit.GameStateMachineStates.STOP, Slot279FreeSpinWildsWorker);
  }
}

export class Slot279Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits()).addComponents(
      Slot279SettledWildsComponent,
      kit.StartSlotPopupComponent,
      kit.RandomWinSoundComponent,
    );
  }
}

export const machine: kit.Machine = { module: Slot279Module, bootstrapper: Slot279Bootstrapper };
