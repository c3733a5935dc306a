import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import { Slot348ReSpinsCounterWorker } from './counter';
import { Slot348SceneSwitcher } from './freeSpins';
import { Slot348IconValueProvider } from './icons';
import { winAnimScene } from './Slot348.scene';
import { Slot348IconsConfig } from './Slot348Config';

const States = kit.GameStateMachineStates;
const reSpinsMusic = 're_spins_bg';

export class Slot348SlotSwitcher extends kit.MultiModeSlotSwitcherBase {
  private readonly environment = inject(kit.MachineEnvironment);

  initialize() {
    this.addModeOfEach(this.environment.reelEngines);
    this.switch(0);
  }
}

export class Slot348StickyIconWinAnimationView extends ui(SceneUiControlBase, winAnimScene) {
  async showAsync(token: CancellationToken) {
    await (this.rootNode as ControlNode).postStateMachineEventAsync('show', token);
  }
}

/** Adds the icons that have stuck to the win box, one after another. */
export class Slot348CollectWorker implements kit.IWorker {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly responses = inject(kit.IResponseProvider);
  private readonly controls = inject(kit.ISlotUiControlFactory);
  private readonly values = inject(Slot348IconValueProvider);
  private readonly winBox = inject(kit.IFooterWinCalculatorController);

  async doWorkAsync(token: CancellationToken) {
    const { viewReels, stickyIndexes } = this.responses.current;
    const { slotScene, reelEngine } = this.environment;
    const parent = kit.requiredNode(slotScene, ContainerNode, 'sticky_holder');
    for (const position of stickyIndexes) {
      const icon = kit.iconAtPosition(viewReels, position);
      using view = await this.controls.createAndInitializeAsync(Slot348StickyIconWinAnimationView, { parent, token });
      view.rootNode.transformModel.position = kit.StickyWildEntityManager.getIconPositionOnReels(reelEngine, icon);
      const value = this.values.getIconValue(icon.drawableIndex);
      await Promise.all([view.showAsync(token), this.winBox.addAmountAsync(value, 350, token)]);
    }
  }
}

export class Slot348ReSpinsController extends kit.ReSpinsControllerBase {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly scenes = inject(Slot348SceneSwitcher);
  private readonly topTapes = inject(kit.Slot340TopTapesReplacer);
  private readonly slotSwitcher = inject(kit.IMultiModeSlotSwitcher);
  private readonly icons = inject(Slot348IconsConfig);

  override async preProcessAsync() {
    this.scenes.switchToReSpins();
    const engine = this.environment.reelEngines[1]!;
    const { current } = this.responseProvider;
    const shown = Object.assign(Object.create(current) as kit.SpinResponse, { viewReels: engine.iconsOf(current) });
    kit.emptyFreeCells(engine, shown, this.icons.reSpinEmptyIconId);
  }

  override async endAsync(token: CancellationToken) {
    await super.endAsync(token);
    this.slotSwitcher.switch(0);
    this.topTapes.replaceTopTapes(0);
  }
}

/** Re-spins have music of their own, also in the middle of free spins. */
export class Slot348BackgroundSoundsComponent extends kit.FreeSpinsSoundsComponent {
  private playsReSpins = false;

  constructor() {
    super('free_spins_bg', 'reels_spin_2');
  }

  override subscribe() {
    const { BEGIN_RESPINS, RESPINS_RECOVERY, END_OF_RESPINS } = States;
    for (const id of [BEGIN_RESPINS, RESPINS_RECOVERY]) {
      this.gameStateMachine.getState(id).entering.add(() => (this.playsReSpins = true), this);
    }
    this.gameStateMachine.getState(END_OF_RESPINS).exited.add(() => (this.playsReSpins = false), this);
    super.subscribe();
  }

  protected override getSoundNames() {
    return this.playsReSpins ? [reSpinsMusic] : super.getSoundNames();
  }
}

/** The reels of a re-spin start to the music, which goes on. Art without it has the sound of the reels. */
export class Slot348StartReSpinActionProvider extends kit.StartSpinActionProvider {
  private readonly environment = inject(kit.MachineEnvironment);

  protected override createAction(values: kit.StartSpinValues) {
    const music = this.environment.soundsScene.findById(reSpinsMusic)?.extractSound();
    return super.createAction({ ...values, startSpinSound: music ?? values.startSpinSound });
  }
}

export class Slot348ReSpinsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsModule(Slot348ReSpinsController));
    builder.registerType(Slot348SlotSwitcher).asSelf().as(kit.ISlotSwitcher).as(kit.IMultiModeSlotSwitcher);
    builder
      .registerType(Slot348StartReSpinActionProvider, kit.ReelSoundModelType.REGULAR)
      .as(kit.ISlotActionProvider, kit.SlotActionNames.RE_SPIN_START);
    kit.registerStickyIcons(builder, [1]);
    kit.replaceInStates(builder, {
      [States.RESPINS_RECOVERY]: [kit.ReSpinsPreProcessWorker, kit.ReSpinsRecoveryWorker],
      [States.RESPINS]: [Slot348ReSpinsCounterWorker, kit.PlayedReSpinWorker],
      [States.END_OF_RESPINS]: [kit.ReSpinsProcessWorker, Slot348CollectWorker, kit.ReSpinsEndWorker],
    });
  }
}
