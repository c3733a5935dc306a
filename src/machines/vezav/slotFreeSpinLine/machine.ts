import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { int } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import * as kit from '../../kit';
import { freeSpinLineJackpots, freeSpinLineScene } from './SlotFreeSpinLine.scene';

export const WILD_WIN_LINE = 'WildWinLine';
const { SCATTER, FREE_SPIN, FREE_SPIN_RECOVERY, END_OF_FREE_SPINS, JACKPOT } = kit.GameStateMachineStates;
const jackpotIcon = 13;

/** A section of "custom_config.json". */
export class LightingAnimationConfig {
  /** In milliseconds, from the sound of the jackpot icons to the light on their pot. */
  lightingAnimationDelay = int();
}

const luckyLinesOf = (response: kit.SpinResponse) =>
  kit.SpinResponseFeatureExtensions.getCountFeature(response)?.count ?? 0;

export class StopToWildWinLine extends kit.partTransition(
  (response) => response.currentFreeSpins > 0 && response.freeSpins.count > 0 && luckyLinesOf(response) > 0,
) {}
export class FreeSpinLineStateMachineBehavior extends kit.stateBehavior(WILD_WIN_LINE, StopToWildWinLine) {}

const winsPot = ({ progressiveStates = [] }: kit.SpinResponse) =>
  progressiveStates.some((state) => kit.jackpotMultiplierOf(state));

export class StopToJackpot extends kit.partTransition(winsPot) {}
export class JackpotStateMachineBehavior extends kit.stateBehavior(JACKPOT, StopToJackpot) {}

export interface IJackpotIconSounds {
  playJackpotIconSound(): void;
  playAnticipationSound(): void;
}
export class JackpotIconSounds implements IJackpotIconSounds {
  private readonly scene = inject(kit.ISlotSceneProvider);

  playJackpotIconSound() {
    kit.switchSound(this.scene.soundScene, 'icon_13_sound', true);
  }

  playAnticipationSound() {
    kit.switchSound(this.scene.soundScene, 'anticipationSound_0_4', true);
  }
}

/** Lets the jackpot icons be heard as they land, and raises hopes when only the last reel can bring the third. */
export class JackpotIconsComponent extends kit.SlotComponentBase {
  private readonly sounds = inject(JackpotIconSounds);

  override initialize() {
    this.machineEnvironment.reelEngine.reelStoped.add(this.onReelStopped, this);
  }

  private onReelStopped(stopped: number) {
    const reels = kit.iconsOnReels(this.currentResponse.viewReels, [jackpotIcon]).map(({ reel }) => reel);
    if (reels.includes(stopped)) this.sounds.playJackpotIconSound();
    const isLastButOne = stopped === this.machineEnvironment.slotParams.reelCount - 2;
    if (isLastButOne && reels.filter((reel) => reel <= stopped).length === 2) this.sounds.playAnticipationSound();
  }
}

/** A pot that was won begins anew when its popup has told it. */
export class FreeSpinLinePotsComponent extends kit.JackpotPanelFillComponent {
  override run() {
    if (!this.gameStateMachine.stop.isActive || !winsPot(this.currentResponse)) super.run();
  }
}

/** Lights the pot that the icons have won, and shows its popup. */
export class FreeSpinLineJackpotWinController implements kit.IJackpotWinController {
  private readonly config = inject(LightingAnimationConfig);
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly sounds = inject(JackpotIconSounds);
  private readonly jackpots = inject(kit.JackpotWinComponent);
  private readonly pots = inject(FreeSpinLinePotsComponent);

  async showJackpotAsync(token: CancellationToken) {
    this.sounds.playJackpotIconSound();
    await GameTimer.wait(this.config.lightingAnimationDelay, this.environment.game.framePulse, token);
    await this.jackpots.run(token);
    this.pots.run();
  }
}
export class JackpotWinWorker extends kit.workerOn(kit.IJackpotWinController, (controller, token) =>
  controller.showJackpotAsync(token),
) {}

/** The free spins of this machine, step by step. */
export interface IFreeSpinFlowController {
  startFreeSpinsAsync(token: CancellationToken): Promise<void>;
  endFreeSpinsAsync(token: CancellationToken): Promise<void>;
  restoreFreeSpinsAsync(token: CancellationToken): Promise<void>;
  showNewFreeSpinsLineAsync(token: CancellationToken): Promise<void>;
}
export const IFreeSpinFlowController = service<IFreeSpinFlowController>('IFreeSpinFlowController');

export class FreeSpinBackgroundSwitcher {
  private readonly nodes = kit.slotNodes(freeSpinLineScene);

  getEnableAction() {
    return this.nodes.bg.postStateMachineEventAndWait('bg_to_fs');
  }

  getDisableAction() {
    return this.nodes.bg.postStateMachineEventAndWait('fs_to_bg');
  }

  restore() {
    this.nodes.bg.postStateMachineEvent('bg_to_fs');
  }
}

