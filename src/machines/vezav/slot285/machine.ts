import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { Slot285AnimationConfig, Slot285ScatterConfig } from './Slot285Config';

export class Slot285SlotParams extends kit.StandardSlotParams {
  override scatterIcons = [1, 19, 20, 21, 22].map((icon) => new kit.IconDescr(icon));
}

/** Lets the scatters of a win grow step by step, up to the icon that the answer names. */
export class Slot285SlotComponent extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  private readonly scatters = inject(Slot285ScatterConfig);
  private readonly animation = inject(Slot285AnimationConfig);

  override initialize() {
    kit.settleDynamicIcons(this.machineEnvironment.reelEngine, this.currentResponse);
  }

  async run(token: CancellationToken) {
    const icons = kit.SpinResponseFeatureExtensions.getDynamicIconIndexes(this.currentResponse);
    if (icons.length) await this.runActionAsync(new ParallelInterval(icons.map((icon) => this.grow(icon))), token);
  }

  private grow({ reel, line, drawableIndex }: kit.IconIndex) {
    const steps: number[] = [];
    const next = (icon: number) => this.scatters.scatterIconMap.get(icon) ?? this.scatters.emptyIcon;
    for (let icon = next(1); icon && steps.at(-1) !== drawableIndex; icon = next(icon)) steps.push(icon);
    return new SequenceInterval(steps.flatMap((icon) => this.createStep(new kit.IconIndex(reel, line, icon))));
  }

  private createStep(icon: kit.IconIndex) {
    const { reelEngine } = this.machineEnvironment;
    return [
      kit.StickyWildEntityManager.getIconAnimation(reelEngine, icon.reel, icon.line, 'transition'),
      new FuncIntervalAction(() => kit.changeIcons(reelEngine, this.currentResponse, [icon])),
      new DelayAction(this.animation.stepDelay),
    ];
  }
}

export class Slot285Module extends kit.SubGameSlotModule {
  readonly subGameId = 285;
  protected override readonly slotParams = Slot285SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
  }
}

export class Slot285Bootstrapper extends kit.SubGameSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.addLandingComponents(this.bootstrapper).addComponent(Slot285SlotComponent);
  }
}

export const machine: kit.Machine = { module: Slot285Module, bootstrapper: Slot285Bootstrapper };
