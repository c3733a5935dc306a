import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { int, string } from '#core/records/fields';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { EventFilterByEventName } from '#engine/nodes/EventFilterByEventName';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { BonusStateControllerBase } from '../../bonus/common/BonusStateControllerBase';
import * as kit from '../../kit';
import { Slot221ParallelIconsWinAnimationTwin } from './coins';
import { wheelPopupScene } from './Slot221.scene';
import { wheelIcon } from './Slot221Config';

export class Slot221BonusPrizeMessage {
  prizeType = string();
  value = 0;
  won = false;
}
export class Slot221BonusResult extends kit.BonusPrizeMessagesResponse {
  nextBonus = false;
  nextBonusId = int();
  freeSpinsCount = int();
  bonusUniqeId = int();
}

class Slot221BonusStateController extends BonusStateControllerBase<Slot221BonusResult> {
  protected readonly answerType = Slot221BonusResult;
}

/** What drops on the wheel when it has stopped. */
export class Slot221DropCursor {
  readonly collision = new Signal();

  constructor(private readonly cursor: ControlNode) {
    cursor.eventFilters.push(new EventFilterByEventName('collision', () => this.collision.emit()));
  }

  toIdle() {
    this.cursor.postStateMachineEvent('idle');
  }

  getDropAction() {
    return this.cursor.postStateMachineEventAndWait('anim');
  }

  reset() {
    this.cursor.postStateMachineEvent('appear');
  }
}

export class Slot221WheelPopup extends ui(kit.WheelPopupUiControl, wheelPopupScene) {
  /** Turns the wheel when the popup opens, and closes the popup when the prize has been seen. */
  play(prizes: readonly Slot221BonusPrizeMessage[], token: CancellationToken) {
    this.onOpened.add(() => this.playAsync(prizes, token).finally(() => this.dismiss()), this);
  }

  private async playAsync(prizes: readonly Slot221BonusPrizeMessage[], token: CancellationToken) {
    const texts = prizes.map(({ prizeType, value }) =>
      prizeType === 'FREE_SPINS' ? `${value} SPINS` : TypeExtensions.toShortenedStringFloat(value, 5),
    );
    const won = prizes.findIndex((prize) => prize.won);
    const cursor = new Slot221DropCursor(this.nodes.cursor);
    cursor.reset();
    cursor.collision.add(() => {
      this.nodes.wheel_win_txt.text = texts[won]!;
      this.nodes.prize.postStateMachineEvent('show');
    }, this);
    cursor.toIdle();
    await kit.wheelWithTexts(this.wheelObject, texts).spinAsync(won, token);
    await ActionExtensions.startActionAsync(this.framePulse, cursor.getDropAction(), token);
    await GameTimer.wait(1500, this.framePulse, token);
  }
}

/** Shows the wheel over everything. */
export class Slot221PopupShower {
  private readonly controller = inject(kit.SlotPopupController);
  private readonly controlFactory = inject(kit.ISlotUiControlFactory);

  async showPopupAsync(prizes: readonly Slot221BonusPrizeMessage[], token: CancellationToken) {
    const popup = await this.controlFactory.createAndInitializeAsync(Slot221WheelPopup, { token });
    popup.play(prizes, token);
    await this.controller.showAsyncV3(popup);
    popup.dispose();
  }
}

/** Three coconuts open the wheel, whose free spins follow at once. */
export class Slot221WheelBonusController extends kit.InGameBonusControllerBase<Slot221BonusResult> {
  private readonly state = inject(Slot221BonusStateController);
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly shower = inject(Slot221PopupShower);

  async processBonusAsync(bonus: kit.SpinResponse) {
    const { state, environment } = this;
    const { reelEngine, game, eventAggregator, cancellationTokenSource } = environment;
    const { token } = cancellationTokenSource;
    await state.startAsync(token);
    const icons = kit.ReelsMatrixTools.find(bonus.viewReels, [wheelIcon]);
    const animation = new Slot221ParallelIconsWinAnimationTwin(reelEngine);
    const win = new kit.IconsOnReelsWinInfo(icons, 0, icons.length);
    await ActionExtensions.startActionAsync(game.framePulse, animation.createAnimation([win]), token);
    if (!state.isGameOver) await state.playAsync(0, token);
    const result = state.response;
    const prizes = result.getBonusPrizeMessages(Slot221BonusPrizeMessage);
    if (prizes.some(({ won }) => won)) await this.shower.showPopupAsync(prizes, token);
    if (result.freeSpinsCount) {
      bonus.freeSpins.count += result.freeSpinsCount;
      bonus.totalFreeSpins += result.freeSpinsCount;
    }
    if (result.totalWin) eventAggregator.sendMessage(new kit.SlotEventsWin(bonus.winAmount + result.totalWin));
    return result;
  }
}
