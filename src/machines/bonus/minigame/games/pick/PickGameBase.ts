import type { BonusLevelResponse } from '../../../../framework/net/api/bonusRecords';
import { BonusLevelResponseExtensions } from '../../bonusAnswers';
import { type EngineMessage, NextRoundMessage, type RoundMessage } from '../../engine/messages';
import { MiniGameBonusBase } from '../../MiniGameBonusBase';
import { range } from '../../models/lists';

/**
 * A game on one board whose answers tell all picks so far, in the order of `userChoices`. So one method shows a pick,
 * whether it has just been made or is replayed.
 */
export abstract class PickGameBase<
  Answer extends BonusLevelResponse = BonusLevelResponse,
> extends MiniGameBonusBase<Answer> {
  protected abstract readonly itemCount: number;
  /** The round of the board, which follows the introduction. */
  protected readonly boardRound: number = 1;

  /** Returns the message that reveals the item of the pick with that number, counted from 0. */
  protected abstract getWinMessage(response: Answer, pick: number, item: number): RoundMessage;
  /** Returns the messages that show what the other items were hiding. */
  protected abstract getDimmedMessages(response: Answer, items: number[]): RoundMessage[];

  protected convertResponseToMessage(response: Answer, selection: number): EngineMessage[] {
    const pick = response.userChoices.lastIndexOf(selection);
    const messages = pick < 0 ? [] : [this.revealPick(response, pick)];
    if (!BonusLevelResponseExtensions.isLast(response)) return messages;
    return [
      ...messages,
      ...this.getDimmedMessages(response, this.getUnpickedItems(response)),
      this.getLastRoundMessage(response),
    ];
  }

  protected override createRestoreMessages(response: Answer) {
    const start = new NextRoundMessage(this.boardRound, this.createStartMessage(response));
    this.restoreMessages.push(...response.userChoices.map((_, pick) => this.revealPick(response, pick)));
    return start;
  }

  protected getUnpickedItems({ userChoices }: Answer) {
    return range(this.itemCount).filter((item) => !userChoices.includes(item));
  }

  protected revealPick(response: Answer, pick: number) {
    const item = response.userChoices[pick]!;
    const message = this.getWinMessage(response, pick, item);
    message.selectionArgs ??= this.getSelectionArgs(item);
    return message.with({ selectedValue: item });
  }
}
