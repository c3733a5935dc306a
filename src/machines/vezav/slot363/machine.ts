import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import {
  chestIcon,
  giantMode,
  Slot363JackpotProgressionConfig,
  slot363Jackpots,
  Slot363SwitcherConfig,
} from './Slot363Config';

const { SLOT_363_MEGA_JACKPOT } = kit.SocialJackpotConstants;
const States = kit.GameStateMachineStates;
const IS_MODE_EXTRA_SPINS = 'IS_MODE_EXTRA_SPINS';

export class Slot363SlotSwitcher extends kit.SlotSwitcherBase {
  private readonly config = inject(Slot363SwitcherConfig);

  /** All modes have the same reels. */
  initialize() {
    this.switch(this.config.regularSlotMode);
  }
}

/** Names the free spins by their mode. */
export class ModeConditionRegistrar implements kit.IConditionRegistrar {
  protected readonly responseProvider = inject(kit.IResponseProvider);

  registerConditions(registry: kit.IConditionRegistry) {
    const isExtra = () => {
      const { current, previous } = this.responseProvider;
      // A machine that opens with such an answer has still to begin its free spins.
      return current.isScatter && current.currentFreeSpins > 0 && previous !== undefined;
    };
    registry.registerCondition(IS_MODE_EXTRA_SPINS, new kit.FuncCondition(isExtra));
  }

  protected createCondition(mode: number): kit.ICondition {
    return new kit.FuncCondition(() => {
      const { freeSpins, freeSpinModeId } = this.responseProvider.current;
      return freeSpins.count > 0 && freeSpinModeId === mode;
    });
  }
}

export class Slot363ConditionRegistrar extends ModeConditionRegistrar {
  private readonly slotSwitcher = inject(kit.ISlotSwitcher);

  override registerConditions(registry: kit.IConditionRegistry) {
    super.registerConditions(registry);
    registry.registerCondition('FREE_SPINS_3X_3', this.createCondition(giantMode));
    const isGiant = new kit.FuncCondition(() => this.slotSwitcher.currentMode === giantMode);
    registry.registerCondition('IS_ONE_OF_3X_3_TYPES', isGiant);
  }
}

/** The chests win only outside of free spins. */
export class Slot363ChestsDimmer {
  private readonly slotSceneProvider = inject(kit.ISlotSceneProvider);
  private chests: ControlNode | undefined;

  dim() {
    this.dimProgressionComponent(true);
  }

  unDim() {
    this.dimProgressionComponent(false);
  }

  private dimProgressionComponent(isDimmed: boolean) {
    this.chests ??= kit.requiredNode(this.slotSceneProvider.slotScene, ControlNode, 'chests');
    this.chests.postStateMachineEvent(isDimmed ? 'dim' : 'default');
  }
}

/** Lights a chest beside the reels for each that has landed in a paid spin. */
export class Slot363JackpotProgressionComponent extends kit.SlotComponentBase {
  override initialize() {
    if (!this.currentResponse.currentFreeSpins) this.showLanded(this.currentResponse);
  }

  override subscribe() {
    this.gameStateMachine.makeRequest.entering.add(() => this.showChests(0), this);
    this.gameStateMachine.stop.paramedEntered.add((response) => {
      if (!this.isFreeSpins) this.showLanded(response);
    }, this);
  }

  private showLanded({ viewReels }: kit.SpinResponse) {
    this.showChests(viewReels.flat().filter((icon) => icon === chestIcon).length);
  }

  private showChests(found: number) {
    const chests = this.machineEnvironment.slotScene.findAllByPattern('chest_{0}');
    for (const [index, chest] of chests.entries()) chest.postStateMachineEvent(index < found ? 'found' : 'default');
  }
}

export interface IBeginEndFreeSpinsController {
  beginFreeSpinsAsync(token: CancellationToken): Promise<void>;
  endFreeSpinsAsync(token: CancellationToken): Promise<void>;
}
export const IBeginEndFreeSpinsController = service<IBeginEndFreeSpinsController>('IBeginEndFreeSpinsController');

export class Slot363FreeSpinsController implements IBeginEndFreeSpinsController {
  private readonly switcher = inject(kit.ISlotSwitcher);
  private readonly config = inject(Slot363SwitcherConfig);
  private readonly scenes = inject(kit.ISceneSwitcher);
  private readonly chests = inject(Slot363ChestsDimmer);

