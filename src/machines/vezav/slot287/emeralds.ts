import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import * as kit from '../../kit';
import { slot287IconScene } from './Slot287.scene';
import { IRespinConfig, slot287GiantIcons, slot287StickyIcons } from './Slot287Config';

export class Slot287IconSceneControl extends ui(kit.BankIconControl, slot287IconScene) {}

/** A bank icon brings the re-spins back, and disappears meanwhile. */
export class Slot287BankIconsProcessor extends kit.BankIconsStickyProcessorBase {
  protected readonly respinConfig = inject(IRespinConfig);
  private readonly counterPanel = inject(kit.IRespinCounterPanel);

  constructor() {
    super(Slot287IconSceneControl, 'sticky_emerald');
  }

  isBankPigIcon(icon: number) {
    return icon === this.respinConfig.bankIcon;
  }

  getBankIconAnimation(bankIcons: readonly kit.StickyIconRecord[]): AbstractAction {
    if (!bankIcons.length) return new EmptyIntervalAction();
    return new ParallelInterval([
      ...bankIcons.map(({ iconScene }) => iconScene.getAnimation('disappear')),
      new FuncIntervalAction(() => this.onRespinRetrigger()),
    ]);
  }

  /** The icon of a pot is worth what its jackpot pays, with the pool. */
  override setIconPrice(record: kit.StickyIconRecord) {
    super.setIconPrice(record);
    const jackpot = this.respinConfig.jackpotIcons.findIndex((icon) => icon === record.icon.drawableIndex);
    const state = kit.ProgressiveStateExtensions.find(this.responses.current, jackpot + 1);
    if (!state) return;
    record.price += state.coinsPrizePool;
    record.iconScene.setPrice(record.price);
  }

  protected onRespinRetrigger() {
    this.counterPanel.manualUpdate(this.responses.current.reSpinCount);
  }

  protected getBankWinSoundAction() {
    return this.soundAction('bank_win');
  }

  protected getPreWinSoundAction(icons: readonly kit.StickyIconRecord[]) {
    const blackIcons: readonly number[] = this.respinConfig.blackEmeraldIcons;
    const hasBlack = icons.some(({ icon }) => blackIcons.includes(icon.drawableIndex));
    return this.soundAction(hasBlack ? 'black_emerald' : 'green_emerald');
  }
}

export class Slot287StickyIconsProcessor extends Slot287BankIconsProcessor {
  override async stickIconsAsync(token: CancellationToken) {
    await super.stickIconsAsync(token);
    const { current, previous } = this.responses;
    if (previous?.reSpinCount && current.reSpinCount >= previous.reSpinCount) this.onRespinRetrigger();
    await this.playBankIconsAsync(current, token);
  }

  /** The giant emerald has a scene of its own. */
  protected override needsCover(icon: number) {
    return !slot287GiantIcons.includes(icon);
  }

  private async playBankIconsAsync({ viewReels, reSpinCount }: kit.SpinResponse, token: CancellationToken) {
    const cells = viewReels.flatMap((reel, index) => reel.map((icon, line) => new kit.IconIndex(index, line, icon)));
    const banks = reSpinCount ? cells.filter(({ drawableIndex }) => this.isBankPigIcon(drawableIndex)) : [];
    const records = await this.createRecordsAsync(banks, token);
    await this.runActionAsync(this.getBankPigIconsWinAnimation(records), token);
    await this.runActionAsync(this.getBankIconAnimation(records), token);
    for (const record of records) this.removeRecord(record);
  }
}

/** The emerald that fills the second reel. */
export class Slot287GiantIconView {
  private readonly scene = inject(kit.ISlotSceneProvider);
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly startGame = inject(kit.IStartGameResponseProvider);
  private readonly bets = inject(kit.GameFeatureManager);

  show(icon: number, isBlack: boolean, height: number) {
    const price = this.startGame.response.paytableByIcon.get(icon)?.prizes[0] ?? 0;
    kit.requiredNode(this.scene.slotScene, TextRendererNode, 'giant_txt').text = TypeExtensions.toCommaSeparatedString(
      Math.round(height * price * this.bets.totalFeatureValue),
    );
    this.post(isBlack ? 'black' : 'green');
  }

  showAnim(isBlack: boolean) {
    this.environment.soundsScene.findById('giant_emerald')?.extractSound()?.play();
    this.post(isBlack ? 'win_3' : 'win_2');
  }

  hide() {
    this.post('default');
  }

  private post(state: string) {
    const holder = kit.requiredNode(this.scene.slotScene, ContainerNode, 'sticky_icons_holder');
    holder.findByIdAs(ControlNode, 'respin')?.postStateMachineEvent(state);
  }
}

/** Begins the re-spins: their icons stay, and a giant emerald comes into sight. */
export class Slot287RespinsAnimator {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly responses = inject(kit.IResponseProvider);
  private readonly config = inject(IRespinConfig);
  private readonly processor = inject(Slot287StickyIconsProcessor);
  private readonly giantIcon = inject(Slot287GiantIconView);
  private readonly frameGlowEffect = inject(kit.FrameGlowEffect);
  private readonly rowIcons = new kit.RowReelIcons(this.environment, slot287StickyIcons, this.config.emptyIcon);

  async beginRespins(token: CancellationToken) {
    await this.showIconsAsync(token);
    const { framePulse } = this.environment.game;
    await ActionExtensions.startActionAsync(framePulse, this.frameGlowEffect.getEffectAction(), token);
  }

  /** Also runs when the machine opens in the middle of a series. */
  async showIconsAsync(token: CancellationToken) {
    const { viewReels } = this.responses.current;
    this.rowIcons.showCountingIcons(this.responses.current);
    const icon = viewReels[1]?.[0] ?? 0;
    const blackIcons: readonly number[] = this.config.giantBlackEmeraldIcons[0];
    if (slot287GiantIcons.includes(icon)) this.giantIcon.show(icon, blackIcons.includes(icon), viewReels[1]!.length);
    await this.processor.coverIconsAsync(token);
  }

  endRespins() {
    this.processor.unStickIcons();
    this.giantIcon.hide();
    this.rowIcons.resetViewReels(this.responses.current);
  }
}
