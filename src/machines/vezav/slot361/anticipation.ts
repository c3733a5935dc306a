import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import { ControlNode } from '#engine/nodes/ControlNode';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { IFramePulse } from '#engine/scene/IFramePulse';
import * as kit from '../../kit';
import { ScatterLoops } from './scatters';
import {
  Slot361AnticipationEnumeration,
  Slot361MaasSpinModel,
  slot361PotNames,
  type Slot361AnticipationData,
} from './Slot361Config';

/** Acts out what the server announces before the reels stop. */
export interface ISlot361AnticipationProcessor {
  processAsync(data: Slot361AnticipationData, token: CancellationToken): Promise<void>;
}
export const ISlot361AnticipationProcessor = service<ISlot361AnticipationProcessor>('ISlot361AnticipationProcessor');

export class Slot361AnticipationProcessorsAggregator implements ISlot361AnticipationProcessor {
  constructor(
    private readonly processors: readonly ISlot361AnticipationProcessor[] = inject.all(ISlot361AnticipationProcessor),
  ) {}

  async processAsync(data: Slot361AnticipationData, token: CancellationToken) {
    const { type, position, jackpotId } = data;
    if (type !== Slot361AnticipationEnumeration.NUDGE && !position && jackpotId === undefined) return;
    for (const processor of this.processors) await processor.processAsync(data, token);
  }
}

export class Slot361FrameController {
  private readonly glow = inject(kit.FrameGlowEffect);
  private readonly framePulse = inject(IFramePulse);
  private readonly scenes = inject(kit.ISlotSceneProvider);

  async playWinAnimationAsync(token: CancellationToken) {
    await ActionExtensions.startActionAsync(this.framePulse, this.glow.getEffectAction(), token);
  }

  async changeGameModeAsync(isFreeSpins: boolean, token: CancellationToken) {
    const state = isFreeSpins ? 'free' : 'regular';
    await kit.requiredNode(this.scenes.slotScene, ControlNode, 'frame_mode').postStateMachineEventAsync(state, token);
  }
}

/** The frame lights up before a great win. */
export class Slot361NudgeProcessor implements ISlot361AnticipationProcessor {
  private readonly frame = inject(Slot361FrameController);

  async processAsync({ type }: Slot361AnticipationData, token: CancellationToken) {
    if (type === Slot361AnticipationEnumeration.NUDGE) await this.frame.playWinAnimationAsync(token);
  }
}
/** Something shines over the cell in which a jackpot will land. */
export class Slot361PositionProcessor implements ISlot361AnticipationProcessor {
  private readonly loops = inject(ScatterLoops);

  async processAsync({ position }: Slot361AnticipationData, token: CancellationToken) {
    if (position) await this.loops.playAsync(position, slot361PotNames[0]!, token);
  }
}
export class Slot361JackpotProcessor implements ISlot361AnticipationProcessor {
  private readonly panel = inject(kit.IJackpotItemsPanel);
  private readonly framePulse = inject(IFramePulse);

  async processAsync({ jackpotId }: Slot361AnticipationData, token: CancellationToken) {
    const pot = jackpotId === undefined ? undefined : this.panel.getItem(jackpotId);
    if (!pot) return;
    await ActionExtensions.startActionAsync(this.framePulse, pot.getWinAction(), token);
    pot.stopAnimation();
  }
}

export class Slot361AnticipationDataProvider {
  private readonly spins = inject(kit.IWritableResponseProvider(Slot361MaasSpinModel));

  getData() {
    return this.spins.current?.anticipation?.anticipation;
  }

  isAnyAnticipation(data: Slot361AnticipationData | undefined) {
    return data !== undefined;
  }
}

export class AnticipationProcessWorker implements kit.IWorker {
  private readonly footer = inject(kit.ISpinStopFooter);
  private readonly anticipationProcessor = inject(Slot361AnticipationProcessorsAggregator);
  private readonly dataProvider = inject(Slot361AnticipationDataProvider);

  async doWorkAsync(token: CancellationToken) {
    const data = this.dataProvider.getData();
    if (!data) return;
    this.footer.toBusySpin();
    await guardAsync(this, 'Could not announce the spin', () => this.anticipationProcessor.processAsync(data, token));
  }
}

/** Has the reels wait until the spin has been announced. */
export class Slot361AnticipationInitComponent extends kit.GoodFortuneAnimationComponent {
  private readonly worker = inject(AnticipationProcessWorker);
  private readonly dataProvider = inject(Slot361AnticipationDataProvider);

  protected override isStart() {
    return this.dataProvider.isAnyAnticipation(this.dataProvider.getData());
  }

  protected override createAnnouncement() {
    const { token } = this.machineEnvironment.cancellationTokenSource;
    return new kit.TaskIntervalAction((running) => this.worker.doWorkAsync(running), token);
  }
}
