import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { Logger } from '#core/logging/Logger';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import * as kit from '../../kit';
import { slot278Scene } from './Slot278.scene';
import { Slot278ProgressConfig } from './Slot278Config';
import { Slot278ProgressUpdateWorker } from './workers';

// From a certain bet on, the companion collects treats, which lead to super free spins.

export class ProgressValueData {
  constructor(
    public value = 0,
    public size = 0,
    public isNew = false,
  ) {}
}
export class LevelProgressValueData extends ProgressValueData {
  constructor(
    value?: number,
    size?: number,
    isNew?: boolean,
    public currentLevel = 0,
    public currentLevelProgress?: number,
  ) {
    super(value, size, isNew);
  }
}

export class GlobalProgressDataProvider implements kit.IProgressDataProvider<LevelProgressValueData> {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly config = inject(Slot278ProgressConfig);

  getData() {
    const { treatsId, bowlSize, bowlCount } = this.config;
    const valueOf = (response?: kit.SpinResponse) =>
      (response && kit.ProgressiveStateExtensions.find(response, treatsId)?.currentProgress) ?? 0;
    const value = valueOf(this.responses.current);
    const isNew = value > valueOf(this.responses.previous);
    const level = Math.floor(value / bowlSize);
    return new LevelProgressValueData(value, bowlSize * bowlCount, isNew, level, value % bowlSize);
  }
}

/** An item of the scene that is lit or not. */
export class Slot278ActiveStateItem {
  constructor(private readonly node: ControlNode<'active' | 'default'>) {}

  setActive(isActive: boolean) {
    this.node.postStateMachineEvent(isActive ? 'active' : 'default');
  }

  async setActiveAsync(isActive: boolean, token: CancellationToken) {
    const state = isActive ? 'active' : 'default';
    if (!this.node.isInState(state)) await this.node.postStateMachineEventAsync(state, token);
  }
}

export class GlobalProgressView implements kit.IProgress<LevelProgressValueData> {
  private readonly nodes = kit.slotNodes(slot278Scene);
  private readonly bowls = this.nodes.bowls.map((node) => new Slot278ActiveStateItem(node));

  setProgress(data: LevelProgressValueData) {
    for (const [index, bowl] of this.bowls.entries()) bowl.setActive(index < data.currentLevel);
    this.write(data);
  }

  async setProgressAsync(data: LevelProgressValueData, token: CancellationToken) {
    this.write(data);
    for (const [index, bowl] of this.bowls.entries()) await bowl.setActiveAsync(index < data.currentLevel, token);
  }

  /** Below the denomination the companion sleeps. */
  setProgressEnabled(isEnabled: boolean) {
    this.nodes.companion_card.postStateMachineEvent(isEnabled ? 'on' : 'off');
  }

  private write({ value, size, currentLevelProgress = 0 }: LevelProgressValueData) {
    const bowlSize = size / this.bowls.length;
    this.nodes.treats_bar.numeric.value = value === size ? 1 : currentLevelProgress / bowlSize;
    this.nodes.treats_txt.text = `${value} / ${size}`;
  }
}

export interface ICompanionController {
  idle(): void;
  reactToProgressAsync(token: CancellationToken): Promise<void>;
}
export const ICompanionController = service<ICompanionController>('ICompanionController');

export class CompanionController implements ICompanionController {
  private readonly node = kit.slotNodes(slot278Scene).companion;

  idle() {
    this.node.postStateMachineEvent('idle');
  }

  async reactToProgressAsync(token: CancellationToken) {
    await this.node.postStateMachineEventAsync('react', token);
  }
}

/** The companion is glad of each new treat. */
export class CompanionProgressView implements kit.IProgress<ProgressValueData> {
  private readonly companion = inject(ICompanionController);

  setProgress() {}

  setProgressAsync(_data: ProgressValueData, token: CancellationToken) {
    return this.companion.reactToProgressAsync(token);
  }
}

export class ProgressIdleCompanionWorker implements kit.IWorker {
  private readonly progressController = inject(kit.IProgressController);
  private readonly companion = inject(ICompanionController);

  async doWorkAsync() {
    this.progressController.updateProgress();
    this.companion.idle();
  }
}
export class CompanionReactionWorker implements kit.IWorker {
  private readonly footer = inject(kit.ISpinStopFooter);
  private readonly companion = inject(ICompanionController);

  async doWorkAsync(token: CancellationToken) {
    this.footer.toBusyStop();
    await this.companion.reactToProgressAsync(token);
  }
}

/** The meter only moves when a spin has brought a treat. */
export class NewTreatWorker extends Slot278ProgressUpdateWorker {
  private readonly data = inject(GlobalProgressDataProvider);

  override async doWorkAsync(token: CancellationToken) {
    if (this.data.getData().isNew) await super.doWorkAsync(token);
  }
}

/** Lets a worker have its turn among the components, each time the reels have stopped. */
export class WorkerRunnableComponent extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  private readonly log = new Logger('WorkerRunnableComponent');

  constructor(private readonly worker: kit.IWorker) {
    super();
  }

  async run(token: CancellationToken) {
    try {
      await this.worker.doWorkAsync(token);
    } catch (error) {
      if (!isCanceled(error)) this.log.error('The worker has failed', error);
    }
  }
}

export class Slot278DenominationProgressComponent extends kit.SlotComponentBase {
  private readonly denomination = inject(kit.Slot268DenominationController);
  private readonly denominationData = inject(kit.Slot268DenominationDataProvider);
  private readonly globalProgress = inject(GlobalProgressView);
  private readonly rest = inject(ProgressIdleCompanionWorker);
  private readonly nodes = kit.slotNodes(slot278Scene);

  override subscribe() {
    const bet = this.denominationData.getDenominationBetValue();
    this.nodes.denomination_txt.text = TypeExtensions.toCommaSeparatedString(bet);
    this.denomination.crossedDenomination.add(this.setProgressEnabled, this);
    this.setProgressEnabled(this.denomination.isDenominationEnabled);
    this.gameStateMachine.idle.entering.add(() => this.rest.doWorkAsync(), this, 'Could not show the treats');
  }

  override unsubscribe() {
    this.denomination.crossedDenomination.remove(this.setProgressEnabled, this);
  }

  /** A machine that opens in the middle of a series does not rest before its end. */
  slotStarted() {
    runAndForget(this.rest.doWorkAsync(), this, 'Could not show the treats');
  }

  private setProgressEnabled(isEnabled: boolean) {
    this.globalProgress.setProgressEnabled(isEnabled);
  }
}

export class Slot278DenominationModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(kit.Slot268DenominationController).asSelf().as(kit.IDenominationController);
    builder.registerType(kit.Slot268DenominationDataProvider).asSelf().as(kit.IDenominationDataProvider);
    builder.registerType(kit.Slot268DenominationComponent);
    builder.registerType(Slot278DenominationProgressComponent);
  }
}
