import { HOUR, MINUTE } from '#core/dates';
import { Random } from '#core/Random';
import { int, list, string } from '#core/records/fields';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { VezavTypeExtensions } from '#framework/util/VezavTypeExtensions';
import { BubbleChatTriggerType, BubbleChatTriggerTypeTools } from '../data/petEnums';
import type { PetClubProgressModel } from '../data/petModels';

/** What the pet may say at one occasion, as the server's tables hold it. */
export class BubbleChatConfigItemDto {
  priority = int();
  triggerType = string();
  messages = list(String, []);
  /** The indexes of the lines that lead an elite player to the account manager. */
  eliteMessagesIndex = list(int);
}
export class BubbleChatConfigDto {
  items = list(BubbleChatConfigItemDto, []);
}

export class BubbleChatItemModel {
  readonly priority: number;
  readonly messages: readonly string[];
  readonly eliteMessagesIndex: readonly number[] | undefined;
  readonly triggerType: BubbleChatTriggerType;

  constructor({ priority, messages, eliteMessagesIndex, triggerType }: BubbleChatConfigItemDto) {
    this.priority = priority;
    this.messages = messages;
    this.eliteMessagesIndex = eliteMessagesIndex;
    this.triggerType = BubbleChatTriggerTypeTools.fromText(triggerType, BubbleChatTriggerType.Undefined);
  }
}

export class BubbleChatMessage {
  constructor(
    readonly message: string,
    readonly isContactAmMessageAvailable = false,
  ) {}
}

export type BubbleChatCondition = (progress: PetClubProgressModel | undefined) => boolean;

/** Chooses one of the lines of an item by chance. */
export class BubbleChatMessagePicker {
  private readonly random = new Random();

  constructor(
    readonly condition: BubbleChatCondition,
    readonly itemModel: BubbleChatItemModel,
  ) {}

  getRandomMessage(): BubbleChatMessage {
    const { messages, eliteMessagesIndex } = this.itemModel;
    const index = this.random.next(messages.length);
    return new BubbleChatMessage(messages[index] ?? '', !!eliteMessagesIndex?.includes(index));
  }
}

/** A line with a place for the time until the next bonus. */
export class BonusTimeBubbleChatMessage {
  constructor(private readonly message: string) {}

  /** The time is in milliseconds. It wraps at a day. */
  getUpdatedMessage(bonusAvailableIn: number | undefined): string {
    if (bonusAvailableIn === undefined) return this.message;
    const hours = Math.trunc(bonusAvailableIn / HOUR) % 24;
    const minutes = Math.trunc(bonusAvailableIn / MINUTE) % 60;
    const time =
      hours > 0
        ? `${hours}h ${TypeExtensions.toTwoDigitString(minutes)}m`
        : VezavTypeExtensions.formatMinutes(minutes, true);
    return formatComposite(this.message, time);
  }
}

/** A line whose time runs on while it shows, in hours also beyond a day. */
export class TimeLeftBubbleChatMessage {
  constructor(
    private readonly message: string,
    private readonly write: (text: string) => void,
  ) {}

  update(timeLeft: number) {
    if (this.message) this.write(formatComposite(this.message, TypeExtensions.toTimeWithTotalHoursString(timeLeft)));
  }
}
