import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { waitForAsync } from '#core/signals/waitFor';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { BonusStateControllerBase } from '../../bonus/common/BonusStateControllerBase';
import * as kit from '../../kit';
import { bonusScene, slot190Jackpots } from './Slot190.scene';

export interface Slot190BonusResult {
  readonly isJackpot: boolean;
  readonly jackpotId: number;
  readonly winAmount: number;
}

class Slot190BonusStateController extends BonusStateControllerBase {
  protected readonly answerType = kit.BonusLevelResponse;

  get result(): Slot190BonusResult {
    const { jackpot, totalWin } = this.response;
    return { isJackpot: jackpot > 0, jackpotId: Math.max(0, jackpot - 1), winAmount: totalWin };
  }
}

/** Three lodges over the reels, of which the player opens one. */
export class Slot190LodgesControl extends ui(SceneUiControlBase, bonusScene) {
  readonly lodgeClicked = new Signal<[index: number]>();

  override initializeComponents() {
    for (const [index, lodge] of this.nodes.huts.entries()) {
      lodge.clicked.add(() => this.lodgeClicked.emit(index), this);
    }
  }

  /** The other lodges show what was missed. */
  open(index: number, prizes: readonly string[]) {
    for (const [place, lodge] of this.nodes.huts.entries()) {
      lodge.disabled = true;
      kit.requiredNode(lodge, TextRendererNode, 'prize_txt').text = prizes[place]!;
      lodge.postStateMachineEvent(place === index ? 'open' : 'other');
    }
  }
}

/** Plays the bonus on the slot screen. */
export class Slot190InGameBonusController extends kit.InGameBonusControllerBase<Slot190BonusResult> {
  private readonly state = inject(Slot190BonusStateController);
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly controls = inject(kit.ISlotUiControlFactory);
  private readonly queue = inject(kit.JackpotPopupDataQueue);
  private readonly popups = inject(kit.IJackpotPopupProcessor);
  private readonly winBox = inject(kit.ITotalWinController);

  async processBonusAsync() {
    const { state, environment } = this;
    const { token } = environment.cancellationTokenSource;
    await state.startAsync(token);
    const parent = kit.requiredNode(environment.slotScene, ContainerNode, 'bonus_holder');
    using lodges = await this.controls.createAndInitializeAsync(Slot190LodgesControl, { parent, token });
    await lodges.rootNode.postStateMachineEventAsync('Show', token);
    if (!state.isGameOver) {
      const index = await waitForAsync(lodges.lodgeClicked, token);
      await state.playAsync(index, token);
      lodges.open(index, this.getPrizeTexts(index));
      await GameTimer.wait(1800, environment.game.framePulse, token);
    }
    const { result } = state;
    if (result.isJackpot) {
      this.queue.put(new kit.JackpotWinData(result.jackpotId, 0, result.winAmount));
      await this.popups.processAllJackpotPopupsAsync(token);
    }
    this.winBox.startDigitAnimation(this.winBox.currentTotalWin + result.winAmount);
    return result;
  }

  private getPrizeTexts(picked: number) {
    const { result, response } = this.state;
    const texts = [0, 1, 2].map((place) => TypeExtensions.toCommaSeparatedString(response.values[place] ?? 0));
    return result.isJackpot ? texts.with(picked, slot190Jackpots[result.jackpotId]!.toUpperCase()) : texts;
  }
}