  async beginFreeSpinsAsync(token: CancellationToken) {
    await this.switcher.switchAsync(this.config.freeSpinSlotMode, token);
    this.scenes.switchToFreeSpins();
    this.chests.dim();
  }

  async endFreeSpinsAsync(token: CancellationToken) {
    await this.switcher.switchAsync(this.config.regularSlotMode, token);
    this.scenes.switchToRegular();
    this.chests.unDim();
  }
}

export class Slot363BeginFreeSpinsWorker implements kit.IWorker {
  private readonly freeSpinsController = inject(IBeginEndFreeSpinsController);
  private readonly isExtraSpins = inject(kit.IConditionProvider).getCondition(IS_MODE_EXTRA_SPINS);

  async doWorkAsync(token: CancellationToken) {
    if (!this.isExtraSpins.isSatisfied()) await this.freeSpinsController.beginFreeSpinsAsync(token);
  }
}
export class Slot363EndFreeSpinsWorker extends kit.workerOn(IBeginEndFreeSpinsController, (freeSpins, token) =>
  freeSpins.endFreeSpinsAsync(token),
) {}

export class Slot363JackpotPopupController extends kit.JackpotPopupController {
  /** It closes five seconds after it has opened. */
  protected override readonly autoCloseDelay = 5000 - kit.jackpotCountDuration;
}

export class Slot363PaytablePopup extends kit.FreeSpinsCountPaytablePopup {}
export class Slot363PaytablePopupController extends kit.DynamicPaytablePopupComponent {
  constructor() {
    super(Slot363PaytablePopup);
  }
}

export class Slot363Module extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot363SwitcherConfig);
    this.section(builder, Slot363JackpotProgressionConfig);
    builder.registerType(Slot363ConditionRegistrar).as(kit.IConditionRegistrar);
  }

  protected override registerSwitcher(builder: ContainerBuilder) {
    builder.registerType(Slot363SlotSwitcher).as(kit.ISlotSwitcher);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
    kit.registerBigIcons(builder, [3, 4, 5, 6, 7, 8, 9], 3);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot363Jackpots));
    builder
      .registerType(kit.QueuedJackpotPopupController, Slot363JackpotPopupController)
      .as(kit.IQueuedJackpotPopupController);
    builder.registerModule(
      new kit.SocialJackpotStartResponsePanelModule(
        kit.NamedJackpot.Mega,
        SLOT_363_MEGA_JACKPOT,
        kit.JackpotItemStructureType.Counting,
        kit.SocialJackpotInstanceIds.MEGA_HOLDN_RESPIN_ID,
      ),
    );
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    builder.registerType(Slot363FreeSpinsController).as(IBeginEndFreeSpinsController);
    builder.registerModule(new kit.FreeSpinPopupsCommonModule());
    builder.registerModule(new kit.SeparateFreeSpinPopupsModule());
    const start = kit.inSequence(kit.FreeSpinsStartPopupWorker, Slot363BeginFreeSpinsWorker);
    kit.showInStates(builder, {
      [States.SCATTER]: [kit.onCondition(kit.ConditionConstants.IS_FREE_SPINS, start)],
      [States.FREE_SPIN_RECOVERY]: [Slot363BeginFreeSpinsWorker],
      [States.END_OF_FREE_SPINS]: [kit.FreeSpinsEndPopupWorker, Slot363EndFreeSpinsWorker],
    });
  }
}

export class Slot363BootstrapperBase extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits()).addComponent(kit.FreeSpinsSoundsComponent);
  }
}

export class Slot363Bootstrapper extends Slot363BootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .addComponent(kit.SwitcherInitComponent)
      .removeComponent(kit.FreeSpinsSoundsComponent)
      .addComponents(Slot363PaytablePopupController, Slot363JackpotProgressionComponent)
      .addComponents(kit.FreeSpinSoundSwitcher, kit.RandomWinSoundComponent);
    kit.SlotComponentsExtensions.addCommonSocialJackpotComponents(this.bootstrapper);
    kit.SlotComponentsExtensions.addSocialJackpotComponents(this.bootstrapper, SLOT_363_MEGA_JACKPOT);
  }
}

export const machine: kit.Machine = { module: Slot363Module, bootstrapper: Slot363Bootstrapper };
