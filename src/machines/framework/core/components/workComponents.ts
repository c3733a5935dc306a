import { IStageHolder } from '#app/stages/IStageHolder';
import { IScreenManager } from '#app/ui/screen/IScreenManager';
import { Controller } from '#core/controllers/Controller';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { DisposableStore } from '#core/DisposableStore';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { IDeviceScreen } from '#framework/services/device/DeviceScreen';
import { IReelEngineUpdatable, IUpdatableCollection } from '../game/SlotUpdateList';
import { EnvironmentComponentBase, SlotComponentBase } from './SlotComponentBase';

/** Marks the place in the list behind which stacked icons, free fall and flames stand. */
export class FeatureAnchorComponent extends SlotComponentBase {}
/** Marks the place in the list before which runnable features stand. */
export class SpinResultTailComponent extends SlotComponentBase {}

export class BackgroundMusicComponent extends SlotComponentBase {
  private readonly stageHolder = inject(IStageHolder);
  /** The music of the machine's own stage: when the machine is disposed, the lobby may be the current one already. */
  private music: { stopMusic(): void } | undefined;

  override async initializeAsync() {
    const { backgroundSound } = this.stageHolder.currentStage;
    backgroundSound?.playMusic();
    this.music = backgroundSound;
  }

  override dispose() {
    this.music?.stopMusic();
    super.dispose();
  }
}

/** Keeps the middle of the scene in the middle of the screen. That point is also the one around which it is scaled. */
export class CenteredSceneEnvironmentComponent extends EnvironmentComponentBase {
  protected readonly screenManager = inject(IScreenManager);
  private readonly deviceScreen = inject(IDeviceScreen);
  private readonly resizing = new DisposableStore();

  override onGameSceneLoaded(scene: ContainerNode) {
    const center = () => {
      const { width, height } = this.sizeOfScene();
      scene.transformModel.setOrigin(width / 2, height / 2);
      const { projection } = this.screenManager;
      scene.transformModel.setPosition(projection.width / 2, projection.height / 2);
    };
    center();
    this.resizing.add(this.screenManager.projectionChanged.add(center, this));
  }

  override unsubscribe() {
    this.resizing.dispose();
  }

  protected sizeOfScene(): { readonly width: number; readonly height: number } {
    return this.deviceScreen.resourcesSize;
  }
}

/** It serves a scene that lays itself out over the whole screen. */
export class LayoutCenteredSceneEnvironmentComponent extends CenteredSceneEnvironmentComponent {
  protected override sizeOfScene() {
    return this.screenManager.projection;
  }
}

/** One clock for all the countdowns of a machine, so that they change together. */
export class TickingTimerController {
  /** Emitted once in each second of game time. */
  readonly ticked = new Signal();
  private readonly pulse = inject(IFramePulse);
  private sinceTick = 0;

  startTicking() {
    this.pulse.add(this);
  }

  step(milliseconds: number) {
    this.sinceTick += milliseconds;
    if (this.sinceTick < SECOND) return;
    this.sinceTick %= SECOND;
    this.ticked.emit();
  }

  dispose() {
    this.pulse.remove(this);
  }
}

export class TickingTimerStartComponent extends SlotComponentBase {
  private readonly tickingTimerController = inject(TickingTimerController);

  override initialize() {
    this.tickingTimerController.startTicking();
  }
}

export class UpdatableListComponent extends SlotComponentBase {
  private readonly updatableCollection = inject(IUpdatableCollection);
  private readonly updatableList = inject.all(IReelEngineUpdatable);

  override async initializeAsync() {
    this.updatableCollection.updateList.push(...this.updatableList);
  }
}

export interface ISlotController {
  start(): unknown;
  dispose(): void;
}
/** What a machine's module registers as this creates a controller that runs while the machine is open. */
export interface IControllerCreator {
  createAsync(token: CancellationToken): Promise<ISlotController>;
}
export const IControllerCreator = service<IControllerCreator>('IControllerCreator');

export class SlotControllersStarter extends SlotComponentBase {
  private readonly slotControllerFactory = inject.all(IControllerCreator);
  private readonly controllers = new DisposableStore();

  override async initializeAsync(token: CancellationToken) {
    for (const factory of this.slotControllerFactory) {
      const controller = this.controllers.add(await factory.createAsync(token));
      token.throwIfCancellationRequested();
      controller.start();
    }
  }

  override dispose() {
    super.dispose();
    this.controllers.dispose();
  }
}

export interface IJackpotItemFactory<Control = object> {
  createControl(): Control;
}
// A machine registers one for each of its jackpots.
export const IJackpotItemFactory = service<IJackpotItemFactory>('IJackpotItemFactory');

export class JackpotControlHolder<Control = object> {
  jackpotControls: readonly Control[] = [];
}

export class JackpotControlsBuilder extends Controller {
  private readonly jackpotControlHolder = inject(JackpotControlHolder);
  private readonly jackpotItemFactories = inject.all(IJackpotItemFactory);

  protected override async onInitializeAsync() {
    this.jackpotControlHolder.jackpotControls = this.jackpotItemFactories.map((factory) => factory.createControl());
  }
}
