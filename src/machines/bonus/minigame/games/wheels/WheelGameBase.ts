import { ControlNode } from '#engine/nodes/ControlNode';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { BonusLevelResponse } from '../../../../framework/net/api/bonusRecords';
import { BonusLevelResponseExtensions } from '../../bonusAnswers';
import {
  type EngineMessage,
  MessageResult,
  NextRoundMessage,
  RoundMessage,
  SelectionEventArgs,
} from '../../engine/messages';
import { requireNode, postState } from '../../execute/findNodes';
import { MiniGameBonusBase } from '../../MiniGameBonusBase';
import { BonusWheelController } from './BonusWheelController';

/** A game in which a press on its one button spins a wheel. The choice is the number of the spin. */
export abstract class WheelGameBase<
  Answer extends BonusLevelResponse = BonusLevelResponse,
> extends MiniGameBonusBase<Answer> {
  protected readonly wheel = { sectorsCount: 8, rotationDuration: 600, stopDuration: 2500 };
  protected spinsMade = 0;
  private readonly controllers = new Map<number, BonusWheelController>();

  protected override createRestoreMessages(response: Answer) {
    this.spinsMade = response.userChoices.length;
    return new NextRoundMessage(1, this.createStartMessage(response));
  }

  protected override getValueToServer(_index: number) {
    return this.spinsMade;
  }

  protected convertResponseToMessage(response: Answer): EngineMessage[] {
    this.spinsMade++;
    const messages = this.getSpinMessages(response);
    if (BonusLevelResponseExtensions.isLast(response)) {
      return [...messages, new RoundMessage(MessageResult.Finish), this.getLastRoundMessage(response)];
    }
    return [
      ...messages,
      new RoundMessage().with({
        picks: 1,
        selectionArgs: Object.assign(SelectionEventArgs.create([]), { restoredIndex: [0] }),
      }),
    ];
  }

  protected abstract getSpinMessages(response: Answer): RoundMessage[];

  /** The round must have its scene. */
  protected getController(index = 0) {
    if (!this.controllers.has(index)) {
      this.controllers.set(
        index,
        new BonusWheelController(requireNode(this.roundScene, `wheel_${index}`, ControlNode), this.wheel.sectorsCount),
      );
    }
    return this.controllers.get(index)!;
  }

  protected getRotateMessage(sector: number, index = 0) {
    const controller = this.getController(index);
    const { rotationDuration, stopDuration } = this.wheel;
    const StopWheel = new SequenceInterval([
      controller.getStopAction(sector, rotationDuration, stopDuration),
      new FuncIntervalAction(() => postState(this.roundScene, 'spin_effect', 'default')),
    ]);
    return new RoundMessage(MessageResult.Any).withActions({
      StartWheel: new FuncIntervalAction(() => controller.start()),
      StopWheel,
    });
  }
}