/** With each free spin, one more pay line pays twice. */
export class FreeSpinFlowController implements IFreeSpinFlowController {
  private readonly nodes = kit.slotNodes(freeSpinLineScene);
  private readonly background = inject(FreeSpinBackgroundSwitcher);
  private readonly responses = inject(kit.IResponseProvider);
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly renderer = inject(kit.ILinesRenderer);

  async startFreeSpinsAsync(token: CancellationToken) {
    this.showCount('show');
    await this.playAsync(this.background.getEnableAction(), token);
  }

  async restoreFreeSpinsAsync(_token: CancellationToken) {
    this.showCount('show');
    this.background.restore();
  }

  async endFreeSpinsAsync(token: CancellationToken) {
    this.nodes.lucky_lines.postStateMachineEvent('default');
    await this.playAsync(this.background.getDisableAction(), token);
  }

  async showNewFreeSpinsLineAsync(token: CancellationToken) {
    const count = luckyLinesOf(this.responses.current);
    const { drawableLines } = this.renderer;
    drawableLines.push(this.environment.lineModel.getLine(count - 1));
    this.showCount('update');
    try {
      await this.nodes.new_line.postStateMachineEventAsync('show', token);
    } finally {
      drawableLines.length = 0;
      this.nodes.new_line.postStateMachineEvent('default');
    }
  }

  private async playAsync(action: AbstractAction, token: CancellationToken) {
    await ActionExtensions.startActionAsync(this.environment.game.framePulse, action, token);
  }

  private showCount(state: 'show' | 'update') {
    this.nodes.lucky_lines_txt.text = String(Math.max(1, luckyLinesOf(this.responses.current)));
    this.nodes.lucky_lines.postStateMachineEvent(state);
  }
}

const step = (name: keyof IFreeSpinFlowController) =>
  kit.workerOn(IFreeSpinFlowController, (controller, token) => controller[name](token));
export class StartFreeSpinsWorker extends step('startFreeSpinsAsync') {}
export class RestoreFreeSpinsWorker extends step('restoreFreeSpinsAsync') {}
export class EndFreeSpinsWorker extends step('endFreeSpinsAsync') {}
export class NewFreeSpinsLineWorker extends step('showNewFreeSpinsLineAsync') {}

export class FreeSpinLineSlotParams extends kit.StandardSlotParams {
  override footerType = kit.FooterType.WithoutLines;
}

export class FreeSpinLineModule extends kit.StandardSlotModule {
  protected override readonly slotParams = FreeSpinLineSlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(kit.MaxLinesBetManager).as(kit.GameFeatureManager);
    this.section(builder, LightingAnimationConfig);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1], Bonus: [jackpotIcon] });
  }

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, FreeSpinLineStateMachineBehavior, JackpotStateMachineBehavior);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(freeSpinLineJackpots));
    builder.registerType(FreeSpinLineJackpotWinController).as(kit.IJackpotWinController);
    builder.registerType(FreeSpinLinePotsComponent).asSelf().as(kit.JackpotPanelFillComponent);
  }

  /** The icons that win the jackpots are framed. */
  protected override registerSticky(builder: ContainerBuilder) {
    builder.registerModule(new kit.WatermarkModule(kit.WatermarkItem, kit.FixedWatermarkDataProvider));
    builder.registerType(kit.FrameWatermarkStateProvider).as(kit.IWatermarkStateProvider);
    builder.register(kit.IWatermarkIconsConfig, () => ({
      watermarkIcons: [jackpotIcon],
      isShowWatermarksOnSlotStart: true,
      maxWatermarkOnIconAmount: 1,
    }));
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerType(FreeSpinFlowController).as(IFreeSpinFlowController);
    builder.registerModule(new kit.FreeSpinPopupsCommonModule());
    builder.registerModule(new kit.SeparateFreeSpinPopupsModule());
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    this.worker(builder, 'JACKPOT', JackpotWinWorker, JACKPOT);
    this.worker(builder, 'WILD_WIN_LINE', NewFreeSpinsLineWorker, WILD_WIN_LINE);
    const way = kit.TransitionIndex.create(FREE_SPIN_RECOVERY, FREE_SPIN, kit.ScatterToFreeSpin);
    this.worker(builder, 'RESTORE_FREE_SPINS', RestoreFreeSpinsWorker, way);
    kit.showInStates(builder, {
      [SCATTER]: [
        kit.onCondition(
          kit.ConditionConstants.IS_FREE_SPINS,
          kit.inSequence(kit.FreeSpinsStartPopupWorker, StartFreeSpinsWorker),
        ),
      ],
      [END_OF_FREE_SPINS]: [kit.FreeSpinsEndPopupWorker, EndFreeSpinsWorker],
    });
  }
}

export class FreeSpinLineBootstrapper extends kit.ExtendedStandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.addLandingComponents(this.withCommonEdits())
      .removeComponent(kit.FreeSpinsStartPopupComponent)
      .addComponents(JackpotIconsComponent, kit.JackpotPanelFillComponent);
  }
}

export const machine: kit.Machine = { module: FreeSpinLineModule, bootstrapper: FreeSpinLineBootstrapper };
