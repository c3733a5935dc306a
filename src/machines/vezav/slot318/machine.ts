import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { IFramePulse } from '#engine/scene/IFramePulse';
import * as kit from '../../kit';
import {
  type ScatterInfo,
  Slot307FreeSpinsComponent,
  Slot307MachineModule,
  Slot307PaytablePopupComponent,
  Slot307ProgressComponent,
  Slot307ScatterWorker,
} from '../slot307/machine';

const { STOP, SCATTER, FREE_SPIN, REGULAR_SPIN, IDLE } = kit.GameStateMachineStates;

/** A win that comes with scatters is shown as any other. */
export class Slot318RegularSpinStopWorker extends kit.SafeWinLinesWorker {
  constructor() {
    super(kit.WinLineActionType.Regular);
  }
}

/** Shows the wins of a free spin at a glance, and with the sounds of the free spins. */
export class Slot318FreeSpinStopWorker implements kit.IWorker {
  private readonly framePulse = inject(IFramePulse);
  private readonly lines: kit.WinLineActionProvider;

  constructor(soundModelName: string) {
    this.lines = new kit.WinLineActionProvider(kit.WinLineActionType.FreeSpin, soundModelName);
  }

  async doWorkAsync(token: CancellationToken) {
    await ActionExtensions.startActionSafeAsync(this.framePulse, this.lines.getAction(), token);
  }
}

/** Announces the free spins also when the player has chosen them. */
export class Slot318ScatterWorker extends Slot307ScatterWorker {
  private readonly announcement = inject(kit.FreeSpinsStartPopupComponent);

  protected override async chooseAsync(offers: readonly ScatterInfo[], token: CancellationToken) {
    await super.chooseAsync(offers, token);
    await this.announcement.showStartAsync(token);
  }
}

export class Slot318MachineModule extends Slot307MachineModule {
  protected override readonly scatterWorker = Slot318ScatterWorker;

  override load(builder: ContainerBuilder) {
    super.load(builder);
    const { Regular } = kit.WinLineActionType;
    builder.registerType(kit.WinLineActionProvider, Regular).as(kit.IWinLineActionProvider);
    const way = kit.TransitionIndex.create;
    this.worker(
      builder,
      'REGULAR_ANIMATION',
      Slot318RegularSpinStopWorker,
      way(REGULAR_SPIN, IDLE, kit.AnyResponseTransition),
    );
    this.worker(builder, 'SCATTER_ANIMATION', Slot318RegularSpinStopWorker, way(STOP, SCATTER, kit.StopToScatter));
    builder
      .registerType(Slot318FreeSpinStopWorker, kit.ReelSoundModelType.FREE_SPINS)
      .as(kit.IWorker, 'FREE_SPIN_ANIMATION');
    this.showWorker(builder, 'FREE_SPIN_ANIMATION', way(STOP, FREE_SPIN, kit.StopToFreeSpin));
  }
}

export class Slot318Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .removeComponent(kit.InGameBonusComponent)
      .addComponents(
        kit.FreeSpinSoundSwitcher,
        kit.StartSlotPopupComponent,
        Slot307PaytablePopupComponent,
        Slot307FreeSpinsComponent,
        kit.RandomWinSoundComponent,
        kit.Slot307CashIconsValueComponent,
        Slot307ProgressComponent,
        kit.Slot307TotalWinComponent,
        kit.FreeSpinsSceneSwitcher,
        kit.InfoTooltipComponent,
      );
    kit.SlotComponentsExtensions.addDefaultJackpotComponents(this.bootstrapper);
  }
}

export const machine: kit.Machine = { module: Slot318MachineModule, bootstrapper: Slot318Bootstrapper };
